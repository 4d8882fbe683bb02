#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

#include "games/engineclient/packs/IMaterial.h"

namespace Veltro {

// A mask, as the page has introduced it.
class MaskMaterial final : public IMaterial {
 public:
  // Reads four numbers, and moves the index behind them. Throws a FormatException where there are fewer.
  static MaskMaterial Create(std::span<const std::uint32_t> data, std::size_t& index);

  std::uint32_t RootElementId = 0;
  std::uint32_t Bank = 0;
  std::uint32_t BitPlane = 0;
  std::uint32_t Hash = 0;

  void Dispose() override {}
};

}  // namespace Veltro
