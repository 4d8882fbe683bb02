/*
 * Tests how an admin manages a club's members: choosing, promoting, demoting, removing and
 * reporting them, also when answers come late, get lost or fail. The fixture promotes the player
 * in the backend, OpenHome leads to the club and OpenAdministration from there to the list, so
 * they must be called in this order. Rows are meant by their position: 0 is the owner, 1 another
 * admin, 2 Mina Okafor, a plain member, and 3 the player. When the members have been read again,
 * new rows replace the old ones, whose handles become null; that is how the tests notice a fresh
 * list.
 */
#include <gmock/gmock.h>

#include "app/clubs/IClubsModel.h"
#include "app/clubs/admin/ClubAdminView.h"
#include "app/clubs/admin/ReportMember.h"
#include "app/clubs/profile/PlayerClubInfo.h"
#include "app/clubs/rows/ClubMember.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "sandbox/server/TestClient.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::StartsWith;

// The player is an admin of the first club.
class ClubAdminTest : public MachineTest {
 protected:
  // The app learns of the new role by starting again. States are watched from then on, because
  // AnswerRemoval looks at the last one that was entered.
  ClubAdminTest() {
    ChangePlayer([](BackendWorld&, BackendWorld::Account& player) { Promote(player); });
    StartAgain();
    WatchStates();
  }

  template <class Work>
  void ChangePlayer(const Work& work) {
    sandbox->Backend().Change([&](BackendWorld& world) { work(world, world.Accounts[0]); });
  }

  static Lumen::Handle<Prefabs::Views::ClubAdminProperties> Screen() {
    return Find("Screen/View_ClubAdmin")->Get<Prefabs::Views::ClubAdminProperties>();
  }
  static auto Rows() {
    return Screen()->MembersContentTransform->Owner().GetAllBelow<Prefabs::Views::ClubMemberProperties>();
  }
  // The short wait comes first, because right after a press the buttons may still count as enabled
  // from before.
  static void WaitForButtons() {
    Wait(.1);
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
    Wait(.5);
  }
  void OpenHome() {
    Press("Screen/View_LobbyClub", "Face");
    Ready("Screen/View_ClubHome", "ClubAdminButton");  // the club and its members have been read
    WaitForButtons();
  }
  void OpenAdministration() {
    Press("Screen/View_ClubHome", "ClubAdminButton");
    WaitFor("Screen/View_ClubAdmin");
    Lumen::StepUntil([] { return !Rows().empty(); });
    // The capture takes the first row once, before the stepping begins. Calling Rows() within the
    // condition would find the new row and go on waiting.
    Lumen::StepUntil([known = Rows().front()] { return !known; });  // the members have been read again
    WaitForButtons();
  }

  static std::string Place() {
    return Find("Popup/Popup_PlayerProfile")
        ->GetBelow<Prefabs::Views::PlayerClubInfoProperties>()
        ->PlayerRankText->Text();
  }

  // The chosen member, and what can be done with her.
  static std::vector<std::string> Offers() {
    // The name comes first, then the texts of the visible buttons in this order: promote, demote,
    // remove. A result with nothing but a name means that nothing can be done with that member.
    const auto screen = Screen();
    std::vector<std::string> offers = {screen->PlayerName->Text()};
    for (const auto& button :
         {screen->MakeAdminButton, screen->DemoteUserButton, screen->RemoveFromClubButton}) {
      if (button->Owner().ActiveInHierarchy())
        offers.push_back(button->Owner().GetBelow<Lumen::Label>()->Text());
    }
    return offers;
  }
  // The row must not be the chosen one already, unless the profile is wanted: a second press on
  // the same row opens it.
  std::vector<std::string> Choose(std::size_t row) {
    finger.Tap(&Rows().at(row)->Owner());
    Wait(.3);
    return Offers();
  }
  // Needs a chosen member who can be removed. Both answers lead back to the administration, so the
  // wait is the same for them.
  void AnswerRemoval(const std::string& button) {
    Press("Screen/View_ClubAdmin", "RemoveFromClubButton");
    WaitFor("Popup/Popup_Confirmation");
    Wait(.5);
    Picture("Remove a member?");
    Press("Popup/Popup_Confirmation", button);
    Lumen::StepUntil([this] { return entered.back() == "ClubAdmin"; });
    WaitForButtons();
  }
};

TEST_F(ClubAdminTest, AnAdminManagesTheMembers) {
  OpenHome();
  Picture("Club home of an admin");
  OpenAdministration();
  EXPECT_THAT(Offers(), ElementsAre("Ann Harbour"));
  Picture("Administration, the owner");
  // An admin may demote another admin but not remove him, and can do nothing with the owner or
  // with herself.
  EXPECT_THAT(Choose(1), ElementsAre("Leo Castell", "Demote"));
  EXPECT_THAT(Choose(3), ElementsAre("Player 1"));
  EXPECT_THAT(Choose(2), ElementsAre("Mina Okafor", "Make admin", "Remove from the club"));
  Picture("Administration, a member");

  Press("Screen/View_ClubAdmin", "MakeAdminButton");
  WaitForButtons();
  const auto change = sandbox->Network().Requests("/api/club/members/1009003");
  ASSERT_EQ(change.size(), 1);
  EXPECT_EQ(change[0].Method, "PUT");
  EXPECT_THAT(change[0].Target, StartsWith("/api/club/members/1009003?api_token="));
  EXPECT_EQ(change[0].Body, R"({"role":"admin"})");
  // After a change of role the choice is back at the owner, which is why Mina has to be chosen
  // again.
  EXPECT_THAT(Offers(), ElementsAre("Ann Harbour"));
  EXPECT_THAT(Choose(2), ElementsAre("Mina Okafor", "Demote"));
  Press("Screen/View_ClubAdmin", "DemoteUserButton");
  WaitForButtons();

  for (const char* answer : {"CancelButton", "ConfirmationButton"}) {
    // Checked before each answer, so the second time it shows that cancelling has removed nobody.
    EXPECT_EQ(Rows().size(), 4);
    Choose(2);
    AnswerRemoval(answer);
  }
  EXPECT_EQ(Rows().size(), 3);
  EXPECT_EQ(sandbox->Network().Requests("/api/club/remove_members").at(0).Body,
            R"({"member_ids":[1009003]})");
  // With Mina gone, the third row is the player's own, so the profile tells of place 3 of 3.
  for (int press = 0; press < 2; ++press) Choose(2);  // the second one opens the profile
  WaitFor("Popup/Popup_PlayerProfile");
  EXPECT_EQ(Place(), "Place 3 of 3 in the club");
  Press("Popup/Popup_PlayerProfile", "LobbyButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_PlayerProfile"); });
  WaitForButtons();
  Press("Screen/View_ClubAdmin", "EditClubButton");
  // The first back key leaves the editor for the administration, the second one leaves that for
  // the club's home.
  for (const char* screen : {"Screen/View_ClubEditor", "Screen/View_ClubAdmin"}) {
    WaitFor(screen);
    Wait(.1);
    WaitForButtons();
    PressBack();
  }
  WaitFor("Screen/View_ClubHome");
  WaitForButtons();
  EXPECT_FALSE(Find("Errors")->ChildCount() > 0);
}

// The members are shown as they were known, and read again meanwhile.
TEST_F(ClubAdminTest, AListThatComesLateKeepsTheChoice) {
  OpenHome();
  sandbox->Network().Hold("/api/players_profiles");
  const std::size_t before = Calls("/api/players_profiles");
  // OpenAdministration can't be used here, since it would wait for the list that is being held.
  Press("Screen/View_ClubHome", "ClubAdminButton");
  WaitFor("Screen/View_ClubAdmin");
  WaitForButtons();
  const auto known = Rows().at(2);
  EXPECT_EQ(Choose(2).front(), "Mina Okafor");
  Lumen::StepUntil([&] { return Calls("/api/players_profiles") > before; });
  sandbox->Network().Release("/api/players_profiles");
  // The old row goes when the late list is shown. The choice must go over to the new row of the
  // same member and not fall back to the owner.
  Lumen::StepUntil([&] { return !known; });
  EXPECT_EQ(Offers().front(), "Mina Okafor");
}

TEST_F(ClubAdminTest, AListFromBeforeARemovalIsForgotten) {
  OpenHome();
  sandbox->Network().Hold("/api/club");
  Press("Screen/View_ClubHome", "ClubAdminButton");
  WaitFor("Screen/View_ClubAdmin");
  WaitForButtons();
  Choose(2);
  Press("Screen/View_ClubAdmin", "RemoveFromClubButton");
  WaitFor("Popup/Popup_Confirmation");
  // This answer still has Mina in it and arrives while the question is open. The two seconds let
  // the app take it in before the removal is confirmed.
  sandbox->Network().Release("/api/club");
  Wait(2);
  Press("Popup/Popup_Confirmation", "ConfirmationButton");
  Lumen::StepUntil([this] { return entered.back() == "ClubAdmin"; });
  WaitForButtons();
  EXPECT_EQ(Rows().size(), 3);
}

TEST_F(ClubAdminTest, WhoHasLeftDespiteALostAnswerIsNoError) {
  OpenHome();
  OpenAdministration();
  Choose(2);
  // The removal is made but its answer gets lost, so the app asks a second time, for a member who
  // is no longer there. That must count as success.
  sandbox->Network().CutNext("/api/club/remove_members");
  AnswerRemoval("ConfirmationButton");
  EXPECT_EQ(Calls("/api/club/remove_members"), 2);
  EXPECT_EQ(Rows().size(), 3);
  EXPECT_FALSE(IsErrorShown());
}

// Another admin removes somebody, and the player hears of it with the missions.
TEST_F(ClubAdminTest, ThePlaceInTheClubIsOneOfThoseThatAreLeft) {
  Wait(2);  // until the lobby has all it wants
  // The other admin's call borrows the query of the player's own last call, from the question mark
  // on. There has to be one in the target, else substr throws.
  const std::string home = sandbox->Network().Requests("/api/club").back().Target;
  TestClient(sandbox->Network().Port())
      .Ask(Post("/api/club/remove_members" + home.substr(home.find('?')), "application/json",
                R"({"member_ids": [1009003]})"));
  finger.Tap(FindBelow(Find("Screen/View_LobbyTopBar"), "Widget"));
  WaitFor("Popup/Popup_Missions");
  WaitForButtons();
  Press("Popup/Popup_Missions", "CloseButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_Missions"); });
  Press("Screen/View_LobbyTopBar", "PlayerProfileButton");
  WaitFor("Popup/Popup_PlayerProfile");
  Wait(.5);
  EXPECT_EQ(Place(), "Place 3 of 3 in the club");
}

// The base with the clock stands first, so it is built before the fixture starts the app and
// outlives it.
class SilentTournamentTest : public OwnTime, public ClubAdminTest {};

TEST_F(SilentTournamentTest, DoesNotKeepAnAdminWaitingForLong) {
  const std::string tournament = "/api/tournaments/intra_group/leaderboard";
  OpenHome();
  OpenAdministration();
  Choose(2);
  sandbox->Network().Hold(tournament);
  const std::size_t before = Calls(tournament);
  Press("Screen/View_ClubAdmin", "MakeAdminButton");
  // The call must be under way before the clock moves on, or the five seconds would pass before
  // the app has begun to wait.
  Lumen::StepUntil([&] { return Calls(tournament) > before; });
  clock.Advance(TimeSpan::FromSeconds(5));
  WaitForButtons();
  EXPECT_THAT(Choose(2), ElementsAre("Mina Okafor", "Demote"));
}

// Whoever is thrown out while a question is open hears of it when that has closed.
TEST_F(ClubAdminTest, AnAdminLosesHerClubBelowAPopup) {
  SpeakFrench();
  OpenHome();
  OpenAdministration();
  Choose(2);
  Picture("Administration in French");
  Press("Screen/View_ClubAdmin", "RemoveFromClubButton");
  WaitFor("Popup/Popup_Confirmation");
  Wait(.5);
  ChangePlayer([](BackendWorld& world, BackendWorld::Account& player) { Expel(world, player); });
  // Without a club the id is empty. The popup is still open then and must still take its answer.
  Lumen::StepUntil([] { return !Get<IClubsModel>()->Club()->Id; });
  Wait(1);
  Press("Popup/Popup_Confirmation", "CancelButton");
  Press("Popup/Popup_UserRemovedFromClub", "CloseButton");
  Lumen::StepUntil([] { return Find("Screen/View_LobbyClub") && IsInLobby(); });
  EXPECT_FALSE(Find("Errors")->ChildCount() > 0);
}

TEST_F(ClubAdminTest, MembersWhoCannotBeReadAreAnError) {
  OpenHome();
  OpenAdministration();
  Choose(2);
  // One failed answer might be made good by another attempt, so several are lined up.
  for (int attempt = 0; attempt < 6; ++attempt) {
    sandbox->Network().AnswerNext("/api/players_profiles", {500, "{}"});
  }
  Press("Screen/View_ClubAdmin", "MakeAdminButton");
  Lumen::StepUntil([] { return Find("Errors")->ChildCount() > 0; });
  // After the error the buttons must work again, or the player would be stuck on this screen.
  EXPECT_TRUE(Get<IApplicationModel>()->UIEnabled().Value());
}

TEST_F(ClubAdminTest, AMemberIsReportedFromHerProfile) {
  for (const bool isFrench : {false, true}) {
    if (isFrench) SpeakFrench();
    OpenHome();
    OpenAdministration();
    Choose(2);
    Choose(2);  // a second press opens the profile
    Press("Popup/Popup_PlayerProfile", "ReportButton");
    WaitFor("Message/Popup_ReportMember");
    Wait(.5);
    const auto popup = Find("Message/Popup_ReportMember")->Get<Prefabs::Views::ReportMemberProperties>();
    EXPECT_FALSE(popup->ReportButton->Interactable());
    // The later tap replaces the earlier one, so the second reason is chosen when the report is
    // sent.
    for (const std::size_t reason : {0, 1}) {
      finger.Tap(popup->ReportReasonContentTransform->Owner().ChildAt(reason));
    }
    Wait(.3);
    Picture(isFrench ? "Report a member in French" : "Report a member");
    // The requests of the English round are still in the list during the French one, so just the
    // increase is compared.
    const std::size_t before = Calls("/api/club/members/9003/report");
    sandbox->Network().Hold("/api/club/members/*");
    // While the answer is held, the first reason is tapped and the button pressed again. Neither
    // may change the report: one call goes out, and it carries the id 2 of the reason chosen
    // before.
    for (const std::size_t nextReason : {0, 1}) {  // the second press comes too late
      finger.Tap(&popup->ReportButton->Owner());
      finger.Tap(popup->ReportReasonContentTransform->Owner().ChildAt(nextReason));
    }
    sandbox->Network().Release("/api/club/members/*");
    Lumen::StepUntil([] { return !Find("Message/Popup_ReportMember"); });
    const auto reports = sandbox->Network().Requests("/api/club/members/9003/report");
    EXPECT_EQ(reports.size(), before + 1);
    EXPECT_THAT(reports.back().Target, EndsWith("reporting_reason_id=2"));

    Press("Popup/Popup_PlayerProfile", "LobbyButton");
    Lumen::StepUntil([] { return !Find("Popup/Popup_PlayerProfile"); });
    Wait(.5);
    EXPECT_EQ(Offers().front(), "Mina Okafor");
    Press("Screen/View_ClubAdmin", "LobbyButton");
    Lumen::StepUntil([] { return !Find("Screen/View_ClubAdmin") && IsInLobby(); });
    Wait(1);
  }
}

}  // namespace
}  // namespace Veltro
