/*
 * Gives everybody who asks for an address the same picture, and gets it from a file or, failing
 * that, from the network. GetTexture looks in the map of live pictures first; a new or failed one
 * gets a promise from LoadFromCacheOrDownload. What was downloaded is checked, written to the
 * cache folder and then shown. A destroyed picture leaves the map, while its file stays for the
 * next time.
 */
#include "games/packages/pictures/TextureDownloadModel.h"

#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "core/utilities/StableHash.h"
#include "games/packages/RepeatedDownload.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "platform/downloads/IDownloader.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

constexpr const char* CachedTexturesFolder = "CachedTextures";
constexpr const char* CachedTextureName = "texture{0}.cache";

// None when there is no such file, or no picture in it, which would otherwise stay so for ever.
Ref<Lumen::Texture> LoadFromCache(const fs::path& file) {
  if (!exists(file)) return nullptr;
  const auto texture = Lumen::Texture::FromBytes(Lumen::Files::Read(file));
  if (!texture) remove(file);
  return texture;
}

// The picture can be shown even if it can't be kept.
void KeepPicture(const fs::path& file, const std::string& picture) {
  try {
    create_directories(file.parent_path());
    Lumen::Files::Write(file, picture);
  } catch (const fs::filesystem_error& error) {
    Log::Warn("TextureDownloadModel", "A picture has to be downloaded again: {0}", error.what());
  }
}

}  // namespace

bool TextureDownloadModel::HasDownloadedTexture(const std::string& url) const {
  const auto known = cachedTextures_.find(url);
  if (known == cachedTextures_.end()) return false;
  const auto& texture = known->second->Texture();
  return texture && !texture->Destroyed();
}

Ref<ICachedTexture> TextureDownloadModel::GetTexture(const std::string& url) {
  Ref<CachedTexture>& known = cachedTextures_[url];
  const bool isNew = !known;
  if (isNew) {
    known = MakeRef<CachedTexture>(url);
    // Once destroyed, the picture is taken from the map, so that the next call makes a new one.
    known->TextureDestroyed.Add(this, &TextureDownloadModel::CachedTextureDestroyed);
  }
  const auto texture = known;  // whoever hears of the download may release it
  // A running or finished download is left alone. After a failure the same object gets a new
  // promise, so listeners that were added before hear of the new try.
  if (isNew || texture->DownloadFailed()) texture->SetDownload(LoadFromCacheOrDownload(url));
  return texture;
}

Ref<Promise<Ref<Lumen::Texture>>> TextureDownloadModel::LoadFromCacheOrDownload(
    const std::string& url) const {
  const auto result = MakeRef<Promise<Ref<Lumen::Texture>>>();
  try {
    // The file is named by the hash of the address, which must be the same in each run; otherwise
    // kept pictures would not be found again.
    const fs::path file =
        Lumen::App::Paths().Persistent / CachedTexturesFolder / Format(CachedTextureName, StableHash(url));
    if (const auto cached = LoadFromCache(file)) {
      result->Dispatch(cached);
      return result;
    }
    const auto picture = MakeRef<Lumen::MemoryStream>();
    Follow(downloader_->Download(RepeatedDownload(url, picture)), result,
           [picture, file](const Lumen::Handle<IDownload>&) {
             const auto texture = Lumen::Texture::FromBytes(picture->Bytes());
             // Checked before the file is written, so that an error page sent as a success doesn't
             // get into the cache.
             if (!texture) throw Exception("What was downloaded is no picture");
             KeepPicture(file, picture->Bytes());
             return texture;
           });
  } catch (...) {
    // Errors from reading the cache or starting the download become a failed promise. If they were
    // thrown, the picture would stay in the map without a download, and the next GetTexture would
    // read an empty promise.
    result->ReportFail(CurrentFailure());
  }
  return result;
}

}  // namespace Veltro
