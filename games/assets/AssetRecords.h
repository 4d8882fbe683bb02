/*
 * Holds plain records about bundles, assets and scenes. Tokens, storage keys and bundle infos
 * share declarations and assets through references to const, so they can't change them that way. A
 * batch names its bundles by UID and flags what is to be done with each.
 */
#pragma once

#include <cstdint>
#include <string>
#include <typeindex>
#include <vector>

#include "base/Guid.h"
#include "base/Ref.h"

// The words in which the asset manager is asked about bundles, assets and scenes.
namespace Veltro {

// The numbers follow the order, from 0 to 7 for Unknown, so a value put in between shifts those
// after it.
enum class BundleStatus : std::int32_t {
  DownloadRequested,
  Downloading,
  DownloadCompleted,
  DownloadCancelled,
  DownloadFailed,
  SavedInDiskCache,
  LoadedInMemory,
  Unknown
};

struct AtlasSettingsPreset {
  std::string Name;
  std::string Uid = NewGuid();
  bool IsDefault = false;
};

// What is known of a bundle before it is there. Without anything else said, it is the one for all assets that
// belong to no other.
struct AssetBundleDeclarationInfo {
  // Only this constructor leaves IsDefaultBundle on; the other two turn it off.
  AssetBundleDeclarationInfo() = default;
  AssetBundleDeclarationInfo(std::string name, bool multipleResolutions, bool textures, bool embedded);
  explicit AssetBundleDeclarationInfo(std::string externalUrl);

  // Has to stay above BundleName: members are initialized in this order, and the constructor from
  // a URL puts the UID into the name.
  std::string Uid = NewGuid();
  std::string BundleName = "Unbundled";
  std::string ExternalBundleUrl;
  bool MultipleResolutionsEnabled = false;
  bool IsTextureBundle = false;
  bool IsDefaultBundle = true;
  bool IsEmbeddedBundle = false;
  bool IsExternalBundle = false;
  Ref<AtlasSettingsPreset> AtlasSettings;

  std::string FileName() const;
  // A copy keeps the UID and stays equal even when its name changes, while two declarations made
  // separately differ despite equal names.
  bool operator==(const AssetBundleDeclarationInfo& other) const { return Uid == other.Uid; }
};
using IAssetBundleDeclarationInfoReader = const AssetBundleDeclarationInfo;

struct AssetInfo {
  std::string Guid;
  std::string Path;
  bool IsTexture = false;

  std::string Name() const;  // of the file, up to its first dot
};
using IAssetInfoReader = const AssetInfo;

struct AssetBundleInfo {
  Ref<IAssetBundleDeclarationInfoReader> BundleDeclaration;
  std::vector<Ref<IAssetBundleDeclarationInfoReader>> Dependencies;
  std::vector<Ref<IAssetInfoReader>> Assets;
};
using IAssetBundleInfoReader = const AssetBundleInfo;

struct AssetBundleDependencyInfo {
  std::string Asset;  // its GUID
  std::string DependsOn;
  std::string BundleName;

  bool operator==(const AssetBundleDependencyInfo&) const = default;
};

struct LoadingSettings {
  bool UseQueue = true;
  bool UseRetries = true;
  std::int32_t MaxRetries = 4;
  std::int32_t TimeoutSeconds = 4;
};
using ILoadingSettings = const LoadingSettings;

struct AssetToken {
  Ref<IAssetInfoReader> Asset;
  Ref<IAssetBundleDeclarationInfoReader> Bundle;
  // A type_index has no default value, so a token can't be made without naming a type.
  std::type_index Type;
};

struct SceneToken : AssetToken {
  bool Additive = false;
};

struct AssetTokenStorageKey {
  Ref<IAssetInfoReader> AssetInfo;
  Ref<IAssetBundleDeclarationInfoReader> Bundle;
  std::type_index AssetType;
};

struct SceneTokenStorageKey {
  Ref<IAssetInfoReader> AssetInfo;
  Ref<IAssetBundleDeclarationInfoReader> Bundle;
  bool Additive = false;
};

// The flags are independent. With all of them off, a bundle is in none of the batch's lists.
struct BundlesManagementData {
  std::string BundleUid;
  bool Download = false;
  bool Load = false;
  bool Unload = false;
};

struct BundlesLoadBatch {
  std::string OwnerId;
  std::vector<BundlesManagementData> BundlesToProcess;

  // Each call builds a new list. A bundle with Load and Download is in two of them, one with Load
  // alone only in BundlesToLoad.
  std::vector<std::string> BundlesToUnload() const;
  std::vector<std::string> BundlesToLoadAndDownload() const;
  std::vector<std::string> BundlesToLoad() const;  // those that are there already
  std::vector<std::string> BundlesToDownload() const;
};

struct ConfigJson {
  std::string assetsUrl;
};

inline std::string ToText(const AtlasSettingsPreset& preset) { return preset.Name; }
std::string ToText(const AssetBundleDeclarationInfo& declaration);
std::string ToText(const AssetToken& token);  // its file

}  // namespace Veltro
