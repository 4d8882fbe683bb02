/*
 * Offers two commands for campaigns: one logs whether the model has them enabled, the other builds
 * a campaign by hand and publishes it on the context's data router. Whoever subscribes to ICrm
 * there can thus be tried out without waiting for the backend to send one.
 */
#include "app/liveops/models/ICrmModel.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/campaigns/CrmDeliveryMethod.h"
#include "contracts/campaigns/CrmTarget.h"
#include "debug/console/DebugCommand.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

// A campaign that shows an advert and leads nowhere.
Ref<ICrm> FakeInterstitialAdvert() {
  const auto target = MakeRef<CrmBlankTarget>();
  target->Type = CrmTargetType::Unknown;
  const auto advert = MakeRef<CrmDisplayInterstitialAdDeliveryMethod>();
  advert->Target = target;
  advert->OfferId = "A FANTASTIC OFFER";
  const auto crm = MakeRef<DataContracts::Crm>();
  crm->Expiration = 0;
  crm->ExpiryInPerUser = 42;
  crm->DeliveryMethod = advert;
  crm->IsDefault = false;
  crm->Json = R"({"type":"exmaple"})";
  return crm;
}

class CrmModelDebugCommand final : public DebugCommand {
 public:
  void PrintCrmIsEnabled() { Log::Info(this, "IsEnabled: {0}", Get<ICrmModel>()->IsEnabled()); }
  // Builds a new campaign for each call, so two dispatches never share an object. It goes out
  // under the interface ICrm, not under the concrete contract class.
  void DispatchInterstitialAdvert() { GetVeltroContext()->Router()->Publish<ICrm>(FakeInterstitialAdvert()); }
};

const CommandsOf<CrmModelDebugCommand> crmCommands{
    {"PrintCrmIsEnabled", DebugGroups::Crms, "Are Crms enabled", &CrmModelDebugCommand::PrintCrmIsEnabled},
    {"DispatchInterstitialAdvert", DebugGroups::Crms, "Shows an advert, as a campaign of the backend does",
     &CrmModelDebugCommand::DispatchInterstitialAdvert}};

}  // namespace
}  // namespace Veltro
