#pragma once

#include <cstdint>

#include "app/economy/IBonusModel.h"
#include "app/economy/bonuses/WheelSegments.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "core/routines/Timers.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/wheel/UIWheel.h"
#include "games/assets/Libraries.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class DailyWheelProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<UIWheel> Wheel;
  Ref<Veltro::WheelSegmentLibrary> WheelSegmentLibrary;
  Lumen::Handle<AnimationBehaviour> DailyWheelAnimation;
  std::int32_t AutoSpinTimeout = 0;
  Lumen::Handle<Lumen::Button> TouchToSpinButton, TouchToSkipButton;
  Lumen::Handle<Lumen::Label> TouchToSpinText, AutoSpinText;
  Lumen::Handle<TextMeshValueTicker> AutoSpinValue, DailyWheelValue;
  Lumen::Handle<Lumen::Image> YouWinImage;
  Lumen::Handle<AudioComponent> WheelInAudio, WheelSpinAudio, PointerHitAudio, WheelLandedAudio,
      CelebrationAudio, CoinBurstAudio, WheelOutAudio;
};

class CashbackBonusProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> ContainerCashBackBonus;
  Lumen::Handle<Lumen::Label> BonusFooterTitle, BonusFooterValue, BonusNotAchievedValue, BonusCenterValue,
      IncludesBonusText;
  Lumen::Handle<Lumen::Image> LoyaltySymbol;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

namespace Framework {

// Collects the daily bonuses as soon as the wheel opens, since the backend has chosen the prize already.
class DailyWheelPresenter : public PresenterBehaviour,
                            public IStateComponentWithPayload<Ref<IDailyWheelBonuses>> {
 public:
  Trigger<> ContinueToLobby;
  Event<> BonusesCollected;

  void SetPayload(const Ref<IDailyWheelBonuses>& bonuses) override { bonuses_ = bonuses; }
  void Initialize() override;

  bool AreBonusesCollected() const { return areCollected_; }
  void ConsumeBonus();  // shows the new balance, and leaves

 protected:
  template <class T>
  Ref<T> GetBonus() const {
    return bonuses_->Find<T>();
  }

 private:
  void OnCollected();
  void OnCollectionFailed(const Failure& why);

  Ref<IDailyWheelBonuses> bonuses_;
  bool areCollected_ = false;
};

}  // namespace Framework

namespace Norvik {

class DailyWheelPresenter final : public Veltro::Framework::DailyWheelPresenter {
 public:
  static constexpr std::int32_t TotalSegments = 18;

  std::vector<WheelSegment> GetWheelSegments() const;  // a missing prize is 0
  std::int32_t GetSelectedPrizeIndex() const;
  std::int64_t WonAmount() const;
  void SendSkipAnalyticsEvent();
  void Translate(Lumen::Image& image, bool embedded);
};

}  // namespace Norvik

// Turns slowly until the player taps or the countdown ends. It celebrates once the wheel has landed and the
// backend has paid.
class DailyWheelView final
    : public ViewBehaviour<Norvik::DailyWheelPresenter, Prefabs::Popups::DailyWheelProperties> {
 public:
  void OnEnterState() override;

 private:
  void BuildWheel();
  void FollowAnimation();
  void InviteToSpin();
  void CountDown();
  void ShowSecondsLeft();
  void PressSpin() { LeaveInvitation(false); }
  void PressSkip();
  void LeaveInvitation(bool skip);
  void Spin();
  void OnLanded();
  void Celebrate();
  void CountCoins();

  std::int32_t secondsLeft_ = 0;
  Ref<ITimer> countdown_;
  bool skip_ = false;
};

class CashbackBonusPresenter final : public PresenterBehaviour,
                                     public IStateComponentWithPayload<Ref<IDailyWheelBonuses>> {
 public:
  Ref<ICashbackBonus> Bonus;  // none: null

  void SetPayload(const Ref<IDailyWheelBonuses>& bonuses) override {
    Bonus = bonuses->Find<ICashbackBonus>();
  }
};

// Beside the wheel, while there is some. It is collected with the wheel, once it is large enough.
class CashbackBonusView final
    : public ViewBehaviour<CashbackBonusPresenter, Prefabs::Popups::CashbackBonusProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
