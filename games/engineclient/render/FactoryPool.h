#pragma once

#include <memory>
#include <vector>

namespace Veltro {

// Records that are used again and again. They come back as they were left.
template <class T>
class FactoryPool {
 public:
  explicit FactoryPool(int size) {
    for (int i = 0; i < size; ++i) pool_.push_back(std::make_unique<T>());
  }

  std::unique_ptr<T> Retrieve() {
    if (pool_.empty()) return std::make_unique<T>();
    auto record = std::move(pool_.back());
    pool_.pop_back();
    return record;
  }
  void Return(std::unique_ptr<T> record) { pool_.push_back(std::move(record)); }

 private:
  std::vector<std::unique_ptr<T>> pool_;
};

}  // namespace Veltro
