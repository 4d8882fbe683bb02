/*
 * Reads what is needed to download packages and component files. A package must have its address
 * and signature, while the members of a component and of its files are optional.
 */
#include "contracts/games/Assets.h"

namespace Veltro {

void CommonAsset::Read(const JsonValue& json) {
  Optional(json, "provider", Provider);
  Required(json, "url", Url);
  Required(json, "file_signature", FileSignature);
}

void ComponentAsset::Asset::Read(const JsonValue& json) {
  Optional(json, "name", Name);
  // "type" fills FileExtension, and the names differ in the JSON.
  Optional(json, "type", FileExtension);
  Optional(json, "size", FileSize);
  Optional(json, "crc32", Crc32);
}

void ComponentAsset::Read(const JsonValue& json) {
  Optional(json, "root_path", RootPath);
  Optional(json, "asset_content_type", AssetContentType);
  Items<Asset>(json, "asset_files", Assets);
}

}  // namespace Veltro
