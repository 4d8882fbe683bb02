/*
 * Turns the JSON of a manifest into plain structs and finds the entry of one platform among them.
 * Parse fills in only what the JSON holds; the caller has to set Platform afterwards, because
 * GetPlatform searches by it.
 */
#include "games/engineclient/packs/TovianManifest.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Json.h"

namespace Veltro {
namespace {

// "3.1"; what is no number counts as 0.
ManifestVersion VersionOf(std::string_view text) {
  const std::size_t dot = text.find('.');
  // Only a missing dot is refused: "3" throws, while "3.x" gives 3 and 0.
  if (dot == text.npos) throw FormatException(Format("The version {0} has no dot", text));
  const auto number = [](std::string_view part) { return ParseInteger<std::int32_t>(part).value_or(0); };
  return {number(text.substr(0, dot)), number(text.substr(dot + 1))};
}

TovianPlatform PlatformOf(JsonValue json) {
  TovianPlatform platform{json["platform"].AsString(), {}};
  for (const JsonValue file : json["files"].EachItem()) {
    // A negative size becomes 0, so it can't lower the downloader's total. An empty CompressedFile
    // marks a pack that is downloaded as it is.
    platform.Files.push_back({.File = file["file"].AsString(),
                              .Size = std::max(0, file["size"].AsInt()),
                              .CompressedFile = file.TextOf("compressedFile")});
  }
  return platform;
}

}  // namespace

TovianManifestRoot TovianManifestRoot::Parse(std::string_view json) {
  const KeptJson document = KeptJson::Parse(json);
  const JsonValue manifest = (*document)["manifest"];
  TovianManifestRoot root;
  root.Manifest.Name = manifest["name"].AsString();
  // The default needs its dot, as VersionOf throws for a text without one.
  root.Manifest.VersionString = manifest.Has("version") ? manifest["version"].AsString() : "1.0";
  root.Manifest.Version = VersionOf(root.Manifest.VersionString);
  if (const auto platforms = manifest.Find("platforms")) {
    for (const JsonValue platform : platforms->EachItem()) {
      root.Manifest.Platforms.push_back(PlatformOf(platform));
    }
  }
  return root;
}

const TovianPlatform* TovianManifestRoot::GetPlatform() const {
  const auto found = std::ranges::find(Manifest.Platforms, Platform, &TovianPlatform::Platform);
  // The pointer leads into Manifest.Platforms and is valid only as long as that list isn't changed
  // or destroyed.
  return found == Manifest.Platforms.end() ? nullptr : &*found;
}

std::string ToText(const TovianFile& file) {
  return Format("file: {0} size: {1} compressed_file: {2}", file.File, file.Size, file.CompressedFile);
}

std::string ToText(const TovianManifestRoot& manifest) {
  return Format("Supports: {0} platforms", manifest.Manifest.Platforms.size());
}

}  // namespace Veltro
