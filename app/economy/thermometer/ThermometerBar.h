#pragma once

#include <vector>

#include "app/clubs/ComponentBuilder.h"
#include "app/ingame/LanternItem.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/widgets/Fills.h"
#include "games/assets/Libraries.h"
#include "games/kit/game/PayloadsFwd.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Components::InGame {

class ThermometerBarProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<MultiUIImageFillController> FillThermometer;
  Ref<Veltro::LanternsLibrary> LanternsLibrary;
  Lumen::Handle<Lumen::Label> ThermometerTitle, ThermometerMessage;
  Lumen::Handle<Lumen::Object> MainLantern, ThermometerLock, PoppableLantern;
  Lumen::Handle<Lumen::RectTransform> MainLanternParent;
  std::vector<Lumen::Handle<Lumen::RectTransform>> ListStartingPositions;
  Lumen::Handle<Lumen::Animator> ShowHideThermometer;
  Lumen::Handle<Lumen::Button> ShowThermometerButton;
};

}  // namespace Veltro::Prefabs::Components::InGame

namespace Veltro {

class IThermometerModel;

// Follows the thermometer for players in a club, if it was on when the game's screen was made.
class ThermometerBarPresenter final : public PresenterBehaviour {
 public:
  Event<float> ThermometerUpdated;  // with the part that is full
  Event<Ref<IThermometerPrizeUpdate>> ThermometerPrizeUpdated;
  Event<> RoundStarted;
  Event<> RoundEnded;
  bool AreWeHot = false;

  void Initialize() override;

  IBindableProperty<bool>& IsActivated();
  bool ShouldWrapThermometerMessage();
  bool HasClub();

  // Places and colours of lanterns come by chance, but each once before any comes again.
  void InitializeLanternPositions(std::int32_t count) { positions_ = Pool(count); }
  void InitializeLanternColorPositions(std::int32_t count) { colours_ = Pool(count); }
  std::int32_t GetNewPosition() { return positions_.Draw(); }
  std::int32_t GetNewPositionColor() { return colours_.Draw(); }

  // Lets it cool for so many seconds, and tells which part it has lost.
  float GetDecrementPerSecond(float deltaTime);

 private:
  class Pool {
   public:
    explicit Pool(std::int32_t count = 0) : count_(count) {}
    std::int32_t Draw();

   private:
    std::int32_t count_;
    std::vector<std::int32_t> left_;
  };

  void OnThermometer(std::int32_t value);
  void OnPrize(const Ref<IThermometerPrizeUpdate>& prize) { ThermometerPrizeUpdated.Raise(prize); }
  void OnRoundStarted(const Ref<IRoundStartedPayload>&);
  void OnRoundEnded(const Ref<IRoundEndedPayload>&);

  Lumen::Handle<IThermometerModel> model_;
  float value_ = 0;
  Pool positions_;
  Pool colours_;
};

// The bar at the game's edge, and the lanterns that rise over the game. Pushes only raise it; between rounds
// it cools down.
class ThermometerBarView final
    : public ViewBehaviour<ThermometerBarPresenter, Prefabs::Components::InGame::ThermometerBarProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 protected:
  void EachFrame() override;

 private:
  void ShowLantern(bool isActivated);
  void SetHotZoneTexts();
  void OnThermometer(float fill);
  void OnPrize(const Ref<IThermometerPrizeUpdate>& prize);
  void OnRoundStarted();
  void OnRoundEnded() { isSpinning_ = false; }
  void ToggleBar();

  ComponentBuilder<LanternItemView, ILanternItemDecorator> lanterns_;
  bool isSpinning_ = false;
  bool cools_ = false;  // from the first round with heat on
  bool hidden_ = false;
};

}  // namespace Veltro
