#pragma once

#include "app/holders/Popups.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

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
