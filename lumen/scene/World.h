#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "lumen/scene/Object.h"

namespace Lumen {

// The parts of a frame that other folders fill: each adds its own work once, beside its definition.
enum class Phase { Input, Motion, Layout, Drawing };

// Runs frames, loads scenes and finds objects.
class World {
 public:
  // One frame: finished outside work, input, scene changes; fixed steps; updates; due routines; animators and
  // tweens; late updates; layout; cameras, then canvases; end-of-frame waits; release of what was destroyed.
  // It needs no window and no real time.
  static void Step(double seconds);
  // Frames in real time, until Stop. Then everything is destroyed, the persistent objects last.
  static void Run();
  static void Stop();  // after the present frame

  static bool OnMainThread();  // on any thread

  // Runs at the start of the next frame, in order. The way in for other threads.
  static void Post(std::function<void()> work);
  // The same for a call of the described method on the root object of that name.
  static void Send(std::string object, std::string method, std::string text);

  // Replaces the loaded scenes at the start of the next frame. 0 is start-up, 1 the main scene.
  static void Load(int index);
  static void Load(std::string name);
  // Adds a scene to those that are loaded, and takes it away again, at the start of the next frame.
  static void LoadBeside(std::string name);
  static void Unload(std::string name);

  // In the loaded scenes and among the persistent objects: active ones only, in hierarchy order.
  template <class T>
  static Handle<T> Find() {
    for (const auto& root : Roots()) {
      if (auto found = root->GetBelow<T>()) return found;
    }
    return nullptr;
  }
  template <class T>
  static std::vector<Handle<T>> FindAll() {
    std::vector<Handle<T>> all;
    for (const auto& root : Roots()) root->CollectBelow(all, Object::Search::ActiveOnly);
    return all;
  }
  // By its exact name, which may hold dots and slashes.
  static Handle<Object> FindRoot(std::string_view name);
  static std::vector<Handle<Object>> Roots();  // active ones

  // Tells every running component.
  static void TellPaused(bool paused);
  static void TellFocused(bool focused);
  static void TellQuitting();

  static void Draw();  // the present frame once more

 private:
  static void RunWork(Phase phase);
};

class FrameWork {
 public:
  // Within a phase, lower orders come first.
  FrameWork(Phase phase, int order, void (*run)());

 private:
  friend class World;

  Phase phase_;
  int order_;
  void (*run_)();
  FrameWork* next_;
};

}  // namespace Lumen
