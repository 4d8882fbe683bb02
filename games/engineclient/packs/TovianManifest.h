#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "games/engineclient/host/ManifestVersion.h"

namespace Veltro {

struct TovianFile {
  std::string File;            // the pack's name on the disk, by which the page asks for it
  std::int32_t Size = 0;       // in bytes: how much it counts while it is downloaded
  std::string CompressedFile;  // the archive that the server has it in; empty when it lies there as it is
};

struct TovianPlatform {
  std::string Platform;
  std::vector<TovianFile> Files;
};

// What packs a game has.
struct TovianManifest {
  static constexpr const char* MANIFEST_NAME = "tovian_manifest.json";

  std::string Name;
  std::string VersionString;
  ManifestVersion Version;
  std::vector<TovianPlatform> Platforms;
};

// A manifest for the platform that this device is.
struct TovianManifestRoot {
  // Throws for what is no manifest.
  static TovianManifestRoot Parse(std::string_view json);

  TovianManifest Manifest;
  std::string ServerUrl;
  std::string Platform;

  const TovianPlatform* GetPlatform() const;  // none when it has nothing for this one
};

std::string ToText(const TovianFile& file);
std::string ToText(const TovianManifestRoot& manifest);

}  // namespace Veltro
