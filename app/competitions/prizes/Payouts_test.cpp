/*
 * Tests both payout popups from the data down to the texts on screen. The fixture makes fake
 * models, builds a popup from a description in JSON and reads back its labels. League data must be
 * set before the popup opens, because the view reads it on entering, whereas the tournament's
 * promise is settled afterwards. Two tests ask the league's presenter for its rows without any
 * popup, which also gets round the limit of the lower rows.
 */
#include "app/competitions/prizes/Payouts.h"

#include <gmock/gmock.h>

#include "app/competitions/TestLeagues.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "framework/errors/TestErrors.h"
#include "games/locale/LocaleModel.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Has no league until a test sets Ours, which serves as the case of a player without one.
class PayoutsLeague final : public Model, public TestLeagues {
 public:
  Ref<ILeague> Ours;

  Ref<ILeague> League() const override { return Ours; }
};

class PayoutsTournament final : public Model, public virtual ITournamentsModel {
 public:
  // One promise for the whole test, so that the test can settle it after the popup has asked.
  const Ref<Promise<Ref<IPayoutResponse>>> Answer = MakeRef<Promise<Ref<IPayoutResponse>>>();

  Ref<Promise<Ref<IPayoutResponse>>> GetPayoutInfo() override { return Answer; }
  Ref<Promise<>> RetrieveIntraGroupLeaderboard() override { return nullptr; }
  void ForgetLeaderboard() override {}
  Ref<TournamentsClient::ILeaderboardResponse> Leaderboard() const override { return nullptr; }
  bool IsThereALeaderboard() const override { return false; }
};

// Overrides Initialize with nothing, so the base's start-up is skipped. The tests here read
// places, sums and an error, not the popup's translated titles.
class PayoutsTexts final : public Norvik::LocaleModel {
  void Initialize() override {}
};

class PayoutsModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<PayoutsLeague>();
    AddModel<PayoutsTournament>();
    AddModel<PayoutsTexts>();
  }
};

class PayoutsTest : public testing::Test {
 protected:
  // Holder is the class that carries the popup's members, and it decides which of the two popups
  // opens. The table gets two lower rows, so at most five payouts can be seen.
  static Lumen::Handle<Lumen::Object> Show(const std::string& holder) {
    const std::string row = Part("Row", "Prefabs.Views.LeaderboardPayoutsTierProperties",
                                 {Each("Lumen.Label", "Positions Reward")});
    return ShowScreen(Part(
        "Table", "Prefabs.Views." + holder,
        {Each("Lumen.Button", "CloseButton"),
         Each("Lumen.Label",
              "PopupTitle FirstRankTitle SecondRankTitle ThirdRankTitle FirstRankReward SecondRankReward "
              "ThirdRankReward"),
         Part("LowerScoresContainer", "Lumen.RectTransform", {row, row})}));
  }
  // What one reads, from the first place on.
  static std::vector<std::string> Rows(const Lumen::Handle<Lumen::Object>& table) {
    // The three top labels are listed even when empty, so an unfilled table reads as three empty
    // texts.
    std::vector<std::string> rows{TextOf(table, "FirstRankReward"), TextOf(table, "SecondRankReward"),
                                  TextOf(table, "ThirdRankReward")};
    for (const auto& row : table->Find("LowerScoresContainer")->Children()) {
      // Lower rows count only while active, so a row that should have stayed hidden would show up
      // as an extra entry.
      if (row->Active()) rows.push_back(TextOf(row, "Positions") + ": " + TextOf(row, "Reward"));
    }
    return rows;
  }
  // The player's club plays in tier 2.
  void PayInLeague(const std::string& rewards) {
    // Tier 1 comes first and pays nothing, so a presenter that took the first tier rather than the
    // club's own would fail. The doubled braces are for Format, which puts the rewards in at {0}.
    models->Get<PayoutsLeague>()->Ours = ToObject<League>(*KeptJson::Parse(Format(
        R"({{"participant_status": {{"tier_id": 2, "points": 1, "rank": 1, "promotion_status": "neutral"}},
            "active_season": {{"name": "", "end_time": 0, "qualifying_level": 0, "lobby_component_name": "",
              "round_end_rank_awards": [{{"tier_id": 1, "rank_rewards": []}},
                                                        {{"tier_id": 2, "rank_rewards": [{0}]}}]}}}})",
        rewards)));
  }
  // Takes the ranks as raw JSON members, so that a test can leave out "to_rank".
  static std::string Award(const std::string& places, std::int64_t coins) {
    return Format(R"({{{0}, "awards": [{{"type": "coins", "award_data": {{"amount": {1}}}}}]}})", places,
                  coins);
  }
  // Gives the rows as the presenter makes them, before the popup's room cuts them short.
  PayoutRows RowsOfLeague() {
    const auto presenter = Lumen::Object::Make("Payouts")->Add<LeaguePayoutsPresenter>();
    return presenter->GetPayoutTiers();
  }

  const Lumen::Handle<PayoutsModels> models = Lumen::Object::Make("Models")->Add<PayoutsModels>();
};

TEST_F(PayoutsTest, TheLeaguePaysEachPlace) {
  // Ranks 1, 3 and 11 have no end and rank 2 ends at itself, and all four must come out as single
  // places. The sum 16,777,217 is one more than 2 to the power of 24, the first whole number a
  // float can't hold, so narrowing it would change the text.
  PayInLeague(
      Join(std::vector{Award(R"("from_rank": 1)", 40'000), Award(R"("from_rank": 2, "to_rank": 2)", 20'000),
                       Award(R"("from_rank": 3)", 16'777'217),
                       Award(R"("from_rank": 4, "to_rank": 10)", 5'000), Award(R"("from_rank": 11)", 1)},
           ", "));
  EXPECT_THAT(Rows(Show("LeaguePayoutsProperties")),
              ElementsAre("40,000", "20,000", "16,777,217", "4-10: 5,000", "11: 1"));
}

TEST_F(PayoutsTest, TheTournamentPaysEachPlaceAsSoonAsItIsKnown) {
  const auto table = Show("LeaderboardPayoutsProperties");
  // Nothing has been answered yet, so the labels are empty and both lower rows hidden.
  EXPECT_THAT(Rows(table), ElementsAre("", "", ""));
  const auto tier = [](int users, int fixed, double variable) {
    return Format(R"({{"tier_number": 1, "tier_name": "", "users_count": {0}, "fixed_prize": {1},
                       "variable_prize": {2}}})",
                  users, fixed, variable);
  };
  // One user gets 5,000 + 20,000. The next two get 2,500 + 4,999.6 each, rounded to 7,500 and
  // split over places 2 and 3. The tier without users takes no place, so the last five users have
  // places 4 to 8.
  models->Get<PayoutsTournament>()->Answer->Dispatch(ToObject<PayoutResponse>(*KeptJson::Parse(
      Format(R"({{"instance": {{"payout_tiers": [{0}, {1}, {2}, {3}]}}}})", tier(1, 5000, 20'000),
             tier(2, 2500, 4999.6), tier(0, 1, 1), tier(5, 1000, 1000)))));
  EXPECT_THAT(Rows(table), ElementsAre("25,000", "7,500", "7,500", "4-8: 2,000"));
}

TEST_F(PayoutsTest, AnUnknownTournamentIsAnErrorAboveAnEmptyTable) {
  const auto table = Show("LeaderboardPayoutsProperties");
  // Fails after the popup has opened, so the error comes over a table that is already there.
  models->Get<PayoutsTournament>()->Answer->ReportFail(MakeFailure<Exception>("Not today"));
  EXPECT_EQ(DismissError(*models), Error::GenericError->Description);
  EXPECT_THAT(Rows(table), ElementsAre("", "", ""));
}

TEST_F(PayoutsTest, AWrongNumberOfPlacesFillsNoMemory) {
  // The end is the largest 32-bit number. The range starts on an empty table and is split into
  // single places, so the limit of 100 rows is what ends it.
  PayInLeague(Award(R"("from_rank": 1, "to_rank": 2147483647)", 5));
  const PayoutRows rows = RowsOfLeague();
  ASSERT_EQ(rows.size(), 100);
  EXPECT_EQ(rows[99].MinPosition, 100);
  EXPECT_EQ(rows[99].MaxPosition, 100);
}

TEST_F(PayoutsTest, ALeagueWithoutAwardsHasNoRows) {
  // First there is no league at all, then one without a season or a status.
  EXPECT_THAT(RowsOfLeague(), IsEmpty());
  models->Get<PayoutsLeague>()->Ours = MakeRef<League>();
  EXPECT_THAT(RowsOfLeague(), IsEmpty());
}

}  // namespace
}  // namespace Veltro
