/*
 * Follows a new player from the terms to the lobby and takes pictures on the way, each test once
 * in English and once in French. FirstMinutesTest checks the exact path of states and the final
 * balance, for a guest and for somebody who connects. AccountScreensTest looks at the landing,
 * conflict and settings screens in several sizes.
 */
#include "app/economy/IUserAvatarModel.h"
#include "app/liveops/ILiveOpsModel.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/ui/RawImage.h"
#include "startup/GuestTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// What the phone speaks before the app starts.
struct PhoneLanguage : testing::WithParamInterface<Lumen::SystemLanguage> {
  // Both fixtures name this base before the one that starts the app, and bases are constructed in
  // that order. The language is thus set before any text is chosen.
  PhoneLanguage() { Lumen::App::SetLanguage(GetParam()); }
};

// Somebody who has never been here.
class FirstMinutesTest : public PhoneLanguage, public MachineTest {
 protected:
  // Watching begins in the constructor, so that entered holds the very first states too.
  FirstMinutesTest() : MachineTest(false, Player::Stranger) { WatchStates(); }

  static inline const std::string Terms = "Popup/Popup_PlayerNotices";
  static inline const std::string Landing = "Screen/View_Landing";

  static void Look(const std::string& name, double seconds) {
    // The wait lets the screen come to rest. The language in the name keeps the pictures of the
    // two runs apart.
    Wait(seconds);
    Picture(Format("First minutes in {0}, {1}", GetParam(), name));
  }

  void AgreeToTheTerms() {
    // A failed ASSERT leaves only this function, not the test that called it.
    ASSERT_TRUE(Find(Terms));
    Look("the terms", 1);
    Find(Terms + "/Panel/Paper/Text")->Get<Lumen::ScrollView>()->SetVerticalPosition(0);
    Tap(Terms + "/Panel/CheckBox");
    Press(Terms, "Button");
    WaitFor(Landing);
    Look("the landing screen", 1);
  }
  // What follows the daily wheel, which turns by itself.
  void SeeWhatTheHouseHas() {
    WaitFor("Popup/Popup_Tutorial");
    Look("the tutorial", 1);
    Press("Popup/Popup_Tutorial", "CloseButton");
    WaitFor("Popup/Popup_LiveOpsDisplay");
    Look("the welcome gift", 1);
    Press("Popup/Popup_LiveOpsDisplay", "Face");
    Lumen::StepUntil(&IsInLobby);
    Look("the lobby", 20);
  }
};

TEST_P(FirstMinutesTest, AGuestIsGreetedStepByStep) {
  AgreeToTheTerms();
  Press(Landing, "Guest");
  SeeWhatTheHouseHas();
  EXPECT_EQ(Shown(), 123'500);
  // ElementsAre wants the whole path and nothing else, so a step shown twice fails here. The wheel
  // and the tutorial each lead back to the lobby before the next begins.
  EXPECT_THAT(entered, ElementsAre("NoticesCheck", "AccountCheck", "Landing", "LobbyPreloader",
                                   "CategoryChanger", "Lobby", "DailyWheel", "Lobby", "Tutorial", "Lobby",
                                   "Display", "Picture", "Target", "Coins", "Next", "Lobby"));
}

TEST_P(FirstMinutesTest, WhoeverConnectsIsPaidForItAndAskedNothingTwice) {
  AgreeToTheTerms();
  Lumen::StepUntil([] { return Get<ILiveOpsModel>()->HasPendingItem(); });  // the restart drops it whole
  // The answer to the sign-in has to be prepared before the button asks for it.
  SignIn::PressNext("Ada Quay");
  Press(Landing + "/Stage/Networks/Google", "Button");
  WaitFor("Popup/Popup_SocialConnectBonus");
  Look("the bonus for connecting", 2);
  Press("Popup/Popup_SocialConnectBonus", "CollectButton");
  SeeWhatTheHouseHas();
  // This is 10'000 more than the guest has in the test above: the bonus for connecting.
  EXPECT_EQ(Shown(), 133'500);
  // Connecting restarts the app, so the path begins again at ApplicationPreloader. The second
  // NoticesCheck and AccountCheck are passed without the terms and without another Landing.
  EXPECT_THAT(entered,
              ElementsAre("NoticesCheck", "AccountCheck", "Landing", "ApplicationPreloader", "ConsentCheck",
                          "NoticesCheck", "AccountCheck", "LobbyPreloader", "CategoryChanger", "Lobby",
                          "DailyWheel", "Lobby", "SocialConnectBonus", "Lobby", "Tutorial", "Lobby",
                          "Display", "Picture", "Target", "Coins", "Next", "Lobby"));
}

class AccountScreensTest : public PhoneLanguage, public GuestTest {
 protected:
  static void Look(const char* what, const std::string& size) {
    Wait(.5);
    Picture(Format("{0} in {1}, {2}", what, GetParam(), size));
  }
  void LookAtSettings(const char* what) {
    OnEachScreen([&](const std::string& size) {
      // The popup is opened anew for each size and closed again, so that every round starts from
      // the lobby.
      OpenSettings();
      Look(what, size);
      Press("Popup/Popup_Settings", "CloseButton");
      Lumen::StepUntil(&IsInLobby);
    });
  }
  static void StartAnew() {
    Get<IApplicationModel>()->RestartApplication();
    // The old landing screen has to go first; otherwise WaitFor would find it and return before
    // the restart.
    Lumen::StepUntil([] { return !Find(Landing); });
    WaitFor(Landing);
  }
};

TEST_P(AccountScreensTest, NothingButAChoiceLeadsOutOfAConflict) {
  SignIn::PressNext("Ben Pier");
  OnEachScreen([this](const std::string& size) {
    // The conflict of the round before is still open, as nothing but a choice closes it, so each
    // size needs a restart.
    StartAnew();
    Look("Landing", size);
    Press(Landing + "/Stage/Networks/Google", "Button");
    WaitFor("Popup/Popup_AccountConflict");
    Look("Two accounts", size);
    PressBack();
    Wait(.5);
    EXPECT_TRUE(Find("Popup/Popup_AccountConflict"));
  });
}

TEST_P(AccountScreensTest, AFacebookAccountGivesItsPictureToTheTopBar) {
  Press(Landing, "Guest");
  WaitForLobby();
  LookAtSettings("Settings of a guest");

  // The reply is held to keep the app connecting while its settings are pictured. States are
  // watched before the release, so that the return can't be missed.
  SignIn::Hold(SignIn::Reply::FacebookSignIn);
  SignInBySettings("Facebook", "Ada Quay");
  Look("Settings while connecting", "1280x720");
  WatchStates();
  SignIn::Release();
  WaitForReturn();
  LookAtSettings("Settings of somebody connected");
  const auto picture = Find("Screen/View_LobbyTopBar/PlayerInformation/Portrait/UserImage");
  // The very texture of the avatar model is expected here, not merely some picture.
  EXPECT_EQ(picture->Get<Lumen::RawImage>()->Texture(), Get<IUserAvatarModel>()->UserAvatar().Value());
}

const auto languages = testing::Values(Lumen::SystemLanguage::English, Lumen::SystemLanguage::French);
// GoogleTest allows only letters, digits and underscores in such a name, which the languages'
// names keep to.
constexpr auto nameOfLanguage = [](const auto& language) { return ToText(language.param); };
INSTANTIATE_TEST_SUITE_P(Languages, FirstMinutesTest, languages, nameOfLanguage);
INSTANTIATE_TEST_SUITE_P(Languages, AccountScreensTest, languages, nameOfLanguage);

}  // namespace
}  // namespace Veltro
