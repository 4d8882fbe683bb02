/*
 * Downloads the one or two pictures of a delivery method and hands them over as streams, the main
 * one first. Both downloaders put each address into a batch with an output stream and turn the
 * batch's outcome into the list. The file variant writes to unfinished files, which get their
 * final names only after the whole batch has succeeded. Its list of tiles is shared by the loop
 * that fills it, the success step and the cleanup after a failure.
 */
#include "platform/downloads/campaigns/AssetDownloader.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Guid.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"
#include "core/utilities/Given.h"

namespace Veltro {
namespace {

using Lumen::Stream;

std::vector<Text> UrlsOf(const ICrmDownloadableDeliveryMethod& deliveryMethod) {
  std::vector<Text> urls = {deliveryMethod.Url};
  const auto* multi = dynamic_cast<ICrmMultiDownloadableDeliveryMethod*>(&deliveryMethod);
  // An empty second address counts as none, so the result then has one stream.
  if (multi && !multi->SecondaryUrl.value_or("").empty()) urls.push_back(multi->SecondaryUrl);
  return urls;
}

// The path in the address. A query makes another picture, and can be too long for the name of a file.
std::string TilePath(std::string_view url) {
  // What follows '#' isn't part of what a server is asked for, so it makes no other picture.
  url = url.substr(0, url.find('#'));
  const std::size_t scheme = url.find("://");
  if (scheme == url.npos) throw ArgumentException(Format("A picture can't be at \"{0}\"", url));
  url.remove_prefix(scheme + 3);
  const std::string_view place = url.substr(0, url.find('?'));
  const std::string_view query = url.substr(place.size());
  const std::size_t start = place.find('/');
  std::string path(start == place.npos ? "/" : place.substr(start));
  // The path /a/tile.png with the query ?x=1 becomes /a/tile.png, a dot and the hash of ?x=1. This
  // hash is sure to be the same only within one run, which is enough because the cache starts
  // empty in each.
  return query.empty() ? path : Format("{0}.{1}", path, std::hash<std::string_view>()(query));
}

struct Tile {
  std::string Path;
  std::string Unfinished = {};  // the path until all bytes are there
  Ref<Stream> Output = {};      // none when the cache has the picture
};

}  // namespace

AssetDownloader::AssetDownloader(Ref<const ICrmDownloadBatchFactory> crmDownloadBatchFactory)
    : batches_(Given(std::move(crmDownloadBatchFactory), "crmDownloadBatchFactory")) {}

Ref<Promise<List<Ref<Stream>>>> AssetDownloader::Download(
    const Ref<ICrmDownloadableDeliveryMethod>& deliveryMethod) {
  if (!deliveryMethod) {
    return PromiseFactory::CreateFailedPromise<List<Ref<Stream>>>(
        MakeFailure<ArgumentException>("AssetDownloader - ICrmDownloadableDeliveryMethod is null"));
  }
  const auto batch = batches_->Create();
  std::vector<Ref<Stream>> outputs;
  for (const Text& url : UrlsOf(*deliveryMethod)) {
    outputs.push_back(MakeRef<Lumen::MemoryStream>());
    batch->Include(url, outputs.back());
  }
  return Following<List<Ref<Stream>>>(batch->Execute(), [outputs = MakeList(outputs)] { return outputs; });
}

Ref<Promise<List<Ref<Stream>>>> AssetDownloaderFileStream::Download(
    const Ref<ICrmDownloadableDeliveryMethod>& deliveryMethod) {
  const auto result = MakeRef<Promise<List<Ref<Stream>>>>();
  const auto tiles = MakeRef<std::vector<Tile>>();
  // Registered before anything can throw, so a failure while the batch is being put together also
  // removes the files made so far. The tiles are held by reference because they are added later.
  result->Fail([tiles, cache = cache_](const Failure&) {
    for (const Tile& tile : *tiles) {
      if (tile.Output) cache->DeleteFile(tile.Unfinished);
    }
  });
  try {
    if (!deliveryMethod) {
      throw ArgumentException("AssetDownloaderFileStream - ICrmDownloadableDeliveryMethod is null");
    }
    if (!cache_->IsInitialized()) cache_->Init(CrmTileCacheFolderName);
    const auto batch = batches_->Create();
    for (const Text& url : UrlsOf(*deliveryMethod)) {
      const std::string path = TilePath(url.value_or(""));
      // Without this check AddFileToCache would drop the second picture, and both streams would
      // show the first.
      if (std::ranges::find(*tiles, path, &Tile::Path) != tiles->end()) {
        throw ArgumentException(Format("Both pictures are at {0}", path));
      }
      Tile& tile = tiles->emplace_back(path);
      // A cached picture adds no job. If that goes for all of them, the empty batch succeeds at
      // once.
      if (cache_->IsFileInCache(path)) continue;
      // Two requests may fetch the same picture at the same time. The new id keeps them from
      // writing into one file.
      tile.Unfinished = Format("{0}.{1}.part", path, NewGuid());
      tile.Output = cache_->TryCreateFile(tile.Unfinished);
      batch->Include(url, tile.Output);
    }
    Follow(batch->Execute(), result, [tiles, cache = cache_]() -> List<Ref<Stream>> {
      std::vector<Ref<Stream>> pictures;
      for (const Tile& tile : *tiles) {
        if (tile.Output) {
          // The stream must be closed before its file is renamed, or deleted because another
          // request was faster.
          tile.Output->Close();
          cache->AddFileToCache(tile.Path, tile.Unfinished);
        }
        // Opened by its final path, so it doesn't matter which request brought the file.
        pictures.push_back(cache->TryOpenFileRead(tile.Path));
      }
      return MakeList(std::move(pictures));
    });
  } catch (...) {
    result->ReportFail(CurrentFailure());
  }
  return result;
}

}  // namespace Veltro
