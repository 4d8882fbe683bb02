#pragma once

#include <cstdint>

namespace Veltro {

// Through which masks something is drawn.
struct MaskInfo {
  std::uint32_t MaskMode = 0;  // 0: through those of the bank whose bits are named
  std::uint32_t MaskRootId = 0;
  std::uint32_t MaskBank = 0;
  std::uint32_t MaskBits = 0;
  std::int32_t InternalHash = 0;  // changes when the masks have moved

  bool IsGenuineMask() const { return MaskMode == 0; }
  // Whether both name the same masks, wherever these lie.
  bool operator==(const MaskInfo& other) const {
    return MaskMode == other.MaskMode && MaskRootId == other.MaskRootId && MaskBank == other.MaskBank &&
           MaskBits == other.MaskBits;
  }
};

}  // namespace Veltro
