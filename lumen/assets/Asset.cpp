#include "lumen/assets/Asset.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/assets/AssetKind.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/FileContext.h"
#include "lumen/device/EngineLog.h"

namespace Lumen {

DESCRIBE(Asset, (), ())

std::string ToText(const Asset& asset) {
  return Veltro::Format("{0} ({1})", asset.Name(), Veltro::TypeName(typeid(asset)));
}

Veltro::Ref<Asset> FindAsset(Veltro::JsonValue path, Veltro::FieldContext& context,
                             const std::type_info& type) {
  if (path.IsNull()) return nullptr;
  return dynamic_cast<ReferenceContext&>(context).FindAsset(path.StringView(), type);
}

void ThrowWrongClass(const Asset& asset, const std::type_info& expected) {
  throw Veltro::JsonException(Veltro::Format("{0} is no {1}", ToText(asset), Veltro::TypeName(expected)));
}

void FileContext::Warn(const std::string& message) { EngineLog::Warning(path_ + ": " + message); }

Veltro::Ref<Asset> FileContext::FindAsset(std::string_view path, const std::type_info& type) {
  auto asset = Bundle::Find(path, type);
  if (!asset)
    throw Veltro::JsonException(Veltro::Format("there is no {0} {1}", Veltro::TypeName(type), path));
  return asset;
}

namespace {

// A data asset: its class, its name and its fields.
const AssetKind data("asset", typeid(Asset), [](const AssetFile& file) -> Veltro::Ref<Asset> {
  const auto json = Veltro::KeptJson::Parse(file.Bytes);
  const std::string className = (*json)["class"].AsString();
  auto asset = Veltro::Classes::Create<Asset>(className);
  if (!asset) throw Veltro::JsonException(Veltro::Format("there is no asset class {0}", className));
  const auto name = json->Find("name");
  asset->SetName(name ? name->AsString() : std::string(file.Name));
  file.Announce(asset);

  FileContext context(std::string(file.Path));
  Veltro::ReadRecord(*Veltro::Classes::Of(*asset), dynamic_cast<void*>(asset.Get()), *json, context);
  return asset;
});

}  // namespace
}  // namespace Lumen
