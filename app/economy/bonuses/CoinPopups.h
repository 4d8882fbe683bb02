/*
 * Each coin popup has three parts: properties with the handles of its prefab, a presenter that
 * ends in Consume, and a view that fills in the texts and reacts to the player. HeldBonusPresenter
 * and BonusView carry the common course of the three popups that collect, whose derived classes
 * change the source of the amount, the texts and the closing animation. The club popup uses
 * neither, as it has no backend answer to wait for.
 */
#pragma once

#include "app/economy/ILevelUpModel.h"
#include "app/economy/bonuses/BonusView.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "core/routines/Timers.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro::Prefabs::Popups::Bonuses {

class BonusProperties : public PrefabBehaviour {
 public:
  // Prefabs for the panel inside RewardSocket. Only the level-up popup can choose the second.
  Lumen::Handle<Lumen::Object> CoinsPrefab, BetUnlockedPrefab;
  Lumen::Handle<Lumen::Label> TopHeaderText, MiddleHeaderText, BottomHeaderText, CollectButtonText;
  Lumen::Handle<Lumen::Transform> RewardSocket;
  Lumen::Handle<Lumen::Button> CollectButton;
};

class LevelUpBonusProperties : public BonusProperties {
 public:
  Lumen::Handle<LevelUpPopupAnimation> Animation;
  // Counted from OnShown, not from the opening of the popup.
  float AutoCollectWaitTime = 0;
};

class SocialConnectBonusProperties : public BonusProperties {};

}  // namespace Veltro::Prefabs::Popups::Bonuses

namespace Veltro::Prefabs::Popups {

class ManualBonusProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> HeaderText;
  Lumen::Handle<Lumen::Label> CoinsValue, CoinsText, CollectButtonText;
  Lumen::Handle<Lumen::Button> CollectButton;
  Lumen::Handle<AnimationBehaviour> Animation;
};

class ClubParticipationBonusProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> HeaderText, CoinsAmountText, CollectButtonText;
  Lumen::Handle<Lumen::Button> CollectButton;
  Lumen::Handle<AnimationBehaviour> Animation;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro::Prefabs::Components::Bonuses {

class CoinsRewardProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> AmountText, CoinsText;
};

class BetUnlockedRewardProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> BetUnlockedHeader, AmountText;
};

}  // namespace Veltro::Prefabs::Components::Bonuses

namespace Veltro {

// Collects one bonus of the player.
class HeldBonusPresenter : public CoinsRewardPresenter {
 public:
  // Asks the backend at once, without waiting for the player's tap, which may then find the coins
  // already paid.
  void Initialize() override { Collect(); }
  void Collect() override;
  void Consume() override;

 protected:
  // A derived class either knows its type here or calls SetBonus before Initialize.
  explicit HeldBonusPresenter(BonusType type = {}) : type_(type) {}
  void SetBonus(const IBonus& bonus);

 private:
  BonusType type_;
};

// ---- For reaching a level

class LevelUpBonusPresenter final : public HeldBonusPresenter {
 public:
  LevelUpBonusPresenter() : HeldBonusPresenter(BonusType::LevelUpBonus) {}
  // Takes the amount from Reward(), as SetBonus is never called here.
  void Consume() override;
  void OnCollectionFailed(const Failure& why) override;

  CumulativeLevelUpReward Reward();
  std::int32_t Level();  // the player's present one
};

// Collects by itself if nobody taps for a while.
class LevelUpBonusView final
    : public BonusView<LevelUpBonusPresenter, Prefabs::Popups::Bonuses::LevelUpBonusProperties> {
 public:
  void Initialize() override;

 private:
  void ShowReward();
  // Called once the popup has come in. Only then can a tap or the timer lead to EndWaiting.
  void OnShown();
  void EndWaiting();
  void OnComplete() override;
  // Consumes, after OnComplete has played the popup out.
  void OnHidden() { Base::OnComplete(); }

  // Set in OnShown, which must come before EndWaiting, since that destroys the timer.
  Ref<ITimer> wait_;
};

// ---- For a bonus that the player has

class SocialConnectBonusPresenter final : public HeldBonusPresenter,
                                          public IStateComponentWithPayload<Ref<ISocialConnectBonus>> {
 public:
  // Must come before Initialize, as Collect needs the type that SetBonus stores.
  void SetPayload(const Ref<ISocialConnectBonus>& bonus) override { SetBonus(*bonus); }
};

class SocialConnectBonusView final
    : public BonusView<SocialConnectBonusPresenter, Prefabs::Popups::Bonuses::SocialConnectBonusProperties>,
      public IStateComponentWithStartState {
 public:
  void OnEnterState() override;
  void OnStartState() override;

 private:
  void Press();
};

class ManualBonusPresenter final : public HeldBonusPresenter,
                                   public IStateComponentWithPayload<Ref<IManualBonus>> {
 public:
  // Kept for its NotificationText, which the view puts into the header.
  Ref<IManualBonus> ManualBonus;

  void SetPayload(const Ref<IManualBonus>& bonus) override {
    ManualBonus = bonus;
    SetBonus(*bonus);
  }
};

class ManualBonusView final : public BonusView<ManualBonusPresenter, Prefabs::Popups::ManualBonusProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void Press();
  void OnComplete() override;
  void OnHidden() { Base::OnComplete(); }
};

// ---- For taking part in a club: the backend has paid it already

class ClubParticipationBonusPresenter final
    : public PresenterBehaviour,
      public IStateComponentWithPayload<Ref<IClubParticipationBonus>> {
 public:
  // Its own, since the class doesn't derive from CoinsRewardPresenter.
  Trigger<> Completed;

  std::int64_t BonusAmount = 0;

  void SetPayload(const Ref<IClubParticipationBonus>& bonus) override { BonusAmount = bonus->Amount; }
  void Initialize() override;
  // Ends the popup; nothing is collected here.
  void Consume();
};

class ClubParticipationBonusView final
    : public ViewBehaviour<ClubParticipationBonusPresenter,
                           Prefabs::Popups::ClubParticipationBonusProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void Press();
};

}  // namespace Veltro
