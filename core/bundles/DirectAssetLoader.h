/*
 * Loads one asset of a chosen type out of a bundle at a URL or a path. The public templates pack
 * the asset's name and a load function for T into a Wanted, pass it to a virtual method that knows
 * nothing but the base asset type, and turn the promise that comes back into one for T. This split
 * is needed because a virtual method can't be a template.
 */
#pragma once

#include "core/bundles/LumenWrapper.h"
#include "platform/downloads/wrappers/IDownloader.h"

namespace Lumen {
class WebRequest;
}

namespace Veltro::Brum::Utilities::VeltroWrappers {

// Takes one asset out of a bundle that isn't needed any further. An empty path or name throws; all else that
// goes wrong fails the promise.
class IDirectAssetLoader {
 public:
  virtual ~IDirectAssetLoader() = default;

  template <std::derived_from<Lumen::Asset> T>
  Ref<Promise<Ref<T>>> LoadAssetFromRemoteBundle(const IO::AbsoluteFilePath& bundleUrl,
                                                 std::string assetName) {
    return As<T>(LoadFromRemoteBundle(bundleUrl, {std::move(assetName), Load<T>}));
  }
  template <std::derived_from<Lumen::Asset> T>
  Ref<Promise<Ref<T>>> LoadAssetFromPath(const IO::AbsoluteFilePath& bundlePath, std::string assetName) {
    return As<T>(LoadFromPath(bundlePath, {std::move(assetName), Load<T>}));
  }

 protected:
  struct Wanted {
    std::string Name;
    // Carries T through the untyped virtual call. An implementation has to fetch the asset with
    // this function, or the cast in As has no ground.
    Ref<Lumen::Asset> (*Load)(const LumenWrappers::IAssetBundle& bundle, std::string_view name);
  };
  using AssetPromise = Ref<Promise<Ref<Lumen::Asset>>>;

  virtual AssetPromise LoadFromRemoteBundle(const IO::AbsoluteFilePath& bundleUrl, const Wanted& wanted) = 0;
  virtual AssetPromise LoadFromPath(const IO::AbsoluteFilePath& bundlePath, const Wanted& wanted) = 0;

 private:
  template <class T>
  static Ref<Lumen::Asset> Load(const LumenWrappers::IAssetBundle& bundle, std::string_view name) {
    return bundle.LoadAsset<T>(name);
  }
  template <class T>
  static Ref<Promise<Ref<T>>> As(const AssetPromise& loaded) {
    const auto typed = MakeRef<Promise<Ref<T>>>();
    // The cast checks nothing at run time. It holds because both public templates use the same T
    // for Load and As.
    RelayTo(loaded, typed, [](const Ref<Lumen::Asset>& asset) { return static_pointer_cast<T>(asset); });
    return typed;
  }
};

class DirectAssetLoader final : public IDirectAssetLoader {
 public:
  DirectAssetLoader(Ref<IDownloader> downloader, Ref<LumenWrappers::ILumenWrapper> lumenWrapper);

 protected:
  AssetPromise LoadFromRemoteBundle(const IO::AbsoluteFilePath& bundleUrl, const Wanted& wanted) override;
  AssetPromise LoadFromPath(const IO::AbsoluteFilePath& bundlePath, const Wanted& wanted) override;

 private:
  static Ref<Lumen::Asset> TakeOut(const Ref<LumenWrappers::IAssetBundle>& bundle, const Wanted& wanted);
  // Takes its parameters by value, unlike the overload above, so the routine owns what it works
  // with and doesn't depend on the caller's arguments.
  static Lumen::Routine TakeOut(Ref<Lumen::WebRequest> request,
                                Ref<LumenWrappers::ILumenWrapper> lumenWrapper, Wanted wanted,
                                AssetPromise promise);

  const Ref<IDownloader> downloader_;
  const Ref<LumenWrappers::ILumenWrapper> lumenWrapper_;
};

}  // namespace Veltro::Brum::Utilities::VeltroWrappers
