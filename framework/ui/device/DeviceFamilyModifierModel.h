#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "framework/ui/device/IDeviceFamilyModifierModel.h"
#include "lumen/scene/Component.h"

namespace Veltro {

struct DeviceFamilyDefinition {
  Veltro::DeviceFamily DeviceFamily = Veltro::DeviceFamily::Unknown;
  Lumen::Handle<Lumen::Object> Attributes;  // all that it has must match
};
BOOST_DESCRIBE_STRUCT(DeviceFamilyDefinition, (), (DeviceFamily, Attributes))

// Finds out once to which family the device belongs: to the first that matches. Then it tells the modifiers.
class DeviceFamilyModifierModel : public Lumen::Component, public IDeviceFamilyModifierModel {
 public:
  static constexpr int CreationOrder = -30;  // other models may ask for the family while they are initialised

  std::vector<DeviceFamilyDefinition> DeviceFamilies;

  void Initialize(IModelLocator& locator, const Ref<IVeltroContext>&) override { locator_ = &locator; }
  IModelLocator& ModelLocator() const { return *locator_; }

  DeviceFamily CurrentDeviceFamily() const override { return currentDeviceFamily_; }
  const Veltro::GameOffset& GameOffset() const override { return gameOffset_; }
  void SetGameOffset(const Veltro::GameOffset& offset) override { gameOffset_ = offset; }

 protected:
  void WhenCreated() override;

 private:
  DeviceFamily FindFamily() const;

  Lumen::Handle<IModelLocator> locator_;
  DeviceFamily currentDeviceFamily_ = DeviceFamily::Unknown;
  Veltro::GameOffset gameOffset_;
};

}  // namespace Veltro
