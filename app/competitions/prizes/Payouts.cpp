/*
 * Turns payouts into rows of places and sums, and shows them in two popups. The tournament's
 * presenter asks for its payouts at Initialize, keeps the answer and raises PayoutsLoaded, upon
 * which the view fetches the rows. The league's view reads its rows from the leagues model as it
 * enters. Both presenters build their rows with AddPlaces, which relies on being given the places
 * in ascending order.
 */
#include "app/competitions/prizes/Payouts.h"

#include <algorithm>

#include "app/competitions/ILeaguesModel.h"
#include "base/Classes.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/IErrorModel.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::LeaderboardPayoutsTierProperties, (PrefabBehaviour), (Positions, Reward))
DESCRIBE(Prefabs::Views::LeaderboardPayoutsProperties, (PrefabBehaviour),
         (CloseButton, PopupTitle, FirstRankTitle, SecondRankTitle, ThirdRankTitle, FirstRankReward,
          SecondRankReward, ThirdRankReward, LowerScoresContainer))
DESCRIBE(Prefabs::Views::LeaguePayoutsProperties, (PrefabBehaviour),
         (CloseButton, PopupTitle, FirstRankTitle, SecondRankTitle, ThirdRankTitle, FirstRankReward,
          SecondRankReward, ThirdRankReward, LowerScoresContainer))
DESCRIBE(LeaderboardPayoutsPresenter, (PresenterBehaviour), (Close))
DESCRIBE(LeaderboardPayoutsView, (LeaderboardPayoutsView::Base), ())
DESCRIBE(LeaguePayoutsPresenter, (PresenterBehaviour), (Close))
DESCRIBE(LeaguePayoutsView, (LeaguePayoutsView::Base), ())

namespace {

using enum TranslationKeys;

// Matches the three reward labels that PayoutsView::Show fills before it turns to the lower rows.
constexpr std::size_t TopPlaces = 3;
// Bounds the work when a record names a huge range: places 1 to 2147483647 end after 100 rows.
constexpr std::size_t MaximumRows = 100;

// The number of rows so far decides how a range is added. With three or more it becomes one row,
// so 4 to 10 stays together. With fewer it is split into single places to its end, so 1 to 5 on an
// empty table gives five rows.
void AddPlaces(PayoutRows& rows, std::int64_t first, std::int64_t last, double sum) {
  if (rows.size() >= TopPlaces) {
    // Counted from 0, so place 4 alone gives 3, while a range gives -1.
    const std::int64_t single = first == last ? first - 1 : -1;
    if (rows.size() < MaximumRows) rows.push_back({first, last, single, sum});
    return;
  }
  for (; first <= last && rows.size() < MaximumRows; ++first) rows.push_back({first, first, first - 1, sum});
}

}  // namespace

// ---- Of the club's tournament

void LeaderboardPayoutsPresenter::Initialize() {
  Get<ITournamentsModel>()
      ->GetPayoutInfo()
      ->Then(this,
             [this](const Ref<IPayoutResponse>& payouts) {
               // Kept before the event is raised, because the view's handler reads it back at
               // once.
               payouts_ = payouts;
               PayoutsLoaded.Raise();
             })
      ->Fail(this, [this](const Failure&) {
        // On failure payouts_ stays as it was and PayoutsLoaded isn't raised, so the table isn't
        // filled.
        Get<IApplicationModel>()->EnableUI();
        ThrowError(Error::GenericError);
      });
}

List<Ref<TournamentsClient::IPayoutTier>> LeaderboardPayoutsPresenter::GetPayoutTiers() const {
  // Null both before the answer has come and when it holds no instance.
  return payouts_ && payouts_->Instance ? payouts_->Instance->PayoutTiers : nullptr;
}

PayoutRows LeaderboardPayoutsPresenter::GetNewFormatPayoutTiers() const {
  PayoutRows rows;
  const auto tiers = GetPayoutTiers();
  if (!tiers) return rows;
  // Tiers tell how many places they cover, not which, so a running place turns counts into ranges:
  // 1, 2, 0 and 5 users give place 1, places 2 to 3, nothing, and places 4 to 8.
  for (std::int64_t place = 1; const auto& tier : *tiers) {
    // Without this, an empty tier after the third row would add a row that ends before it begins,
    // such as 4 to 3.
    if (tier->UsersCount < 1) continue;
    const std::int64_t next = place + tier->UsersCount;
    AddPlaces(rows, place, next - 1, tier->VariablePrize + static_cast<double>(tier->FixedPrize));
    place = next;
  }
  return rows;
}

void LeaderboardPayoutsView::Initialize() {
  // Collects the lower rows that Show fills later, so it must have run before payouts are shown.
  Base::Initialize();
  Prefab()->PopupTitle->SetText(Translate(POPUP_LEADERBOARD_PAYOUTS_TITLE));
}

void LeaderboardPayoutsView::OnEnterState() {
  Base::OnEnterState();
  Presenter()->PayoutsLoaded.Add(Entered(), this, &LeaderboardPayoutsView::OnPayoutsLoaded);
}

// ---- Of the league

PayoutRows LeaguePayoutsPresenter::GetPayoutTiers() {
  PayoutRows rows;
  const auto league = Get<ILeaguesModel>()->League();
  if (!league || !league->ActiveSeason || !league->ParticipantStatus) return rows;
  const auto& tiers = league->ActiveSeason->RoundEndRankAwards;
  if (!tiers) return rows;
  // Tiers are searched by id, as the club's own may stand anywhere in the list.
  const auto own = std::ranges::find(*tiers, league->ParticipantStatus->TierId,
                                     [](const auto& tier) { return tier->TierId; });
  if (own == tiers->end() || !(*own)->RankRewards) return rows;
  for (const auto& reward : *(*own)->RankRewards) {
    // A missing ToRank means a single place, and one below FromRank is raised to it, so the range
    // holds at least one place.
    const std::int32_t last = std::max(reward->FromRank, reward->ToRank.value_or(reward->FromRank));
    AddPlaces(rows, reward->FromRank, last, static_cast<double>(GetAwardAmount(reward->Awards)));
  }
  return rows;
}

std::int64_t LeaguePayoutsPresenter::GetAwardAmount(const List<Ref<IAward>>& awards) {
  std::int64_t coins = 0;
  if (!awards) return coins;
  for (const auto& award : *awards) {
    // Awards with other data fail the cast and add nothing, and neither do whole numbers of a type
    // other than coins.
    const auto amount = dynamic_pointer_cast<IAwardOf<std::int64_t>>(award);
    if (amount && amount->Type == AwardType::Coins) coins += amount->AwardData;
  }
  return coins;
}

void LeaguePayoutsView::Initialize() {
  Base::Initialize();
  Prefab()->PopupTitle->SetText(Translate(POPUP_LEAGUE_PAYOUTS_TITLE));
}

void LeaguePayoutsView::OnEnterState() {
  Base::OnEnterState();
  // Needs no event, since the league is already at hand in the model. Without one the list is
  // empty and the lower rows stay hidden.
  Show(Presenter()->GetPayoutTiers());
}

}  // namespace Veltro
