/*
 * Works out what the records do not store: names from paths, lists of UIDs from the flags of a
 * batch, and short texts.
 */
#include "games/assets/AssetRecords.h"

#include "base/Format.h"

namespace Veltro {
namespace {

// Without a slash rfind returns npos, and npos + 1 is 0, so the whole path comes back.
std::string FileOf(const std::string& path) { return path.substr(path.rfind('/') + 1); }

// Keeps the order of the batch, and a UID that occurs twice is listed twice.
template <class Wanted>
std::vector<std::string> UidsOf(const BundlesLoadBatch& batch, Wanted wanted) {
  std::vector<std::string> uids;
  for (const BundlesManagementData& bundle : batch.BundlesToProcess) {
    if (wanted(bundle)) uids.push_back(bundle.BundleUid);
  }
  return uids;
}

}  // namespace

AssetBundleDeclarationInfo::AssetBundleDeclarationInfo(std::string name, bool multipleResolutions,
                                                       bool textures, bool embedded)
    : BundleName(std::move(name)),
      MultipleResolutionsEnabled(multipleResolutions),
      IsTextureBundle(textures),
      IsDefaultBundle(false),
      IsEmbeddedBundle(embedded) {}

// The name is built before the URL is moved into its member, and the UID exists by then:
// "art/logo.png" gives "logo.png_" and the UID.
AssetBundleDeclarationInfo::AssetBundleDeclarationInfo(std::string externalUrl)
    : BundleName(FileOf(externalUrl) + "_" + Uid),
      ExternalBundleUrl(std::move(externalUrl)),
      IsDefaultBundle(false),
      IsExternalBundle(true) {}

std::string AssetBundleDeclarationInfo::FileName() const { return ToLower(BundleName) + ".bundle"; }

std::string AssetInfo::Name() const {
  const std::string file = FileOf(Path);
  // "Art/Door.big.png" gives "Door"; a file without a dot keeps its whole name.
  return file.substr(0, file.find('.'));
}

std::vector<std::string> BundlesLoadBatch::BundlesToUnload() const {
  return UidsOf(*this, [](const auto& bundle) { return bundle.Unload; });
}
std::vector<std::string> BundlesLoadBatch::BundlesToLoadAndDownload() const {
  return UidsOf(*this, [](const auto& bundle) { return bundle.Load && bundle.Download; });
}
std::vector<std::string> BundlesLoadBatch::BundlesToLoad() const {
  return UidsOf(*this, [](const auto& bundle) { return bundle.Load && !bundle.Download; });
}
// A bundle that is also to be loaded is included, so it appears here and in
// BundlesToLoadAndDownload.
std::vector<std::string> BundlesLoadBatch::BundlesToDownload() const {
  return UidsOf(*this, [](const auto& bundle) { return bundle.Download; });
}

std::string ToText(const AssetBundleDeclarationInfo& declaration) {
  return Format("[{0}]:{1} | FileName: {2}", declaration.Uid, declaration.BundleName, declaration.FileName());
}

std::string ToText(const AssetToken& token) { return FileOf(token.Asset->Path); }

}  // namespace Veltro
