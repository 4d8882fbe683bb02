/*
 * Starts other programs and reports their end from the frame loop. Start adds each one that runs
 * to a list. Work in the input phase polls that list without blocking, takes out those that have
 * ended and calls their listeners with the result and the kept output.
 */
#include "lumen/device/Program.h"

#include <spawn.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <memory>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "lumen/device/Files.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

struct RunningProgram {
  RunningProgram() = default;
  RunningProgram(const RunningProgram&) = delete;
  RunningProgram& operator=(const RunningProgram&) = delete;
  ~RunningProgram() {
    if (Output >= 0) close(Output);
  }

  pid_t Process = 0;
  int Output = -1;  // a file in memory, so that the program never has to wait for a reader
  Veltro::Listener<bool, std::string> Ended;
};

std::vector<std::unique_ptr<RunningProgram>> programs;

const Veltro::ProcessState freshPrograms([] { programs.clear(); });

const FrameWork takeLeave(Phase::Input, 0, [] {
  // The list is emptied first and those still running are put back, so a listener can start
  // another program without disturbing this loop.
  for (auto& program : std::exchange(programs, {})) {
    int status = 0;
    if (waitpid(program->Process, &status, WNOHANG) == 0) {
      programs.push_back(std::move(program));
    } else if (program->Ended) {
      Frames::Guard(nullptr, [&] {
        const bool isKept = program->Output >= 0;
        // A wait status is zero only after a normal exit with code 0. Opening the file through
        // /proc gives a new reading position at its start, while the shared one stands behind what
        // was written.
        program->Ended(status == 0,
                       isKept ? Files::Read(Veltro::Format("/proc/self/fd/{0}", program->Output)) : "");
      });
    }
  }
});

}  // namespace

std::error_code Program::Start() const {
  auto program = std::make_unique<RunningProgram>();
  program->Ended = Ended;
  if (KeepsOutput) {
    program->Output = memfd_create("output", MFD_CLOEXEC);
    if (program->Output < 0) return {errno, std::generic_category()};
  }
  // The arguments must be writable and end with a null pointer, so they point into a copy of the
  // words.
  std::vector<std::string> words = Words;
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  if (KeepsOutput) posix_spawn_file_actions_adddup2(&actions, program->Output, STDOUT_FILENO);
  const int code =
      posix_spawnp(&program->Process, arguments[0], &actions, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  // One that didn't start is dropped here, so its listener is never called.
  if (code == 0) programs.push_back(std::move(program));
  return {code, std::generic_category()};
}

}  // namespace Lumen
