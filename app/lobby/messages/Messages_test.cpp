/*
 * Drives the message screens against test models, mostly by building a prefab from JSON, pressing
 * its buttons and reading its labels and triggers. Tests move time themselves by stepping the
 * world. MessageWorld plays both the game and the backend: it records what a screen asks for, and
 * the test then decides when and how that ends.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/clubs/IUserFlagsModel.h"
#include "app/lobby/TestScreens.h"
#include "app/lobby/messages/ConfirmationScreen.h"
#include "app/lobby/messages/ErrorScreen.h"
#include "app/lobby/messages/ForcedUpdateScreen.h"
#include "app/lobby/messages/GameMessageScreens.h"
#include "app/lobby/messages/UserBlockedScreen.h"
#include "app/lobby/messages/UserRemovedFromClubScreen.h"
#include "app/lobby/messages/ValidationErrorScreen.h"
#include "core/threads/Scheduler.h"
#include "framework/app/TestModels.h"
#include "games/kit/game/PavexGameState.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/locale/LocaleModel.h"
#include "lumen/device/App.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Holds just the texts whose arguments or wording matter. A key without one comes out in brackets,
// such as [ERROR_GENERIC], and the tests use that to see which key was asked for.
class MessageTexts final : public Norvik::LocaleModel {
 public:
  void Initialize() override {
    locale_ = {{"NOT_LOCALISED", "{0}"},
               {"POPUP_FORCE_UPDATE_MESSAGE", "Please update. {0}"},
               {"POPUP_USER_BLOCKED_MESSAGE", "You can't play. {0}"},
               {"SERVER_ERROR_NAME", "Name"},
               {"SERVER_ERROR_TOO_SHORT", "is too short"},
               {"SERVER_ERROR_GREATER_THAN", "must be greater than {0}"}};
  }
};

// The backend's flags, and a game that resumes and restarts.
class MessageWorld final : public TestPavexModel, public virtual IUserFlagsModel {
 public:
  std::vector<Ref<Promise<>>> Told;  // that the player knows of her removal
  const Ref<PavexGameState> State = MakeRef<PavexGameState>(nullptr);
  int Restarts = 0;

  Ref<UserFlagsApi::IUserFlags> UserFlags() const override { return nullptr; }
  Ref<Promise<>> SetUserParticipatedInClubs(bool) override { return nullptr; }
  Ref<Promise<>> InitialiseUserFlags() override { return nullptr; }
  bool UserParticipatedInClubs() const override { return true; }
  bool UserRemovedFromClub() const override { return true; }
  // Accepts only false, the clearing of the flag, and leaves each promise open so that the test
  // can settle it, fail it or let it hang.
  Ref<Promise<>> SetUserRemovedFromClub(bool removed) override {
    EXPECT_FALSE(removed);
    return Told.emplace_back(MakeRef<Promise<>>());
  }

  // Only counts: it neither raises RestartEnded nor changes State, so a test ends the restart by
  // hand.
  void RestartGame() override { ++Restarts; }
  Ref<IPavexGameState> CurrentGameState() const override { return State; }
  void Reach(LoadingStatus status) {
    // The cast is unchecked and holds only as long as the test model keeps its status in a
    // MutableBindableProperty.
    static_cast<MutableBindableProperty<LoadingStatus>&>(CurrentLoadingStatus()).Set(status);
  }
};

class MessageModels : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<MessageTexts>();
    AddModel<MessageWorld>();
  }
};

class MessagesTest : public testing::Test {
 protected:
  // Builds a screen and takes it through the steps of a state: payload, InitializeState on all
  // components, then EnterState on all. The payload goes first because a view such as
  // ForcedUpdateView reads it in Initialize. Two loops are used so that no component is entered
  // while another is still uninitialised. The tree names only the properties class, yet the
  // presenter is found on the built object.
  template <class Presenter, class Payload>
  static Lumen::Handle<Presenter> Open(const std::string& tree, const Payload& payload) {
    const auto screen = PrefabObject::Instantiate(
        MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(tree)), {}, false, false, false);
    const auto presenter = screen->Get<Presenter>();
    presenter->SetPayload(payload);  // comes before all else
    for (const auto& component : screen->GetAll<IStateComponent>()) component->InitializeState();
    for (const auto& component : screen->GetAll<IStateComponent>()) component->EnterState();
    return presenter;
  }

  static void Wait(double seconds) {
    // Stops at .01 and not at 0, as taking away .1 again and again leaves a rounding remainder
    // that could add a step. Wait(1.8) takes 18 steps.
    for (; seconds > .01; seconds -= .1) Lumen::World::Step(.1);
  }

  // Must stay above world, which is looked up in it while the members are initialised in order of
  // declaration.
  const Lumen::Handle<MessageModels> models = Lumen::Object::Make("Models")->Add<MessageModels>();
  const Lumen::Handle<MessageWorld> world = models->Get<MessageWorld>();
};

// ---- Errors

constexpr const char* ErrorPopup =
    R"({"name": "Popup", "components": [{"class": "Prefabs.Popups.ErrorProperties"}], "children": [
      {"name": "TitleText", "components": [{"class": "Lumen.Label"}]},
      {"name": "MessageText", "components": [{"class": "Lumen.Label"}]},
      {"name": "ButtonArea", "children": [
        {"name": "Button", "components": [{"class": "Lumen.Button"}], "children": [
          {"name": "ButtonText", "components": [{"class": "Lumen.Label"}]}]}]}]})";

// Follows three errors through one popup: generic, then the urgent one posted meanwhile, then the
// restart. The first two presses show the next error and run no callback; the third ends the popup
// and runs only the callback of the restart, so called never contains generic.
TEST_F(MessagesTest, OnePopupShowsAllErrorsAndCallsBackForTheLast) {
  std::string called;
  const auto errors = models->Get<IErrorModel>();
  errors->Post(Error::GenericError, [&] { called += "generic"; });
  errors->Post(Error::ApplicationRestart, [&] { called += "restart"; });
  errors->Disable();  // as whoever opens the popup does

  const auto popup = ShowScreen(ErrorPopup);
  EXPECT_TRUE(errors->IsDisplayingError().Value());
  EXPECT_EQ(TextOf(popup, "MessageText"), "[ERROR_GENERIC]");

  // What comes meanwhile waits until the player has read this one, however important it is.
  errors->Post(MakeRef<const Error>("ERROR_URGENT", "TITLE", true, Text(), Error::PriorityHigh));
  Press(popup, "ButtonArea/Button");
  EXPECT_EQ(TextOf(popup, "MessageText"), "[ERROR_URGENT]");
  EXPECT_TRUE(popup->Find("ButtonArea/Button")->Get<Lumen::Button>()->Interactable());
  Press(popup, "ButtonArea/Button");
  EXPECT_EQ(TextOf(popup, "MessageText"), "[ERROR_APPLICATION_RESTART]");
  EXPECT_EQ(called, "");
  Press(popup, "ButtonArea/Button");
  EXPECT_EQ(called, "restart");
  EXPECT_FALSE(errors->IsDisplayingError().Value());
  EXPECT_TRUE(errors->IsEnable());
}

// The callback posts a new error, and the subscriber marks it as displayed. Were the dismissal
// reported after the callbacks, it would wipe out that mark and the last expectation would fail.
TEST_F(MessagesTest, DismissingAnErrorCanLeadToTheNextPopup) {
  const auto errors = models->Get<IErrorModel>();
  errors->Post(Error::GenericError, [&] { errors->Post(Error::ApplicationStart); });
  const auto presenter = Lumen::Object::Make("Popup")->Add<ErrorPresenter>();
  presenter->Initialize();
  errors->Subscribe([&] { errors->NotifyErrorDisplayed(); });  // as the next popup does
  presenter->Dismiss();
  EXPECT_TRUE(errors->Any());
  EXPECT_TRUE(errors->IsDisplayingError().Value());
}

TEST_F(MessagesTest, AnErrorThatCannotBeDismissedHasNoButton) {
  models->Get<IErrorModel>()->Post(MakeRef<const Error>("ERROR", "TITLE", false));
  EXPECT_FALSE(ShowScreen(ErrorPopup)->Find("ButtonArea")->Active());
}

// ---- The end of the road

TEST_F(MessagesTest, AnOldVersionLeadsOnlyToTheStore) {
  const auto version = MakeRef<VersionControl>();
  version->Message = "New games wait.";
  version->UpgradeUrl = "https://store.example/app";
  const auto screen = Open<ForcedUpdatePresenter, Ref<IVersionControl>>(
      R"({"name": "Popup", "components": [{"class": "Prefabs.Popups.ForceUpdateProperties"}], "children": [
      {"name": "HeaderText", "components": [{"class": "Lumen.Label"}]},
      {"name": "MainText", "components": [{"class": "Lumen.Label"}]},
      {"name": "UpdateButton", "components": [{"class": "Lumen.Button"}]},
      {"name": "UpdateButtonText", "components": [{"class": "Lumen.Label"}]}]})",
      version);
  EXPECT_EQ(TextOf(&screen->Owner(), "MainText"), "Please update. New games wait.");

  std::vector<std::string> pages;
  Lumen::App::SetOpener("true");
  Lumen::App::UrlOpened.Add([&](const std::string& address) { pages.push_back(address); });
  // Pressed twice, as the button must still work when the player returns without having updated.
  Press(&screen->Owner(), "UpdateButton");
  Press(&screen->Owner(), "UpdateButton");
  EXPECT_THAT(pages, ElementsAre("https://store.example/app", "https://store.example/app"));
}

TEST_F(MessagesTest, ABlockedPlayerReadsWhyAndCanQuit) {
  const auto status = MakeRef<AccountStatus>();
  status->DisplayText = "Until Friday.";
  // The button is tied to ApplicationQuit by a string in the tree, so the compiler does not notice
  // when that method is renamed.
  const auto screen = Open<UserBlockedPresenter, Ref<IAccountStatus>>(
      R"({"name": "Popup", "components": [{"class": "Prefabs.Popups.UserBlockedProperties"}], "children": [
      {"name": "TitleText", "components": [{"class": "Lumen.Label"}]},
      {"name": "MessageText", "components": [{"class": "Lumen.Label"}]},
      {"name": "Quit", "components": [{"class": "Lumen.Button",
        "Clicked": [{"object": "#", "method": "ApplicationQuit"}]}]}]})",
      status);
  EXPECT_EQ(TextOf(&screen->Owner(), "MessageText"), "You can't play. Until Friday.");
  Press(&screen->Owner(), "Quit");
  EXPECT_FALSE(models->Get<IApplicationModel>()->InputEnabled().Value());
}

// ---- Clubs

TEST_F(MessagesTest, ARemovalIsReadWhetherOrNotTheBackendHearsOfIt) {
  // A closed removal notice reports to the backend and completes however that ends: by success, by
  // failure, or with no answer for five seconds. Each round builds a new popup and so a new
  // promise, which is why the endings look up Told.back() only when they run.
  TestClock clock;
  Scheduler::Instance();
  const std::function<void()> endings[] = {
      [&] { world->Told.back()->Dispatch(); },
      [&] { world->Told.back()->ReportFail(MakeFailure<Exception>("Nobody answers")); },
      [&] {
        // The promise stays open here; only the clock moves, and one short step lets the screen
        // notice.
        clock.Advance(TimeSpan::FromSeconds(5));
        Lumen::World::Step(.02);
      }};
  for (const auto& end : endings) {
    const auto popup = ShowScreen(
        R"({"name": "Popup", "components": [{"class": "Prefabs.Popups.UserRemovedFromClubProperties"}],
        "children": [{"name": "TitleText", "components": [{"class": "Lumen.Label"}]},
          {"name": "MessageText", "components": [{"class": "Lumen.Label"}]},
          {"name": "CloseButton", "components": [{"class": "Lumen.Button"}]},
          {"name": "ButtonText", "components": [{"class": "Lumen.Label"}]}]})");
    int completed = 0;
    popup->Get<UserRemovedFromClubPresenter>()->Completed.Add([&] { ++completed; });
    Press(popup, "CloseButton");
    // The button is off while the promise is open, so a second press cannot send the report again.
    EXPECT_FALSE(popup->Find("CloseButton")->Get<Lumen::Button>()->Interactable());
    EXPECT_EQ(completed, 0);
    end();
    EXPECT_EQ(completed, 1);
  }
}

TEST_F(MessagesTest, AConfirmationAsksWhatItIsTold) {
  const auto presenter = Open<ConfirmationPresenter>(
      R"({"name": "Popup", "components": [{"class": "Prefabs.Views.ConfirmationProperties"}], "children": [
      {"name": "MessageText", "components": [{"class": "Lumen.Label"}]},
      {"name": "ConfirmationButtonText", "components": [{"class": "Lumen.Label"}]},
      {"name": "CancelButtonText", "components": [{"class": "Lumen.Label"}]},
      {"name": "ConfirmationButton", "components": [{"class": "Lumen.Button"}]},
      {"name": "CancelButton", "components": [{"class": "Lumen.Button"}]},
      {"name": "CloseButton", "components": [{"class": "Lumen.Button"}]}]})",
      ConfirmationDetails{TranslationKeys::POPUP_CONFIRMATION_LEAVE_CLUB_MESSAGE,
                          TranslationKeys::POPUP_CONFIRMATION_DEFAULT_CONFIRM_BUTTON,
                          TranslationKeys::POPUP_CONFIRMATION_DEFAULT_CANCEL_BUTTON});
  const Lumen::Handle<Lumen::Object> popup = &presenter->Owner();
  EXPECT_EQ(TextOf(popup, "MessageText"), "[POPUP_CONFIRMATION_LEAVE_CLUB_MESSAGE]");
  EXPECT_EQ(TextOf(popup, "ConfirmationButtonText"), "[POPUP_CONFIRMATION_DEFAULT_CONFIRM_BUTTON]");
  EXPECT_EQ(TextOf(popup, "CancelButtonText"), "[POPUP_CONFIRMATION_DEFAULT_CANCEL_BUTTON]");

  std::string left;
  presenter->Confirm.Add([&] { left += "confirm "; });
  presenter->Cancel.Add([&] { left += "cancel "; });
  presenter->Closed.Add([&] { left += "close "; });
  // Nothing closes the popup here, so all three buttons can be pressed in turn, and the order of
  // the words shows that each fires its own trigger.
  for (const char* button : {"ConfirmationButton", "CancelButton", "CloseButton"}) Press(popup, button);
  EXPECT_EQ(left, "confirm cancel close ");
}

// A reason may carry an argument after a colon: greater_than:3 becomes the key
// SERVER_ERROR_GREATER_THAN with 3 put into its text, giving "must be greater than 3". Field names
// are turned into keys alike, so name reads "Name", while logo has no text and shows its key.
TEST_F(MessagesTest, EachRefusedFieldIsListedWithItsReasons) {
  const auto refused = [](std::string field, std::vector<std::string> messages) {
    return MakeRef<ClubsClient::IValidationErrorContent>(std::move(field), MakeList(std::move(messages)));
  };
  const auto presenter = Open<ValidationErrorPresenter>(
      R"({"name": "Popup", "components": [{"class": "Prefabs.Views.ValidationErrorProperties"}], "children": [
      {"name": "CloseButton", "components": [{"class": "Lumen.Button"}]},
      {"name": "CloseText", "components": [{"class": "Lumen.Label"}]},
      {"name": "ContentRectTransform"},
      {"name": "ContentItem", "components": [{"class": "Prefabs.ValidationErrorItemProperties"}], "children": [
        {"name": "MessageText", "components": [{"class": "Lumen.PlainLabel"}]},
        {"name": "ReasonsText", "components": [{"class": "Lumen.PlainLabel"}]}]}]})",
      MakeList(std::vector{refused("name", {"too_short", "greater_than:3"}), refused("logo", {"bad:a:b"})}));
  const auto rows = presenter->Owner().Find("ContentRectTransform");
  const auto text = [&](int row, const char* label) {
    return rows->ChildAt(row)->Find(label)->Get<Lumen::PlainLabel>()->Text();
  };
  const auto view = presenter->Owner().Get<ValidationErrorView>();
  // The second round runs after leaving and entering again and still expects two rows, so the old
  // ones must not pile up.
  for (int entered = 0; entered < 2; ++entered) {
    ASSERT_EQ(rows->ChildCount(), 2);
    EXPECT_EQ(text(0, "MessageText"), "Name");
    EXPECT_EQ(text(0, "ReasonsText"), "is too short\nmust be greater than 3");
    EXPECT_EQ(text(1, "MessageText"), "[SERVER_ERROR_LOGO]");
    EXPECT_EQ(text(1, "ReasonsText"), "[SERVER_ERROR_BAD]");
    view->ExitState();
    view->EnterState();
  }
}

// ---- Games that resume or begin anew

TEST_F(MessagesTest, ARecoveryIsShownUntilItEndsAndLongEnoughToBeRead) {
  using enum LoadingStatus;
  // The screen leaves at the later of two moments, the end of the recovery and two seconds. An end
  // at .5 gives 2, an end at 5 gives 5; with 0 the recovery is over before the screen opens.
  const struct {
    double EndsAfter;
    LoadingStatus End;
    double LeftAfter;
    const char* Way;
  } cases[] = {{0, RecoveryComplete, 2, "completed"},
               {.5, RecoveryComplete, 2, "completed"},
               {.5, RecoveryFailed, 2, "failed"},
               {5, RecoveryFailed, 5, "failed"}};
  for (const auto& [endsAfter, end, leftAfter, way] : cases) {
    world->Reach(endsAfter > 0 ? RecoveryEntered : end);
    std::string left;
    const auto screen = Lumen::Object::Make("Recovery")->Add<RecoveryEnteredPresenter>();
    screen->Completed.Add([&] { left += "completed"; });
    screen->Failed.Add([&] { left += "failed"; });
    screen->Initialize();
    double time = 0;
    // The limit of 9 keeps a screen that never leaves from hanging the test.
    for (; left.empty() && time < 9; time += .1) {
      if (time >= endsAfter) world->Reach(end);
      Lumen::World::Step(.1);
    }
    EXPECT_NEAR(time, leftAfter, .25);
    // Two more status changes after the screen has left; they must not add a second word.
    world->Reach(RecoveryEntered);
    world->Reach(end);
    EXPECT_EQ(left, way) << "once";
    screen->Owner().Destroy();
  }
}

TEST_F(MessagesTest, AFailedRecoveryIsShownForTwoSeconds) {
  int completed = 0;
  const auto screen = Lumen::Object::Make("Recovery")->Add<RecoveryFailedPresenter>();
  screen->Completed.Add([&] { ++completed; });
  screen->Initialize();
  Wait(1.8);
  EXPECT_EQ(completed, 0);
  Wait(.4);
  EXPECT_EQ(completed, 1);
}

TEST_F(MessagesTest, AGameThatBeginsAnewIsShownWithTheServersBalance) {
  // Fast: the end comes at 1.8 s and the screen closes once two seconds are over. Slow: at 2.2 s
  // the state still says restarting, so the screen stays until the event is raised.
  for (const bool isSlow : {false, true}) {
    models->Get<TestWallet>()->Calls.clear();
    world->State->SetPavexGameRecoveryState(PavexGameRecoveryState::Restarting);
    int closed = 0;
    const auto screen = Lumen::Object::Make("Reload")->Add<FastReloadPresenter>();
    screen->Closed.Add([&] {
      ++closed;
      screen->ExitState();  // as the state machine does in that call
    });
    screen->EnterState();
    Wait(1.8);
    if (!isSlow) world->RestartEnded.Raise();  // its state changes only with the next round
    EXPECT_EQ(closed, 0);
    Wait(.4);
    EXPECT_EQ(closed, !isSlow);
    // In the slow round the first of these closes the screen; any other finds the handler gone
    // with ExitState and changes nothing.
    world->RestartEnded.Raise();
    world->RestartEnded.Raise();
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(models->Get<TestWallet>()->Calls, "synchronise ");
    screen->Owner().Destroy();
  }
  EXPECT_EQ(world->Restarts, 2);
}

}  // namespace
}  // namespace Veltro
