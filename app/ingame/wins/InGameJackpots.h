/*
 * Declares the jackpot bar of a game: what its prefabs bring, a presenter that fetches game,
 * jackpot and bet, and a view that draws them. The view gets these from the presenter and hears of
 * a new stake through CurrentBetChanged.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/ingame/jackpots/JackpotView.h"
#include "contracts/games/GameTypes.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/text/TextMeshMaterialOverrider.h"
#include "framework/ui/widgets/Swaps.h"
#include "games/assets/Libraries.h"
#include "games/kit/game/PayloadsFwd.h"
#include "lumen/scene/Transform.h"

namespace Veltro::Prefabs::Components::TopBar {

class InGameJackpotProperties : public PrefabBehaviour {
 public:
  Ref<Types::Jackpot> JackpotLibrary;
  Lumen::Handle<Lumen::Transform> JackpotContainer;
};

}  // namespace Veltro::Prefabs::Components::TopBar

namespace Veltro::Prefabs::Components::Jackpots {

// How one tier of a jackpot looks.
struct JackpotTierProperties {
  // Its Sprite is the grey image, used while overridden, and may be null.
  Lumen::Handle<ImageOverrider> Icon;
  Lumen::Handle<TextMeshMaterialOverrider> Material;
};
BOOST_DESCRIBE_STRUCT(JackpotTierProperties, (), (Icon, Material))

class QualifyableJackpotProperties : public Lumen::Component {
 public:
  // Matched by index: entry i is the look of tier i in GetAllTiers().
  std::vector<JackpotTierProperties> Tiers;
};

}  // namespace Veltro::Prefabs::Components::Jackpots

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
  // Queues the notification. The view calls it once the bar has gone.
  void JackpotRemoved();

 private:
  // The payload only signals the change; the bet itself is read from the model.
  void OnCurrentBetChanged(const Ref<IStakeChangedPayload>&) { CurrentBetChanged.Raise(CurrentBet()); }

  // Set in Initialize(), so bet and game can't be asked for before.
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
  // Usable while jackpot_ is set. Dispose() leaves it alone; OnRemoved() destroys it.
  Lumen::Handle<Lumen::Object> block_;
  JackpotView values_;
};

}  // namespace Veltro
