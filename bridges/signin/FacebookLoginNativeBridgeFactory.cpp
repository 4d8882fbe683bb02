#include "bridges/signin/FacebookLoginNativeBridgeFactory.h"

#include "base/ProcessState.h"
#include "lumen/device/App.h"

namespace Veltro::FacebookLogin {
namespace {

Ref<IFacebookLoginNativeBridge> iosBridge;

const ProcessState freshIosBridge([] { iosBridge = nullptr; }, ProcessState::Order::Objects);

}  // namespace

Ref<IFacebookLoginNativeBridge> NativeBridgeFactory::Create() {
  const auto platform = Lumen::App::Platform();
  if (platform == Lumen::RuntimePlatform::IPhone) {
    if (!iosBridge) {
      const auto notifier = MakeRef<NativeCallbacksEventNotifier>();
      iosBridge = MakeRef<IosNativeBridge>(iosPlugin_, notifier, notifier);
    }
    return iosBridge;
  }
  if (platform != Lumen::RuntimePlatform::Android) return nullptr;
  try {
    const auto notifier = MakeRef<NativeCallbacksEventNotifier>();
    return MakeRef<AndroidNativeBridge>(notifier, notifier);
  } catch (const std::exception& exception) {
    Log::Warn(this, "Facebook's plug-in can't be made, so nobody can log in there: {0}", exception);
    return nullptr;
  }
}

}  // namespace Veltro::FacebookLogin
