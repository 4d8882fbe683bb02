/*
 * Declares the popups that pay out the prizes of a round. RoundPrizePresenter holds the claims and
 * the steps of collecting them, and its two subclasses say what to log and which claims the model
 * should forget. RoundPrizeView lets the collect button count once, and its subclasses decide when
 * the button begins to work. The payload has to arrive before Initialize, which reads it.
 */
#pragma once

#include "app/competitions/ILeaguesModel.h"
#include "app/economy/bonuses/BonusView.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

class LeagueRewardProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Title, Header, Footer, CoinsValue, CollectButtonText, LeagueTierText;
  Lumen::Handle<Lumen::Button> CollectButton;
  // Each holds dragons as children, in the order of divisions. SetDragons shows one on either
  // side.
  Lumen::Handle<Lumen::Transform> RightDragons, LeftDragons;
};

class ClubTournamentRewardProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Title, Header, Footer, CoinsValue, CollectButtonText, PointsValue, RankingText;
  Lumen::Handle<AnimationBehaviour> Animation;
  Lumen::Handle<Lumen::Button> CollectButton;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Pays what the player has won in a round.
class RoundPrizePresenter : public CoinsRewardPresenter,
                            public IStateComponentWithPayload<ILeaguesModel::Rewards> {
 public:
  // May be null or empty, and both mean that there is nothing to collect.
  ILeaguesModel::Rewards Rewards;

  void SetPayload(const ILeaguesModel::Rewards& rewards) override { Rewards = rewards; }
  void Initialize() override;
  void Collect() override;
  void Consume() override;
  void OnCollectionFailed(const Failure& why) override;

 private:
  // Called from Initialize, and only when the club's id is known.
  virtual void LogOpening(std::int32_t clubId) = 0;
  // Called after a success and after a failure alike, so it must not rely on the claims having
  // been paid.
  virtual void ForgetRewards() = 0;  // until the next session
};

// For the place of the player's club in its league.
class LeagueRewardPresenter final : public RoundPrizePresenter {
 public:
  LastRoundResultTypes::PromotionStatusEnum GetPromotionStatus();
  std::int32_t GetClubDivision() { return Get<ILeaguesModel>()->CurrentDivision(); }
  TranslationKeys GetClubDivisionColor() { return Get<ILeaguesModel>()->GetCurrentLeagueColor(); }
  // Counts from 0, and the view adds 1 to show it.
  std::int32_t GetTierInCurrentDivision() { return Get<ILeaguesModel>()->TierInCurrentDivision(); }

 private:
  void LogOpening(std::int32_t clubId) override;
  // Passes on this popup's own claims, so the model is told which ones are done with.
  void ForgetRewards() override { Get<ILeaguesModel>()->ClearLeagueUncollectedRewards(Rewards); }
};

// For the player's own place in the club's tournament. Without a last round, all are 0.
class ClubTournamentRewardPresenter final : public RoundPrizePresenter {
 public:
  // These three ask the model anew at each call. They are 64 bits wide, so a rank such as
  // 4294967297 is kept whole.
  std::int64_t GetPlayerRank() { return LastRound().Rank.value_or(0); }
  std::int64_t GetPlayersCount() { return LastRound().PlayersCount.value_or(0); }
  std::int64_t GetClubPoints() { return LastRound().Points.value_or(0); }

 private:
  // By value, so the getters can read from it even when there is no league.
  IntraGroupLastRoundResult LastRound();
  void LogOpening(std::int32_t clubId) override;
  void ForgetRewards() override { Get<ILeaguesModel>()->ClearIntraTournamentUncollectedRewards(Rewards); }
};

// Adds the collect button to BonusView. The prefab must have CollectButton and CollectButtonText.
template <class TPresenterBehaviour, class TPrefabBehaviour>
class RoundPrizeView : public BonusView<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = BonusView<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = RoundPrizeView;

 protected:
  // Until a derived view calls this, pressing the button does nothing. The league's view calls it
  // from Initialize, the tournament's from OnShown.
  void HearCollectButton() {
    this->Prefab()->CollectButton->Clicked.Add(this, &RoundPrizeView::OnCollectClicked);
  }

 private:
  void OnCollectClicked() {
    const auto popup = this->Prefab();
    // Unsubscribes before anything else, so that a second press can't send the claims again.
    popup->CollectButton->Clicked.Remove(this, &RoundPrizeView::OnCollectClicked);
    this->CollectOrWait(*popup->CollectButton, *popup->CollectButtonText);
    // IsWaiting is read after CollectOrWait, and the claims are sent only if it is set by then.
    if (this->IsWaiting) this->Presenter()->Collect();
  }

  BOOST_DESCRIBE_CLASS(RoundPrizeView, (Bound), (), (), ())
};

// Fills in its texts and dragons on each entry, when the presenter must already have summed the
// coins.
class LeagueRewardView final
    : public RoundPrizeView<LeagueRewardPresenter, Prefabs::Views::LeagueRewardProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void Translations();
  std::string NameOfLeague() const;
  void SetDragons();
};

// Goes through a fixed order: the opening animation, then the button, the collection and the
// closing animation. Each step sets up the listener for the next.
class ClubTournamentRewardView final
    : public RoundPrizeView<ClubTournamentRewardPresenter, Prefabs::Views::ClubTournamentRewardProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void Translations();
  void OnShown();
  void OnCollectCompleted();
};

}  // namespace Veltro
