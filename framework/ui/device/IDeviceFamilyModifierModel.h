/*
 * Declares the interface for reading the device family and for reading or replacing a view's
 * margins.
 */
#pragma once

#include "framework/mvp/IModelLocator.h"
#include "framework/ui/device/DeviceFamily.h"

namespace Veltro {

// The margins that a game's view keeps free.
struct GameOffset {
  std::int32_t Left = 0;
  std::int32_t Right = 0;
  std::int32_t Top = 0;
  std::int32_t Bottom = 0;

  bool operator==(const GameOffset&) const = default;
};

class IDeviceFamilyModifierModel : public virtual IModel {
 public:
  virtual DeviceFamily CurrentDeviceFamily() const = 0;
  // The namespace is needed because the method hides the type of the same name.
  virtual const Veltro::GameOffset& GameOffset() const = 0;
  virtual void SetGameOffset(const Veltro::GameOffset& offset) = 0;
};

}  // namespace Veltro
