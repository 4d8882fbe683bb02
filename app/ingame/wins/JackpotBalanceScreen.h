#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class JackpotBalanceChangedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, Subheading, CoinsPurchasedTitle, CoinsPurchasedAmount, NewBalanceTitle,
      NewBalanceAmount, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// Tells the player what the jackpots have made of the balance. Only then are they consumed.
class JackpotWinBalanceChangedPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Completed;

  std::int64_t BonusAmount = 0;

  void Initialize() override;
  std::int64_t BalanceAfterWin();
  void Consume();
};

class JackpotWinBalanceChangedView final
    : public ViewBehaviour<JackpotWinBalanceChangedPresenter,
                           Prefabs::Popups::JackpotBalanceChangedProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

}  // namespace Veltro
