#pragma once

#include "contracts/store/Payments.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Lobby {

class IronSourceRewardCompleteProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, Subheading, CoinsAwardedTitle, CoinsAwardedAmount, NewBalanceTitle,
      NewBalanceAmount, LoyaltyPoints, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Lobby

namespace Veltro {

// The player has watched an advert to its end, and sees what it has paid. The displayed balance may lack the
// coins until she leaves; after a round it has them already.
class IronSourceRewardCompletePresenter final
    : public PresenterBehaviour,
      public IStateComponentWithPayload<List<Ref<IPaymentTransaction>>> {
 public:
  Trigger<> Completed;

  List<Ref<IPaymentTransaction>> Transactions;

  void SetPayload(const List<Ref<IPaymentTransaction>>& transactions) override {
    Transactions = transactions;
  }

  std::int64_t AwardedCoins() const;
  std::int64_t BalanceAfterAward();
  void TriggerCompleted();
};

class IronSourceRewardCompleteView final
    : public ViewBehaviour<IronSourceRewardCompletePresenter,
                           Prefabs::Lobby::IronSourceRewardCompleteProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

}  // namespace Veltro
