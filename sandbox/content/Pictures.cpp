#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <deque>
#include <functional>
#include <thread>

#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Files.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

// A process that draws one picture.
struct Drawing {
  std::string Path;
  fs::path Unfinished;
  fs::path Picture;
  pid_t Process = 0;
};

// Named after what it is drawn from, so that it is found again as long as that stays the same.
fs::path PictureOf(const std::string& path, const std::string& svg, const fs::path& drawn) {
  return drawn / Format("{0}-{1}.png", fs::path(path).stem().string(), std::hash<std::string>()(svg));
}

Drawing Start(const std::string& path, const std::string& svg, const fs::path& picture) {
  static int count = 0;  // another packer, or a file of the same contents, may be drawing the same
  Drawing drawing{path, fs::path(picture) += Format(".{0}.{1}", getpid(), ++count), picture};
  const fs::path source = fs::path(picture).replace_extension(".svg");
  Lumen::Files::Write(source, svg);
  std::string words[] = {"rsvg-convert", source, "--output", drawing.Unfinished};
  char* const arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
  if (const int code = posix_spawnp(&drawing.Process, arguments[0], nullptr, nullptr, arguments, environ)) {
    throw Exception(Format("{0} can't be started: {1}", words[0], std::generic_category().message(code)));
  }
  return drawing;
}

void Finish(const Drawing& drawing) {
  int status = 0;
  if (waitpid(drawing.Process, &status, 0) == drawing.Process && status == 0) {
    fs::rename(drawing.Unfinished, drawing.Picture);
  } else {
    fs::remove(drawing.Unfinished);
    Lumen::EngineLog::Error(Format("{0}: it can't be drawn", drawing.Path));
  }
}

}  // namespace

void DrawPictures(ContentFiles& files, const fs::path& drawn) {
  const std::size_t most = std::max(1U, std::thread::hardware_concurrency());
  std::map<std::string, fs::path> pictures;
  std::deque<Drawing> drawings;
  create_directories(drawn);
  for (const auto& [path, contents] : files) {
    if (!path.ends_with(".svg")) continue;
    const fs::path picture = PictureOf(path, contents, drawn);
    pictures.emplace(path, picture);
    if (exists(picture)) continue;
    if (drawings.size() == most) {
      Finish(drawings.front());
      drawings.pop_front();
    }
    drawings.push_back(Start(path, contents, picture));
  }
  for (const Drawing& drawing : drawings) Finish(drawing);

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
