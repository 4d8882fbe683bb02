/*
 * Makes pictures, films, sounds and compressed textures, and keeps each in a folder under a name
 * derived from what it is made of. All of it goes through Make, which does the work only if no
 * file of that name is there. Draw and Film share DrawFiles, so a frame already drawn for one
 * serves the other. Programs draw and encode, while the texture compression runs here, row by row
 * at once.
 */
#include "sandbox/content/engine/Workshop.h"

#include <unistd.h>

#include <atomic>

#include "base/Digest.h"
#include "base/Exception.h"
#include "base/Format.h"
#include "base/Text.h"
#include "lumen/device/Files.h"
#include "lumen/drawing/Texture.h"
#include "sandbox/content/Programs.h"
#include "sandbox/content/engine/Etc1.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

// The form belongs to the file's key, or a change of it would leave the old files in use.
void Encode(std::vector<std::string> source, const std::vector<std::string>& form, const fs::path& to) {
  // ffmpeg applies options to the file named after them, so those of the source must come before
  // its "-i", and the form between source and target. "-y" overwrites without asking.
  source.insert(source.begin(), {"ffmpeg", "-v", "error", "-y"});
  source.insert(source.end(), form.begin(), form.end());
  source.push_back(to);
  if (!RunProgram(std::move(source))) throw Exception("ffmpeg has failed");
}

Drawing ReadDrawing(const fs::path& png) {
  const auto texture = Lumen::Texture::FromBytes(Lumen::Files::Read(png));
  if (!texture) throw Exception(Format("{0} is no picture", png.string()));
  Drawing drawing{texture->Width(), texture->Height(), {0}};
  texture->Exchange(drawing.Pixels, 1, 1);
  return drawing;
}

}  // namespace

Workshop::Workshop(Path folder) : folder_(std::move(folder)) { create_directories(folder_); }

// The key must hold everything the result depends on, since a file found under its digest is
// returned without calling "make".
Workshop::Path Workshop::Make(std::string_view key, std::string_view ending,
                              const std::function<void(const Path&)>& make) const {
  // Process number and count keep unfinished names apart, among threads as well as among processes
  // that share the folder.
  static std::atomic<int> count = 0;
  const Path path = folder_ / (HexText(Sha256(key)).substr(0, 24) + std::string(ending));
  if (exists(path)) return path;
  // The ending stays in the unfinished name, because ffmpeg tells the format to write by it.
  const Path unfinished = folder_ / Format("{0}.{1}{2}", getpid(), ++count, ending);
  make(unfinished);
  // Only a finished file gets the final name. If "make" throws, nothing is found under the key,
  // and the next build tries again. When two make the same, the later replaces the earlier.
  fs::rename(unfinished, path);
  return path;
}

std::vector<fs::path> Workshop::DrawFiles(const std::vector<std::string>& svgs) const {
  // Sized beforehand, so that each task writes only its own place and the files keep the order of
  // the SVGs.
  std::vector<Path> files(svgs.size());
  ForEachAtOnce(svgs.size(), [&](std::size_t i) {
    files[i] = Make(svgs[i], ".png", [&](const Path& png) {
      if (!DrawSvg(svgs[i], png)) throw Exception("rsvg-convert has failed");
    });
  });
  return files;
}

std::vector<Drawing> Workshop::Draw(const std::vector<std::string>& svgs) const {
  std::vector<Drawing> drawings;
  for (const Path& file : DrawFiles(svgs)) drawings.push_back(ReadDrawing(file));
  return drawings;
}

std::string Workshop::Film(const std::vector<std::string>& svgs, int framerate) const {
  const std::vector<Path> frames = DrawFiles(svgs);
  std::string list;
  // Each name contains the digest of its SVG, so the list, as part of the key, changes with any
  // frame. ffmpeg would look for relative names beside the list, hence the absolute ones.
  for (const Path& frame : frames) list += Format("file '{0}'\n", fs::absolute(frame).string());
  const std::string rate = std::to_string(framerate);
  // A key frame comes at least once a second. One thread and "bitexact" keep the bytes the same in
  // each build, on which the equality of whole archives depends.
  const std::vector<std::string> form{"-r",      rate,        "-c:v",     "libvpx",   "-b:v",     "3M",
                                      "-g",      rate,        "-pix_fmt", "yuv420p",  "-threads", "1",
                                      "-fflags", "+bitexact", "-flags:v", "+bitexact"};
  const Path film = Make(list + Join(form, " "), ".webm", [&](const Path& webm) {
    // The list takes the unique name of the unfinished film, so films made at the same time don't
    // share one.
    const Path names = Path(webm).replace_extension(".txt");
    Lumen::Files::Write(names, list);
    // "-safe 0" lets ffmpeg accept the absolute names in the list.
    Encode({"-r", rate, "-f", "concat", "-safe", "0", "-i", names}, form, webm);
    fs::remove(names);
  });
  return Lumen::Files::Read(film);
}

std::string Workshop::EncodeSound(std::string_view wav) const {
  const std::vector<std::string> form{"-c:a",    "libvorbis", "-q:a",     "5",
                                      "-fflags", "+bitexact", "-flags:a", "+bitexact"};
  // The whole WAV is in the key; as Perform gives the same bytes each time, an unchanged sound is
  // found again.
  const Path sound = Make(Join(form, " ") + std::string(wav), ".ogg", [&](const Path& ogg) {
    const Path source = Path(ogg).replace_extension(".wav");
    Lumen::Files::Write(source, wav);
    Encode({"-i", source}, form, ogg);
    fs::remove(source);
  });
  return Lumen::Files::Read(sound);
}

std::string Workshop::Compress(const Drawing& drawing, bool hasAlpha) const {
  const std::string_view pixels(reinterpret_cast<const char*>(drawing.Pixels.data()),
                                drawing.Pixels.size() * sizeof(std::uint32_t));
  // The height needs no place in the key, as the width and the number of pixels determine it.
  const std::string key = Format("{0} {1} {2} {3}", drawing.Width, hasAlpha, Etc1::Version, pixels);
  const Path compressed = Make(key, ".etc1", [&](const Path& file) {
    // Rounded up: a height of 10 gives three rows of blocks, the last of which CompressRow fills
    // by repeating the lowest pixels.
    const int rows = (drawing.Height + 3) / 4;
    std::vector<std::string> colours(rows);
    std::vector<std::string> alphas(rows);
    ForEachAtOnce(rows, [&](std::size_t row) {
      colours[row] = Etc1::CompressRow(drawing, static_cast<int>(row), false);
      if (hasAlpha) alphas[row] = Etc1::CompressRow(drawing, static_cast<int>(row), true);
    });
    // All colours come before all alphas, in two parts of equal length, so a reader can split the
    // bytes in the middle.
    std::string bytes;
    for (const std::string& row : colours) bytes += row;
    for (const std::string& row : alphas) bytes += row;
    Lumen::Files::Write(file, bytes);
  });
  return Lumen::Files::Read(compressed);
}

}  // namespace Veltro
