/*
 * Wraps engine bundles and their manifest. Making a wrapper offers the bundle's atlases through
 * the SpriteAtlasResolver until Unload withdraws them; assets come at once or by a promise that
 * the world settles later. The manifest class answers from its entries, searched afresh on each
 * call.
 */
#include "core/bundles/AssetBundle.h"

#include <algorithm>

#include "core/bundles/SpriteAtlasResolver.h"
#include "core/utilities/Given.h"
#include "lumen/scene/World.h"

namespace Veltro::Brum::Utilities::LumenWrappers {
namespace {

bool Contains(const std::vector<std::string>& all, const std::string& one) {
  return std::ranges::find(all, one) != all.end();
}

}  // namespace

// Registers only the finished object, as the resolver takes the shared pointer; waiting atlas
// requests may be answered before this returns.
Ref<AssetBundle> AssetBundle::Make(Ref<Lumen::Bundle> assetBundle) {
  const std::shared_ptr<AssetBundle> made(new AssetBundle(Given(std::move(assetBundle), "assetBundle")));
  SpriteAtlasResolver::Instance()->RegisterSpriteAtlasesInBundle(made);
  return made;
}

void AssetBundle::Unload(bool) {
  if (!assetBundle_) return;
  // The local holds the engine bundle until the resolver is done, while a repeated call already
  // finds assetBundle_ empty.
  const auto unloaded = std::exchange(assetBundle_, nullptr);
  SpriteAtlasResolver::Instance()->UnregisterSpriteAtlasesInBundle(*this);
}

Ref<Lumen::Asset> AssetBundle::Load(std::string_view name, const std::type_info& type) const {
  return assetBundle_->Load(name, type);
}

Ref<Promise<Ref<Lumen::Asset>>> AssetBundle::LoadAsync(const std::string& name,
                                                       const std::type_info& type) const {
  const auto promise = MakeRef<Promise<Ref<Lumen::Asset>>>();
  // The task owns copies, so an Unload after the call does not stop it; after an earlier Unload,
  // bundle is null and the promise fails. type may stay a reference, since type_info objects last
  // until the program ends.
  Lumen::World::Post([promise, bundle = assetBundle_, bundleName = name_, name, &type] {
    const Ref<Lumen::Asset> asset = bundle ? bundle->Load(name, type) : nullptr;
    if (asset) return promise->Dispatch(asset);
    promise->ReportFail(
        MakeFailure<Exception>("Failed to load asset " + name + " from bundle " + bundleName));
  });
  return promise;
}

// ---------------------------------------------------------------------------------------------------------

std::vector<std::string> AssetBundleManifest::GetAllAssetBundles() const {
  std::vector<std::string> names;
  for (const auto& bundle : manifest_->Bundles) names.push_back(bundle.Name);
  return names;
}

std::vector<std::string> AssetBundleManifest::GetAllAssetBundlesWithVariant() const {
  std::vector<std::string> names = GetAllAssetBundles();
  std::erase_if(names, [](const std::string& name) { return name.find('.') == std::string::npos; });
  return names;
}

std::vector<std::string> AssetBundleManifest::GetAllDependencies(std::string_view bundle) const {
  std::vector<std::string> all{std::string(bundle)};  // bundles may depend on each other in a circle
  // The list grows while it is walked: menu.hd adds fonts, fonts adds base, and base names fonts
  // again, which is skipped.
  for (std::size_t i = 0; i < all.size(); ++i) {
    for (const std::string& one : GetDirectDependencies(all[i])) {
      if (!Contains(all, one)) all.push_back(one);
    }
  }
  all.erase(all.begin());
  return all;
}

std::vector<std::string> AssetBundleManifest::GetAssetBundlesWithoutVariant() const {
  std::vector<std::string> names;
  for (const auto& bundle : manifest_->Bundles) {
    // Without a dot, find gives npos and substr keeps the whole name.
    const std::string name = bundle.Name.substr(0, bundle.Name.find('.'));
    if (!Contains(names, name)) names.push_back(name);
  }
  return names;
}

const Lumen::BundleManifest::Entry& AssetBundleManifest::Find(std::string_view bundle) const {
  // Static, because Find returns a reference; its empty fields answer for unknown bundles.
  static const Lumen::BundleManifest::Entry unknown;
  const auto found = std::ranges::find(manifest_->Bundles, bundle, &Lumen::BundleManifest::Entry::Name);
  return found == manifest_->Bundles.end() ? unknown : *found;
}

}  // namespace Veltro::Brum::Utilities::LumenWrappers
