/*
 * Reads four numbers of a flat array into a mask and leaves the caller's index behind them, so
 * that several masks can be read in a row.
 */
#include "games/engineclient/render/MaskMaterial.h"

#include "base/Exception.h"

namespace Veltro {

MaskMaterial MaskMaterial::Create(std::span<const std::uint32_t> data, std::size_t& index) {
  // The index is compared first, since the unsigned difference would wrap round if it lay beyond
  // the end.
  if (index > data.size() || data.size() - index < 4) throw FormatException("A mask has four numbers");
  MaskMaterial material;
  material.RootElementId = data[index++];
  material.Bank = data[index++];
  material.BitPlane = data[index++];
  material.Hash = data[index++];
  return material;
}

}  // namespace Veltro
