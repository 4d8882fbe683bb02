#pragma once

#include <cstdint>

namespace Veltro {

// Screens and buttons that want a key of the device implement these. The lowest priority is asked first, and
// among equals what lies on top; whoever answers true has handled the key.

class IBackKeyPressedHandler {
 public:
  virtual ~IBackKeyPressedHandler() = default;
  virtual bool BackKeyPressed() = 0;
  virtual std::int32_t Priority() const = 0;
};

class IMenuKeyPressedHandler {
 public:
  virtual ~IMenuKeyPressedHandler() = default;
  virtual bool MenuKeyPressed() = 0;
  virtual std::int32_t Priority() const = 0;
};

class IHomeKeyPressedHandler {
 public:
  virtual ~IHomeKeyPressedHandler() = default;
  virtual bool HomeKeyPressed() = 0;
  virtual std::int32_t Priority() const = 0;
};

}  // namespace Veltro
