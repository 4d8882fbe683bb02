/*
 * Tries the table on a small prefab with three rows, against a model whose leaderboard, clubs and
 * answers are set by the tests. Fill makes the table and Show opens the widget and loads it; then
 * a test raises the model's events or changes the round's times, and reads the labels, the loads
 * and the moves. Loads are answered at once unless Answer is set, so results can be checked
 * straight after an event.
 */
#include "app/competitions/table/LeaguesLeaderboardWidget.h"

#include <gmock/gmock.h>

#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/lobby/TestScreens.h"
#include "app/rest/TestServices.h"
#include "core/log/LogTargets.h"
#include "core/utilities/Time.h"
#include "games/locale/LocaleModel.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::HasSubstr;
using enum LeaderboardAnimationRanking;

// Clubs play in the order of their ids, and the player is in one of them.
class TableLeague final : public Model, public TestClubsModel, public TestLeagues {
 public:
  // Makes UpdateLeaderboard fail, unless Answer is set.
  bool Fails = false;
  // Show loads too, so tests set this back to 0 before they count.
  int Loads = 0;
  Ref<Promise<>> Answer;  // that is still on its way, if there is one
  Ref<Veltro::League> Now = MakeRef<Veltro::League>();
  Ref<LeaguesClient::Leaderboard> Table;
  // What Clubs() gives. A club can be taken out here and still be in Table.
  std::vector<Ref<ClubsClient::IClub>> Known;

  // Each place is worth 100 points: of 30 clubs the tenth has 2,000, the ninth 2,100 and the last
  // 0. Tests rely on these steps to choose points that do or don't overtake the next club.
  void Fill(std::int32_t count, std::int32_t own) {
    Table = MakeRef<LeaguesClient::Leaderboard>();
    Table->ParticipantStatus = Status(own, 100 * (count - own));
    std::vector<Ref<IParticipant>> participants;
    Known.clear();
    for (std::int32_t id = 1; id <= count; ++id) {
      const auto participant = MakeRef<Participant>();
      participant->ParticipantId = id;
      participant->Points = 100 * (count - id);
      participants.push_back(participant);
      const auto club = MakeRef<ClubsClient::Club>();
      club->Id = id;
      if (id == own) Home = club;
      Known.push_back(club);
    }
    Table->Participants = MakeList(std::move(participants));
  }
  static Ref<Veltro::ParticipantStatus> Status(std::int32_t rank, std::int64_t points) {
    const auto status = MakeRef<Veltro::ParticipantStatus>();
    status->Rank = rank;
    status->Points = points;
    return status;
  }

  Ref<Promise<>> UpdateLeaderboard() override {
    ++Loads;
    // A waiting answer goes before Fails, and the load has been counted by then.
    if (Answer) return Answer;
    return Fails ? PromiseUtil::CreateFailedPromise(MakeFailure<Exception>("It is away"))
                 : PromiseUtil::CreateSuccessfulPromise();
  }
  Ref<ILeague> League() const override { return Now; }
  Ref<LeaguesClient::ILeaderboard> Leaderboard() const override { return Table; }
  List<Ref<ClubsClient::IClub>> Clubs() const override { return MakeList(Known); }
  // The presenter would otherwise drop each status.
  bool ShowRoundStandings() const override { return true; }
};

class TableTexts final : public Norvik::LocaleModel {
 public:
  void Initialize() override {}
};

class TableModels final : public TestServices {
  void CreateModels() override {
    TestServices::CreateModels();
    AddModel<TableLeague>();
    AddModel<TableTexts>();
  }
};

class GameTableTest : public testing::Test {
 protected:
  GameTableTest() { models->StartSession(); }

  static std::string Row(const std::string& name) {
    return Part(
        name, "Prefabs.Views.LeagueClubProperties",
        {Each("Lumen.Label",
              "Rank Points PtsLabel MembersAmount SelectedPoints SelectedPtsLabel SelectedMembersAmount"),
         Each("Lumen.PlainLabel", "ClubName SelectedClubName"),
         Each("Lumen.Image", "BackgroundSprite LeaguePointsBacking"),
         Each("Lumen.RectTransform",
              "PromotionZone DemotionZone NeutralZone ClubLogo SelectedClubLogo MakeClubLogoBig")});
  }
  void Show() {
    if (widget) widget->Destroy();
    // The references name the children, and their order is the order of the rows. Format needs the
    // doubled braces and puts the children in at {0}.
    widget = ShowScreen(Format(
        R"({{"name": "Table", "components": [{{"class": "Prefabs.Views.LeaguesLeaderboardWidgetProperties",
          "WidgetLeaguesClubProperties": ["#First", "#Second", "#Third"]}}], "children": [{0}]}})",
        Join(std::vector{Row("First"), Row("Second"), Row("Third"),
                         Each("Lumen.Label", "RoundText RoundTimeLeft ToNextRoundTimeLeft"),
                         Each("Lumen.RectTransform", "RoundTimerParent NextRoundTimerParent"),
                         Each("Lumen.Button", "ShowWidget"),
                         std::string(R"({"name": "ChangeRankingsAnimation", "components": [
                           {"class": "ChangeLeaderboardRankingsAnimation", "Animator": "#ChangeRankingsAnimation"},
                           {"class": "Lumen.Animator"}]})")},
             ", ")));
    widget->Get<LeaguesLeaderboardWidgetPresenter>()->ReloadElements();  // its first answer came too early
  }
  // The own one has a star.
  std::string Rows() const {
    // The view turns MakeClubLogoBig off for the own row, which gives the star. Hidden rows are
    // left out, so a missing row makes the text shorter.
    std::string rows;
    for (const char* name : {"First", "Second", "Third"}) {
      const auto row = widget->Find(name);
      if (!row->Active()) continue;
      rows += TextOf(row, "Rank") + (row->Find("MakeClubLogoBig")->Active() ? " " : "* ");
    }
    return rows;
  }

  TestClock clock;
  const Lumen::Handle<TableModels> models = Lumen::Object::Make("Models")->Add<TableModels>();
  // Taken from models, so it has to be declared after it.
  const Lumen::Handle<TableLeague> league = models->Get<TableLeague>();
  Lumen::Handle<Lumen::Object> widget;
};

TEST_F(GameTableTest, ShowsTheClubBetweenItsNeighbours) {
  struct Case {
    std::int32_t Clubs, Own, Unknown;
    const char* Rows;
  };
  // The own club is in the middle row except at the ends. An unknown club is in the table but not
  // in the list, so the others close up and keep their places: without club 2, the third one
  // stands between 01 and 04. If the own club is unknown, all rows are hidden.
  for (const auto& [clubs, own, unknown, rows] :
       {Case{30, 1, 0, "01* 02 03 "}, Case{30, 15, 0, "14 15* 16 "}, Case{30, 29, 0, "28 29* 30 "},
        Case{30, 30, 0, "28 29 30* "}, Case{30, 15, 2, "14 15* 16 "}, Case{30, 3, 2, "01 03* 04 "},
        Case{30, 30, 2, "28 29 30* "}, Case{2, 2, 0, "01 02* "}, Case{30, 15, 15, ""}}) {
    league->Fill(clubs, own);
    if (unknown) league->Known.erase(league->Known.begin() + unknown - 1);
    Show();
    EXPECT_EQ(Rows(), rows) << clubs << " clubs, " << own << ". is the player's, " << unknown
                            << ". is unknown";
  }
}

TEST_F(GameTableTest, MovesWhenTheClubHasAnotherPlace) {
  league->Fill(30, 10);
  Show();
  const auto presenter = widget->Get<LeaguesLeaderboardWidgetPresenter>();
  std::vector<LeaderboardAnimationRanking> moves;
  presenter->StartAnimatingRanking.Add(presenter.Get(), [&](auto move) { moves.push_back(move); });

  league->Loads = 0;
  league->ParticipantStatusUpdated.Raise(league->Status(10, 2'050));
  EXPECT_EQ(TextOf(widget, "Second/Points"), "2,050");
  EXPECT_EQ(league->Loads, 0) << "the club has only more points";
  // The club above has 2,100 points, so this is one more and asks for the table. That table still
  // has the club at rank 10, so no move follows.
  league->ParticipantStatusUpdated.Raise(league->Status(10, 2'101));
  EXPECT_EQ(league->Loads, 1) << "more than the club above: its place may be an old one";
  EXPECT_TRUE(moves.empty());

  league->Loads = 0;
  // Rank 4 asks for a load, which now fails before BuildTable, so the old rows stay.
  league->Fails = true;
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  league->ParticipantStatusUpdated.Raise(league->Status(4, 2'650));
  EXPECT_EQ(league->Loads, 1);
  EXPECT_EQ(Rows(), "09 10* 11 ") << "the table stays";
  EXPECT_THAT(log, Contains(HasSubstr("It is away")));

  struct Case {
    std::int64_t Old, New;
    LeaderboardAnimationRanking Move;
  };
  // There are still 30 clubs in the list, so the bottom begins at 28.
  for (const auto& [before, now, move] : {Case{10, 4, Up}, Case{10, 2, UpTop}, Case{28, 20, DownBottom},
                                          Case{1, 3, UpTop}, Case{10, 28, DownBottom}, Case{10, 20, Down}}) {
    EXPECT_EQ(presenter->GetTypeAnimation(before, now), move) << before << " to " << now;
  }
}

TEST_F(GameTableTest, MovesOnceForTwoSpinsDuringOneLoad) {
  league->Fill(30, 10);
  Show();
  const auto presenter = widget->Get<LeaguesLeaderboardWidgetPresenter>();
  std::vector<LeaderboardAnimationRanking> moves;
  presenter->StartAnimatingRanking.Add(presenter.Get(), [&](auto move) { moves.push_back(move); });
  league->Loads = 0;
  // This open promise keeps the load pending: the first status starts it and the second waits in
  // the presenter.
  const auto answer = league->Answer = MakeRef<Promise<>>();
  for (const int points : {2'650, 2'660}) {
    league->ParticipantStatusUpdated.Raise(league->Status(4, points));
  }
  // The new table has to be there before the answer, as ShowMove reads the rank from it and plays
  // 10 to 4. The waiting status then has the same rank, and its 2,660 points are below the 2,700
  // of the third club, so it changes just the label.
  league->Fill(30, 4);
  answer->Dispatch();
  EXPECT_EQ(league->Loads, 1);
  EXPECT_THAT(moves, testing::ElementsAre(Up));
  EXPECT_EQ(TextOf(widget, "Second/Points"), "2,660");
}

TEST_F(GameTableTest, CountsTheTimeDown) {
  const auto in = [this](std::int64_t seconds) {
    return static_cast<std::int64_t>(TimeHelper::ToUnixTimeSeconds(clock.UtcNow())) + seconds;
  };
  league->Fill(5, 2);
  const auto season = MakeRef<LeaguesClient::Season>();
  const auto round = MakeRef<Veltro::Round>();
  season->Round = round;
  league->Now->ActiveSeason = season;
  for (const auto& [seconds, text] :
       {std::pair(29 * 3600, "1D : 5H"), {3 * 3600 + 7 * 60, "3H : 7M"}, {4 * 60 + 9, "4M : 9S"}}) {
    round->StartTime = in(-10);
    round->EndTime = in(seconds);
    Show();
    EXPECT_EQ(TextOf(widget, "RoundTimeLeft"), text);
  }
  // The round is over and the next start has passed as well, so the clock stands at zero.
  round->EndTime = in(-1);
  const auto next = MakeRef<NextSeasonInfo>();
  next->StartTime = in(-1);
  league->Now->NextSeasonInfo = next;
  Show();
  EXPECT_EQ(TextOf(widget, "ToNextRoundTimeLeft"), "0 : 0");

  const auto following = MakeRef<Veltro::Round>();
  following->StartTime = in(0);
  following->EndTime = in(300);
  const auto nextSeason = MakeRef<LeaguesClient::Season>();
  nextSeason->Round = following;
  // The presenter still holds the old league, so this has to be a new object: changed in place,
  // both would have the same round and nothing would load. The new round starts right now, which
  // already counts as running.
  league->Now = MakeRef<Veltro::League>();
  league->Now->ActiveSeason = nextSeason;
  league->LeagueDataUpdated.Raise(league->Now);
  EXPECT_EQ(TextOf(widget, "RoundTimeLeft"), "5M : 0S") << "the player is still in the game";
}

}  // namespace
}  // namespace Veltro
