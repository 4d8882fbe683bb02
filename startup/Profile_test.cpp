/*
 * Plays the profile popup as a player would, by pressing controls at their scene paths, and
 * compares widgets, models and the number of backend requests with what is expected. The fixture
 * opens, awaits and closes the popup; the tests change a profile and find it again after a
 * restart, leave a club, look at another member and get expelled. Presses are followed by waits,
 * because popups, requests and rebuilt lists take frames to arrive.
 */
#include <gmock/gmock.h>

#include "app/clubs/profile/AvatarComponent.h"
#include "app/clubs/profile/PlayerProfileView.h"
#include "app/clubs/rows/ClubRegion.h"
#include "app/competitions/views/ClubRoomButton.h"
#include "games/assets/TextureLibraries.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

// The player is in the first club.
class ProfileTest : public MachineTest {
 protected:
  using MachineTest::MachineTest;

  static constexpr const char* Popup = "Popup/Popup_PlayerProfile";
  static constexpr const char* TopBar = "Screen/View_LobbyTopBar/PlayerInformation";
  static constexpr std::int32_t Owl = 3;
  static constexpr auto Norway = ClubsClient::Countries::NORWAY;

  static Lumen::Handle<Prefabs::Views::PlayerProfileProperties> Profile() {
    return Find(Popup)->Get<Prefabs::Views::PlayerProfileProperties>();
  }
  static void WaitForButtons() {
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
    Wait(.5);
  }
  void WaitForProfile() {
    WaitFor(Popup);
    WaitForButtons();
  }
  void OpenOwn() {
    Press(TopBar, "PlayerProfileButton");
    WaitForProfile();
  }
  void CloseProfile() {
    Press(Popup, "LobbyButton");
    Lumen::StepUntil([] { return !Find(Popup); });
    Wait(.5);
  }

  // The choice with that number on the page behind the button.
  template <class Row>
  void Choose(const char* page, auto id, const char* button) {
    Press(Popup, page);
    Wait(.5);
    Picture(std::string("Profile, ") + page);
    // Each row with that id is tapped. If there is none, the button is pressed all the same, so
    // the caller has to check the outcome.
    for (const auto& row : Find(Popup)->GetAllBelow<Row>()) {
      if (row->Decorator->Id == id) finger.Tap(&row->Owner());
    }
    Press(Popup, button);
  }

  // What the backend is asked about players and clubs.
  std::ptrdiff_t Questions() {
    // Tests compare two of these counts: an unchanged number means that a step was served from
    // data the app already had.
    return std::ranges::count_if(sandbox->Network().Requests("/api/*"), [](const ServerRequest& call) {
      const std::string path = call.Path();
      return path.find("profile") != path.npos || path.find("club") != path.npos;
    });
  }
  // Until the lobby has all it wants.
  void WaitForQuiet() {
    // Ends when two counts taken two seconds apart are equal. With 5, 7 and 7 questions it waits
    // twice; the -1 makes sure that it waits at least once.
    for (std::ptrdiff_t asked = -1; asked != Questions(); Wait(2)) asked = Questions();
  }
};

TEST_F(ProfileTest, ThePlayerIntroducesHerselfAndLeavesHerClub) {
  // Requests still under way from the start would be counted as the popup's own, hence the quiet
  // first.
  WaitForQuiet();
  const std::ptrdiff_t before = Questions();
  OpenOwn();
  Picture("Profile, own");
  EXPECT_EQ(Questions(), before);

  Press(Popup, "EditButton");
  Wait(.3);
  Press(Popup, "AvatarButton");
  Wait(.3);
  // Back has to close just the avatar page and leave the popup open, as the page is opened again
  // from there.
  PressBack();
  EXPECT_FALSE(Profile()->AvatarSelectionPage->Active());
  Choose<AvatarComponentView>("AvatarButton", Owl, "AvatarSaveButton");
  Choose<ClubRegionComponentView>("CountryButton", Norway, "CountrySaveButton");
  // Both texts hold characters that don't survive: the name comes back as "Ann 1 Sea", without the
  // #, and the description with one line break instead of two and no exclamation mark.
  Profile()->NameInputField->SetText("Ann #1 Sea");
  Profile()->AboutInputField->SetText("Plays at night.\n\nCollects lanterns!");
  Wait(.3);
  Picture("Profile, changed");
  Press(Popup, "SaveButton");
  Ready(Popup, "EditButton");
  CloseProfile();

  // The same checks run before and after a restart, so the second round shows that the changes
  // were kept outside the running app.
  for (const bool isAfterRestart : {false, true}) {
    if (isAfterRestart) StartAgain();
    Wait(1);
    Picture(isAfterRestart ? "Lobby, next start with another picture" : "Lobby, with another picture");
    const auto pictures = Get<IProfileModel>()->PlayerAvatarLibrary();
    EXPECT_EQ(Find(TopBar)->GetBelow<Lumen::RawImage>()->Texture(), pictures->GetAvatar(Owl));
    const auto player = Find("Screen/View_Lobby/Player");
    EXPECT_EQ(player->GetBelow<Lumen::RawImage>()->Texture(), pictures->GetAvatar(Owl));
    EXPECT_EQ(player->GetBelow<Lumen::PlainLabel>()->Text(), "Ann 1 Sea");
  }
  Press("Screen/View_Lobby/Player", "PlayerProfileButton");
  WaitForProfile();
  EXPECT_EQ(Profile()->AboutInputField->Text(), "Plays at night.\nCollects lanterns");
  EXPECT_EQ(Profile()->CountryButton->Owner().Get<Lumen::Image>()->Sprite(),
            Get<IClubsModel>()->CountryFlagLibrary()->GetFlag(Norway));

  // The next request to leave is cut, yet the player must end up without a club. The cut and the
  // watching are arranged before the question, since its confirmation starts the leaving.
  sandbox->Network().CutNext("/api/club/leave");
  WatchStates();
  // Cancel goes first, and the player must still be able to open the question again; the second
  // answer really leaves.
  for (const char* answer : {"CancelButton", "ConfirmationButton"}) {
    Press(Popup, "LeaveClubButton");
    WaitFor("Message/Popup_Confirmation");
    Wait(.5);
    Picture("Leave the club?");
    Press("Message/Popup_Confirmation", answer);
    Lumen::StepUntil([] { return !Find("Message/Popup_Confirmation"); });
  }
  WaitForReturn();
  Wait(1);
  EXPECT_FALSE(Get<IClubsModel>()->Club()->Id);
  const auto button =
      Find("Screen/View_LobbyClub")->GetBelow<Prefabs::Components::ClubRoomButtonProperties>();
  EXPECT_TRUE(button->JoinButtonContainer->ActiveInHierarchy());
}

class NewcomerProfileTest : public ProfileTest {
 protected:
  // ProfileTest takes over the constructors of MachineTest, so these arguments go straight to that
  // one.
  NewcomerProfileTest() : ProfileTest(true, Player::Newcomer) {}
};

TEST_F(NewcomerProfileTest, LeadsToAClubAndNamesItsBonus) {
  Wait(1);
  OpenOwn();
  Picture("Profile, of a newcomer");
  const auto bonus = Find(Popup)->GetBelow<Prefabs::Components::JoiningBonusLabelProperties>();
  EXPECT_EQ(bonus->JoiningBonusAmount->Text(), "20,000 for your first club");
  Press(Popup, "EnterClubsButton");
  WaitFor("Screen/View_ClubChooseYourPath");
}

TEST_F(ProfileTest, MembersLookAtEachOther) {
  SpeakFrench();
  Press("Screen/View_LobbyClub", "Face");
  WaitFor("Screen/View_ClubHome");
  Wait(.1);
  WaitForButtons();
  Tap("Screen/View_ClubHome/Stage/Tabs/Members/Button");
  Wait(.5);
  // Taken once the members' tab is open, so that the requests for the list aren't counted as the
  // popup's.
  const std::ptrdiff_t before = Questions();
  Press("Screen/View_ClubHome/Stage/Members/Card/TopMemberScroll", "Press");
  WaitForProfile();
  Picture("Profile in French, of another member");
  EXPECT_EQ(Profile()->NameInputField->Text(), "Ann Harbour");
  EXPECT_FALSE(Profile()->EditButton->Owner().Active());
  EXPECT_EQ(Questions(), before);
  const auto rows = Find("Screen/View_ClubHome/Stage/Members/List/Rows/Container");
  // The handle turns false when its row is destroyed, by which the wait below tells the old list
  // from the new one. That wait also asks for more than two children, as ChildAt(2) is tapped
  // afterwards. This is the player's own row: the profile it opens has an edit button.
  const auto row = rows->ChildAt(2);
  PressBack();
  Lumen::StepUntil([&] { return !Find(Popup) && !row && rows->ChildCount() > 2; });  // it lists them anew
  Wait(.5);
  WaitForButtons();

  // Removed while a question is open, the player hears of it when that closes.
  Tap("Screen/View_ClubHome/Stage/Tabs/Members/Button");
  Wait(.5);
  finger.Tap(rows->ChildAt(2));
  WaitForProfile();
  Press(Popup, "EditButton");
  Wait(.5);
  Picture("Profile in French, changing");
  Press(Popup, "LeaveClubButton");
  WaitFor("Message/Popup_Confirmation");
  sandbox->Backend().Change([](BackendWorld& world) { Expel(world, world.Accounts[0]); });
  // The model has lost the club while the question about leaving it is still open. Cancel then
  // answers a question that no longer matters, and the message about the removal must follow.
  Lumen::StepUntil([] { return !Get<IClubsModel>()->Club()->Id; });
  Wait(1);
  Press("Message/Popup_Confirmation", "CancelButton");
  Press("Popup/Popup_UserRemovedFromClub", "CloseButton");
  Lumen::StepUntil([] { return Find("Screen/View_LobbyClub") && IsInLobby(); });
}

}  // namespace
}  // namespace Veltro
