#pragma once

#include "lumen/assets/Asset.h"
#include "lumen/assets/IValidated.h"

namespace Veltro {

// Which services a build has on one platform. Designers decide; nothing changes at run time.
class VeltroPlatformFeatures : public Lumen::Asset, public Lumen::IValidated {
 public:
  bool Jackpots = true;
  bool Crms = true;
  bool Bonuses = true;
  bool Loyalty = true;
  bool Missions = false;
  bool Tournaments = false;
  bool ProgressionMeters = false;
  bool Rewards = false;
  bool Inventory = false;
  bool AgeValidation = false;
  bool LiveOps = false;
  bool PaymentsIntent = false;       // the real client for purchase intents
  bool CrmTileFileCaching = false;   // campaign tiles are kept in files too
  bool DeprecatedGameUpdate = true;  // in place of the user session service
  bool DeprecatedFacebookSdk = false;
  bool Faye = true;
  bool AppsFlyer = true;
  bool IronSource = false;
  bool IronSource6777 = false;
  bool Zendesk = true;
  bool IntercomV2 = false;
  bool Notifications = true;
  bool WebViewPlugin3 = false;
  bool FacebookAdMediator = false;  // on iOS only

  // Live operations show their pages in the web view plugin.
  void Validate() override { LiveOps = LiveOps && WebViewPlugin3; }
};
using IVeltroPlatformFeatures = const VeltroPlatformFeatures;

class VeltroAndroidFeatures : public VeltroPlatformFeatures {};

class VeltroIosFeatures : public VeltroPlatformFeatures {
 public:
  VeltroIosFeatures() { FacebookAdMediator = true; }
};

// Those of the running platform. Throws when the build was packaged without them.
class VeltroFeatures {
 public:
  static IVeltroPlatformFeatures& Instance();
};

}  // namespace Veltro
