#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "lumen/scene/Values.h"

namespace Veltro {

// Makes packs of the form that the client reads.
//
//   PackWriter pack;
//   pack.AddTexture("coin", {.Width = 64, .Height = 64, .Pixels = pixels});
//   Lumen::Files::Write(folder / "main.tovian", pack.Bytes());
class PackWriter {
 public:
  // The uncompressed ones are red, green, blue and alpha of each pixel; the first row is the one at v = 0.
  struct Picture {
    int Width = 0;
    int Height = 0;
    std::string Pixels = {};              // as the format says
    std::uint32_t CompressionFormat = 0;  // a code of OpenGL, or 0
    bool IsCompressed = false;
    bool HasAlpha = false;  // of a compressed one: a second picture follows the first
  };
  void AddTexture(std::string_view name, const Picture& picture);
  void AddVideo(std::string_view name, int width, int height, int framerate, std::string_view stream);
  // Which texture shows each frame, and what part of it.
  void AddImageSequence(std::string_view name, const std::vector<std::string>& textures,
                        const std::vector<Lumen::Rect>& parts);
  void AddAudioClip(std::string_view name, std::string_view sound);

  std::string Bytes() const;

 private:
  std::string scene_;   // tags
  std::string assets_;  // what "File" values lead to
};

}  // namespace Veltro
