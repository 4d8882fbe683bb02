/*
 * Brings together the engine's requests for sprite atlases and the bundles that hold them.
 * Registering a bundle maps its atlas files by name and answers the requests that waited for them;
 * a request looks in the same map and is stored in a second one when no source is found.
 * Unregistering takes a bundle's sources out again. The resolver is shared by the process, and
 * Instance gives null until Initialise or SetInstance has set one.
 */
#include "core/bundles/SpriteAtlasResolver.h"

#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "core/utilities/Given.h"
#include "lumen/scene/Frames.h"

namespace Veltro::Brum::Utilities::LumenWrappers {
namespace {

// It outlives the process's other states, since the resolver writes to the log when it goes.
Ref<ISpriteAtlasResolver>& Current() {
  // The Ref itself is never deleted, so no static destructor touches it at exit; the state below
  // clears its content instead.
  static auto& current = *new Ref<ISpriteAtlasResolver>;
  return current;
}

const ProcessState freshSpriteAtlasResolver([] { Current() = nullptr; });

}  // namespace

void SpriteAtlasResolver::Initialise() {
  // Leaves an existing resolver alone, so one given to SetInstance earlier stays, and a second
  // call doesn't subscribe another to the engine's requests.
  if (!Current()) Current() = MakeRef<SpriteAtlasResolver>(MakeRef<SpriteAtlasManagerWrapper>());
}

Ref<ISpriteAtlasResolver> SpriteAtlasResolver::Instance() { return Current(); }
void SpriteAtlasResolver::SetInstance(Ref<ISpriteAtlasResolver> resolver) { Current() = std::move(resolver); }

SpriteAtlasResolver::SpriteAtlasResolver(Ref<ISpriteAtlasManagerWrapper> spriteAtlasManagerWrapper)
    : spriteAtlasManagerWrapper_(Given(std::move(spriteAtlasManagerWrapper), "spriteAtlasManagerWrapper")) {
  Log::Debug(this, "Adding AtlasBundleMap");
  spriteAtlasManagerWrapper_->AtlasRequested().Add(this, &SpriteAtlasResolver::ResolveAtlas);
}

SpriteAtlasResolver::~SpriteAtlasResolver() { Log::Debug(this, "Removing AtlasBundleMap"); }

void SpriteAtlasResolver::RegisterSpriteAtlasesInBundle(const Ref<IAssetBundle>& bundle) {
  // Callbacks are collected here and run after the loop, because one may ask for a further atlas
  // or register a bundle and so change the maps while this method still works on them.
  std::vector<std::pair<SpriteAtlasCallback, Ref<Lumen::SpriteAtlas>>> answers;
  for (const std::string& path : bundle->GetAllAssetNames()) {
    // "assets/ui/Icons.spriteatlas" gives the file "Icons.spriteatlas" and the name "Icons".
    // Without a slash, npos + 1 wraps to 0 and the whole path is the file. The name ends at the
    // first dot.
    const std::string file = path.substr(path.rfind('/') + 1);
    const std::string name = file.substr(0, file.find('.'));
    if (!file.ends_with(std::string(".") + SpriteAtlasFileExtension)) continue;
    Log::Debug(this, "Adding mapping {0} -> {1}", name, bundle->Name());
    atlasBundleMap_[ToLower(name)].push_back({bundle, path});

    // Taking the entry out of the map means that a waiting callback is answered once, not again by
    // the next bundle with such an atlas.
    const auto pending = requestedAtlases_.extract(ToLower(name));
    if (!pending) continue;
    Log::Debug(this, "Request for {0} was pending", name);
    const auto atlas = bundle->LoadAsset<Lumen::SpriteAtlas>(path);
    for (const auto& callback : pending.mapped()) answers.emplace_back(callback, atlas);
  }
  for (const auto& [callback, atlas] : answers) Lumen::Frames::Attempt(nullptr, [&] { callback(atlas); });
}

void SpriteAtlasResolver::UnregisterSpriteAtlasesInBundle(const IAssetBundle& bundle) {
  const std::string bundleName = bundle.Name();  // the map may be the last to hold the bundle
  const auto leaves = [&](const Source& source) { return source.Bundle->Name() == bundleName; };
  for (auto& [name, sources] : atlasBundleMap_) {
    // A name whose last source goes keeps an empty list, which ResolveAtlas treats like an unknown
    // name.
    if (std::erase_if(sources, leaves)) Log::Debug(this, "Removing mapping {0} -> {1}", name, bundleName);
  }
}

void SpriteAtlasResolver::ResolveAtlas(const std::string& name, const SpriteAtlasCallback& callback) {
  Log::Debug(this, "Atlas requested: {0}", name);
  const auto& sources = atlasBundleMap_[ToLower(name)];
  if (sources.empty()) {
    Log::Warn(this,
              "Failed to find a bundle that contains the SpriteAtlas called {0}. Storing request for later "
              "resolution.",
              name);
    requestedAtlases_[ToLower(name)].push_back(callback);
    return;
  }
  // A copy, since loading or the callback may change the map and its lists. It also keeps the
  // bundle alive until the callback has returned.
  const Source source = sources.back();
  Log::Debug(this, "Found {0} in asset bundle: {1}", name, source.Bundle->Name());
  callback(source.Bundle->LoadAsset<Lumen::SpriteAtlas>(source.Path));
}

}  // namespace Veltro::Brum::Utilities::LumenWrappers
