#pragma once

#include "app/holders/ComponentsTopBar.h"
#include "app/ingame/jackpots/JackpotView.h"
#include "contracts/games/GameTypes.h"
#include "framework/mvp/ViewBehaviour.h"
#include "games/kit/game/PayloadsFwd.h"

namespace Veltro {

class IBetConfiguration;
class IPavexModel;
struct GameConfiguration;
namespace Norvik {
class ILocaleModel;
}

class InGameJackpotsPresenter final : public PresenterBehaviour {
 public:
  Event<Ref<IBetConfiguration>> CurrentBetChanged;

  void Initialize() override;
  void Dispose() override;

  Ref<IBetConfiguration> CurrentBet() const;
  Ref<const GameConfiguration> Game() const;
  Ref<IJackpotGameDecorator> TryGetJackpotGame();  // none: null
  bool IsLinkTypeSupported(LinkType type);
  Norvik::ILocaleModel& Locale();
  void JackpotRemoved();

 private:
  void OnCurrentBetChanged(const Ref<IStakeChangedPayload>&) { CurrentBetChanged.Raise(CurrentBet()); }

  Lumen::Handle<IPavexModel> pavexModel_;
};

// The bar above a running game that counts its jackpots. Those that the bet doesn't reach are grey.
class InGameJackpotsView final
    : public ViewBehaviour<InGameJackpotsPresenter, Prefabs::Components::TopBar::InGameJackpotProperties> {
 public:
  void Initialize() override;
  void Dispose() override;

 private:
  bool TryCreateJackpot();
  void OnCurrentBetChanged(const Ref<IBetConfiguration>& bet);
  void OnRemoved();

  Ref<IJackpotGameDecorator> jackpot_;  // none while there is no bar
  Lumen::Handle<Lumen::Object> block_;
  JackpotView values_;
};

}  // namespace Veltro
