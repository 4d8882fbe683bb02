/*
 * Tells through an interface whether the app runs in the editor and whether its platform is
 * Android; both answers are asked of Lumen::App at each call.
 */
#pragma once

#include "lumen/device/App.h"

namespace Veltro {

// What kind of build this is.
class IEnvironmentFlags {
 public:
  virtual ~IEnvironmentFlags() = default;
  virtual bool LUMEN_EDITOR() const = 0;
  virtual bool LUMEN_ANDROID() const = 0;
};

class EnvironmentFlags final : public IEnvironmentFlags {
 public:
  bool LUMEN_EDITOR() const override { return Lumen::App::IsEditor(); }
  bool LUMEN_ANDROID() const override { return Lumen::App::Platform() == Lumen::RuntimePlatform::Android; }
};

}  // namespace Veltro
