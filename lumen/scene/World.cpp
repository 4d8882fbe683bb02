/*
 * Runs the frames: Step carries out the parts of one frame in a fixed order, and Run repeats it at
 * the wanted rate until Stop. Posted work and scene changes wait in two queues that Step empties
 * near its start, so scenes are not swapped in the middle of the updates. Work of other folders
 * comes in through FrameWork objects, which link themselves into a list. Only the posted queue has
 * a lock and only the stop flag is atomic; the rest, scene changes included, belongs to the thread
 * that runs the frames.
 */
#include "lumen/scene/World.h"

#include <algorithm>
#include <atomic>
#include <map>
#include <mutex>
#include <thread>

#include "base/Clock.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/ProcessState.h"
#include "lumen/assets/SceneList.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/BoundEvent.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"

namespace Lumen {
namespace {

constexpr int MostFixedSteps = 16;  // of one frame, however long it was
constexpr int BackgroundRate = 10;  // looks a second for what brings the app back, while there are no frames

// Set while statics are initialised, which normally happens on the main thread.
const std::thread::id mainThread = std::this_thread::get_id();

std::mutex postedMutex;
std::vector<std::function<void()>> posted;

std::vector<std::function<void()>> sceneChanges;
std::multimap<std::string, Handle<Object>> beside;  // the root objects of the scenes that were added
double fixedTime = 0;
std::atomic<bool> stopped = false;

// Has its value before any constructor runs. FrameWork statics in other files may be built before
// this file's own, and a later initialisation would wipe out their links.
constinit FrameWork* firstWork = nullptr;

void RunPosted() {
  std::vector<std::function<void()>> work;
  {
    const std::scoped_lock lock(postedMutex);
    // Swapped out so that the work runs without the lock: it may call Post itself, and what it
    // posts waits for the next frame.
    work.swap(posted);
  }
  for (const auto& one : work) Frames::Guard(nullptr, one);
}

void DestroyScenes(bool persistentToo) {
  Frames& frames = Frames::Current();
  // Goes over a copy, so the loop stays valid if Destroy changes Roots.
  for (const auto& root : std::vector(frames.Roots)) {
    if (persistentToo || !root->Persistent()) root->Destroy();
  }
}

Veltro::Ref<Template> SceneNamed(const std::string& name) {
  auto scene = SceneList::Find(name);
  if (!scene) throw Veltro::ArgumentException(Veltro::Format("There is no scene \"{0}\"", name));
  return scene;
}

void AddScene(const std::string& name) {
  const std::size_t before = Frames::Current().Roots.size();
  MakeScene(*SceneNamed(name));
  const auto& roots = Frames::Current().Roots;
  // Relies on MakeScene appending its roots: with 3 before and 5 after, those at 3 and 4 are noted
  // under the name.
  for (std::size_t i = before; i < roots.size(); ++i) beside.emplace(name, roots[i].get());
}

// Takes away everything noted under the name, so a scene that was added twice goes completely with
// one call.
void RemoveScene(const std::string& name) {
  const auto [first, last] = beside.equal_range(name);
  if (first == last) throw Veltro::ArgumentException(Veltro::Format("No scene \"{0}\" was added", name));
  const std::multimap<std::string, Handle<Object>> removed(first, last);
  // Erased before anything is destroyed, so the loop runs on its own copy whatever happens to the
  // map meanwhile.
  beside.erase(first, last);
  for (const auto& [scene, root] : removed) {
    // A root may be gone by now, have been put below another object or been made persistent; the
    // last two outlive their scene.
    if (root && !root->Parent() && !root->Persistent()) root->Destroy();
  }
}

void ChangeScenes() {
  // The list is taken out first, so a change requested by one of these changes waits for the next
  // frame.
  for (const auto& change : std::exchange(sceneChanges, {})) Frames::Guard(nullptr, change);
}

// Puts the state of this file back to its beginning. The objects go first, as their destruction
// may still queue work, which is then dropped with the rest.
const Veltro::ProcessState freshWorld(
    [] {
      DestroyScenes(true);
      Frames::Current().Release();
      Frames::Current() = {};
      const std::scoped_lock lock(postedMutex);
      posted.clear();
      sceneChanges.clear();
      beside.clear();
      fixedTime = 0;
      stopped = false;
    },
    Veltro::ProcessState::Order::Objects);

}  // namespace

FrameWork::FrameWork(Phase phase, int order, void (*run)())
    : phase_(phase), order_(order), run_(run), next_(firstWork) {
  // The list keeps a bare pointer to this object, which therefore has to live as long as frames
  // run.
  firstWork = this;
}

void World::RunWork(Phase phase) {
  // Collected and sorted once, at the first call; a FrameWork made after that is never run. Equal
  // orders keep the order of the list, in which the last one built comes first.
  static const auto all = [] {
    std::vector<const FrameWork*> list;
    for (const FrameWork* work = firstWork; work; work = work->next_) list.push_back(work);
    std::ranges::stable_sort(list, {}, &FrameWork::order_);
    return list;
  }();
  for (const FrameWork* work : all) {
    if (work->phase_ == phase) Frames::Guard(nullptr, work->run_);
  }
}

void World::Draw() { RunWork(Phase::Drawing); }

void World::Step(double seconds) {
  Frames& frames = Frames::Current();
  FrameTime::Begin(seconds);
  RunPosted();
  RunWork(Phase::Input);
  ChangeScenes();

  frames.StartListed();
  // Time short of a whole step is carried over. With a step of 0.02, a delta of 0.05 gives two
  // steps and leaves 0.01. Time beyond 16 steps is dropped, so one long frame can't bring on ever
  // longer ones.
  fixedTime = std::min(fixedTime + FrameTime::Delta(), MostFixedSteps * FrameTime::FixedStep);
  // The small tolerance lets a step run on time when the sum falls just short of it by rounding.
  for (; fixedTime >= FrameTime::FixedStep - 1e-9; fixedTime -= FrameTime::FixedStep) frames.EachFixedStep();

  frames.EachFrame();
  frames.ResumeRoutines();
  RunWork(Phase::Motion);
  frames.AfterUpdates();
  RunWork(Phase::Layout);
  RunWork(Phase::Drawing);
  frames.FinishFrame();
  frames.Release();
}

void World::Run() {
  Veltro::Clock& clock = Veltro::Clock::Current();
  Veltro::TimeSpan last = clock.Steady();
  while (!stopped) {
    const bool sleeps = App::InBackground() && !App::RunsInBackground();
    const int rate = sleeps ? BackgroundRate : FrameTime::TargetRate() > 0 ? FrameTime::TargetRate() : 60;
    // Counted from when the last frame really began, so a late frame is not followed by hurried
    // ones to catch up.
    const Veltro::TimeSpan next = last + Veltro::TimeSpan::FromSeconds(1.0 / rate);
    if (clock.Steady() < next) clock.Sleep(next - clock.Steady());
    const Veltro::TimeSpan now = clock.Steady();
    if (sleeps) {
      RunWork(Phase::Input);
    } else {
      Step((now - last).TotalSeconds());
    }
    // Also moved on while the app sleeps, so the first frame after its return doesn't get the
    // whole absence as its length.
    last = now;
  }
  // Components hear of it while the scenes still exist; the destruction comes after.
  TellQuitting();
  Frames::Guard(nullptr, [] { App::Quitting.Raise(); });
  DestroyScenes(false);
  DestroyScenes(true);
  Frames::Current().Release();
}

void World::Stop() { stopped = true; }

bool World::OnMainThread() { return std::this_thread::get_id() == mainThread; }

void World::Post(std::function<void()> work) {
  const std::scoped_lock lock(postedMutex);
  posted.push_back(std::move(work));
}

void World::Send(std::string object, std::string method, std::string text) {
  Post([object = std::move(object), method = std::move(method), text = std::move(text)] {
    // Looked up only when the work runs, so the object need not exist yet when Send is called, but
    // must be an active root by then.
    const auto root = FindRoot(object);
    if (!root) return EngineLog::Warning(Veltro::Format("There is no {0} to hear \"{1}\"", object, method));
    BoundCall call{root, method, {}, {}};
    // Written as JSON and parsed back, which makes the text a JSON string whatever quotes or
    // braces it holds.
    call.Argument = Veltro::KeptJson::Parse(Veltro::JsonWriter().Value(text).Text());
    call.Run(nullptr, nullptr);
  });
}

void World::Load(int index) { Load(SceneList::NameAt(index)); }
void World::Load(std::string name) {
  // Changes that still wait are dropped, since this one replaces all scenes: LoadBeside and then
  // Load leaves only the latter, while the other order does both.
  sceneChanges.clear();
  sceneChanges.emplace_back([name = std::move(name)] {
    // Looked up before anything is destroyed, so an unknown name throws and leaves the present
    // scenes as they are.
    const auto scene = SceneNamed(name);
    DestroyScenes(false);
    beside.clear();
    MakeScene(*scene);
  });
}
void World::LoadBeside(std::string name) {
  sceneChanges.emplace_back([name = std::move(name)] { AddScene(name); });
}
void World::Unload(std::string name) {
  sceneChanges.emplace_back([name = std::move(name)] { RemoveScene(name); });
}

Handle<Object> World::FindRoot(std::string_view name) {
  for (const auto& root : Frames::Current().Roots) {
    if (root->ActiveInHierarchy() && root->Name() == name) return root.get();
  }
  return nullptr;
}

std::vector<Handle<Object>> World::Roots() {
  std::vector<Handle<Object>> roots;
  for (const auto& root : Frames::Current().Roots) {
    if (root->ActiveInHierarchy()) roots.emplace_back(root.get());
  }
  return roots;
}

namespace {

void TellRunning(const std::function<void(Component&)>& call) {
  for (const auto& component : World::FindAll<Component>()) {
    // The list was made before the first call, so each component is checked again: an earlier call
    // may have destroyed or stopped it.
    if (component && component->Running()) Frames::Guard(component.Get(), [&] { call(*component); });
  }
}

}  // namespace

void World::TellPaused(bool paused) {
  TellRunning([paused](Component& component) { component.WhenPaused(paused); });
}
void World::TellFocused(bool focused) {
  TellRunning([focused](Component& component) { component.WhenFocused(focused); });
}
void World::TellQuitting() {
  TellRunning([](Component& component) { component.WhenQuitting(); });
}

}  // namespace Lumen
