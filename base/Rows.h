#pragma once

#include <functional>
#include <string>

#include "base/Exception.h"

namespace Veltro {

// One row of a table that stands in several files: each subsystem brings its own rows, and the numbers say in
// which order they are added. A row that nobody has written is simply absent.
//
//   const Row<ModelLocator> errors(ModelOrder::Errors, &ModelLocator::AddModel<ErrorModel>);
template <class Target>
class Row {
 public:
  Row(int number, std::function<void(Target&)> add) : number_(number), add_(std::move(add)) {
    const Row** place = &first_;
    while (*place && (*place)->number_ < number) place = &(*place)->next_;
    next_ = *place;
    *place = this;
  }

  static void AddAll(Target& target) {
    for (const Row* row = first_; row; row = row->next_) {
      if (row->next_ && row->next_->number_ == row->number_)
        throw InvalidOperationException("Two rows have the number " + std::to_string(row->number_));
      row->add_(target);
    }
  }

 private:
  static inline constinit const Row* first_ = nullptr;

  int number_;
  std::function<void(Target&)> add_;
  mutable const Row* next_;
};

}  // namespace Veltro
