/*
 * Finds out which file holds what, and which templates are still to be made. The constructor first
 * reads all prefabs, assets and Drafts.json to fill wanted_, templates_ and assets_; then it looks
 * for the holders of wanted paths that have no file, and last gives each holder still without a
 * template a path among the drafts. The first path entered for a class stays, since emplace
 * doesn't overwrite.
 */
#include "sandbox/content/TemplateIndex.h"

#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "sandbox/content/Holders.h"

namespace Veltro {
namespace {

// In whatever field a path stands.
void FindTemplates(JsonValue json, const std::string& path, std::map<std::string, std::string>& wanted) {
  // The first file that names a template is the one that a complaint names.
  if (json.IsString() && json.StringView().ends_with(".prefab")) wanted.emplace(json.AsString(), path);
  if (!json.IsArray() && !json.IsObject()) return;
  for (const JsonValue item : json.EachItem()) FindTemplates(item, path, wanted);
}

}  // namespace

std::string BareName(std::string_view path) {
  path = path.substr(path.rfind('/') + 1);
  return std::string(path.substr(0, path.rfind('.')));
}

TemplateIndex::TemplateIndex(const ContentFiles& files) {
  for (const auto& [path, contents] : files) {
    if (path.ends_with(".prefab") || path.ends_with(".asset") || path == "Drafts.json") {
      Read(path, *KeptJson::Parse(contents));
    }
  }
  for (const auto& [path, asking] : wanted_) {
    if (files.contains(path)) continue;
    // For Assets/Prefabs/Popup_Error.prefab, name is Popup_Error and subject is Error, so
    // ErrorPopupProperties is tried first, then ErrorProperties, then Error.
    const std::string name = BareName(path);
    const std::string subject = name.substr(name.rfind('_') + 1);
    const std::string holder = subject + "Properties";
    // Some subjects have a screen and a popup, each with a holder of its own.
    const ClassInfo* info = name.starts_with("Popup_") ? FindHolder(subject + "PopupProperties") : nullptr;
    if (!info) info = FindHolder(holder);
    if (!info) info = FindHolder(subject);  // of a tool
    if (info) {
      missing_.emplace(path, info);
      templates_.emplace(info, path);
    } else {
      Lumen::EngineLog::Error(Format("{0}: there is neither {1} nor a holder {2}", asking, path, holder));
    }
  }
  for (const ClassInfo* info : Classes::All()) {
    if (!IsHolder(*info)) continue;
    const std::string path =
        "Assets/AppAssets/Drafts/" + Replace(SimpleName(*info), "Properties", "") + ".prefab";
    // Only a holder that has no template yet, neither found nor wanted, gets this path and counts
    // as missing.
    if (templates_.emplace(info, path).second) missing_.emplace(path, info);
  }
}

void TemplateIndex::Read(const std::string& path, JsonValue json) {
  FindTemplates(json, path, wanted_);
  if (path.ends_with(".asset")) {
    const ClassInfo* info = Classes::Find(json.TextOf("class"));
    if (info) assets_.emplace(info, path);
  } else if (const auto components = json.Find("components")) {
    // Only the components of the outermost object count, not those of its children.
    for (const JsonValue component : components->EachItem()) {
      if (const ClassInfo* info = Classes::Find(component["class"].AsString()))
        templates_.emplace(info, path);
    }
  }
}

std::string TemplateIndex::AssetOf(const ClassInfo* info) const {
  const auto asset = assets_.find(info);
  return asset == assets_.end() ? "" : asset->second;
}

}  // namespace Veltro
