/*
 * Drives the app through its clubs, from joining and founding to editing and being removed,
 * against a sandbox whose answers can be held, cut or replaced. The fixtures share the finger, the
 * network and the backend's world: NewcomerTest starts without a club, FounderTest adds the
 * controls of the editor to it, and MemberTest starts in a club and can change the account behind
 * the app's back. A test presses a control and then steps until a screen, a popup or the model has
 * changed, because the answers come in while it steps. Then it compares labels, requests and
 * booked coins.
 */
#include <gmock/gmock.h>

#include "app/clubs/IClubsModel.h"
#include "app/clubs/editor/CreateClub.h"
#include "app/clubs/home/ClubHomeProperties.h"
#include "app/clubs/join/ClubJoin.h"
#include "app/clubs/join/ClubSearch.h"
#include "app/clubs/rows/ClubListItem.h"
#include "app/clubs/rows/ClubLogo.h"
#include "app/competitions/views/ClubRoomButton.h"
#include "app/competitions/views/LobbyLeagueLabels.h"
#include "app/economy/thermometer/ThermometerBar.h"
#include "app/economy/topbar/MissionsTopBar.h"
#include "app/economy/topbar/PlayerWidgets.h"
#include "framework/app/IPersistentStoreModel.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Markup.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/TextLayout.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using testing::StartsWith;
using testing::UnorderedElementsAre;

class ClubTest : public MachineTest {
 protected:
  explicit ClubTest(Player player) : MachineTest(true, player) {}

  template <class T>
  static Lumen::Handle<T> OnScreen() {
    // The first component of this kind below the screen is taken, so it has to belong to what is
    // open now. Offer allows for an empty handle, while PlaceInClub and RankOfClub use it at once.
    return Find("Screen")->GetBelow<T>();
  }
  // What the lobby offers for joining a club, or nothing.
  static std::string Offer() {
    const auto offer = OnScreen<Prefabs::Components::JoiningBonusLabelProperties>();
    return offer ? offer->JoiningBonusAmount->Text() : "";
  }
  static std::string PlaceInClub() {
    const auto bar = OnScreen<Prefabs::Components::TopBar::TopBarPointsProperties>();
    return bar->TournamentPointsText->Text() + ", " + bar->ClubTournamentPositionText->Text();
  }
  static std::string RankOfClub() {
    return OnScreen<Prefabs::Components::LobbyLeagueRankingProperties>()->LeagueRankingAmount->Text();
  }

  // The first five from that one on, without what analytics tell.
  std::vector<std::string> CallsSince(const std::string& path) {
    std::vector<std::string> calls;
    for (const auto& request : sandbox->Network().Requests("/api/*")) {
      // Requests before the first match are dropped, and after it just the analytics are. For a
      // search for B among A, B, log_events and C, the result is B and C. A path that wasn't
      // called gives an empty list.
      if ((calls.empty() && request.Path() != path) || request.Path() == "/api/log_events") continue;
      if (calls.size() < 5) calls.push_back(request.Method + " " + request.Path() + " " + request.Body);
    }
    return calls;
  }

  // How the start comes to know the player's club.
  std::vector<std::string> FirstQuestions() {
    std::vector<std::string> calls;
    for (const auto& request : sandbox->Network().Requests("/api/*")) {
      for (const char* call :
           {"user_flags", "club", "player_profile", "tournaments/intra_group/leaderboard"}) {
        // The whole path has to be equal, so /api/clubs doesn't count as "club". Order and repeats
        // are kept, which lets the tests tell how often the club was asked for.
        if (request.Path() == std::string("/api/") + call) calls.push_back(call);
      }
    }
    return calls;
  }

  static Lumen::Handle<Prefabs::Views::ClubJoinProperties> List() {
    return Find("Screen/View_ClubJoin")->Get<Prefabs::Views::ClubJoinProperties>();
  }
  static std::vector<std::string> Clubs() {
    std::vector<std::string> names;
    for (const auto& row :
         List()->ClubListContentTransform->Owner().GetAllBelow<Prefabs::Views::ClubListItemProperties>())
      names.push_back(row->ClubNameText->Text());
    return names;
  }
  static void WaitForList() {
    // This passes whenever the loading sign is off, even if a search hasn't begun yet, so OpenList
    // waits a moment before it.
    Lumen::StepUntil([] { return !List()->ClubsLoading->Active(); });
    Wait(.2);
  }
  void OpenList() {
    Press("Screen/View_LobbyClub", "Face");
    WaitFor("Screen/View_ClubChooseYourPath");
    Wait(.6);
    Picture("Clubs, two ways");
    Press("Screen/View_ClubChooseYourPath", "ContinueButton");
    WaitFor("Screen/View_ClubJoin");
    Wait(.1);
    WaitForList();
  }
  void ChooseClub(const std::string& name) {
    for (const auto& row :
         List()->ClubListContentTransform->Owner().GetAllBelow<Prefabs::Views::ClubListItemProperties>()) {
      // The first row with this name is tapped. A name that isn't offered throws, so that the test
      // ends here and doesn't join whichever club was chosen before.
      if (row->ClubNameText->Text() == name) return finger.Tap(&row->Owner());
    }
    throw Exception("No such club is offered: " + name);
  }
  void GoToLobby(const std::string& screen, const std::string& button) {
    Press(screen, button);
    // Both are needed: the old screen has to be gone and the lobby has to be reached before the
    // next press.
    Lumen::StepUntil([&] { return !Find(screen) && IsInLobby(); });
    Wait(1);
  }
};

class NewcomerTest : public ClubTest {
 protected:
  NewcomerTest() : ClubTest(Player::Newcomer) {}
};

TEST_F(NewcomerTest, TheStartAsksOnlyOnceForAClub) {
  EXPECT_THAT(FirstQuestions(),
              ElementsAre("user_flags", "club", "player_profile", "tournaments/intra_group/leaderboard"));
}

TEST_F(NewcomerTest, AFirstClub) {
  Wait(1);
  // With the 100,000 coins at the start, this bonus makes the 120,000 that are expected further
  // down.
  EXPECT_EQ(Offer(), "20K");
  Picture("Lobby, without a club");
  OpenList();
  EXPECT_THAT(Clubs(), SizeIs(23));  // one is restricted
  EXPECT_EQ(Calls("/api/clubs"), 1);
  ChooseClub("Tea House Dragons");
  Wait(.3);
  EXPECT_EQ(List()->ClubNameText->Text(), "Tea House Dragons");
  Picture("Clubs, another one is chosen");
  ChooseClub("The Lamplighters");

  // The club has a new member, but the answer is lost.
  Server& network = sandbox->Network();
  network.CutNext("/api/clubs/1/join");
  network.Hold("/api/leagues");
  // The count is taken before the press, so that earlier questions for the leagues don't end the
  // wait below.
  const std::size_t calls = Calls("/api/leagues");
  Press("Screen/View_ClubJoin", "JoinClubButton");
  Lumen::StepUntil([&] { return Calls("/api/leagues") > calls; });
  Wait(1);
  // The welcome has to wait for the leagues, whose answer is still held.
  EXPECT_FALSE(Find("Popup/Popup_ClubCreated"));
  network.Release("/api/leagues");
  WaitFor("Popup/Popup_ClubCreated");
  // The join is sent twice because the answer to the first one was cut. The order of the five
  // requests isn't part of the check. CallsSince stops at five, so a sixth request wouldn't show
  // here.
  EXPECT_THAT(CallsSince("/api/clubs/1/join"),
              UnorderedElementsAre("POST /api/clubs/1/join ", "POST /api/clubs/1/join ",
                                   R"(POST /api/user_flags/update {"flags":{"has_been_in_club":true}})",
                                   "GET /api/leagues ", "GET /api/user_flags "));
  Wait(1.5);
  Picture("Welcome to the club");
  Press("Popup/Popup_ClubCreated", "ContinueButton");

  WaitFor("Popup/Popup_ClubParticipationBonus");
  Wait(1.5);
  Picture("The bonus for the first club");
  Press("Popup/Popup_ClubParticipationBonus", "CollectButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_ClubParticipationBonus"); });
  // The bonus has been collected, and its popup must not open a second time.
  Wait(3);
  EXPECT_FALSE(Find("Popup/Popup_ClubParticipationBonus"));
  Picture("Home after the bonus");
  GoToLobby("Screen/View_ClubHome", "LobbyButton");

  // The same checks run before and after a restart, so what the app has worked out for itself must
  // agree with what a new start reads. PreviousClub is 1, the id in the path of the join.
  for (const bool isAfterRestart : {false, true}) {
    if (isAfterRestart) StartAgain();
    Wait(2);
    EXPECT_EQ(Offer(), "");
    EXPECT_EQ(Shown(), 120'000);
    EXPECT_EQ(PlaceInClub(), "0, 4 of 4");
    EXPECT_EQ(RankOfClub(), "8/12");
    std::int64_t club = 0;
    EXPECT_TRUE(Get<IPersistentStoreModel>()->GetValueWithKey("PreviousClub", club));
    EXPECT_EQ(club, 1);
    Picture(isAfterRestart ? "Lobby, next start" : "Lobby, with a club");
  }
  EXPECT_EQ(Booked(), 120'000);
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
}

TEST_F(NewcomerTest, ABonusThatComesLateFindsItsWayHome) {
  OpenList();
  sandbox->Network().Hold("/api/bonuses/collect");
  // No row is tapped before, so this joins the club that the list has chosen by itself.
  Press("Screen/View_ClubJoin", "JoinClubButton");
  Press("Popup/Popup_ClubCreated", "ContinueButton");
  WaitFor("Screen/View_ClubHome");
  Wait(.1);
  // The bonus is let through when the home screen takes input again, so its popup has to find its
  // way without the steps that follow the welcome.
  Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
  sandbox->Network().Release("/api/bonuses/collect");
  WaitFor("Popup/Popup_ClubParticipationBonus");
  Wait(1);
  Press("Popup/Popup_ClubParticipationBonus", "CollectButton");
  Lumen::StepUntil([] { return Shown() == 120'000; });
}

TEST_F(NewcomerTest, TheBonusIsPaidByTheNextStartAtTheLatest) {
  OpenList();
  // One failed collection leaves the balance at 100,000 although the player has joined. The next
  // start has to make up for it, and the 20,000 must be booked just once.
  sandbox->Network().AnswerNext("/api/bonuses/collect", {500, "{}"});
  Press("Screen/View_ClubJoin", "JoinClubButton");
  WaitFor("Popup/Popup_ClubCreated");
  Wait(1);
  EXPECT_EQ(Booked(), 100'000);
  StartAgain();
  Lumen::StepUntil([&] { return Shown() == 120'000; });
  EXPECT_EQ(Booked(), 120'000);
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
}

class FounderTest : public NewcomerTest {
 protected:
  static Lumen::Handle<Prefabs::Views::CreateClubProperties> Editor() {
    return Find("Screen/View_ClubEditor")->Get<Prefabs::Views::CreateClubProperties>();
  }
  void OpenEditor() {
    Press("Screen/View_LobbyClub", "Face");
    WaitFor("Screen/View_ClubChooseYourPath");
    Wait(.6);
    Press("Screen/View_ClubChooseYourPath", "CreateButton");
    Wait(.3);
    Picture("Clubs, the way to one's own");
    Press("Screen/View_ClubChooseYourPath", "ContinueButton");
    WaitFor("Screen/View_ClubEditor");
    Wait(1);
  }
  // A tab, a colour or an animal.
  void Choose(const std::string& name) {
    finger.Tap(FindBelow(&Editor()->ClubElements->Owner(), name));
    Wait(.3);
  }
  void ChooseSymbol(std::int32_t id) {
    const auto pages = Editor()->ClubElements->LogoTabContentSelector;
    // Symbols and shapes share this kind of view and are found by the Id of their decorator. The
    // tab has to be chosen first: AClubOfOnesOwn takes 3 among the symbols and 5 after opening
    // Shape, and they are sent as logo_main_id 3 and logo_background_id 5.
    for (const auto& symbol : pages->Owner().GetAllBelow<ClubLogoComponentView>()) {
      if (symbol->Decorator->Id == id) return finger.Tap(&symbol->Owner());
    }
    throw Exception(Format("There is no symbol {0}", id));
  }
  void Write(const Lumen::Handle<Lumen::InputField>& field, const std::string& text) {
    // The tap comes first to give the field the focus, as the text then arrives as an input event
    // that names no field.
    finger.Tap(&field->Owner());
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Text, .Text = text});
    Wait(.5);
  }
  // Expects the launch to be refused. It closes the error and leaves the editor open, so that a
  // test can look at the fields, correct them and try again.
  void LaunchInVain() {
    Press("Screen/View_ClubEditor", "LaunchClubButton");
    WaitFor("Popup/Popup_ValidationError");
    Wait(.5);
    Picture("Club editor, refused");
    Press("Popup/Popup_ValidationError", "CloseButton");
    Lumen::StepUntil([] { return !Find("Popup/Popup_ValidationError"); });
    Wait(.5);
  }
};

TEST_F(FounderTest, AClubOfOnesOwn) {
  OpenEditor();
  Picture("Club editor, symbols");
  ChooseSymbol(3);
  Choose("Shape");
  ChooseSymbol(5);
  Picture("Club editor, shapes");
  Choose("Colour");
  Choose("Jade");
  Picture("Club editor, colours");
  Choose("AnimalTab");
  Choose("Phoenix");
  Write(Editor()->ClubInfoInput, "Fun (daily)!\r\n\r\nJoin us.");
  // A description alone isn't enough for a launch, as the name is still empty.
  EXPECT_FALSE(Editor()->LaunchClubButton->Interactable());

  // What the backend refuses can be corrected.
  Write(Editor()->ClubNameInput, "The Lamplighters");
  LaunchInVain();
  // The exclamation mark has been dropped, and the two line breaks, each of them \r\n, have become
  // a single \n.
  EXPECT_EQ(Editor()->ClubInfoInput->Text(), "Fun (daily)\nJoin us.");
  EXPECT_EQ(Editor()->ClubNameInput->Text(), "The Lamplighters");
  EXPECT_TRUE(Editor()->NameErrorImage->Enabled());
  Picture("Club editor, the name is marked");
  // Changing the name takes the mark away before the backend is asked again.
  Editor()->ClubNameInput->SetText("");
  EXPECT_FALSE(Editor()->NameErrorImage->Enabled());
  Write(Editor()->ClubNameInput, "My #1 Club!");
  Picture("Club editor, ready");

  sandbox->Network().CutNext("/api/clubs");  // it has been founded
  // The refused launch has asked /api/clubs too. Its requests are counted here and cut off below,
  // which leaves the attempts of this launch.
  const std::size_t before = sandbox->Network().Requests("/api/clubs").size();
  Press("Screen/View_ClubEditor", "LaunchClubButton");
  // This is checked right after the press, before the welcome is waited for.
  EXPECT_FALSE(Editor()->ClubNameInput->Interactable()) << "What is typed now wouldn't be its name";
  WaitFor("Popup/Popup_ClubCreated");
  auto calls = sandbox->Network().Requests("/api/clubs");
  calls.erase(calls.begin(), calls.begin() + static_cast<std::ptrdiff_t>(before));
  for (int attempt = 0; attempt < 2; ++attempt) {
    EXPECT_EQ(calls.at(attempt).Method, "POST");
    EXPECT_TRUE(calls.at(attempt).Target.starts_with("/api/clubs?api_token="));
    // Both attempts must send the same body, put together from the taps above: symbol 3, shape 5,
    // Jade as #1F8A70 and the phoenix. The name "My #1 Club!" has become "My 1 Club", and the
    // country is "all" because none was chosen.
    EXPECT_EQ(calls.at(attempt).Body,
              R"({"name":"My 1 Club","description":"Fun (daily)\nJoin us.","country":"all",)"
              R"("affiliation":"phoenix","logo_main_id":3,"logo_background_id":5,"logo_hex":"#1F8A70"})");
  }
  // The repeated request must not found a second club: the first one was carried out, and just its
  // answer was cut.
  EXPECT_EQ(sandbox->Backend().Change([](BackendWorld& world) {
    return std::ranges::count(AllClubs(world), "My 1 Club", &SandboxClub::Name);
  }),
            1);
  Wait(1.5);
  Picture("Welcome to one's own club");

  Press("Popup/Popup_ClubCreated", "ContinueButton");
  WaitFor("Popup/Popup_ClubParticipationBonus");
  Wait(1.5);
  Press("Popup/Popup_ClubParticipationBonus", "CollectButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_ClubParticipationBonus"); });
  const auto home = OnScreen<Prefabs::Views::ClubHomeProperties>();
  // The screen can be open before its league is filled in, so the label for the league is read
  // after this.
  Lumen::StepUntil([&] { return home->TopLeagueClubProperties->Owner().Active(); });
  Wait(1);
  Picture("Home of one's own club");
  EXPECT_EQ(home->LeagueColorText->Text(), "Red 2");
  GoToLobby("Screen/View_ClubHome", "LobbyButton");
  Wait(2);
  EXPECT_EQ(Shown(), 120'000);
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
}

TEST_F(FounderTest, FrenchFoundersReadFrench) {
  SpeakFrench();
  OpenEditor();
  EXPECT_EQ(Editor()->CreateLaunchText->Text(), "Fonder");
  // CountryTab has to come last, because the tap after the loop needs the countries on display.
  for (const char* tab : {"LogoTab", "AnimalTab", "CountryTab"}) {
    Choose(tab);
    Picture(Format("Club editor in French, {0}", tab));
  }
  finger.Tap(Editor()->ClubElements->ClubRegionOptionsParent->Owner().ChildAt(4));
  EXPECT_EQ(Editor()->ClubElements->RegionNameLabel->Text(), "Autriche");
  Wait(.3);
  Picture("Club editor in French, a country is chosen");

  // A field that the editor doesn't have
  sandbox->Network().AnswerNext("/api/clubs",
                                {422, R"({"errors":[{"field":"role","messages":["INVALID"]}]})"});
  Write(Editor()->ClubNameInput, "Les Lampes");
  Write(Editor()->ClubInfoInput, "Le soir");
  // An error about a field unknown to the editor is still told in the popup. It marks no name and
  // leaves the launch button usable, so the founder isn't stuck.
  LaunchInVain();
  EXPECT_TRUE(Editor()->LaunchClubButton->Interactable());
  EXPECT_FALSE(Editor()->NameErrorImage->Enabled());
  PressBack();
  WaitFor("Screen/View_ClubChooseYourPath");
}

TEST_F(NewcomerTest, ASearchThatFailsLeavesAScreenThatWorks) {
  OpenList();
  // Several failures are queued so that repeated attempts fail as well. The search has to end in
  // an empty list, with the loading sign gone and nothing below Errors.
  for (int attempt = 0; attempt < 6; ++attempt) sandbox->Network().AnswerNext("/api/clubs", {500, "{}"});
  Tap("Screen/View_ClubJoin/Stage/Tabs/DragonAffiliationToggle");
  Lumen::StepUntil([] { return List()->NoClubFound->Active(); });
  Wait(.2);
  Picture("Clubs, none is found");
  EXPECT_FALSE(List()->ClubsLoading->Active());
  EXPECT_FALSE(Find("Errors")->ChildCount() > 0);

  Tap("Screen/View_ClubJoin/Stage/Tabs/TigerAffiliationToggle");
  WaitForList();
  EXPECT_THAT(Clubs(), SizeIs(8));
  Picture("Clubs of the tiger");

  EXPECT_FALSE(List()->ClearClubNameSearchButton->Owner().Active()) << "There is nothing to clear";
  Tap("Screen/View_ClubJoin/Stage/SearchButton/Name");
  WaitFor("Popup/Popup_ClubSearch");
  Wait(.5);
  const auto search = Find("Popup/Popup_ClubSearch")->Get<Prefabs::Views::ClubSearchProperties>();
  EXPECT_FALSE(search->ConfirmButton->Interactable());
  finger.Tap(&search->CountryDropdown->Owner());
  Wait(.3);
  Picture("Clubs, search by country");
  // Back closes the open dropdown and leaves the search popup alone, which is used further below.
  PressBack();
  EXPECT_FALSE(search->CountryDropdown->Open());
  search->ClubNameInputField->SetText("lanterns!");
  Wait(.3);
  Picture("Clubs, search by name");
  Press("Popup/Popup_ClubSearch", "ConfirmButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_ClubSearch"); });
  WaitForList();
  EXPECT_THAT(Clubs(), ElementsAre("The Long Lanterns"));
  // The exclamation mark is dropped from the search as well: "lanterns!" is shown as "lanterns".
  EXPECT_EQ(List()->ClubSearchNameText->Text(), "lanterns");
  Picture("Clubs, found by name");

  Press("Screen/View_ClubJoin", "ClearClubNameSearchButton");
  WaitForList();
  // Clearing the name brings back the full list of 23 clubs, not the 8 of the tiger that were on
  // display before the search.
  EXPECT_THAT(Clubs(), SizeIs(23));
  Press("Screen/View_ClubJoin", "BackButton");
  WaitFor("Screen/View_ClubChooseYourPath");
  GoToLobby("Screen/View_ClubChooseYourPath", "BackLobbyButton");
}

TEST_F(NewcomerTest, TheThermometerAsksThemToJoin) {
  Play("Harbour Lights", "100");
  Press("Screen/View_Thermometer", "Handle");
  Wait(1);
  Picture("The thermometer without a club");
  const auto bar = OnScreen<Prefabs::Components::InGame::ThermometerBarProperties>();
  EXPECT_TRUE(bar->ThermometerLock->ActiveInHierarchy());
  EXPECT_EQ(bar->ThermometerMessage->Text(), "Join a club to win lanterns");
}

TEST_F(NewcomerTest, AnUprightMachineHasRoomForTheWholeInvitation) {
  SpeakFrench();
  Play("Paper Lanterns", "100");
  Wait(1);
  Picture("An upright machine without a club");
  const auto text = OnScreen<Prefabs::Components::TopBar::MissionsTopBarProperties>()->NoClubJoinNowText;
  // The text is arranged here to learn the width it needs, whatever the size of its label. Half of
  // that added to the middle gives the right edge, which may touch the border of the screen but
  // not pass it.
  const float width = text->Arrange(Lumen::ReadMarkup(text->Text())).Size().X;
  EXPECT_LE(Lumen::TestFinger::MiddleOf(&text->Owner()).X + width / 2, Lumen::Screen::Width());
}

class MemberTest : public ClubTest {
 protected:
  MemberTest() : ClubTest(Player::Member) {}

  template <class Work>
  void ChangePlayer(const Work& work) {
    // Works on the first account inside the backend, without a request of the app, which learns of
    // it later. After Expel the tests step until the model has lost the club; after Promote, a
    // test that checks the role starts the app again.
    sandbox->Backend().Change([&](BackendWorld& world) { work(world, world.Accounts[0]); });
  }
  Lumen::Handle<CreateClubView> OpenEditor() {
    const auto design = Get<Norvik::IAssetsModel>()->LoadFromCache<Lumen::Template>(
        "Assets/AppAssets/Prefabs/View_ClubEditor.prefab");
    // The editor is put directly below Popup, without the way through the club's screens. The view
    // itself is returned, and its fields are reached through Prefab.
    const auto screen = PrefabObject::Instantiate<CreateClubView>(design, Find("Popup"));
    Wait(1);
    return screen;
  }
};

TEST_F(MemberTest, TheStartReadsTheClubStepByStep) {
  // A member's start asks for the club three times, where a newcomer's asks once.
  EXPECT_THAT(FirstQuestions(), ElementsAre("user_flags", "club", "player_profile", "club",
                                            "tournaments/intra_group/leaderboard", "club"));  // for the lobby
}

TEST_F(MemberTest, TheLobbyShowsAClubThatComesAfterTheStart) {
  Wait(1);
  const auto clubs = Get<IClubsModel>();
  const auto points = OnScreen<Prefabs::Components::TopBar::TopBarPointsProperties>();
  const auto button = OnScreen<Prefabs::Components::ClubRoomButtonProperties>();
  // Both are noted before the reset, to be compared when the club has come back.
  const std::string place = PlaceInClub(), rank = RankOfClub();
  clubs->ResetClubInfo();
  Wait(.1);
  Picture("Lobby, before the club is known");
  EXPECT_TRUE(button->JoinButtonContainer->ActiveInHierarchy());
  EXPECT_FALSE(points->Owner().ActiveInHierarchy()) << "The invitation stands in their place";

  clubs->InitClubs();
  // A visible bar isn't enough: its text has to be the old one again before the rest is checked.
  Lumen::StepUntil([&] { return points->Owner().ActiveInHierarchy() && PlaceInClub() == place; });
  EXPECT_FALSE(button->JoinButtonContainer->ActiveInHierarchy());
  EXPECT_EQ(RankOfClub(), rank);
  Wait(.1);
  Picture("Lobby, a club has come late");
}

TEST_F(MemberTest, ARemovalIsToldAtOnceBetweenTheGames) {
  const auto isInvited = [] {
    return OnScreen<Prefabs::Components::ClubRoomButtonProperties>()
        ->JoinButtonContainer->ActiveInHierarchy();
  };
  // Returns when the model has lost the club's Id, so that the next step meets an app that already
  // knows of the removal.
  const auto expel = [&] {
    ChangePlayer([](BackendWorld& world, BackendWorld::Account& player) { Expel(world, player); });
    Lumen::StepUntil([] { return !Get<IClubsModel>()->Club()->Id; });
  };
  const auto readNotice = [&] {
    Press("Popup/Popup_UserRemovedFromClub", "CloseButton");
    Lumen::StepUntil([] { return !Find("Popup/Popup_UserRemovedFromClub"); });
    Lumen::StepUntil([] { return Find("Screen/View_LobbyClub") && IsInLobby(); });
    Wait(1);
    EXPECT_TRUE(isInvited());
  };
  const auto join = [&] {
    OpenList();
    Press("Screen/View_ClubJoin", "JoinClubButton");
    WaitFor("Popup/Popup_ClubCreated");
  };

  // The three removals meet the app in the lobby, during the welcome to a new club and in the
  // club's home. In the second case the welcome is closed first, and the notice is read after it.
  expel();
  readNotice();

  join();
  expel();
  Press("Popup/Popup_ClubCreated", "ContinueButton");
  readNotice();

  join();
  Press("Popup/Popup_ClubCreated", "ContinueButton");
  WaitFor("Screen/View_ClubHome");
  Wait(1);
  GoToLobby("Screen/View_ClubHome", "LobbyButton");
  EXPECT_FALSE(isInvited());
  Press("Screen/View_LobbyClub", "Face");
  WaitFor("Screen/View_ClubHome");
  Wait(1);
  expel();
  readNotice();
}

TEST_F(MemberTest, ARemovalThatNobodyToldIsNoticedAtHome) {
  // Lets the start's own questions about the club go by, as one of them could take the answer
  // prepared below.
  Wait(1);
  // The answer holds a club without an Id, which the app takes as a removal. No message has told
  // of it, so opening the club brings it to light.
  sandbox->Network().AnswerNext("/api/club", {200, R"({"club":{}})"});
  Press("Screen/View_LobbyClub", "Face");
  WaitFor("Popup/Popup_UserRemovedFromClub");
  EXPECT_FALSE(Get<IClubsModel>()->Club()->Id);

  // The notice must close even if the flags can't be saved, and it must not come back afterwards.
  sandbox->Network().AnswerNext("/api/user_flags/update", {.Status = 500});
  Press("Popup/Popup_UserRemovedFromClub", "CloseButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_UserRemovedFromClub"); });
  Lumen::StepUntil(&IsInLobby);
  Wait(1);
  EXPECT_FALSE(Find("Popup/Popup_UserRemovedFromClub"));
}

TEST_F(MemberTest, AnEditedClubKeepsWhatTheEditorDoesNotOffer) {
  ChangePlayer([](BackendWorld&, BackendWorld::Account& player) { Promote(player); });
  const auto clubs = Get<IClubsModel>();
  bool isKnown = false;
  // These values go through the model, so the club holds symbol 77 and a colour that nobody has
  // tapped in the editor. The club is read again after the update has succeeded, and the editor is
  // opened when that is done.
  clubs
      ->UpdateClub("The Lamplighters", "Since 1999!", ClubsClient::Countries::NORWAY, Affiliation::TIGER, 77,
                   2, "123456")
      ->Then([&] { clubs->UpdateLocalInfoClub()->Then([&] { isKnown = true; }); });
  Lumen::StepUntil([&] { return isKnown; });

  const auto screen = OpenEditor();
  Picture("Club editor, a club is changed");
  const auto editor = screen->Prefab();
  EXPECT_EQ(editor->ClubInfoInput->Text(), "Since 1999!");
  EXPECT_FALSE(editor->ClubNameInput->Interactable());
  editor->ClubInfoInput->SetText("Since 2000");
  finger.Tap(&editor->SaveClubButton->Owner());
  Lumen::StepUntil([] { return Get<IClubsModel>()->Club()->Description == "Since 2000"; });
  // Saving sends a PUT and then reads the club with a GET, so the PUT is the last but one. Just
  // the description has changed; the symbols, the country and the animal go back as they were, and
  // the colour 123456 is sent as #123456.
  const auto calls = sandbox->Network().Requests("/api/club");
  EXPECT_EQ(calls.back().Method, "GET");
  EXPECT_EQ(calls[calls.size() - 2].Method, "PUT");
  EXPECT_EQ(
      calls[calls.size() - 2].Body,
      R"({"name":"The Lamplighters","description":"Since 2000","country":"norway","affiliation":"tiger",)"
      R"("logo_main_id":77,"logo_background_id":2,"logo_hex":"#123456"})");
}

TEST_F(MemberTest, AnEditedClubKeepsAnAnimalAndACountryThatTheAppDoesNotKnow) {
  ChangePlayer([](BackendWorld&, BackendWorld::Account& player) { Promote(player); });
  Wait(1);
  const auto clubs = Get<IClubsModel>();
  std::string club = clubs->ClubInfo()->ToJson();
  // Puts new_ in front of both values: a country "norway" would become "new_norway", which the app
  // has no entry for.
  for (const std::string_view word : {R"("affiliation":")", R"("country":")"}) {
    club = Replace(club, word, std::string(word) + "new_");
  }
  sandbox->Network().AnswerNext("/api/club", {200, club});
  clubs->UpdateLocalInfoClub();
  // An unknown animal is read as none, so this also shows that the prepared answer has arrived.
  Lumen::StepUntil([&] { return !clubs->Club()->Affiliation; });

  finger.Tap(&OpenEditor()->Prefab()->SaveClubButton->Owner());
  std::string sent;
  Lumen::StepUntil([&] {
    for (const auto& call : sandbox->Network().Requests("/api/club")) {
      if (call.Method == "PUT") sent = call.Body;
    }
    return !sent.empty();
  });
  EXPECT_THAT(sent, StartsWith(R"({"name":"The Lamplighters","description":)"));
  // Both fields are left out of the body. A default in their place would state an animal and a
  // country that the club doesn't have.
  EXPECT_THAT(sent, Not(AnyOf(HasSubstr("affiliation"), HasSubstr("country"))));
}

TEST_F(MemberTest, WhoeverIsRemovedWhileEditingTheClubGoesBackToItsScreens) {
  const auto screen =
      PrefabObject::Instantiate<CreateClubView>(Get<Norvik::IAssetsModel>()->LoadFromCache<Lumen::Template>(
                                                    "Assets/AppAssets/Prefabs/View_ClubEditor.prefab"),
                                                Find("Popup"));
  Wait(.5);
  sandbox->Network().Hold("/api/player_profile");
  ChangePlayer([](BackendWorld& world, BackendWorld::Account& player) { Expel(world, player); });
  Lumen::StepUntil([] { return !Get<IClubsModel>()->Club()->Id; });
  bool isBackAtAdmin = false;
  // The listener has to be added before the press, since the check follows it without a step in
  // between.
  screen->Presenter()->BackToAdmin.Add(screen.Get(), [&] { isBackAtAdmin = true; });
  PressBack();
  EXPECT_TRUE(isBackAtAdmin) << "which tells of the removal, unlike the ways to a club";
  sandbox->Network().Release("/api/player_profile");
}

TEST_F(MemberTest, ARemovalInAGameIsToldAfterTheRound) {
  ChangePlayer([](BackendWorld&, BackendWorld::Account& player) { Promote(player); });
  // The promotion was made in the backend, and the app reads the new role when it starts.
  StartAgain();
  EXPECT_TRUE(Get<IClubsModel>()->IsPlayerAdmin());
  Play("Harbour Lights", "100");
  for (int round = 1; round <= 7; ++round) {
    SetNextNumbers("[0,0,0]");
    PressSpin();
    // With these stops a round costs 100 and wins 320, so the display rises by 220. After seven
    // rounds it stands at 101,540.
    Lumen::StepUntil([&] { return Shown() == 100'000 + round * 220; });
  }
  Lumen::StepUntil([] { return Get<IClubsModel>()->DisplayClubPlayerPoints().Value() == 7; });

  // The speed is set for the last round, which has to be still running when the removal arrives.
  Get<IPavexModel>()->SetGameSpeed(1);
  SetNextNumbers("[0,0,0]");
  PressSpin();
  Lumen::StepUntil([&] { return Calls("/api/process_spin") == 8; });
  ChangePlayer([](BackendWorld& world, BackendWorld::Account& player) { Expel(world, player); });
  Lumen::StepUntil([] { return !Get<IClubsModel>()->Club()->Id; });
  EXPECT_EQ(Shown(), 101'440);  // the stake has been taken, and nothing won yet
  EXPECT_FALSE(Find("Popup/Popup_UserRemovedFromClub"));
  WaitFor("Popup/Popup_UserRemovedFromClub");
  // 101,540 less the stake of 100 was 101,440, and the win of 320 makes it 101,760. The notice
  // must not come before this win is on display.
  EXPECT_EQ(Shown(), 101'760);
  Wait(1);
  Picture("Removed from the club in a game");
  Press("Popup/Popup_UserRemovedFromClub", "CloseButton");
  Lumen::StepUntil([] { return !Find("Popup/Popup_UserRemovedFromClub"); });
  EXPECT_TRUE(Find("Screen/View_Game"));
  GoHome();
  EXPECT_EQ(Offer(), "");
  Picture("Lobby, removed from the club");

  OpenList();
  ChooseClub("Velvet Paws");
  Press("Screen/View_ClubJoin", "JoinClubButton");
  Press("Popup/Popup_ClubCreated", "ContinueButton");
  WaitFor("Screen/View_ClubHome");
  Wait(2);
  // The player has been in a club before, so joining another one brings no bonus.
  EXPECT_FALSE(Find("Popup/Popup_ClubParticipationBonus"));
  // This message tells of a removal from club 1, while the player is in club 5 by now. It must
  // change nothing.
  ChangePlayer([](BackendWorld& world, BackendWorld::Account& player) {
    world.Tell(player, "member_removed", [](JsonWriter& json) { json.Key("club").Value(1); });
  });
  Wait(2);
  GoToLobby("Screen/View_ClubHome", "LobbyButton");
  EXPECT_EQ(Get<IClubsModel>()->Club()->Id, 5);
  EXPECT_FALSE(Get<IClubsModel>()->IsPlayerAdmin());
  // The seven points from the old club don't come along; the count begins at 0 again.
  EXPECT_EQ(PlaceInClub(), "0, 7 of 7");
  Picture("Lobby, in another club");
}

}  // namespace
}  // namespace Veltro
