/*
 * Loads the feature switches of the running platform from the packaged resources on first use and
 * keeps them for later calls. The descriptions list the fields by name for each class, and the
 * class name also serves as the resource name.
 */
#include "platform/context/VeltroFeatures.h"

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "lumen/assets/Resources.h"
#include "lumen/device/App.h"

namespace Veltro {

DESCRIBE(VeltroPlatformFeatures, (Lumen::Asset),
         (Jackpots, Crms, Bonuses, Loyalty, Missions, Tournaments, ProgressionMeters, Rewards, Inventory,
          AgeValidation, LiveOps, PaymentsIntent, CrmTileFileCaching, DeprecatedGameUpdate,
          DeprecatedFacebookSdk, Faye, AppsFlyer, IronSource, IronSource6777, Zendesk, IntercomV2,
          Notifications, WebViewPlugin3))
DESCRIBE(VeltroAndroidFeatures, (VeltroPlatformFeatures), ())
DESCRIBE(VeltroIosFeatures, (VeltroPlatformFeatures), (FacebookAdMediator))

namespace {

Ref<IVeltroPlatformFeatures> features;
// Drops the kept switches, so the next Instance() loads them again.
const ProcessState freshVeltroFeatures([] { features = nullptr; });

template <class T>
Ref<T> Packaged() {
  const std::string& name = TypeName<T>();
  auto asset = Lumen::Resources::Load<T>(name);
  // Thrown before anything is kept, so a later call tries to load again.
  if (!asset) throw InvalidOperationException(Format("Missing {0}. Create {0} in Resource folder", name));
  return asset;
}

}  // namespace

IVeltroPlatformFeatures& VeltroFeatures::Instance() {
  if (!features) {
    const bool isIos = Lumen::App::Platform() == Lumen::RuntimePlatform::IPhone;
    // The branches have different Ref types; converting one to the base gives the expression a
    // common type.
    features = isIos ? Ref<IVeltroPlatformFeatures>(Packaged<VeltroIosFeatures>())
                     : Packaged<VeltroAndroidFeatures>();
  }
  return *features;
}

}  // namespace Veltro
