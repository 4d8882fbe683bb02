#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/promises/Follow.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/BundleManifest.h"

namespace Veltro::Brum::Utilities::LumenWrappers {

// The engine's bundles, so that somebody can put others in their place.
class IAssetBundle {
 public:
  virtual ~IAssetBundle() = default;

  virtual const std::string& Name() const = 0;
  virtual std::vector<std::string> GetAllAssetNames() const = 0;
  // Lets go of the bundle. What somebody holds of it lives on, whatever the flag says.
  virtual void Unload(bool unloadAllLoadedObjects) = 0;
  virtual bool Contains(std::string_view name) const = 0;

  // None when there is no such asset or it is no T.
  template <std::derived_from<Lumen::Asset> T>
  Ref<T> LoadAsset(std::string_view name) const {
    return dynamic_pointer_cast<T>(Load(name, typeid(T)));
  }
  // Fails only when there is no such asset.
  template <std::derived_from<Lumen::Asset> T>
  Ref<Promise<Ref<T>>> LoadAssetAsync(const std::string& name) const {
    return Following<Ref<T>>(LoadAsync(name, typeid(T)),
                             [](const Ref<Lumen::Asset>& asset) { return dynamic_pointer_cast<T>(asset); });
  }

 protected:
  virtual Ref<Lumen::Asset> Load(std::string_view name, const std::type_info& type) const = 0;
  virtual Ref<Promise<Ref<Lumen::Asset>>> LoadAsync(const std::string& name,
                                                    const std::type_info& type) const = 0;
};

// Its atlases are on offer until it is unloaded.
class AssetBundle final : public IAssetBundle {
 public:
  static Ref<AssetBundle> Make(Ref<Lumen::Bundle> assetBundle);

  const std::string& Name() const override { return name_; }
  std::vector<std::string> GetAllAssetNames() const override { return assetBundle_->Paths(); }
  void Unload(bool unloadAllLoadedObjects) override;
  bool Contains(std::string_view name) const override { return assetBundle_->Contains(name); }

  // Whether both wrap the same bundle.
  bool operator==(const AssetBundle& other) const { return assetBundle_ == other.assetBundle_; }
  std::size_t GetHashCode() const { return std::hash<Ref<Lumen::Bundle>>()(assetBundle_); }

 protected:
  Ref<Lumen::Asset> Load(std::string_view name, const std::type_info& type) const override;
  Ref<Promise<Ref<Lumen::Asset>>> LoadAsync(const std::string& name,
                                            const std::type_info& type) const override;

 private:
  explicit AssetBundle(Ref<Lumen::Bundle> assetBundle)
      : name_(assetBundle->Name()), assetBundle_(std::move(assetBundle)) {}

  std::string name_;
  Ref<Lumen::Bundle> assetBundle_;  // none once it is unloaded
};

// What a repository says about its bundles.
class IAssetBundleManifest {
 public:
  virtual ~IAssetBundleManifest() = default;

  virtual std::vector<std::string> GetAllAssetBundles() const = 0;
  virtual std::vector<std::string> GetAllAssetBundlesWithVariant() const = 0;  // "menu.hd"
  virtual std::vector<std::string> GetAllDependencies(std::string_view bundle) const = 0;
  virtual std::string GetAssetBundleHash(std::string_view bundle) const = 0;  // empty for an unknown one
  virtual std::vector<std::string> GetDirectDependencies(std::string_view bundle) const = 0;
  // All bundles up to their first dot, each once.
  virtual std::vector<std::string> GetAssetBundlesWithoutVariant() const = 0;
};

class AssetBundleManifest final : public IAssetBundleManifest {
 public:
  explicit AssetBundleManifest(Ref<const Lumen::BundleManifest> manifest) : manifest_(std::move(manifest)) {}

  std::vector<std::string> GetAllAssetBundles() const override;
  std::vector<std::string> GetAllAssetBundlesWithVariant() const override;
  std::vector<std::string> GetAllDependencies(std::string_view bundle) const override;
  std::string GetAssetBundleHash(std::string_view bundle) const override { return Find(bundle).Hash; }
  std::vector<std::string> GetDirectDependencies(std::string_view bundle) const override {
    return Find(bundle).Dependencies;
  }
  std::vector<std::string> GetAssetBundlesWithoutVariant() const override;

 private:
  const Lumen::BundleManifest::Entry& Find(std::string_view bundle) const;

  Ref<const Lumen::BundleManifest> manifest_;
};

}  // namespace Veltro::Brum::Utilities::LumenWrappers
