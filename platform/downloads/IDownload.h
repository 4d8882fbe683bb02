#pragma once

#include "core/promises/Promise.h"
#include "lumen/net/DownloadHandler.h"
#include "lumen/scene/Handle.h"
#include "lumen/scene/Routine.h"

namespace Veltro {

class IDownload;

// Hands over the finished download, which whoever runs it keeps alive.
using DownloadOutcome = Ref<Promise<Lumen::Handle<IDownload>>>;

// Brings the contents of one address to a handler. A downloader decides when it starts.
class IDownload : public Tracked {
 public:
  virtual DownloadOutcome Outcome() const = 0;  // none once it was cancelled
  virtual Ref<Lumen::DownloadHandler> Handler() const = 0;
  virtual void Cancel() = 0;
  virtual Lumen::Routine Execute() = 0;
};

// A handler that tells how far it is.
class IDownloadProgress {
 public:
  virtual ~IDownloadProgress() = default;

  Event<float> Progress;  // 0 to 1
};

}  // namespace Veltro
