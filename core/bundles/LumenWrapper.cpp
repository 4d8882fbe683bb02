/*
 * Passes requests on to the engine and converts between its types and those of the loaders: native
 * paths become IO paths, engine bundles are wrapped as AssetBundle, and callbacks become promises.
 * The methods share no changing state; the manifest names are a constant table built at first use.
 */
#include "core/bundles/LumenWrapper.h"

#include <algorithm>

#include "base/Guid.h"
#include "base/WireNames.h"
#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"

namespace Veltro::Brum::Utilities::LumenWrappers {
namespace {

using Lumen::RuntimePlatform;

// The names by which a caller asks for a platform and by which the warning below tells it. They
// aren't the manifest names: the same platform is "IPhone" here and "iOS" there.
constexpr auto PlatformNames = NamesOf<RuntimePlatform>({{RuntimePlatform::Android, "Android"},
                                                         {RuntimePlatform::IPhone, "IPhone"},
                                                         {RuntimePlatform::MacEditor, "MacEditor"},
                                                         {RuntimePlatform::WindowsEditor, "WindowsEditor"},
                                                         {RuntimePlatform::Other, "Other"}});

}  // namespace

Ref<Promise<>> LumenWrapper::UnloadUnusedAssets() const {
  const auto promise = MakeRef<Promise<>>();
  // The lambda shares ownership of the promise, so that it lives until the release has run even if
  // the caller drops it. The dispatch comes last, so listeners run after ReleaseUnused has
  // returned.
  Lumen::World::Post([promise] {
    Lumen::App::ReleaseUnused();
    promise->Dispatch();
  });
  return promise;
}

int LumenWrapper::GetDeviceScreenDimension() const {
  // Turning the device doesn't change the result: 1080 x 1920 and 1920 x 1080 both give 1920.
  return std::max(Lumen::Screen::Width(), Lumen::Screen::Height());
}

std::string LumenWrapper::GetDeviceModel() const { return Lumen::Facts::DeviceModel(); }

bool LumenWrapper::DeviceSupportsTextureFormat(Lumen::TextureFormat format) const {
  return Lumen::Texture::Supports(format);
}

const std::map<RuntimePlatform, std::string>& LumenWrapper::GetManifestPerPlatform() const {
  // WindowsEditor and Other have no entry, so GetManifestName gives an absent text for them.
  static const std::map<RuntimePlatform, std::string> names{
      {RuntimePlatform::Android, "Android"},
      {RuntimePlatform::IPhone, "iOS"},
      {RuntimePlatform::MacEditor, "StandaloneOSXUniversal"}};
  return names;
}

Text LumenWrapper::GetManifestName(const Text& platform) const {
  const bool named = platform && !platform->empty();
  // An absent or empty name means the current platform. "IPhone" is found here and leads to "iOS";
  // "WindowsEditor" is found too but has no manifest, which gives a warning and an absent text; a
  // name that isn't in PlatformNames throws.
  const auto requested = named ? PlatformNames.Find(*platform) : GetPlatform();
  if (!requested) throw ArgumentException(Format("There is no platform {0}", platform));
  const auto& names = GetManifestPerPlatform();
  if (const auto name = names.find(*requested); name != names.end()) return name->second;
  Log::Warn(this, "No manifest name defined for requested platform : {0}", PlatformNames.Text(*requested));
  return {};
}

IO::AbsolutePath LumenWrapper::PersistentDataPath() const {
  return IO::AbsolutePath(Lumen::App::Paths().Persistent.native());
}
IO::AbsolutePath LumenWrapper::StreamingAssetsPath() const {
  return IO::AbsolutePath(Lumen::App::Paths().Packaged.native());
}

Lumen::Handle<Lumen::Object> LumenWrapper::Instantiate(const Lumen::Handle<Lumen::Object>& original,
                                                       const Lumen::Handle<Lumen::Object>& parent) const {
  const auto copy = Lumen::Instantiate(original, parent);
  copy->SetName(original->Name());
  return copy;
}

Ref<Promise<Ref<IAssetBundle>>> LumenWrapper::LoadBundleFromFileAsync(
    const IO::AbsoluteFilePath& file) const {
  // A path without a text is treated like an empty one, so both end in a failed promise and not in
  // an exception.
  const std::string path = file.ToString().value_or("");
  if (path.empty()) {
    return PromiseFactory::CreateFailedPromise<Ref<IAssetBundle>>(
        MakeFailure<ArgumentException>("Not a valid file path"));
  }
  const auto promise = MakeRef<Promise<Ref<IAssetBundle>>>();
  Lumen::Bundle::OpenLater(path, [promise, path](const Ref<Lumen::Bundle>& bundle) {
    // Whoever waits has nothing but the promise, so a null bundle and an exception from Make must
    // both end there. Wrapping comes before the progress report, so a bundle that can't be wrapped
    // is never reported as complete.
    try {
      if (!bundle) throw Exception("Failed to load bundle from file: " + path);
      const auto wrapped = AssetBundle::Make(bundle);
      promise->ReportProgress(1);
      promise->Dispatch(wrapped);
    } catch (...) {
      promise->ReportFail(CurrentFailure());
    }
  });
  return promise;
}

Ref<IAssetBundle> LumenWrapper::LoadBundleFromStream(Lumen::Stream& stream) const {
  // Length covers the whole stream, so reading has to begin at its start; a stream that was partly
  // read would otherwise yield just its rest.
  stream.Seek(0);
  // Atlases are unregistered by the name of their bundle, and a stream has none.
  return AssetBundle::Make(Lumen::Bundle::FromBytes(stream.Read(stream.Length()), NewGuid()));
}

}  // namespace Veltro::Brum::Utilities::LumenWrappers
