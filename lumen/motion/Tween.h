#pragma once

#include <boost/describe/enum.hpp>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>

#include "base/DateTime.h"
#include "base/Event.h"
#include "lumen/scene/Values.h"

namespace Lumen {

class FrameWork;

enum class Easing : std::int32_t { Linear, CubicOut, QuarticOut };
BOOST_DESCRIBE_ENUM(Easing, Linear, CubicOut, QuarticOut)

namespace Tweening {

// The type of the value that a setter takes.
template <class Setter>
struct Taken : Taken<decltype(&Setter::operator())> {};
template <class Class, class Result, class Value>
struct Taken<Result (Class::*)(Value)> {
  using Type = std::remove_cvref_t<Value>;
};
template <class Class, class Result, class Value>
struct Taken<Result (Class::*)(Value) const> : Taken<Result (Class::*)(Value)> {};

template <class Value>
Value Between(const Value& from, const Value& to, double part) {
  if constexpr (std::integral<Value>) {
    return static_cast<Value>(std::round(from + (static_cast<long double>(to) - from) * part));
  } else if constexpr (std::floating_point<Value>) {
    return static_cast<Value>(from + (to - from) * part);
  } else {
    return Blend(from, to, static_cast<float>(part));
  }
}

}  // namespace Tweening

// A number, vector or colour that runs from one value to another in game time.
//
//   Tween::Make(this, 0, 1, FadeTime, &Tile::SetAlpha)->Then(this, &Tile::WhenShown)->Start();
//
// It ends with its owner. Nobody else needs to hold it while it runs.
class Tween : public std::enable_shared_from_this<Tween> {
 public:
  // The setter is a method of the owner's or a lambda. What it takes is the type that the values have.
  template <std::derived_from<Veltro::Tracked> Owner, class Setter,
            class Value = typename Tweening::Taken<Setter>::Type>
  static Veltro::Ref<Tween> Make(Owner* owner, std::type_identity_t<Value> from,
                                 std::type_identity_t<Value> to, double seconds, Setter set,
                                 Easing easing = Easing::Linear) {
    return std::make_shared<Tween>(owner, seconds, easing, [owner, from, to, set](double part) mutable {
      const Value value = part < 1 ? Tweening::Between(from, to, part) : to;
      if constexpr (std::is_member_function_pointer_v<Setter>) {
        (owner->*set)(value);
      } else {
        set(value);
      }
    });
  }
  Tween(const Veltro::Tracked* owner, double seconds, Easing easing, std::function<void(double part)> show);

  Veltro::Event<> Started;
  Veltro::Event<> Stepped;
  Veltro::Event<> Completed;

  // Adds a listener for the completion.
  template <class... Listening>
  Veltro::Ref<Tween> Then(Listening&&... listener) {
    Completed.Add(std::forward<Listening>(listener)...);
    return shared_from_this();
  }

  // A tween of 0 seconds has completed when this returns.
  Veltro::Ref<Tween> Start();
  // The same, as if it had been done at that moment of game time.
  Veltro::Ref<Tween> Start(Veltro::TimeSpan at);
  Veltro::TimeSpan Length() const { return length_; }
  bool Running() const { return running_; }
  void Stop();    // leaves the value where it is
  void Finish();  // goes to the end value and completes now
  static void StopAll(const Veltro::Tracked* owner);

 private:
  void Advance();
  void Show(double part);
  void Complete();
  static void StepAll();

  static const FrameWork stepping_;

  const Veltro::Tracked* owner_;
  Veltro::Lifeline life_;
  Veltro::TimeSpan length_;
  Easing easing_;
  std::function<void(double)> show_;
  Veltro::TimeSpan start_;
  bool running_ = false;
};

}  // namespace Lumen
