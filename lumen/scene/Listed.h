#pragma once

#include <vector>

#include "lumen/scene/Component.h"

namespace Lumen {

// A component of which all that run can be walked, in the order in which they were enabled.
template <class T>
class Listed : public Component {
 public:
  static std::vector<Handle<T>> AllRunning() { return running_; }

 protected:
  void WhenEnabled() override { running_.emplace_back(static_cast<T*>(this)); }
  void WhenDisabled() override { std::erase(running_, static_cast<T*>(this)); }

 private:
  static inline std::vector<Handle<T>> running_;
};

}  // namespace Lumen
