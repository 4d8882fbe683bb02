/*
 * Runs each piece of work on its own thread and hands the outcome, an answer or an exception, to
 * the main thread through World::Post. Workers holds the threads' futures, and its life tells a
 * posted answer whether the workers it came from have been replaced meanwhile.
 */
#include "lumen/scene/Background.h"

#include <SDL_thread.h>

#include <future>
#include <memory>
#include <vector>

#include "base/ProcessState.h"
#include "base/Tracked.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

// Throwing this away waits for the threads and silences their answers.
struct Workers : Veltro::Tracked {
  std::vector<std::future<void>> Threads;
};

std::unique_ptr<Workers>& CurrentWorkers() {
  static auto workers = std::make_unique<Workers>();
  return workers;
}

const Veltro::ProcessState freshBackground([] { CurrentWorkers() = std::make_unique<Workers>(); });

}  // namespace

void Background::Run(std::function<Answer()> work) {
  Workers& workers = *CurrentWorkers();
  // Clears away finished threads. The zero wait merely asks; erasing the future of a running one
  // would block, since a future from std::async waits in its destructor.
  std::erase_if(workers.Threads, [](const std::future<void>& thread) {
    return thread.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  workers.Threads.push_back(
      std::async(std::launch::async, [work = std::move(work), life = workers.Life()]() mutable {
        Answer answer;
        try {
          answer = work();
        } catch (...) {
          // Wrapped as an answer, so that it is thrown again on the main thread.
          answer = [error = std::current_exception()] { std::rethrow_exception(error); };
        }
        World::Post([life = std::move(life), answer = std::move(answer)] {
          if (!life.Ended()) answer();
        });
        SDL_TLSCleanup();  // its last error, if there was one
      }));
}

}  // namespace Lumen
