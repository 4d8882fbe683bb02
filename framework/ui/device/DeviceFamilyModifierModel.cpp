/*
 * Finds the family of the device when the component is created, publishes it to all modifiers
 * through their static field, and takes the game offset from the modifiers below that match.
 */
#include "framework/ui/device/DeviceFamilyModifierModel.h"

#include <algorithm>

#include "base/Classes.h"
#include "core/log/Log.h"
#include "framework/ui/device/DeviceFamilyAttributes.h"
#include "framework/ui/device/DeviceFamilyModifiers.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(DeviceFamilyModifierModel, (Lumen::Component), (DeviceFamilies))

void DeviceFamilyModifierModel::WhenCreated() {
  currentDeviceFamily_ = FindFamily();
  // Must come before the loop, because MatchDeviceFamily compares with this static.
  DeviceFamilyModifier::CurrentDeviceFamily = currentDeviceFamily_;
  for (const auto& modifier : Owner().GetAllBelow<GameOffsetModifier>()) {
    // The last match wins as a whole; offsets aren't added up. Without a match the default stays.
    if (modifier->MatchDeviceFamily()) gameOffset_ = modifier->GameOffset();
  }
  Log::Debug(this, "Device Family detected: {0}", currentDeviceFamily_);
}

DeviceFamily DeviceFamilyModifierModel::FindFamily() const {
  struct Family {
    Veltro::DeviceFamily Name;
    std::vector<Lumen::Handle<IDeviceFamilyAttribute>> Attributes;
  };
  std::vector<Family> families;
  for (const DeviceFamilyDefinition& definition : DeviceFamilies) {
    // A family defined twice keeps its first place in the order but gets the attributes of its
    // last definition.
    auto family = std::ranges::find(families, definition.DeviceFamily, &Family::Name);
    // Inserting may move the elements, so the iterator is taken from the result.
    if (family == families.end()) family = families.insert(family, {definition.DeviceFamily, {}});
    family->Attributes = definition.Attributes->GetAll<IDeviceFamilyAttribute>();
  }

  const auto found = std::ranges::find_if(families, [](const Family& family) {
    // An object without attributes matches every device, so it can serve as a fallback at the end;
    // families after it are never reached.
    return std::ranges::all_of(family.Attributes, [](const auto& one) { return one->DoesMatch(); });
  });
  return found == families.end() ? DeviceFamily::Unknown : found->Name;
}

}  // namespace Veltro
