#include "platform/downloads/DownloadBuilder.h"

#include "platform/downloads/Download.h"
#include "platform/downloads/DownloadController.h"

namespace Veltro {

Ref<IDownload> DownloadBuilder::Build(const Ref<IScheduler>& scheduler) const {
  if (HandlerFactory) return MakeRef<DownloadController>(*this, scheduler);
  return MakeRef<Download>(Url, Handler, scheduler, ProgressPollerInterval);
}

}  // namespace Veltro
