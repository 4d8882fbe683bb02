#pragma once

#include "lumen/device/Stream.h"
#include "platform/downloads/DownloadBuilder.h"

namespace Veltro {

// Up to six attempts. One that brings next to nothing for 20 seconds is given up.
DownloadBuilder RepeatedDownload(const Text& url,
                                 std::function<Ref<Lumen::DownloadHandler>()> handlerFactory);
// Each into the emptied stream.
DownloadBuilder RepeatedDownload(const Text& url, const Ref<Lumen::Stream>& output);

}  // namespace Veltro
