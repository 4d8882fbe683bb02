/*
 * Keeps a model's listeners at the campaign service in step with the session. Initialize has to
 * come first, as it makes the builder and waits for the session's data. That data adds the
 * listeners, and Reset takes them away, so that the next data adds them anew. isSubscribed_ tells
 * which of the two is due.
 */
#include "app/liveops/models/AbstractCrmModel.h"

#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "app/liveops/campaigns/ICrmService.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/session/InitData.h"
#include "games/catalogue/IGameModel.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/facts/DeviceOwner.h"

namespace Veltro {

void AbstractCrmModel::Initialize() {
  builder_.emplace([games = Get<IGameModel>()](std::int32_t gameId) { return games->GetGame(gameId); });
  VeltroContext()->Router()->Subscribe<IInitData>(this, &AbstractCrmModel::OnInitData);
  DeviceOwner::Changed.Add(this, [this](const auto&...) { Clear(); });
}

Ref<ICrmService> AbstractCrmModel::Crms() const { return VeltroContext()->Crms(); }

template <class Call>
void AbstractCrmModel::ForEachRegistration(const Call& call) {
  // Adding and removing both go through here, so they name the same listeners. Two registrations
  // and three offered target kinds would make six calls.
  for (const auto& [moment, deliveryMethod] : registrations_) {
    const CrmListener listener(this, moment == CrmMoment::Ready ? &AbstractCrmModel::OnCrmHandler
                                                                : &AbstractCrmModel::OnCrmRemovedHandler);
    for (const CrmTargetKind& target : CrmTargetKinds()) {
      if (target.IsOffered) call(moment, CrmKind{deliveryMethod, target.Record}, listener);
    }
  }
}

// The campaigns are configured by now: that is a part of the same answer.
void AbstractCrmModel::OnInitData(const Ref<IInitData>&) {
  // Further data without a Reset adds nothing twice. Without a service the flag stays false, and
  // the next data tries again.
  const auto crms = isSubscribed_ ? nullptr : Crms();
  if (!crms) return;
  isSubscribed_ = true;
  ForEachRegistration([&](auto&&... registration) { crms->AddListener(registration...); });
}

void AbstractCrmModel::Reset() {
  // Without an earlier subscription there is nothing to remove, so a second Reset does nothing.
  if (!std::exchange(isSubscribed_, false)) return;
  ForEachRegistration([crms = Crms()](auto&&... registration) { crms->RemoveListener(registration...); });
}

bool AbstractCrmModel::IsSupported(const Ref<ICrmItem>& item) const {
  const auto method = item->DeliveryMethod();
  const bool isDynamic = dynamic_pointer_cast<ICrmBaseDynamicDeliveryMethod>(method) ||
                         dynamic_pointer_cast<ICrmTileDynamicDeliveryMethod>(method);
  // Other delivery methods pass without the service being asked for.
  if (!isDynamic || Crms()->DynamicCrmProvider()) return true;
  Log::Warn(this, "Closing Dynamic Crm item {0} with delivery method {1} as dynamic crms not supported",
            item->OfferId(), TypeName(typeid(*method)));
  item->Closed(CrmAction::Primary);
  return false;
}

void AbstractCrmModel::LogInvalid(const Crm& crm) const {
  // An action is named by its actual class, not by the interface it is held as.
  const auto nameOf = [](const auto& action) { return action ? TypeName(typeid(*action)) : "none"; };
  Log::Debug(this, "{0} is not valid: DA: {1}, TA: {2}", TypeName(typeid(crm)), nameOf(crm.DisplayAction()),
             nameOf(crm.TargetAction()));
}

}  // namespace Veltro
