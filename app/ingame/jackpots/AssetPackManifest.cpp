/*
 * Turns an XML list of assets into file paths below one folder. ParseManifest has expat call
 * ManifestReader::Read at each opening tag, which fills the manifest as it goes, so a mistake
 * leaves what was read before it. Once parsing has ended, the paths from Files are checked, and a
 * single one outside the folder empties the list.
 */
#include "app/ingame/jackpots/AssetPackManifest.h"

#include <expat.h>

#include <algorithm>
#include <filesystem>

#include "core/log/Log.h"

namespace Veltro {
namespace {

struct ManifestReader {
  AssetPackManifest& Manifest;
  const XML_Parser Parser;
  const char* Mistake = nullptr;

  void Read(std::string_view element, const XML_Char** attributes);
  // Ends the parsing for good: XML_Parse then reports an error, and Mistake takes the place of
  // expat's own message in the log.
  void Stop(const char* mistake) {
    Mistake = mistake;
    XML_StopParser(Parser, XML_FALSE);
  }
};

void ManifestReader::Read(std::string_view element, const XML_Char** attributes) {
  const bool isAsset = element == "asset";
  // Other elements are passed over, but assets nested in them still count, since expat reports
  // opening tags at any depth. An asset without attributes adds nothing.
  if (!*attributes || (!isAsset && element != "assets")) return;
  AssetPackManifest::Asset asset;
  for (; *attributes; attributes += 2) {
    const std::string_view name = attributes[0], value = attributes[1];
    if (name == "path" && !isAsset) {
      Manifest.Path = value;
    } else if (name == "name") {
      asset.Name = value;
    } else if (name == "type") {
      asset.FileExtension = value;
    } else if (name == "size") {
      const auto size = ParseInteger(value);
      // Returns before the asset is added, so the one with the bad size isn't listed.
      if (!size) return Stop("a size is no number");
      asset.FileSize = *size;
    } else if (name == "crc32") {
      asset.Crc32 = value;
    }
  }
  if (isAsset) Manifest.Assets.push_back(std::move(asset));
}

bool LeadsElsewhere(const std::filesystem::path& file) {
  // Compares whole parts of the path: "a/../b" is caught, "a..b" isn't.
  return file.is_absolute() || std::ranges::find(file, std::filesystem::path("..")) != file.end();
}

}  // namespace

std::vector<std::string> AssetPackManifest::Files() const {
  std::vector<std::string> files;
  for (const Asset& asset : Assets) {
    // An absolute name replaces the folder instead of extending it, which is why the joined path
    // is checked and not Path alone.
    files.push_back((std::filesystem::path(Path) / (asset.Name + "." + asset.FileExtension)).string());
  }
  return files;
}

Ref<IAssetPackManifest> AssetPackManifest::ParseManifest(std::string_view xml) {
  const auto manifest = MakeRef<AssetPackManifest>();
  // The encoding given here overrules the one that the document declares.
  const std::unique_ptr<XML_ParserStruct, decltype(&XML_ParserFree)> parser(XML_ParserCreate("UTF-8"),
                                                                            &XML_ParserFree);
  ManifestReader reader{*manifest, parser.get()};
  XML_SetUserData(parser.get(), &reader);
  XML_SetStartElementHandler(parser.get(), [](void* self, const XML_Char* name, const XML_Char** attributes) {
    static_cast<ManifestReader*>(self)->Read(name, attributes);
  });
  // It could define entities that grow without end.
  XML_SetStartDoctypeDeclHandler(parser.get(),
                                 [](void* self, const XML_Char*, const XML_Char*, const XML_Char*, int) {
                                   static_cast<ManifestReader*>(self)->Stop("it has a document type");
                                 });
  if (XML_Parse(parser.get(), xml.data(), static_cast<int>(xml.size()), XML_TRUE) != XML_STATUS_OK) {
    Log::Warn("AssetPackManifest", "Unable to parse xml {0}",
              reader.Mistake ? reader.Mistake : XML_ErrorString(XML_GetErrorCode(parser.get())));
  }
  if (std::ranges::any_of(manifest->Files(), LeadsElsewhere)) {
    Log::Warn("AssetPackManifest", "The assets of {0} aren't all in its folder", manifest->Path);
    manifest->Assets.clear();
  }
  return manifest;
}

}  // namespace Veltro
