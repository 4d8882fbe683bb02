/*
 * Holds the presenters and views of two payout popups, one for the club's tournament and one for
 * the league. Each presenter turns its own source into PayoutRows, and the shared PayoutsView
 * writes these into three fixed labels and then into the lower rows. The prefab's own rows set the
 * length of the table, as none is created here. Initialize has to run before Show, because it
 * finds those rows.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cmath>

#include "app/competitions/ITournamentsModel.h"
#include "contracts/rewards/Award.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

// One row below the top three. The league's popup uses it too, despite the name.
class LeaderboardPayoutsTierProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Positions, Reward;
};

// Its members bear the same names as those of LeaguePayoutsProperties, because PayoutsView reaches
// both through a template parameter.
class LeaderboardPayoutsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> PopupTitle, FirstRankTitle, SecondRankTitle, ThirdRankTitle, FirstRankReward,
      SecondRankReward, ThirdRankReward;
  // Must already contain the rows for the lower places, each with
  // LeaderboardPayoutsTierProperties.
  Lumen::Handle<Lumen::Object> LowerScoresContainer;
};

class LeaguePayoutsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<Lumen::Label> PopupTitle, FirstRankTitle, SecondRankTitle, ThirdRankTitle, FirstRankReward,
      SecondRankReward, ThirdRankReward;
  Lumen::Handle<Lumen::Object> LowerScoresContainer;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// What each of some places wins.
struct PayoutTierDecorator {
  // The first two positions count from 1 and -1 means unset. Place 4 alone is 4, 4 and 3, and
  // places 4 to 10 are 4, 10 and -1.
  std::int64_t MinPosition = -1;
  std::int64_t MaxPosition = -1;
  std::int64_t CurrentPosition = -1;  // of a single place, counted from 0
  // May have a fraction, which is rounded when the row is shown.
  double Sum = 0;

  bool IsGroup() const { return MinPosition >= 0 && MaxPosition >= 0; }
};
using IPayoutTierDecorator = const PayoutTierDecorator;

// In the order of places. The first three have a row each.
using PayoutRows = std::vector<PayoutTierDecorator>;

// What the members of the club win in their tournament.
class LeaderboardPayoutsPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Close;
  // Raised once the payouts are stored, and not after a failure.
  Event<> PayoutsLoaded;

  void Initialize() override;

  List<Ref<TournamentsClient::IPayoutTier>> GetPayoutTiers() const;
  // Empty as long as no payouts have come, so it can be called at any time.
  PayoutRows GetNewFormatPayoutTiers() const;
  void TriggerClose() { Close.Fire(); }

 private:
  // Null until the request succeeds.
  Ref<IPayoutResponse> payouts_;
};

// What the clubs of the player's league win.
class LeaguePayoutsPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Close;

  // Reads the league afresh at each call. Empty if the league, its season, the club's status or
  // the awards of its tier are missing.
  PayoutRows GetPayoutTiers();
  static std::int64_t GetAwardAmount(const List<Ref<IAward>>& awards);  // in coins
  void TriggerClose() { Close.Fire(); }
};

// What both popups share. The presenter must have TriggerClose, and the prefab must have the
// labels, button and container used below. A derived view that overrides Initialize or
// OnEnterState has to call the one here as well.
template <class TPresenterBehaviour, class TPrefabBehaviour>
class PayoutsView : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;
  using LowerRow = Prefabs::Views::LeaderboardPayoutsTierProperties;

 public:
  using Base = PayoutsView;

  void Initialize() override {
    using enum TranslationKeys;
    // The titles of the three ranks are the same texts in both popups. The popup's own title is
    // left to the derived view.
    const auto popup = this->Prefab();
    popup->FirstRankTitle->SetText(this->Translate(POPUP_LEADERBOARD_PAYOUTS_FIRST_RANK_TITLE));
    popup->SecondRankTitle->SetText(this->Translate(POPUP_LEADERBOARD_PAYOUTS_SECOND_RANK_TITLE));
    popup->ThirdRankTitle->SetText(this->Translate(POPUP_LEADERBOARD_PAYOUTS_THIRD_RANK_TITLE));
    // The word template is needed because the type of popup depends on a template parameter.
    lowerRows_ = popup->LowerScoresContainer->template GetAllBelow<LowerRow>();
    // Hidden at first, so that rows without a payout stay out of sight. FillLowerRow shows those
    // it fills.
    for (const auto& row : lowerRows_) row->Owner().SetActive(false);
  }
  void OnEnterState() override {
    this->Prefab()->CloseButton->Clicked.Add(this->Entered(), this->Presenter().Get(),
                                             &TPresenterBehaviour::TriggerClose);
  }

 protected:
  // As many as the template has room for.
  void Show(const PayoutRows& rows) {
    const auto popup = this->Prefab();
    const std::array top{popup->FirstRankReward, popup->SecondRankReward, popup->ThirdRankReward};
    // Stops at the shorter of data and table: with two lower rows, at most five payouts are shown,
    // even if a hundred are passed.
    for (std::size_t i = 0; i < std::min(rows.size(), top.size() + lowerRows_.size()); ++i) {
      // Rounds to whole coins, so 7499.6 is shown as 7,500.
      const std::string coins = GroupedText(std::llround(rows[i].Sum));
      if (i < top.size()) {
        top[i]->SetText(coins);
      } else {
        // The fourth payout, with i at 3, goes to lower row 0.
        FillLowerRow(*lowerRows_[i - top.size()], rows[i], coins);
      }
    }
  }

 private:
  static void FillLowerRow(const LowerRow& row, IPayoutTierDecorator& tier, const std::string& coins) {
    const std::string first = std::to_string(tier.MinPosition);
    row.Owner().SetActive(true);
    // Place 11 alone reads "11", and places 4 to 10 read "4-10".
    row.Positions->SetText(tier.MinPosition == tier.MaxPosition ? first
                                                                : Format("{0}-{1}", first, tier.MaxPosition));
    row.Reward->SetText(coins);
  }

  // Found once in Initialize. Show fills them by index, so their order is the order of places.
  std::vector<Lumen::Handle<LowerRow>> lowerRows_;

  BOOST_DESCRIBE_CLASS(PayoutsView, (Bound), (), (), ())
};

// Enters with an empty table and fills it when the presenter reports its payouts.
class LeaderboardPayoutsView final
    : public PayoutsView<LeaderboardPayoutsPresenter, Prefabs::Views::LeaderboardPayoutsProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void OnPayoutsLoaded() { Show(Presenter()->GetNewFormatPayoutTiers()); }
};

// Fills its table on entering, without waiting for an event.
class LeaguePayoutsView final
    : public PayoutsView<LeaguePayoutsPresenter, Prefabs::Views::LeaguePayoutsProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

}  // namespace Veltro
