#pragma once

#include <map>

#include "core/bundles/AssetBundle.h"
#include "core/utilities/Paths.h"
#include "lumen/device/App.h"
#include "lumen/device/Stream.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Object.h"

namespace Veltro::Brum::Utilities::LumenWrappers {

// What loaders need of the engine, so that somebody can put another in its place.
class ILumenWrapper {
 public:
  virtual ~ILumenWrapper() = default;

  virtual Ref<Promise<>> UnloadUnusedAssets() const = 0;
  virtual int GetDeviceScreenDimension() const = 0;  // of the longer side, in pixels
  virtual std::string GetDeviceModel() const = 0;
  virtual bool DeviceSupportsTextureFormat(Lumen::TextureFormat format) const = 0;
  virtual bool IsEditor() const = 0;
  virtual Lumen::RuntimePlatform GetPlatform() const = 0;
  virtual const std::map<Lumen::RuntimePlatform, std::string>& GetManifestPerPlatform() const = 0;
  // Of the platform with that name, or of this one. Absent, with an error line, where there is none.
  virtual Text GetManifestName(const Text& platform) const = 0;
  virtual IO::AbsolutePath PersistentDataPath() const = 0;
  virtual IO::AbsolutePath StreamingAssetsPath() const = 0;
  // The copy bears the exact name of its original.
  virtual Lumen::Handle<Lumen::Object> Instantiate(const Lumen::Handle<Lumen::Object>& original,
                                                   const Lumen::Handle<Lumen::Object>& parent) const = 0;
  virtual Ref<Promise<Ref<IAssetBundle>>> LoadBundleFromFileAsync(const IO::AbsoluteFilePath& file) const = 0;
  // Reads all of the stream, wherever that stands. Throws when it holds no bundle.
  virtual Ref<IAssetBundle> LoadBundleFromStream(Lumen::Stream& stream) const = 0;
};

class LumenWrapper final : public ILumenWrapper {
 public:
  Ref<Promise<>> UnloadUnusedAssets() const override;
  int GetDeviceScreenDimension() const override;
  std::string GetDeviceModel() const override;
  bool DeviceSupportsTextureFormat(Lumen::TextureFormat format) const override;
  bool IsEditor() const override { return Lumen::App::IsEditor(); }
  Lumen::RuntimePlatform GetPlatform() const override { return Lumen::App::Platform(); }
  const std::map<Lumen::RuntimePlatform, std::string>& GetManifestPerPlatform() const override;
  Text GetManifestName(const Text& platform) const override;
  IO::AbsolutePath PersistentDataPath() const override;
  IO::AbsolutePath StreamingAssetsPath() const override;
  Lumen::Handle<Lumen::Object> Instantiate(const Lumen::Handle<Lumen::Object>& original,
                                           const Lumen::Handle<Lumen::Object>& parent) const override;
  Ref<Promise<Ref<IAssetBundle>>> LoadBundleFromFileAsync(const IO::AbsoluteFilePath& file) const override;
  Ref<IAssetBundle> LoadBundleFromStream(Lumen::Stream& stream) const override;
};

}  // namespace Veltro::Brum::Utilities::LumenWrappers
