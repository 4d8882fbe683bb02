/*
 * Declares a model, and its interface, that takes an address and answers with a promise of the
 * texture, or of the reason why there is none.
 */
#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/Model.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

// Downloads a picture each time anew.
class IDownloadImageModel : public virtual IModel {
 public:
  virtual Ref<Promise<Ref<Lumen::Texture>>> DownloadImageWithUrl(const Text& url) = 0;
};

class DownloadImageModel final : public Model, public virtual IDownloadImageModel {
 public:
  Ref<Promise<Ref<Lumen::Texture>>> DownloadImageWithUrl(const Text& url) override;
};

}  // namespace Veltro
