#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Veltro {

// What a pack begins with.
struct TovianHeader {
  static constexpr std::string_view Magic = "TOVI";
  static constexpr std::size_t Size = 34;  // in bytes

  float Version = 1;
  std::uint32_t SceneOffset = Size;  // of the tags
  std::uint32_t SceneSize = 0;
  std::uint32_t AssetOffset = 0;  // of the bytes of pictures and videos
  std::uint32_t AssetSize = 0;
  // Of the tool that has written it.
  std::uint16_t ExporterMajorVer = 1;
  std::uint16_t ExporterMinorVer = 0;
  std::uint16_t ExporterBuildVer = 0;
};

std::string ToText(const TovianHeader& header);

// Stands before each name in a pack.
struct TovianTag {
  static constexpr std::int32_t NodeTag = 1;
  static constexpr std::int32_t NameLength = 4;
  static constexpr std::size_t Size = 16;  // in bytes, with the name

  std::int32_t Tag = 0;
  std::int32_t TagIDLength = NameLength;
  std::int32_t TagLength = 0;  // of what follows the name

  bool IsNodeTag() const { return Tag == NodeTag; }
};

}  // namespace Veltro
