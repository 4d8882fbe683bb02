/*
 * Times a step of a world with 10,000 updated components against the bare virtual calls on as
 * many. The difference is what the world itself adds.
 */
#include "lumen/scene/World.h"

#include <benchmark/benchmark.h>

#include "base/ProcessState.h"

namespace Lumen {
namespace {

// Two classes, or the compiler knows whom it calls.
class Updated : public Component {
 public:
  // Public here, so that PlainVirtualCalls can call it through the base, although both subclasses
  // keep theirs private.
  void EachFrame() override = 0;
};

class Up final : public Updated {
  void EachFrame() override { ++count_; }
  std::int64_t count_ = 0;
};

class Down final : public Updated {
  void EachFrame() override { --count_; }
  std::int64_t count_ = 0;
};

std::vector<Updated*> MakeComponents() {
  std::vector<Updated*> made;
  for (int i = 0; i < 5'000; ++i) made.push_back(Object::Make("Up")->Add<Up>().Get());
  for (int i = 0; i < 5'000; ++i) made.push_back(Object::Make("Down")->Add<Down>().Get());
  // One step ahead of the measurement, so that the first frame of new components isn't in it.
  World::Step(0.01);
  return made;
}

void StepWorld(benchmark::State& state) {
  MakeComponents();
  for (auto _ : state) World::Step(0.001);
  Veltro::ResetForTests();
}
BENCHMARK(StepWorld);

void PlainVirtualCalls(benchmark::State& state) {
  // These are plain pointers without ownership, so the reset that clears the world must come after
  // the last call.
  const auto components = MakeComponents();
  for (auto _ : state) {
    for (Updated* component : components) component->EachFrame();
  }
  Veltro::ResetForTests();
}
BENCHMARK(PlainVirtualCalls);

}  // namespace
}  // namespace Lumen
