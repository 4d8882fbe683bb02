/*
 * Turns the JSON of a data file into an asset, together with the further assets written inside it.
 * Reading takes two passes: MakeParts walks the fields and creates each inner asset empty, then
 * FillParts and Fill read the fields, and FindAsset answers with what the first pass made. Parts
 * are kept by the place of their JSON value, so meeting a value again gives the same asset.
 */
#include "lumen/assets/FileReader.h"

#include <ranges>
#include <vector>

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "lumen/assets/AssetKind.h"

namespace Lumen {
namespace {

// Assets that refer to each other in a circle live as long as the process. Here they let go.
std::vector<std::weak_ptr<Asset>> made;

// Copies an empty asset of the same class over each one still alive. That drops its references,
// and so the circles come apart.
const Veltro::ProcessState freshFileReader([] {
  for (const auto& one : std::exchange(made, {})) {
    const auto asset = one.lock();
    if (!asset) continue;
    const Veltro::ClassInfo& info = *Veltro::Classes::Of(*asset);
    const auto empty = info.Create();
    FileReader context("", *asset);  // forgets the parts
    // A dynamic_cast to void* gives the start of the complete object, not that of its Asset base.
    Veltro::CopyRecord(info, dynamic_cast<void*>(asset.get()), dynamic_cast<void*>(empty.get()), context);
  }
});

Veltro::Ref<Asset> Make(const std::string& className, Veltro::JsonValue json) {
  auto asset = Veltro::Classes::Create<Asset>(className);
  if (!asset) throw Veltro::JsonException("there is no asset class " + className);
  if (const auto name = json.Find("name")) asset->SetName(name->AsString());
  made.push_back(asset.Shared());
  return asset;
}

const AssetKind data("asset", typeid(Asset), [](const AssetFile& file) -> Veltro::Ref<Asset> {
  std::erase_if(made, [](const auto& asset) { return asset.expired(); });
  const auto json = Veltro::KeptJson::Parse(file.Bytes);
  const auto asset = Make((*json)["class"].AsString(), *json);
  if (asset->Name().empty()) asset->SetName(std::string(file.Name));
  // Must come before the fields are read: a file that they lead to may refer back to this asset,
  // which is then found though still unfilled.
  file.Announce(asset);
  FileReader(std::string(file.Path), *asset).Read(*json);
  return asset;
});

}  // namespace

FileReader::FileReader(std::string path, Asset& whole) : FileContext(std::move(path)), whole_(whole) {
  whole.parts_.clear();
}

void FileReader::Read(Veltro::JsonValue json) {
  MakeParts(*Veltro::Classes::Of(whole_), json, whole_.Name());
  FillParts();
  Fill(whole_, json, whole_.Name());
}

// A written object is the part made for it in the first pass. "#Hall" is sought among this file's
// parts, and other text in the open bundles.
Veltro::Ref<Asset> FileReader::FindAsset(Veltro::JsonValue value, const std::type_info& type) {
  if (value.IsObject()) return MakePart(value, type, whole_.Name());
  const std::string_view path = value.StringView();
  return path.starts_with('#') ? whole_.Part(path.substr(1), type) : FileContext::FindAsset(value, type);
}

void FileReader::MakeParts(const Veltro::ClassInfo& info, Veltro::JsonValue fields,
                           const std::string& place) {
  // Unknown names are passed over here. Fill reports them, so each is told once.
  for (const auto& [name, value] : fields.EachMember()) {
    if (const Veltro::FieldInfo* field = info.FindField(name)) MakeParts(*field->Type, value, place);
  }
}

void FileReader::MakeParts(const Veltro::FieldType& type, Veltro::JsonValue value, const std::string& place) {
  if (type.Item() && value.IsArray()) {
    for (const Veltro::JsonValue item : value.EachItem()) MakeParts(*type.Item(), item, place);
  } else if (type.Record() && value.IsObject()) {
    MakeParts(*type.Record(), value, place);
  } else if (type.Target() && value.IsObject()) {
    try {
      MakePart(value, *type.Target(), place);
    } catch (const std::exception&) {
      // Reading the field will fail in the same way, and tell.
    }
  }
}

Veltro::Ref<Asset> FileReader::MakePart(Veltro::JsonValue json, const std::type_info& type,
                                        const std::string& place) {
  if (const auto known = parts_.find(json.Place()); known != parts_.end()) return known->second.asset;
  const auto className = json.Find("class");
  const auto asset = Make(className ? className->AsString() : Veltro::TypeName(type), json);
  std::string ownPlace = place;
  if (!asset->Name().empty()) {
    // A part Hall inside the whole Hut gets the place "Hut/Hall". One without a name keeps the
    // place of its owner.
    ownPlace += "/" + asset->Name();
    whole_.parts_.emplace(asset->Name(), asset);
  }
  parts_.emplace(json.Place(), Part{asset, json, ownPlace});
  MakeParts(*Veltro::Classes::Of(*asset), json, ownPlace);
  return asset;
}

void FileReader::FillParts() {
  for (const auto& [_, part] : parts_) Fill(*part.asset, part.json, part.place);
  // Starts only when all parts are filled. Going backwards through the file's order tells an inner
  // asset before the one around it.
  for (const auto& [_, part] : std::views::reverse(parts_)) {
    At({part.place}, [&] { part.asset->WhenLoaded(); });
  }
}

void FileReader::Fill(Asset& asset, Veltro::JsonValue json, const std::string& place) {
  const Veltro::ClassInfo& info = *Veltro::Classes::Of(asset);
  At({place, ", ", info.Name}, [&] {
    // Make has already used these two keys, so they must not count as unknown fields.
    Veltro::ReadRecord(info, dynamic_cast<void*>(&asset), json, *this, {"class", "name"});
  });
}

}  // namespace Lumen
