#pragma once

#include "core/promises/Promise.h"
#include "lumen/device/Stream.h"

namespace Veltro {

// Downloads that succeed or fail together. The progress counts those that are done.
class ICrmDownloadBatch {
 public:
  virtual ~ICrmDownloadBatch() = default;

  virtual void Include(const Text& url, const Ref<Lumen::Stream>& output) = 0;
  virtual Ref<Promise<>> Execute() = 0;  // once
};

class ICrmDownloadBatchFactory {
 public:
  virtual ~ICrmDownloadBatchFactory() = default;

  virtual Ref<ICrmDownloadBatch> Create() const = 0;
};

}  // namespace Veltro
