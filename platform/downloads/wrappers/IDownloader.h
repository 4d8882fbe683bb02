#pragma once

#include "core/promises/Promise.h"
#include "core/utilities/Paths.h"
#include "lumen/device/Stream.h"

namespace Veltro::Brum::Utilities::VeltroWrappers {

// Downloads an address into a file or into memory. What can't even begin gives a failed promise.
class IDownloader {
 public:
  virtual ~IDownloader() = default;

  virtual void CancelAll() = 0;
  virtual Ref<Promise<IO::AbsoluteFilePath>> DownloadToFile(const IO::AbsoluteFilePath& address,
                                                            const IO::AbsoluteFilePath& file,
                                                            bool tryResume) = 0;
  // Its position is where the writing ended.
  virtual Ref<Promise<Ref<Lumen::MemoryStream>>> DownloadToMemoryStream(
      const IO::AbsoluteFilePath& address) = 0;
};

}  // namespace Veltro::Brum::Utilities::VeltroWrappers
