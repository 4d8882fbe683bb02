#pragma once

#include "core/promises/ToolkitPromise.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

// Downloads one picture at a time.
class ITextureDownloaderService {
 public:
  virtual ~ITextureDownloaderService() = default;

  virtual bool IsDownloading() const = 0;
  virtual Ref<Oxbel::Types::Promises::Promise<Ref<Lumen::Texture>>> Download(const Text& url) = 0;
  virtual void Dispose() = 0;  // stops the download, whose promise then never settles
};

}  // namespace Veltro
