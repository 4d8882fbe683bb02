#pragma once

#include "app/economy/bonuses/BonusView.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class SingleJackpotWinProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<SingleJackpotWonAnimation> Animation;
  Lumen::Handle<Lumen::Label> YouWonText, ButtonText;
  Lumen::Handle<Lumen::Image> JackpotImage;
  Lumen::Handle<TextMeshValueTicker> Ticker;
  Lumen::Handle<Lumen::Button> Button;
  float closeDelay = .5f;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

namespace Framework {

// Collects the single jackpots that the player has won, and shows them as one amount. They stay held until
// the new balance has been shown, too. Those that can't be paid now wait for the next session.
class SingleJackpotWinPresenter : public CoinsRewardPresenter {
 public:
  Trigger<> Refused;

  void Initialize() override;
  void Collect() override;
  void Consume() override;
  void OnCollectionFailed(const Failure& why) override;
};

}  // namespace Framework

namespace Norvik {

class SingleJackpotWinPresenter final : public Veltro::Framework::SingleJackpotWinPresenter {
 public:
  void Translate(Lumen::Image& image, bool embedded);
};

}  // namespace Norvik

class SingleJackpotWinView final
    : public BonusView<Norvik::SingleJackpotWinPresenter, Prefabs::Popups::SingleJackpotWinProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void OnTransitionInCompleted();
  void OnCollectPressed();
  Lumen::Routine Delay(float delay);
  void OnComplete() override;
  void OnTransitionOutCompleted();
};

}  // namespace Veltro
