#pragma once

#include "lumen/ui/Dropdown.h"

namespace Veltro {

// A region to choose, with the key that the backend knows it by.
class RegionOptionData : public Lumen::DropdownOption {
 public:
  RegionOptionData(std::string regionStringEnum, std::string regionName)
      : DropdownOption(std::move(regionName)), RegionStringEnum(std::move(regionStringEnum)) {}

  std::string RegionStringEnum;
};

}  // namespace Veltro
