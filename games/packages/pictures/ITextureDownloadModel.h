#pragma once

#include "base/Event.h"
#include "framework/mvp/IModelLocator.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

// A picture that everybody shares who shows its address. It is destroyed when the last holder releases it.
class ICachedTexture {
 public:
  virtual ~ICachedTexture() = default;

  virtual const Ref<Lumen::Texture>& Texture() const = 0;  // none until it has been downloaded
  virtual const std::string& Url() const = 0;
  virtual void Retain() = 0;
  virtual void Release() = 0;
  // Called at once if the picture is there, and after each download.
  virtual void AddTextureLoadedCallback(const Listener<Ref<Lumen::Texture>>& callback) = 0;
  virtual void RemoveTextureLoadedCallback(const Listener<Ref<Lumen::Texture>>& callback) = 0;
};

// Pictures from the network, which are downloaded once and then kept in files.
class ITextureDownloadModel : public virtual IModel {
 public:
  virtual bool HasDownloadedTexture(const std::string& url) const = 0;
  // Starts the download, also when the last one has failed.
  virtual Ref<ICachedTexture> GetTexture(const std::string& url) = 0;
};

}  // namespace Veltro
