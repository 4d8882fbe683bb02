/*
 * Tests the club presenters directly, and the top bar's points, contribution and picture widgets
 * through screens built from JSON. ClubModels puts TestClubs, ClubTexts and TestPictures beside
 * the usual test models, and a test changes their public members and then reads a presenter or a
 * label. Mine, Me and Standings are plain fields, seen when a widget next asks; ClubPoints and
 * ClubRank are set as properties, which reach a widget already on screen.
 */
#include "app/lobby/widgets/ClubWidgets.h"

#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/economy/IUserAvatarModel.h"
#include "app/economy/TestProfile.h"
#include "app/economy/topbar/PlayerWidgets.h"
#include "app/lobby/TestScreens.h"
#include "contracts/leagues/Leaderboard.h"
#include "framework/app/TestModels.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/LocaleModel.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RawImage.h"

namespace Veltro {
namespace {

// Clubs, leagues and the player's profile, as plain values.
class TestClubs final : public Model, public TestClubsModel, public TestLeagues, public TestProfile {
 public:
  // Null until JoinClub is called, so a test starts outside a club.
  Ref<ClubsClient::Club> Mine;
  // Made at once and never replaced, because the presenters dereference the profile without
  // testing it.
  const Ref<IClubsUserProfile> Me = MakeRef<IClubsUserProfile>();
  Ref<LeaguesClient::Leaderboard> Standings;
  Ref<PlayerProfileClient::PlayerProfile> Profile;
  Ref<Veltro::PlayerAvatarLibrary> Avatars;

  Ref<ClubsClient::IClub> Club() const override { return Mine; }
  Ref<IClubsUserProfile> ClubsUserProfile() const override { return Me; }

  Ref<LeaguesClient::ILeaderboard> Leaderboard() const override { return Standings; }

  Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary() const override { return Avatars; }
  Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo() const override { return Profile; }
};

// Pictures of a width that is in their path, and the player's own.
class TestPictures final : public Model,
                           public virtual Norvik::IAssetsModel,
                           public virtual IUserAvatarModel {
 public:
  MutableBindableProperty<Ref<Lumen::Texture>> Own;

  Text UserAvatarUrl() const override { return {}; }
  Ref<Promise<>> PreloadAvatar() override { return nullptr; }
  IBindableProperty<Ref<Lumen::Texture>>& UserAvatar() override { return Own; }

 private:
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    // The path is read as a number: "21" gives a texture 21 wide and 1 high. std::stoi throws on a
    // path that does not start with a number.
    return MakeRef<Lumen::Texture>(std::stoi(std::string(path)), 1);
  }
};

class ClubTexts final : public Norvik::LocaleModel {
  void Initialize() override {
    // The numbers in braces are places for arguments, so 3 and 20 in the second text give "3 of
    // 20".
    locale_ = {{"NOT_LOCALISED", "{0}"}, {"TOP_BAR_POINTS_TOURNAMENTS_RANKING", "{0} of {1}"}};
  }
};

class ClubModels final : public TestModels {
 public:
  const Ref<TestClubs> Clubs = MakeRef<TestClubs>();
  const Ref<TestPictures> Pictures = MakeRef<TestPictures>();

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel(Clubs);
    AddModel<ClubTexts>();
    AddModel(Pictures);
  }
};

class ClubWidgetsTest : public testing::Test {
 protected:
  // The result is dropped; the call is made for what asking for a model sets going, before a test
  // makes its first widget.
  ClubWidgetsTest() { models->Get<IClubsModel>(); }

  void JoinClub(std::int32_t members) {
    clubs.Mine = MakeRef<ClubsClient::Club>();
    // The club needs an Id to count as one: HasClub turns false again when it is taken away.
    clubs.Mine->Id = 4;
    clubs.Mine->MembersNumber = members;
  }

  // The holder completes the class name of the root component: "TopBarPoints" gives
  // Prefabs.Components.TopBar.TopBarPointsProperties. The children are objects in JSON, separated
  // by commas, with the names under which the tests look them up.
  static Lumen::Handle<Lumen::Object> Show(const std::string& holder, const std::string& children) {
    return ShowScreen(Format(R"({"name": "Widget", "components": [
              {"class": "Prefabs.Components.TopBar.{0}Properties"}], "children": [{1}]})",
                             holder, children));
  }

  // Has to be declared before clubs, which is bound to an object that models owns.
  const Lumen::Handle<ClubModels> models = Lumen::Object::Make("Models")->Add<ClubModels>();
  TestClubs& clubs = *models->Clubs;
};

TEST_F(ClubWidgetsTest, TheLeagueShowsWhereTheClubIsGoing) {
  using enum ParticipantStatusTypes::PromotionStatusEnum;
  const auto widget = Lumen::Object::Make("Widget")->Add<LobbyLeagueRankingPresenter>();
  EXPECT_EQ(widget->GetLeagueRanking(), 0);
  EXPECT_EQ(widget->GetTotalClubs(), 0);
  EXPECT_EQ(widget->GetPromotionColor(), Lumen::White);

  clubs.Standings = MakeRef<LeaguesClient::Leaderboard>();
  // Three null entries will do, since GetTotalClubs asks for nothing but the size of the list.
  clubs.Standings->Participants = MakeList(std::vector<Ref<IParticipant>>(3));
  EXPECT_EQ(widget->GetTotalClubs(), 3);
  // There are standings now, but still no status for the club, so the colour stays white.
  EXPECT_EQ(widget->GetPromotionColor(), Lumen::White);
  EXPECT_FALSE(widget->IsDemotionStatus());

  const auto status = MakeRef<ParticipantStatus>();
  status->Rank = 2;
  // The widget reads this same object through the leaderboard, so the loop below can change its
  // status without assigning it again.
  clubs.Standings->ParticipantStatus = status;
  EXPECT_EQ(widget->GetLeagueRanking(), 2);
  for (const auto& [promotion, color] :
       {std::pair(PROMOTION, "00E635"), std::pair(NEUTRAL, "AD22D1"), std::pair(DEMOTION, "F50017")}) {
    status->PromotionStatus = promotion;
    // Hex gives neither the sign nor the alpha: "#00E635FF" in the table comes back as "00E635".
    EXPECT_EQ(widget->GetPromotionColor().Hex(), color);
    EXPECT_EQ(widget->IsDemotionStatus(), promotion == DEMOTION);
  }
}

TEST_F(ClubWidgetsTest, OnlyAClubWithAnIdIsOne) {
  const auto button = Lumen::Object::Make("Button")->Add<ClubRoomButtonPresenter>();
  const auto ranking = Lumen::Object::Make("Ranking")->Add<LobbyClubPlayerRankingPresenter>();
  const auto contribution = Lumen::Object::Make("Contribution")->Add<LobbyClubPlayerContributionPresenter>();
  EXPECT_FALSE(button->HasClub());
  EXPECT_EQ(ranking->GetTotalPlayers(), std::nullopt);
  EXPECT_EQ(contribution->GetPlayerPoints(), 0);
  JoinClub(20);
  EXPECT_TRUE(button->HasClub());
  EXPECT_EQ(ranking->GetTotalPlayers(), 20);
  // The club object stays, with its 20 members. Losing the Id alone is enough to be in no club.
  clubs.Mine->Id = std::nullopt;
  EXPECT_FALSE(button->HasClub());
}

TEST_F(ClubWidgetsTest, PointsAndRankFollowTheTournament) {
  const std::string children =
      R"({"name": "ClubTournamentPositionText", "components": [{"class": "Lumen.Label"}]},
      {"name": "TournamentPointsText", "components": [{"class": "Lumen.Label"}]},
      {"name": "TournamentPointsSuffixText", "components": [{"class": "Lumen.Label"}]})";
  const auto outside = Show("TopBarPoints", children);
  EXPECT_FALSE(outside->Active());
  JoinClub(20);
  // Joining sets a plain field and raises no event, so the widget made outside a club stays
  // hidden. A second one is made below to be seen.
  EXPECT_FALSE(outside->Active());

  clubs.Me->UserPoints = 1200;
  const auto widget = Show("TopBarPoints", children);
  const auto shown = [&](const char* label) { return widget->Find(label)->Get<Lumen::Label>()->Text(); };
  // Before the tournament sends points, the label takes them from the player's profile, with a
  // separator for thousands.
  EXPECT_EQ(shown("TournamentPointsText"), "1,200");
  // Without a rank both numbers are dashes, although the club's 20 members are known already.
  EXPECT_EQ(shown("ClubTournamentPositionText"), "- of -");
  clubs.ClubPoints.Set(3400);
  clubs.ClubRank.Set(3);
  EXPECT_EQ(shown("TournamentPointsText"), "3,400");
  EXPECT_EQ(shown("ClubTournamentPositionText"), "3 of 20");
  // Once the club is gone, points that still arrive are ignored: the label keeps 3,400 and does
  // not fall to 0.
  clubs.Mine = nullptr;
  clubs.ClubPoints.Set(0);
  EXPECT_EQ(shown("TournamentPointsText"), "3,400");
}

TEST_F(ClubWidgetsTest, ContributionsAreCountedUpAlsoWhenMoreComesMeanwhile) {
  // Set before the screen is made, so the label starts at 100 and has nothing to count.
  clubs.ClubPoints.Set(100);
  const auto show = [] {
    return Show("PlayerTopBarProfile", R"(
      {"name": "ClubContributionHeaderText", "components": [{"class": "Lumen.Label"}]},
      {"name": "ClubContributionAmountText", "components": [{"class": "Lumen.Label"}]},
      {"name": "LeaguePointsAnimation", "components": [{"class": "LeaguePointsAnimation", "Animator": "#LeaguePointsAnimation"}, {"class": "Lumen.Animator"}]},
      {"name": "SwitcherAnimation", "components": [{"class": "SwitcherAnimation", "Animator": "#SwitcherAnimation"}, {"class": "Lumen.Animator"}]})");
  };
  const auto widget = show();
  const auto label = widget->Find("ClubContributionAmountText")->Get<Lumen::Label>();
  EXPECT_EQ(label->Text(), "100");
  clubs.ClubPoints.Set(300);
  // This step covers half of the way: from 100 to 300 the label stands at 200.
  Lumen::World::Step(1);
  EXPECT_EQ(label->Text(), "200");
  clubs.ClubPoints.Set(500);
  // A new amount ends the running count at its goal, 300, and the next count starts there. Half of
  // the way to 500 is then 400.
  EXPECT_EQ(label->Text(), "300");
  Lumen::World::Step(1);
  EXPECT_EQ(label->Text(), "400");
  clubs.ClubPoints.Set(250);  // less
  EXPECT_EQ(label->Text(), "250");
  // The smaller amount was shown at once. These steps would show whether a count left over from
  // before still writes to the label.
  Lumen::World::Step(3);
  EXPECT_EQ(label->Text(), "250");
  clubs.ClubPoints.Set(900);
  widget->Destroy();  // in the midst of counting
  // The count to 900 was still running when its widget went, so this step must get by without the
  // label.
  Lumen::World::Step(1);

  clubs.ClubPoints.Set(1300);  // in a game
  const auto next = show()->Find("ClubContributionAmountText")->Get<Lumen::Label>();
  // The new widget starts from 900, the amount the destroyed one was counting to, and not from the
  // 250 it had begun with. Halfway to 1,300 it shows 1,100.
  EXPECT_EQ(next->Text(), "900");
  Lumen::World::Step(1);
  EXPECT_EQ(next->Text(), "1,100");
}

TEST_F(ClubWidgetsTest, ThePlayersPictureLeadsToHerProfile) {
  clubs.Avatars = MakeRef<PlayerAvatarLibrary>();
  // Every picture has a width of its own, 10 for the default, 20 and 21 for the library's avatars
  // and 30 for the player's own, so the width alone tells which was chosen.
  clubs.Avatars->_defaultAvatar = {.texturePathAndGuid = "10"};
  clubs.Avatars->_avatars = {{0, "20"}, {1, "21"}};
  clubs.Avatars->Init(models->Get<Norvik::IAssetsModel>());
  const auto widget = Show("PlayerScrollBarInformation", R"(
      {"name": "UserImage", "components": [{"class": "Lumen.RawImage"}]},
      {"name": "PlayerProfileButton", "components": [{"class": "Lumen.Button"}]},
      {"name": "PlayerNameText", "components": [{"class": "Lumen.PlainLabel"}]})");
  const auto enter = [&] {
    // Leaving and entering again makes the view choose its picture anew from what the profile says
    // now.
    widget->Get<PlayerScrollBarInformationView>()->ExitState();
    widget->Get<PlayerScrollBarInformationView>()->EnterState();
    return widget->Find("UserImage")->Get<Lumen::RawImage>()->Texture()->Width();
  };
  std::string opened;
  widget->Get<PlayerScrollBarInformationPresenter>()->OpenPlayerProfile.Add(
      [&](const PlayerInfoWithContext& player) {
        const auto& profile = player.PlayerClubsProfile->ProfileInfo;
        // Presses are recorded in order, so one without a profile and one with Ada's read "nobody
        // Ada".
        opened += player.IsSelf && profile ? profile->Name.value_or("") : "nobody ";
      });
  const auto press = [&] { widget->Find("PlayerProfileButton")->Get<Lumen::Button>()->Clicked.Raise(); };

  EXPECT_EQ(enter(), 10);  // before there is a profile
  press();
  clubs.Profile = ProfileOf(5, "Ada");
  const auto own = MakeRef<Lumen::Texture>(30, 1);
  struct Case {
    std::optional<std::int32_t> avatar;
    Ref<Lumen::Texture> own;
    int width;
  };
  // No avatar and avatar 0 both give the default, although the library has an entry for 0. Avatar
  // 1 is taken from the library, and -1 stands for the player's own picture, or the default while
  // that is missing.
  for (const auto& [avatar, picture, width] :
       std::vector<Case>{{{}, own, 10}, {0, own, 10}, {1, own, 21}, {-1, own, 30}, {-1, nullptr, 10}}) {
    clubs.Profile->AvatarId = avatar;
    models->Pictures->Own.Set(picture);
    EXPECT_EQ(enter(), width);
  }
  press();
  EXPECT_EQ(opened, "nobody Ada");
  EXPECT_EQ(widget->Find("PlayerNameText")->Get<Lumen::Label>()->Text(), "Ada");
  // Two presses but one report: the press made before there was a profile sends nothing.
  EXPECT_EQ(dynamic_cast<TestTelemetry&>(*models->Get<Analytics::IAnalyticsModel>()).Sent,
            std::vector<std::string>{"own profile 5"});
}

}  // namespace
}  // namespace Veltro
