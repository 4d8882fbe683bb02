/*
 * Shows the lobby labels of the league and of the player one at a time and compares their texts,
 * colors and visibility. LabelLeague provides the club, the player's profile and the leaderboard,
 * and LabelTexts the language and the few patterns needed. Tests change these models first and
 * then open the labels, except for the league points, which are changed while their label is open.
 */
#include "app/competitions/views/LobbyLeagueLabels.h"

#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"

namespace Veltro {
namespace {

class LabelLeague final : public Model, public TestClubsModel, public TestLeagues {
 public:
  // Exists from the start but has no id until a test gives it one, and only then is the player in
  // a club.
  Ref<ClubsClient::Club> Ours = MakeRef<ClubsClient::Club>();
  // Null until a test sets it, which stands for a league without a table.
  Ref<LeaguesClient::ILeaderboard> Table;

  const Ref<IClubsUserProfile> Me = MakeRef<IClubsUserProfile>();

  Ref<ClubsClient::IClub> Club() const override { return Ours; }
  Ref<IClubsUserProfile> ClubsUserProfile() const override { return Me; }
  Ref<LeaguesClient::ILeaderboard> Leaderboard() const override { return Table; }
};

class LabelTexts final : public Norvik::LocaleModel {
 public:
  // Can be changed between two checks, as Language reads it at each call.
  Lumen::SystemLanguage Player = Lumen::SystemLanguage::English;

  void Initialize() override {
    locale_ = {{"NOT_LOCALISED", "{0}"},
               {"CLUBS_LOBBY_NUMBER_WITH_K", "{0}K"},
               {"CLUBS_LOBBY_RANK_DEMOTION", "down"}};
  }
  Lumen::SystemLanguage Language() const override { return Player; }
};

class LabelModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<LabelLeague>();
    AddModel<LabelTexts>();
  }
};

class LobbyLeagueLabelsTest : public testing::Test {
 protected:
  static Lumen::Handle<Lumen::Object> Show(const std::string& holder, const std::string& labels) {
    // The class of the template decides which view is tested; the names become its labels.
    return ShowScreen(Part("Labels", "Prefabs.Components." + holder, {Each("Lumen.Label", labels)}));
  }
  static auto ShowPoints() {
    return Show("LobbyLeagueContributionProperties", "LeaguePointsAmount LeaguePointsTitleText");
  }
  static auto ShowPlace() {
    return Show("LobbyLeagueRankingProperties", "LeagueRankingAmount LeagueRankingTitleText");
  }

  static auto ShowOwnPoints() {
    return Show("LobbyClubPlayerContributionProperties", "IntraClubPointsAmount IntraClubPointsTitleText");
  }
  static auto ShowOwnPlace() {
    return Show("LobbyClubPlayerRankingProperties", "IntraClubRanking IntraClubRankingTitleText");
  }

  // Has to be declared before the league, which is fetched from these models.
  const Lumen::Handle<LabelModels> models = Lumen::Object::Make("Models")->Add<LabelModels>();
  const Lumen::Handle<LabelLeague> league = models->Get<LabelLeague>();
};

TEST_F(LobbyLeagueLabelsTest, LargeNumbersAreShortenedAsTheLanguageCounts) {
  league->Ours->Id = 1;
  const auto labels = ShowPoints();
  EXPECT_EQ(TextOf(labels, "LeaguePointsAmount"), "0");
  using enum Lumen::SystemLanguage;
  // The cases lie on both sides of each limit: 999 and 1,000 in English, and 9,999 in French,
  // where 10,000 is the first number to be shortened.
  struct Case {
    Lumen::SystemLanguage language;
    std::int64_t points;
    const char* text;
  };
  for (const auto& [language, points, text] :
       {Case{English, 999, "999"}, Case{English, 1'000, "1K"}, Case{English, 1'234'567, "1,234K"},
        Case{French, 9'999, "9,999"}, Case{French, 123'456, "12K"}}) {
    // Set before the points, because the label is written when they change and not when the
    // language does.
    models->Get<LabelTexts>()->Player = language;
    league->LeaguePoints.Set(points);
    EXPECT_EQ(TextOf(labels, "LeaguePointsAmount"), text);
  }
}

TEST_F(LobbyLeagueLabelsTest, ThePlaceTellsWhereTheClubIsGoing) {
  league->Ours->Id = 1;
  // There is no table yet, so there is no rank to tell.
  EXPECT_EQ(TextOf(ShowPlace(), "LeagueRankingAmount"), "--");
  const auto show = [&](const char* promotion) {
    // The own club has id 1 and is second of two participants. Only the promotion status differs
    // between the calls, so it alone accounts for the different suffix and color.
    league->Table = ToObject<LeaguesClient::Leaderboard>(*KeptJson::Parse(Format(
        R"({{"participant_status":{{"tier_id":1,"points":5,"rank":2,"promotion_status":"{0}"}},"promoted_count":1,
            "demoted_count":1,"participants":[{{"participant_id":2,"points":9}},{{"participant_id":1,"points":5}}]}})",
        promotion)));
    // The ranking view doesn't follow the table, so a new one is opened for each status.
    const auto labels = ShowPlace();
    return TextOf(labels, "LeagueRankingAmount") + " " +
           labels->Find("LeagueRankingAmount")->Get<Lumen::Label>()->Color().Hex();
  };
  EXPECT_EQ(show("promotion"), "2/2 00E635");
  EXPECT_EQ(show("demotion"), "2/2 - down F50017");
}

TEST_F(LobbyLeagueLabelsTest, PlayersSeeWhereTheyStandInTheClub) {
  league->Ours->Id = 1;
  league->Ours->MembersNumber = 4;
  // Before the profile has any numbers, points read as 0 but a rank as "--".
  EXPECT_EQ(TextOf(ShowOwnPoints(), "IntraClubPointsAmount"), "0");
  EXPECT_EQ(TextOf(ShowOwnPlace(), "IntraClubRanking"), "--");
  // Just below 13,000, to show that the rest is cut off and not rounded up.
  league->Me->UserPoints = 12'999;
  league->Me->UserRank = 2;
  EXPECT_EQ(TextOf(ShowOwnPoints(), "IntraClubPointsAmount"), "12K");
  // The total of 4 is the club's number of members set above.
  EXPECT_EQ(TextOf(ShowOwnPlace(), "IntraClubRanking"), "2/4");
}

// Ours is there but has no id in this test, so a club object alone must not make the labels
// visible.
TEST_F(LobbyLeagueLabelsTest, OutsideOfClubsNothingIsShown) {
  EXPECT_FALSE(ShowOwnPoints()->Active());
  EXPECT_FALSE(ShowOwnPlace()->Active());
  EXPECT_FALSE(ShowPoints()->Active());
  EXPECT_FALSE(ShowPlace()->Active());
}

}  // namespace
}  // namespace Veltro
