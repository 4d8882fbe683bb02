/*
 * Shows what a round has won and collects it, for the league and for the club's tournament.
 * RoundPrizePresenter sums the coins at Initialize, sends the claims at Collect and makes the
 * model forget them whether that works or not. The payload must be set before Initialize, or the
 * sum is 0. The league's popup hears its button from the start, while the tournament's waits for
 * its opening animation and plays another after collecting.
 */
#include "app/competitions/prizes/RoundPrizes.h"

#include <algorithm>

#include "app/clubs/IClubsModel.h"
#include "app/competitions/missions/ActiveObjective.h"
#include "app/competitions/views/LeagueClub.h"
#include "app/economy/IWalletModel.h"
#include "app/economy/rewards/IRewardsService.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/GroupedText.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::LeagueRewardProperties, (PrefabBehaviour),
         (Title, Header, Footer, CoinsValue, CollectButtonText, LeagueTierText, CollectButton, RightDragons,
          LeftDragons))
DESCRIBE(Prefabs::Views::ClubTournamentRewardProperties, (PrefabBehaviour),
         (Title, Header, Footer, CoinsValue, CollectButtonText, PointsValue, RankingText, Animation,
          CollectButton))
DESCRIBE(RoundPrizePresenter, (CoinsRewardPresenter), ())
DESCRIBE(LeagueRewardPresenter, (RoundPrizePresenter), ())
DESCRIBE(LeagueRewardView, (LeagueRewardView::Base), ())
DESCRIBE(ClubTournamentRewardPresenter, (RoundPrizePresenter), ())
DESCRIBE(ClubTournamentRewardView, (ClubTournamentRewardView::Base), ())

namespace {

using enum TranslationKeys;

// Whatever is neither a promotion nor a demotion gets the text for staying.
TranslationKeys FooterOf(LastRoundResultTypes::PromotionStatusEnum promotion) {
  using enum LastRoundResultTypes::PromotionStatusEnum;
  if (promotion == PROMOTED) return POPUP_LEAGUES_REWARDS_FOOTER;
  if (promotion == DEMOTED) return POPUP_LEAGUES_REWARDS_FOOTER_DEMOTION;
  return POPUP_LEAGUES_REWARDS_FOOTER_RETENTION;
}

}  // namespace

void RoundPrizePresenter::Initialize() {
  // Starts again from 0, so that a repeated Initialize doesn't count the coins twice.
  BonusAmount = 0;
  if (Rewards) {
    // Rewards of 1000 and 2500 coins and 4 league points give 3500, as the points add no coins.
    for (const auto& reward : *Rewards) BonusAmount += CoinsOf(reward->Item);
  }
  const auto club = Get<IClubsModel>()->Club();
  // Without a club or its id the opening goes unlogged, but the popup works all the same.
  if (club && club->Id) LogOpening(*club->Id);
  // Nothing waits for the refresh. Collect sends the claims from the payload, not what the refresh
  // brings.
  GetVeltroContext()->Rewards()->Refresh({});
}

void RoundPrizePresenter::Collect() {
  // With nothing to claim, no request is sent and the popup goes on as after a success.
  if (!Rewards || Rewards->empty()) return OnCollectionSuccess();
  GetVeltroContext()
      ->Rewards()
      ->Collect(*Rewards)
      ->Then(this, &RoundPrizePresenter::OnCollectionSuccess)
      ->Fail(this, &RoundPrizePresenter::OnCollectionFailed);
}

void RoundPrizePresenter::Consume() {
  // Uses the sum made at Initialize, which is also the one the popup has shown.
  Get<IWalletModel>()->ShowNewCoins(BonusAmount);
  // Comes before TriggerCompleted, so whatever follows finds the claims already gone from the
  // model.
  ForgetRewards();
  TriggerCompleted();
}

// The claims are forgotten here too, so a prize that couldn't be collected doesn't come up again
// in this session.
void RoundPrizePresenter::OnCollectionFailed(const Failure& why) {
  ForgetRewards();
  CoinsRewardPresenter::OnCollectionFailed(why);
}

// ---- Of the league

LastRoundResultTypes::PromotionStatusEnum LeagueRewardPresenter::GetPromotionStatus() {
  return Get<ILeaguesModel>()->GetLastRoundPromotionStatus();
}

void LeagueRewardPresenter::LogOpening(std::int32_t clubId) {
  Get<Analytics::IAnalyticsModel>()->LogEnterLeagueRewardPopup(clubId);
}

void LeagueRewardView::Initialize() {
  Base::Initialize();
  // This popup has no opening animation to wait for, so the button works at once.
  HearCollectButton();
}

void LeagueRewardView::OnEnterState() {
  Translations();
  SetDragons();
}

void LeagueRewardView::Translations() {
  const auto popup = Prefab();
  popup->Title->SetText(Translate(POPUP_LEAGUES_REWARDS_TITLE));
  popup->Header->SetText(Translate(POPUP_LEAGUES_REWARDS_HEADER));
  // The footer tells whether the club goes up, goes down or stays.
  popup->Footer->SetText(Translate(FooterOf(Presenter()->GetPromotionStatus())));
  popup->CollectButtonText->SetText(Translate(POPUP_LEAGUES_NOTIFICATION_COLLECT_BUTTON));
  popup->CoinsValue->SetText(GroupedText(Presenter()->BonusAmount));
  popup->LeagueTierText->SetText(NameOfLeague());
}

std::string LeagueRewardView::NameOfLeague() const {
  // Builds the name from colour, league and tier. Golden with tier 2 gives "Golden League 3", as
  // tiers count from 0, and a colour without tiers, such as black, gives "Black League".
  const TranslationKeys color = Presenter()->GetClubDivisionColor();
  std::string name = Translate(color);
  // Where the word stands before the colour, it is in the footer.
  if (const std::string league = Translate(LEAGUE_NAME); !league.empty()) name += " " + league;
  return HasTiers(color) ? Format("{0} {1}", name, Presenter()->GetTierInCurrentDivision() + 1) : name;
}

// Those of unknown divisions are the last ones.
void LeagueRewardView::SetDragons() {
  // A negative division turns into a huge number here, and so ends up at the last dragons as well.
  const auto division = static_cast<std::size_t>(Presenter()->GetClubDivision());
  for (const auto& side : {Prefab()->LeftDragons, Prefab()->RightDragons}) {
    const auto dragons = side->Owner().Children();
    // Division 3 with two dragons picks index 1. The list is checked first, because size() - 1 of
    // an empty one would wrap round. The others aren't switched off, so the prefab must have them
    // inactive.
    if (!dragons.empty()) dragons[std::min(division, dragons.size() - 1)]->SetActive(true);
  }
}

// ---- Of the club's tournament

IntraGroupLastRoundResult ClubTournamentRewardPresenter::LastRound() {
  // Returns a copy, or a record with nothing set if there is no league or no last round. The
  // getters then fall back to 0.
  const auto league = Get<ILeaguesModel>()->League();
  return league && league->IntraGroupLastRoundResult ? *league->IntraGroupLastRoundResult
                                                     : IntraGroupLastRoundResult();
}

void ClubTournamentRewardPresenter::LogOpening(std::int32_t clubId) {
  Get<Analytics::IAnalyticsModel>()->LogLeaderboardRewardsPopUp(clubId);
}

using PopupMoment = ClubParticipationBonusAnimationState;

void ClubTournamentRewardView::Initialize() {
  Base::Initialize();
  // Subscribed here and removed in OnCollectCompleted, so the closing animation is started once.
  Presenter()->CollectionComplete.Add(this, &ClubTournamentRewardView::OnCollectCompleted);
}

void ClubTournamentRewardView::OnEnterState() {
  Translations();
  // The listener is added before the animation starts, so that its end can't be missed.
  Prefab()->Animation->AddListener(PopupMoment::ClubParticipationBonusIn, this,
                                   &ClubTournamentRewardView::OnShown);
  Prefab()->Animation->PlayAnimation(PopupMoment::ClubParticipationBonusIn);
}

void ClubTournamentRewardView::Translations() {
  const auto popup = Prefab();
  const auto presenter = Presenter();
  popup->Title->SetText(Translate(POPUP_CLUB_TOURNAMENT_REWARDS_TITLE));
  popup->Header->SetText(Translate(POPUP_CLUB_TOURNAMENT_REWARDS_HEADER));
  popup->Footer->SetText(Translate(POPUP_CLUB_TOURNAMENT_REWARDS_FOOTER));
  popup->CollectButtonText->SetText(Translate(POPUP_CLUB_TOURNAMENT_REWARDS_COLLECT_BUTTON));
  popup->CoinsValue->SetText(GroupedText(presenter->BonusAmount));
  popup->PointsValue->SetText(GroupedText(presenter->GetClubPoints()));
  // Rank and number of players fill {0} and {1} of the text, as in "2 of 10".
  popup->RankingText->SetText(Translate(POPUP_CLUB_TOURNAMENT_REWARDS_RANKING, presenter->GetPlayerRank(),
                                        presenter->GetPlayersCount()));
}

void ClubTournamentRewardView::OnShown() {
  // Removed first, since a second run would subscribe the button twice.
  Prefab()->Animation->RemoveListener(PopupMoment::ClubParticipationBonusIn);
  HearCollectButton();
}

// The popup has left by then, unless nothing leads on from it.
void ClubTournamentRewardView::OnCollectCompleted() {
  Presenter()->CollectionComplete.Remove(this, &ClubTournamentRewardView::OnCollectCompleted);
  // OnComplete is left to the end of this animation, so the popup can finish it before going on.
  Prefab()->Animation->AddListener(PopupMoment::ClubParticipationBonusOutComplete, this,
                                   &ClubTournamentRewardView::OnComplete);
  Prefab()->Animation->PlayAnimation(PopupMoment::ClubParticipationBonusOutComplete);
}

}  // namespace Veltro
