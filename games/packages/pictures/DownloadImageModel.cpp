/*
 * Fetches a picture straight from its address and answers with a promise. An absent or empty
 * address fails at once, without a request.
 */
#include "games/packages/pictures/DownloadImageModel.h"

#include "core/promises/DisposablePromise.h"
#include "core/promises/Follow.h"
#include "platform/context/IVeltroContext.h"
#include "platform/downloads/IDownloaderService.h"

namespace Veltro {

Ref<Promise<Ref<Lumen::Texture>>> DownloadImageModel::DownloadImageWithUrl(const Text& url) {
  const Ref<Promise<Ref<Lumen::Texture>>> result = DisposablePromise<Ref<Lumen::Texture>>::Make();
  if (url.value_or("").empty()) {
    result->ReportFail(MakeFailure<Exception>("Invalid user image url"));
    return result;
  }
  const auto picture = MakeRef<Lumen::TextureDownload>();
  Follow(VeltroContext()->Downloader()->Download(url, picture), result,
         [picture](const Lumen::Handle<IDownload>&) {
           // A download can succeed and still bring no picture, as with an HTML page. Throwing
           // here makes the result fail.
           if (!picture->Texture()) throw Exception("Error downloading user image");
           return picture->Texture();
         });
  return result;
}

}  // namespace Veltro
