#pragma once

#include <utility>

#include "base/Ref.h"

namespace Veltro {

template <class... T>
class ITuple;

template <class T1>
class ITuple<T1> {
 public:
  const T1& Item1() const { return item1_; }

 protected:
  explicit ITuple(T1 first) : item1_(std::move(first)) {}

 private:
  T1 item1_;
};

// Two values that travel as one and never change. A tuple equals only itself.
template <class T1, class T2>
class ITuple<T1, T2> : public ITuple<T1> {
 public:
  const T2& Item2() const { return item2_; }

 private:
  friend class Tuple;
  ITuple(T1 first, T2 second) : ITuple<T1>(std::move(first)), item2_(std::move(second)) {}

  T2 item2_;
};

class Tuple {
 public:
  template <class T1, class T2>
  static Ref<ITuple<T1, T2>> Create(T1 first, T2 second) {
    return std::shared_ptr<ITuple<T1, T2>>(new ITuple<T1, T2>(std::move(first), std::move(second)));
  }
};

}  // namespace Veltro
