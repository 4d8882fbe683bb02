/*
 * Runs the profile screen, the club panel and the step for leaving a club against models kept in
 * memory. One object plays several models at once: it holds what the presenters read and notes
 * what they ask for. A test adjusts that state, opens a screen built from a prefab description,
 * taps or types, and then compares the screen and the notes with what it expects. The fixture
 * provides a player with a profile but no club, so tests that need one join it first, before the
 * screen opens.
 */
#include <gmock/gmock.h>

#include "app/accounts/signin/TestSocialSignInModel.h"
#include "app/clubs/IUserFlagsModel.h"
#include "app/clubs/TestClubsModel.h"
#include "app/clubs/profile/LeaveClub.h"
#include "app/clubs/profile/PlayerClubInfo.h"
#include "app/clubs/profile/PlayerProfileView.h"
#include "app/competitions/TestLeagues.h"
#include "app/economy/IUserAvatarModel.h"
#include "app/economy/TestProfile.h"
#include "app/lobby/TestScreens.h"
#include "backend/transport/ApiException.h"
#include "framework/app/TestModels.h"
#include "framework/errors/TestErrors.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/LocaleModel.h"
#include "lumen/scene/World.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/Shadow.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// The club, the league, the player's profile and her accounts elsewhere.
class ProfileWorld final : public Model,
                           public TestClubsModel,
                           public TestLeagues,
                           public TestProfile,
                           public virtual IUserFlagsModel,
                           public TestSocialSignInModel,
                           public virtual IUserAvatarModel,
                           public virtual Norvik::IAssetsModel {
 public:
  Ref<Veltro::PlayerAvatarLibrary> Pictures = MakeRef<Veltro::PlayerAvatarLibrary>();
  std::vector<Ref<SocialSignIn::ISocialAccount>> Accounts;
  // One entry for each call of CreateProfile, in order: name, description, country, avatar and
  // picture address, parted by bars.
  std::vector<std::string> Saved;
  // Null until something is saved and replaced by each further save, so a test settles it after
  // the tap that it belongs to.
  Ref<Promise<Profile>> Answer;  // to the next one that is saved
  MutableBindableProperty<Ref<Lumen::Texture>> OwnPicture;
  bool HasStandings = true;
  bool IsLeagueKnown = true;

  bool ShowRoundStandings() const override { return HasStandings; }
  Ref<Promise<>> InitLeagues() override {
    // Noted before the outcome is chosen, so a league that fails leaves the same trace as one that
    // answers.
    Asked.emplace_back("InitLeagues");
    return IsLeagueKnown ? TestLeagues::InitLeagues()
                         : PromiseUtil::CreateFailedPromise(MakeFailure<Exception>());
  }
  Ref<Promise<Ref<IClubObject>>> LeaveClub() override {
    // Without a club the promise fails and nothing is added to Asked, which is how a test can tell
    // that the request went no further.
    if (Home) return TestClubsModel::LeaveClub();
    return PromiseFactory::CreateFailedPromise<Ref<IClubObject>>("There is none");
  }

  Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary() const override { return Pictures; }
  Ref<Promise<Profile>> CreateProfile(const Text& name, const Text& description,
                                      std::optional<PlayerProfileClient::CountryCode> country,
                                      std::int32_t avatar, std::int32_t, const Text& picture) override {
    // No country becomes an empty text, which shows in Saved as two bars side by side.
    const Text code = country ? Text(PlayerProfileClient::CountryCodeConverter::ToString(*country)) : Text();
    Saved.push_back(Format("{0}|{1}|{2}|{3}|{4}", name, description, code, avatar, picture));
    // The promise is left open, so the save is still under way when the tap returns. That lets a
    // test tap again in the meantime and choose success or failure afterwards.
    return Answer = MakeRef<Promise<Profile>>();
  }

  Ref<UserFlagsApi::IUserFlags> UserFlags() const override { return nullptr; }
  bool UserParticipatedInClubs() const override { return false; }
  bool UserRemovedFromClub() const override { return false; }
  Ref<Promise<>> InitialiseUserFlags() override { return nullptr; }
  Ref<Promise<>> SetUserParticipatedInClubs(bool) override { return nullptr; }
  Ref<Promise<>> SetUserRemovedFromClub(bool) override { return nullptr; }

  bool IsAnyAccountConnected() const override { return !Accounts.empty(); }
  List<Ref<SocialSignIn::ISocialAccount>> ConnectedAccounts() const override { return MakeList(Accounts); }
  // The kind of account asked for plays no part: putting one into Accounts connects them all.
  bool IsConnected(AccountType) const override { return !Accounts.empty(); }

  Text UserAvatarUrl() const override { return "https://pictures/ann"; }
  Ref<Promise<>> PreloadAvatar() override { return nullptr; }
  // Has no picture until a test sets one, which stands for a download that is still running.
  IBindableProperty<Ref<Lumen::Texture>>& UserAvatar() override { return OwnPicture; }

 private:
  // A picture as wide as its path says.
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    // The path has to be a number, since std::stoi throws on other text. "11" gives a texture 11
    // wide, and by that width the tests tell pictures apart.
    return MakeRef<Lumen::Texture>(std::stoi(std::string(path)), 1);
  }
};

class ProfileTexts final : public Norvik::LocaleModel {
  void Initialize() override {
    // The patterns are kept short so that the result shows what was put in: "{0} of {1}" with 3
    // and 20 reads "3 of 20", while "spin" takes no argument at all.
    locale_ = {{"NOT_LOCALISED", "{0}"},
               {"VIEW_PLAYER_PROFILE_LEAGUES_PLAYER_RANK", "{0} of {1}"},
               {"VIEW_CLUB_HOME_LEADERBOARD_SPINS_NEEDED", "spin"}};
  }
};

class ProfileModels final : public TestModels {
 public:
  const Ref<ProfileWorld> World = MakeRef<ProfileWorld>();

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel(World);
    AddModel<ProfileTexts>();
  }
};

class PlayerProfileTest : public testing::Test, public WaysOut {
 protected:
  PlayerProfileTest() {
    // Filled before Init is called. The default picture is 1 wide, and those of the ids 0, 1 and 2
    // are 10, 11 and 12 wide.
    world.Pictures->_defaultAvatar = {.texturePathAndGuid = "1"};
    world.Pictures->_avatars = {{0, "10"}, {1, "11"}, {2, "12"}};
    world.Pictures->Init(models->Get<Norvik::IAssetsModel>());
    profile->Description = "Hello";
    profile->AvatarId = 1;
    profile->CountryCode = PlayerProfileClient::CountryCode::CR;
    // The model and the payload in Open share this one object, so a test can change the profile
    // through it before opening and look at it after a save.
    world.Player = member;
    member->ProfileInfo = profile;
    models->Get<IApplicationModel>()->EnableUI();
  }

  // Each call puts a new club and a new membership in place of the old ones, so a test can call it
  // again for another role.
  void JoinClub(Roles role = Roles::MEMBER) {
    const auto club = MakeRef<ClubsClient::Club>();
    club->Id = 4;
    club->Name = "Jade Tide";
    // This is the total in the rank text, the 20 in "3 of 20".
    club->MembersNumber = 20;
    world.Home = club;
    const auto place = MakeRef<ClubMembers>();
    place->Role = role;
    world.Member = place;
  }

  // Leaves the new screen in the field that the helpers below read. A test that opens several
  // destroys each one before the next.
  Lumen::Handle<PlayerProfilePresenter> Open(bool isSelf) {
    const std::string avatar =
        Part("AvatarComponentPrefab", "Prefabs.Views.AvatarComponentProperties",
             {R"({"name": "Avatar", "components": [{"class": "Lumen.RawImage"}, {"class": "Lumen.Shadow"}],
                  "children": [{"name": "Shadow", "components": [{"class": "Lumen.Shadow"}]}]})",
              Each("Lumen.Button", "Button"),
              Each("Lumen.RectTransform", "OriginalPosition HighlightedPosition")});
    const std::string region =
        Part("RegionOptionGameObject", "Prefabs.ClubRegionComponentProperties",
             {Each("Lumen.Image", "Content Highlight"), Each("Lumen.Button", "Button")});
    screen = PrefabObject::Instantiate(
        Design(
            "Prefabs.Views.PlayerProfileProperties",
            {avatar, region,
             Each("Lumen.Button",
                  "EnterClubsButton LobbyButton AvatarButton EditButton SaveButton "
                  "AvatarSaveButton CountrySaveButton UseFacebookButton"),
             R"({"name": "CountryButton", "components": [{"class": "Lumen.Image"}, {"class": "Lumen.Button"}]})",
             Each("Lumen.Label",
                  "EnterClubsText EditButtonLabelText SaveButtonLabelText EnterClubsButtonText "
                  "AvatarTitleText AvatarOkButtonText FlagOkButtonText "
                  "AvatarSelectYourRegionText FacebookButtonText"),
             Each("Lumen.PlainLabel", "NamePlaceholderText AboutPlaceholderText"),
             Each("Lumen.InputField", "NameInputField AboutInputField"),
             Each("Lumen.RawImage", "AvatarImage"),
             Each("Lumen.Image",
                  "NameEditImage AvatarEditImage DescriptionEditImage CountryEditImage "
                  "GemDivision"),
             Each("Lumen.RectTransform",
                  "NoClubContainer AvatarSelectionPage CountrySelectionPage PlayerLevelProgressBar "
                  "FacebookButtonContainer AvatarComponentParent AvatarHighlight RegionContentTransform")}),
        {}, false, false, false);
    const auto presenter = screen->Get<PlayerProfilePresenter>();
    // Set before the screen opens, so that the view knows whose profile it shows by the time it is
    // entered.
    presenter->SetPayload({isSelf, member});
    OpenScreen(screen);
    return presenter;
  }
  bool CanPress(const char* button) {
    const auto found = screen->Find(button);
    // Both have to hold: a button that is hidden, or shown but switched off, can't be pressed.
    return found->Active() && found->Get<Lumen::Button>()->Interactable();
  }
  void Type(const char* field, const std::string& text) {
    screen->Find(field)->Get<Lumen::InputField>()->SetText(text);
  }
  // The width says which picture is on show: 1 is the default, 11 and 12 belong to the ids 1 and
  // 2, and 20 is the account's own in the test that sets one.
  int PictureWidth() { return screen->Find("AvatarImage")->Get<Lumen::RawImage>()->Texture()->Width(); }
  std::vector<Lumen::Handle<AvatarComponentView>> Choices() {
    return screen->Find("AvatarComponentParent")->GetAllBelow<AvatarComponentView>();
  }

  // Has to stay above world, which is initialised from it: members are built in the order of their
  // declaration. The constructor's body runs after all of them, so it can use those declared down
  // here.
  const Lumen::Handle<ProfileModels> models = Lumen::Object::Make("Models")->Add<ProfileModels>();
  ProfileWorld& world = *models->World;
  const Ref<PlayerProfileClient::PlayerProfile> profile = ProfileOf(7, "Ann");
  const Ref<IClubsUserProfile> member = MakeRef<IClubsUserProfile>();
  Lumen::Handle<Lumen::Object> screen;
};

TEST_F(PlayerProfileTest, OnlyTheOwnOneCanBeChanged) {
  for (const bool isSelf : {false, true}) {
    Open(isSelf);
    // On somebody else's profile the placeholder has to be empty, as it would invite her to write
    // there.
    EXPECT_EQ(TextOf(screen, "AboutPlaceholderText").empty(), !isSelf);
    EXPECT_EQ(screen->Find("PlayerLevelProgressBar")->Active(), isSelf);
    EXPECT_FALSE(screen->Find("FacebookButtonContainer")->Active());
    EXPECT_EQ(CanPress("EditButton"), isSelf);
    // Switching the whole UI off and on again must not wake buttons that were off for a reason of
    // their own. Even on her own profile the avatar button has to wait for the edit button.
    models->Get<IApplicationModel>()->DisableUI();
    models->Get<IApplicationModel>()->EnableUI();
    EXPECT_FALSE(CanPress("AvatarButton")) << "Its page would open on somebody else's profile";
    if (isSelf) Tap(screen, "EditButton");
    for (const char* button : {"AvatarButton", "CountryButton", "SaveButton"}) {
      EXPECT_EQ(CanPress(button), isSelf) << button;
    }
    EXPECT_EQ(screen->Find("NameInputField")->Get<Lumen::InputField>()->Interactable(), isSelf);
    screen->Destroy();
  }
}

TEST_F(PlayerProfileTest, WhatIsTypedDecidesWhetherItCanBeSaved) {
  Open(true);
  Tap(screen, "EditButton");
  // Length alone isn't enough: "Al!" has three characters and "  Al  " six, yet both fail, while
  // the three letters of "Ada" pass. The description needs less, as "x" will do, but neither line
  // breaks and blanks nor "?!" count.
  const struct {
    std::string Name, About;
    bool IsEnough;
  } cases[] = {{"Al", "Hello", false}, {"Al!", "Hello", false}, {"  Al  ", "Hello", false},
               {"Ada", "Hello", true}, {"Ada", "\n \n", false}, {"Ada", "?!", false},
               {"Ada", "x", true}};
  // All cases run on one screen and go from refused to accepted and back, so the button has to
  // follow each change in both directions.
  for (const auto& [name, about, isEnough] : cases) {
    Type("NameInputField", name);
    Type("AboutInputField", about);
    EXPECT_EQ(CanPress("SaveButton"), isEnough) << name << ", " << about;
  }
}

TEST_F(PlayerProfileTest, APictureIsChosenAndSaved) {
  const auto presenter = Open(true);
  // The profile has the id 1, whose path is "11".
  EXPECT_EQ(PictureWidth(), 11);
  Tap(screen, "EditButton");
  Tap(screen, "AvatarButton");
  EXPECT_TRUE(screen->Find("AvatarSelectionPage")->Active());
  // Gives the routine that marks the present picture a step to run before the shadows are read.
  Lumen::World::Step(0.02);
  std::vector<int> widths;
  for (const auto& choice : Choices()) {
    widths.push_back(choice->Decorator->Avatar().Value()->Width());
    // The shadow is off for the present picture, id 1, and on for the others.
    EXPECT_EQ(choice->Prefab()->Shadow->Enabled(), choice->Decorator->Id != 1)
        << "The present one stands out";
  }
  EXPECT_THAT(widths, UnorderedElementsAre(11, 12)) << "0 is that of who has chosen none";
  std::int32_t told = 0;
  PlayerProfilePresenter::SelectedAvatar.Add([&](const Ref<Lumen::Texture>&, std::int32_t id) { told = id; });
  // The choice is looked up by its id, as nothing here settles the order in which they are listed.
  for (const auto& choice : Choices()) {
    if (choice->Decorator->Id == 2) choice->Prefab()->Button->Clicked.Raise();
  }
  EXPECT_EQ(told, 2);
  EXPECT_EQ(PictureWidth(), 12);
  // This only confirms the choice and closes the page. Nothing reaches the model before the
  // profile itself is saved, hence the single entry in Saved below.
  Tap(screen, "AvatarSaveButton");
  EXPECT_FALSE(screen->Find("AvatarSelectionPage")->Active());

  // The blanks at both ends have to be gone from the saved name, while the one in the middle
  // stays.
  Type("NameInputField", " Ann Sea ");
  Tap(screen, "SaveButton");
  Tap(screen, "SaveButton");  // too often
  EXPECT_FALSE(screen->Find("AboutInputField")->Get<Lumen::InputField>()->Interactable())
      << "What is typed now wouldn't be saved";
  // One entry for two taps, since the second came while the first save was open. Description and
  // country go along unchanged, 2 is the new picture, and the address is empty because a picture
  // from the library needs none.
  EXPECT_THAT(world.Saved, ElementsAre("Ann Sea|Hello|CR|2|"));
  const auto readAnew = MakeRef<IClubsUserProfile>(*member);  // the members' list, meanwhile
  // The model now holds a copy, while the screen still has the object it was opened with. The
  // answer has to reach both, or one of them would go on showing the old profile.
  world.SetClubUserProfiles(MakeList<Ref<IClubsUserProfile>>({readAnew}));
  const auto saved = ProfileOf(7, "Ann Sea");
  world.Answer->Dispatch(saved);
  EXPECT_EQ(member->ProfileInfo, saved);
  EXPECT_EQ(readAnew->ProfileInfo, saved);
  // Success ends the edit: it can be started again, but there is nothing to save until then.
  EXPECT_TRUE(CanPress("EditButton"));
  EXPECT_FALSE(CanPress("SaveButton"));
}

TEST_F(PlayerProfileTest, NoCountryIsSavedUntilOneIsChosen) {
  profile->CountryCode.reset();
  Open(true);
  Tap(screen, "EditButton");
  Tap(screen, "SaveButton");
  // Answers with the same profile, still without a country, so the second edit starts from none as
  // well.
  world.Answer->Dispatch(profile);
  Tap(screen, "EditButton");
  const auto countries = screen->Find("RegionContentTransform")->GetAllBelow<ClubRegionComponentView>();
  countries.front()->Prefab()->Button->Clicked.Raise();
  Tap(screen, "SaveButton");
  // The first entry has an empty country rather than some default, and the second has AX, the
  // first flag in the list.
  EXPECT_THAT(world.Saved, ElementsAre("Ann|Hello||1|", "Ann|Hello|AX|1|"));
}

TEST_F(PlayerProfileTest, TheConnectedAccountLendsNameAndPicture) {
  // No picture in the library has this id, so what is shown depends on the account's picture and
  // on whose profile it is.
  profile->AvatarId = -1;
  profile->CountryCode = PlayerProfileClient::CountryCode::ZW;  // which no flag has
  const auto account = MakeRef<SocialSignIn::SocialAccount>();
  account->Name = "Ann Harbour";
  account->AccountType = AccountType::Facebook;
  world.Accounts = {account};
  for (const bool isSelf : {true, false}) {  // the picture has yet to come, or is the player's, not hers
    Open(isSelf);
    EXPECT_EQ(PictureWidth(), 1);
    screen->Destroy();
    world.OwnPicture.SetValue(MakeRef<Lumen::Texture>(20, 1));
  }
  // Now both conditions hold, her own profile and a picture that has arrived, so the width is 20
  // rather than the default's 1.
  Open(true);
  EXPECT_EQ(PictureWidth(), 20);
  EXPECT_TRUE(screen->Find("FacebookButtonContainer")->Active());
  Tap(screen, "UseFacebookButton");
  Tap(screen, "UseFacebookButton");  // too often
  EXPECT_EQ(PictureWidth(), 20);
  // The name and the address come from the account; description, country and the id -1 stay as
  // they were. ZW is kept although there is no flag to show for it.
  EXPECT_THAT(world.Saved, ElementsAre("Ann Harbour|Hello|ZW|-1|https://pictures/ann"));

  screen->Destroy();
  // A save sends description and country along with the rest. Without a profile to take them from
  // it would overwrite them with nothing, so neither way of saving may be offered.
  member->ProfileInfo = nullptr;
  Open(true);
  EXPECT_FALSE(screen->Find("FacebookButtonContainer")->Active()) << "What isn't known would be lost";
  EXPECT_FALSE(CanPress("EditButton"));
}

TEST_F(PlayerProfileTest, RefusedFieldsAreNamedAndOtherFailuresAreErrors) {
  const auto presenter = Open(true);
  Note(presenter->ValidationError, "refused");
  const auto errors = models->Get<IErrorModel>();
  const auto save = [&](const Failure& why) {
    Tap(screen, "EditButton");
    Tap(screen, "SaveButton");
    world.Answer->ReportFail(why);
    // A failure must leave the input open to another try, whatever its kind.
    EXPECT_TRUE(CanPress("SaveButton"));
  };
  // The body names the field and what is wrong with it. Such an answer goes to the presenter's
  // event and must not raise a general error as well.
  save(MakeFailure<Rest::ApiExceptionOf<ValidationError>>(
      422, "", R"({"errors": [{"field": "name", "messages": ["taken"]}]})"));
  EXPECT_EQ(ways, "refused ");
  EXPECT_FALSE(errors->Any());
  // A failure without fields takes the other way: the event isn't raised again, so the noted text
  // stays the same, and the error model gets the generic error.
  save(MakeFailure<Exception>());
  EXPECT_EQ(ways, "refused ");
  ASSERT_TRUE(errors->Any());
  EXPECT_TRUE(errors->Peek()->IsEqual(Error::GenericError.Get()));
}

// ---- The club

class PlayerClubInfoTest : public PlayerProfileTest {
 protected:
  Lumen::Handle<PlayerClubInfoPresenter> OpenInfo(bool isSelf) {
    screen = PrefabObject::Instantiate(
        Design("Prefabs.Views.PlayerClubInfoProperties",
               {Each("Lumen.RectTransform",
                     "ClubInfoContainer BuySaleContainer PlayerBalanceContainer MuteReportContainer"),
                Each("Lumen.Button", "ClubButton LeaveClubButton ReportButton MuteButton UnmuteButton"),
                Each("Lumen.PlainLabel", "ClubNameText"),
                Each("Lumen.Label",
                     "ClubButtonText LeaveClubButtonText ReportButtonText MuteButtonText "
                     "UnuteButtonText PlayerRankText LeaguesContrubutionHeaderText "
                     "LeaguesOwnContrubutionPointsText LeaguesTotalContrubutionPointsText "
                     "LeaguesContrubutionPointsOfText")}),
        {}, false, false, false);
    const auto presenter = screen->Get<PlayerClubInfoPresenter>();
    // The same payload as for the profile screen: whose panel it is and the member it shows.
    presenter->SetPayload({isSelf, member});
    OpenScreen(screen);
    return presenter;
  }
  // Of all buttons.
  std::string Offered() {
    // Lists the visible buttons in a fixed order with a blank after each, which is why the
    // expected texts end in one. Those for muting have a test of their own.
    std::string names;
    for (const char* name : {"ClubButton", "LeaveClubButton", "ReportButton"}) {
      if (screen->Find(name)->Active()) names += Format("{0} ", name);
    }
    return names;
  }
};

TEST_F(PlayerClubInfoTest, OffersWhatFits) {
  const struct {
    bool IsSelf, IsInClub;
    std::string Offers;
  } cases[] = {{true, true, "ClubButton LeaveClubButton "},
               {false, true, "ClubButton ReportButton "},
               {true, false, ""}};
  for (const auto& [isSelf, isInClub, offers] : cases) {
    // The club of the round before would still be there, and the last case needs a player without
    // one.
    world.Home = nullptr;
    if (isInClub) JoinClub();
    OpenInfo(isSelf);
    EXPECT_EQ(Offered(), offers);
    EXPECT_EQ(screen->Find("ClubInfoContainer")->Active(), isInClub);
    screen->Destroy();
  }
}

TEST_F(PlayerClubInfoTest, NamesPlaceAndPoints) {
  JoinClub();
  member->UserPoints = 1200;
  world.LeaguePoints.Set(56'000);
  // A rank of 0 and no rank at all both give the hint about spins. Without standings the text is
  // empty, even for a rank of 3.
  const struct {
    std::optional<std::int32_t> Rank;
    bool HasStandings;
    std::string Text;
  } cases[] = {{3, true, "3 of 20"}, {0, true, "spin"}, {{}, true, "spin"}, {3, false, ""}};
  for (const auto& [rank, hasStandings, text] : cases) {
    member->UserRank = rank;
    world.HasStandings = hasStandings;
    OpenInfo(false);
    EXPECT_EQ(TextOf(screen, "PlayerRankText"), text);
    // The points don't depend on rank or standings, so they are the same in each round; 1200 is
    // written with a comma between the thousands.
    EXPECT_EQ(TextOf(screen, "LeaguesOwnContrubutionPointsText"), "1,200");
    EXPECT_EQ(TextOf(screen, "LeaguesTotalContrubutionPointsText"), "56,000");
    screen->Destroy();
  }
}

TEST_F(PlayerClubInfoTest, OnlyAdminsSeeWhetherAMemberIsMuted) {
  for (const Roles role : {Roles::MEMBER, Roles::ADMIN}) {
    JoinClub(role);
    const auto presenter = OpenInfo(false);
    for (const bool isChatAllowed : {true, false}) {
      // The value says whether the member may chat: true offers muting and false offers lifting
      // it. To a plain member neither button appears in either case.
      presenter->OnMuteStateChanged.Raise(isChatAllowed);
      EXPECT_EQ(screen->Find("MuteButton")->Active(), role == Roles::ADMIN && isChatAllowed);
      EXPECT_EQ(screen->Find("UnmuteButton")->Active(), role == Roles::ADMIN && !isChatAllowed);
    }
    screen->Destroy();
  }
}

TEST_F(PlayerClubInfoTest, LeavingWaitsForTheLeague) {
  const auto step = Lumen::Object::Make("Step")->Add<LeaveClubPresenter>();
  Note(step->LeaveClub, "left");
  Note(step->LeaveClubFailed, "failed");
  // There is no club yet, so the step fails at once, shows the generic error and asks the model
  // for nothing that would be noted.
  step->OnStartState();
  EXPECT_EQ(ways, "failed ");
  // Takes the error away again, so that the rounds below start without one.
  EXPECT_EQ(DismissError(*models), Error::GenericError->Description);
  EXPECT_THAT(world.Asked, IsEmpty());
  JoinClub();
  for (const bool isLeagueKnown : {true, false}) {
    world.IsLeagueKnown = isLeagueKnown;
    step->OnStartState();
  }
  EXPECT_EQ(ways, "failed left left ") << "She is out of the club, whatever the league says";
  // The order counts: the league is asked for after the club has been left, and a failure there
  // still ends in "left".
  EXPECT_THAT(world.Asked, ElementsAre("LeaveClub", "InitLeagues", "LeaveClub", "InitLeagues"));
}

}  // namespace
}  // namespace Veltro
