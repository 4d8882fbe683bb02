/*
 * Describes downloadable content in two forms: a single package with its signature, and a
 * component made of files under a common root. The records are filled by Read and then passed on
 * through const aliases.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// A package to download.
struct CommonAsset : IJsonReadable {
  Text Provider;
  Text Url;
  Text FileSignature;

  void Read(const JsonValue& json) override;
};
using ICommonAsset = const CommonAsset;

// The files of a lobby component.
struct ComponentAsset : IJsonReadable {
  struct Asset : IJsonReadable {
    Text Name;
    Text FileExtension;
    std::int64_t FileSize = 0;
    // The checksum is kept as text, so it has to be parsed before it can be compared with a
    // computed number.
    Text Crc32;

    void Read(const JsonValue& json) override;
  };
  using IAsset = const Asset;

  Text RootPath;
  Text AssetContentType;
  // Unset until Read fills it, so test it before use.
  List<Ref<IAsset>> Assets;

  void Read(const JsonValue& json) override;
};
using IComponentAsset = const ComponentAsset;

}  // namespace Veltro
