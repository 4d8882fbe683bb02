#pragma once

#include <filesystem>

namespace Veltro {

// Makes what a web-hosted game is served from: the page, its rules, and for each platform a pack of all that
// "pack.json" in its folder names. Throws at the first mistake. What is made on the way is kept in the
// workshop's folder.
//
//   "textures"   SVG files, or others by "picture"; the "form" is "ETC1", "ETC1 with alpha" or uncompressed,
//                as all are on iOS
//   "sequences"  moving pictures of so many "frames", or the game's symbols, and these again with a "blur"
//   "videos"     moving pictures of so many "frames", and their "framerate"
//   "letters"    sheets of "characters", whose colours run from "top" to "foot"
//   "sounds"     those of its sounds.json, and of the "house", the folder of what all machines share: see
//                Sounds.h
//
// A moving picture is an SVG file in which "$t" runs from 0 to 1, and "$rise" to 1 and back.
void PackEngineGame(const std::filesystem::path& game, const std::filesystem::path& served,
                    const std::filesystem::path& workshop);

}  // namespace Veltro
