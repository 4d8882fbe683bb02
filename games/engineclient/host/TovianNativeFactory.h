#pragma once

#include <cstdint>

#include "base/Ref.h"
#include "games/engineclient/IHaldenConnection.h"
#include "games/engineclient/host/ManifestVersion.h"
#include "lumen/device/App.h"

namespace Veltro {

// Makes the object that carries the client of web-hosted games, and ends it.
class TovianNativeFactory {
 public:
  static constexpr const char* ROOT_NAME = "Halden";
  static constexpr const char* ROOT_TAG = "TLXEndpoint";
  static constexpr const char* CAMERA_NAME = "HaldenCamera";  // and tag
  static constexpr std::int32_t CULLING_MASK = 1 << 16;
  static constexpr const char* TOVIAN_NATIVE_VERSION = "1.0.0.0";

  // Of the manifest that was read last.
  static inline ManifestVersion MANIFEST_VERSION;
  static inline bool RecordingMode = false;

  // The one connection. The platform says whose textures the games load.
  static Ref<IHaldenConnection> Setup(Lumen::RuntimePlatform texturePlatform, bool testMode);
  // False: there was none.
  static bool Destroy();
};

}  // namespace Veltro
