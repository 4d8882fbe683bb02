#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/bundles/AssetBundle.h"
#include "lumen/drawing/SpriteAtlas.h"

namespace Veltro::Brum::Utilities::LumenWrappers {

using SpriteAtlasCallback = Listener<Ref<Lumen::SpriteAtlas>>;

// Where the engine asks for the atlases that it needs.
class ISpriteAtlasManagerWrapper {
 public:
  virtual ~ISpriteAtlasManagerWrapper() = default;

  virtual Event<std::string, SpriteAtlasCallback>& AtlasRequested() = 0;
  Event<Ref<Lumen::SpriteAtlas>> AtlasRegistered;  // nobody raises it
};

class ISpriteAtlasResolver {
 public:
  virtual ~ISpriteAtlasResolver() = default;

  virtual void RegisterSpriteAtlasesInBundle(const Ref<IAssetBundle>& bundle) = 0;
  // Those of every bundle with the same name.
  virtual void UnregisterSpriteAtlasesInBundle(const IAssetBundle& bundle) = 0;
};

// Answers with the atlases of the loaded bundles, the latest first. A request that none of them can serve
// waits for one that can.
class SpriteAtlasResolver final : public Tracked, public ISpriteAtlasResolver {
 public:
  static constexpr const char* SpriteAtlasFileExtension = "spriteatlas";

  class SpriteAtlasManagerWrapper final : public ISpriteAtlasManagerWrapper {
   public:
    Event<std::string, SpriteAtlasCallback>& AtlasRequested() override {
      return Lumen::SpriteAtlas::Requested;
    }
  };

  // Before the first bundle is wrapped.
  static void Initialise();
  static Ref<ISpriteAtlasResolver> Instance();
  static void SetInstance(Ref<ISpriteAtlasResolver> resolver);

  explicit SpriteAtlasResolver(Ref<ISpriteAtlasManagerWrapper> spriteAtlasManagerWrapper);
  ~SpriteAtlasResolver() override;

  void RegisterSpriteAtlasesInBundle(const Ref<IAssetBundle>& bundle) override;
  void UnregisterSpriteAtlasesInBundle(const IAssetBundle& bundle) override;

 private:
  struct Source {
    Ref<IAssetBundle> Bundle;
    std::string Path;
  };

  void ResolveAtlas(const std::string& name, const SpriteAtlasCallback& callback);

  const Ref<ISpriteAtlasManagerWrapper> spriteAtlasManagerWrapper_;
  // By the atlas's name in lower case, since that is how bundles spell their paths.
  std::map<std::string, std::vector<Source>> atlasBundleMap_;  // the latest last
  std::map<std::string, std::vector<SpriteAtlasCallback>> requestedAtlases_;
};

}  // namespace Veltro::Brum::Utilities::LumenWrappers
