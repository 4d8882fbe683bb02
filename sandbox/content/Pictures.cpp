#include <unistd.h>

#include <atomic>

#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Files.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Programs.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

// Named after what it is drawn from, so that it is found again as long as that stays the same.
fs::path PictureOf(const std::string& path, const std::string& svg, const fs::path& drawn) {
  return drawn / Format("{0}-{1}.png", fs::path(path).stem().string(), std::hash<std::string>()(svg));
}

// Another packer, or a file of the same contents, may be drawing the same.
void Draw(const std::string& svg, const fs::path& picture) {
  static std::atomic<int> count = 0;
  const fs::path unfinished = fs::path(picture) += Format(".{0}.{1}", getpid(), ++count);
  if (DrawSvg(svg, unfinished)) {
    fs::rename(unfinished, picture);
  } else {
    fs::remove(unfinished);
  }
}

}  // namespace

void DrawPictures(ContentFiles& files, const fs::path& drawn) {
  std::vector<std::pair<std::string, fs::path>> pictures;
  create_directories(drawn);
  for (const auto& [path, contents] : files) {
    if (path.ends_with(".svg")) pictures.emplace_back(path, PictureOf(path, contents, drawn));
  }
  ForEachAtOnce(pictures.size(), [&](std::size_t i) {
    const auto& [path, picture] = pictures[i];
    if (!exists(picture)) Draw(files.at(path), picture);
  });
  for (const auto& [path, picture] : pictures) {
    if (!exists(picture)) Lumen::EngineLog::Error(Format("{0}: it can't be drawn", path));
  }

  for (const auto& [path, picture] : pictures) {
    files.erase(path);
    if (!exists(picture)) continue;  // that has been told
    const std::string texture = fs::path(path).replace_extension(".png");
    if (!files.emplace(texture, Lumen::Files::Read(picture)).second) {
      Lumen::EngineLog::Error(Format("{0}: there is a {1} as well", path, texture));
    }
  }
}

}  // namespace Veltro
