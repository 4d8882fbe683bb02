/*
 * Runs other programs and spreads work over threads: RunProgram starts a program and waits for it,
 * DrawSvg uses that to turn SVG text into a PNG, and ForEachAtOnce hands out indices to workers.
 */
#include "sandbox/content/Programs.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <future>
#include <thread>

#include "base/Exception.h"
#include "base/Format.h"
#include "lumen/device/Files.h"

namespace Veltro {

bool RunProgram(std::vector<std::string> words) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t process = 0;
  if (const int code = posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ)) {
    throw Exception(Format("{0} can't be started: {1}", words[0], std::generic_category().message(code)));
  }
  int status = 0;
  // A status of 0 means a normal exit with code 0; a signal or another code gives false.
  return waitpid(process, &status, 0) == process && status == 0;
}

bool DrawSvg(std::string_view svg, const std::filesystem::path& png) {
  const std::filesystem::path source = std::filesystem::path(png) += ".svg";
  Lumen::Files::Write(source, svg);
  const bool isDrawn = RunProgram({"rsvg-convert", source, "--output", png});
  std::filesystem::remove(source);
  return isDrawn;
}

void ForEachAtOnce(std::size_t count, const std::function<void(std::size_t)>& work) {
  std::atomic<std::size_t> next = 0;
  // Declared after next, so that if a get below rethrows, the remaining futures still wait for
  // their threads while the counter lives.
  std::vector<std::future<void>> workers;
  const std::size_t most = std::max(1U, std::thread::hardware_concurrency());
  for (std::size_t i = 0; i < std::min(count, most); ++i) {
    workers.push_back(std::async(std::launch::async, [&] {
      for (std::size_t at = next++; at < count; at = next++) work(at);
    }));
  }
  for (auto& worker : workers) worker.get();
}

}  // namespace Veltro
