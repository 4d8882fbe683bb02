/*
 * Feeds touches into the input and runs one frame for each, so that a test sees their effect right
 * after the call. It remembers its last place, from which MoveBy counts and where Up lets go. A
 * tap therefore takes two frames.
 */
#pragma once

#include "lumen/device/Input.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

// A finger, or the mouse, for tests. Each of its acts takes a frame.
class TestFinger {
 public:
  // Fingers that touch at the same time need different numbers.
  explicit TestFinger(int id = 0) : id_(id) {}

  void Down(Vector2 at) { Do(Input::Happening::Kind::Down, at); }
  void Down(const Handle<Object>& on) { Down(MiddleOf(on)); }
  void MoveTo(Vector2 at) { Do(Input::Happening::Kind::Move, at); }
  void MoveBy(Vector2 way) { MoveTo(at_ + way); }
  void Up() { Do(Input::Happening::Kind::Up, at_); }

  void Tap(const Handle<Object>& on) { Tap(MiddleOf(on)); }
  void Tap(Vector2 at) {
    Down(at);
    Up();
  }

  // Takes the place in the world for that on the screen, so the canvas must have both agree.
  static Vector2 MiddleOf(const Handle<Object>& object) {
    const RectTransform& rectangle = object->Rectangle();
    return rectangle.ToWorld(rectangle.Rect().Center()).Flat();
  }

 private:
  void Do(Input::Happening::Kind what, Vector2 at) {
    at_ = at;
    Input::Feed({.What = what, .Finger = id_, .Position = at});
    World::Step(0.02);
  }

  int id_;
  Vector2 at_;
};

}  // namespace Lumen
