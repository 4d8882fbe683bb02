/*
 * Runs the landing and conflict screens with their presenters against an account model that
 * answers when told to. The tests look at which buttons can be pressed, how often the app asks to
 * start anew, and what becomes of an answer that arrives after its screen has gone. One set of
 * models serves all the screens of a test, so a sign-in begun on one screen can be answered while
 * another is open or none is.
 */
#include "app/lobby/settings/SignInViews.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/accounts/signin/SocialSignInAnalyticsModel.h"
#include "app/accounts/signin/SocialSignInError.h"
#include "app/accounts/signin/TestSocialSignInModel.h"
#include "app/economy/bonuses/TestBonusModel.h"
#include "app/lobby/TestScreens.h"
#include "bridges/signin/SocialAccountError.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"

namespace Veltro {
namespace {

// Answers when the test says so.
class Accounts final : public Model, public TestSocialSignInModel {
 public:
  // Google is connected from the start, so the landing screen has one button with nothing left to
  // do.
  std::set<AccountType> Connected{AccountType::Google};
  std::vector<Ref<SocialSignIn::IMigratedAccount>> Conflict;
  Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> Answer;
  std::vector<Ref<SocialSignIn::IMigratedAccount>> Chosen;
  // Made up front and shared by all calls of Migrate, so a test can settle it even after the
  // screen is gone.
  const Ref<Promise<std::int64_t>> Migration = MakeRef<Promise<std::int64_t>>();

  bool IsAnyAccountConnected() const override { return !Connected.empty(); }
  List<Ref<SocialSignIn::IMigratedAccount>> AccountsToMigrate() const override { return MakeList(Conflict); }
  // Apple alone is refused, which gives the landing screen a button that has to be hidden.
  bool IsAccountSupported(AccountType type) const override { return type != AccountType::Apple; }
  bool IsConnected(AccountType type) const override { return Connected.contains(type); }
  Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> SignIn(AccountType) override {
    // Presses made while an answer is pending share one promise, so two screens can wait for the
    // same answer. Once that is settled, the next press gets a new one.
    if (!Answer || Answer->State() != PromiseState::Pending) {
      Answer = MakeRef<Promise<Ref<SocialSignIn::ISignInResponse>>>();
    }
    return Answer;
  }
  Ref<Promise<std::int64_t>> Migrate(const Ref<SocialSignIn::IMigratedAccount>& account) override {
    Chosen.push_back(account);
    return Migration;
  }
};

// Loads nothing, so a translation comes back as its key in brackets, as in "[CONNECTED]".
class NoTexts final : public Norvik::LocaleModel {
 public:
  void Initialize() override {}
  Lumen::SystemLanguage Language() const override { return Lumen::SystemLanguage::English; }
};

class SignInModels final : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<Accounts>();
    AddModel<SocialSignInAnalyticsModel>();
    AddModel<TestBonusModel>();
    AddModel<NoTexts>();
  }
};

// A value such as "#Google" points to the child of that name. One object is button, label and
// container at once here, so switching off the container hides the button too.
constexpr const char* Landing = R"({"name": "Landing", "components": [
    {"class": "Prefabs.Views.LandingSocialSignInProperties", "SocialSignInButtonGroups": [
      {"Type": "Google", "Button": "#Google", "Label": "#Google", "Container": "#Google", "SignedInLabelKey": "CONNECTED"},
      {"Type": "Apple", "Button": "#Apple", "Label": "#Apple", "Container": "#Apple"},
      {"Type": "Facebook", "Button": "#Facebook", "Label": "#Facebook", "Container": "#Facebook", "SignInLabelKey": "CONNECT"}],
     "GuestSignInButtonGroup": {"Button": "#Guest", "Label": "#Guest"}}], "children": [
    {"name": "Google", "components": [{"class": "Lumen.Button"}, {"class": "Lumen.Label"}]},
    {"name": "Apple", "components": [{"class": "Lumen.Button"}, {"class": "Lumen.Label"}]},
    {"name": "Facebook", "components": [{"class": "Lumen.Button"}, {"class": "Lumen.Label"}]},
    {"name": "Guest", "components": [{"class": "Lumen.Button"}, {"class": "Lumen.Label"}]},
    {"name": "GameLogo", "components": [{"class": "Lumen.Image"}]},
    {"name": "HeaderLabel", "components": [{"class": "Lumen.Label"}]}]})";

class SignInViewsTest : public testing::Test {
 protected:
  SignInViewsTest() {
    // The members are initialised before this body runs, so the models exist and the count stands
    // at 0 when the listener is added.
    models->Get<IApplicationModel>()->RestartRequired.Add([this] { ++restarts; });
  }

  // The names of the buttons that can be pressed.
  static std::string Usable(const Lumen::Handle<Lumen::Object>& screen) {
    // Names come in the order of the list below, each followed by a space: "Facebook Guest " means
    // that these two can be pressed, and an empty string that none can.
    std::string usable;
    for (const char* name : {"Google", "Apple", "Facebook", "Guest"}) {
      const auto button = screen->Find(name);
      // Both conditions count, as a hidden button may still be marked interactable.
      if (button->Active() && button->Get<Lumen::Button>()->Interactable()) usable += std::string(name) + " ";
    }
    return usable;
  }

  // As the state machine does.
  static void Leave(const Lumen::Handle<Lumen::Object>& screen) {
    // The components leave their state while the object still exists, so they can give back what
    // they hold before it is destroyed.
    for (const auto& component : screen->GetAll<IStateComponent>()) component->ExitState();
    screen->Destroy();
  }

  const Lumen::Handle<SignInModels> models = Lumen::Object::Make("Models")->Add<SignInModels>();
  const Lumen::Handle<Accounts> accounts = models->Get<Accounts>();
  int restarts = 0;
};

TEST_F(SignInViewsTest, WhileOneSignsInNothingElseCanBePressed) {
  const auto screen = ShowScreen(Landing);
  screen->Get<LandingSocialSignInView>()->OnStartState();
  EXPECT_EQ(Usable(screen), "Facebook Guest ");  // Google is connected, Apple isn't to be had here
  EXPECT_EQ(TextOf(screen, "Google"), "[CONNECTED]");

  // From the press to the answer nothing can be pressed, not even the guest button, and restarts
  // are held back. When the player cancels, both are undone and no error is reported.
  screen->Find("Facebook")->Get<Lumen::Button>()->Clicked.Raise();
  EXPECT_EQ(Usable(screen), "");
  EXPECT_FALSE(models->Get<IApplicationModel>()->IsRestartEnabled());
  accounts->Answer->ReportFail(
      MakeFailure<SocialAccountError>("No", 12501, NativeErrorType::Cancelled, "{}"));
  EXPECT_EQ(Usable(screen), "Facebook Guest ");
  EXPECT_FALSE(models->Get<IErrorModel>()->Any());  // the player knows what she did
  EXPECT_TRUE(models->Get<IApplicationModel>()->IsRestartEnabled());
}

TEST_F(SignInViewsTest, TheAppStartsAnewOnceAfterAConnection) {
  // The connection counts whether or not the screen is still there to hear of it. The models stay
  // for both rounds; the first answer is settled by then, so the second round waits for a new one.
  for (const bool screenIsClosed : {false, true}) {
    const auto screen = ShowScreen(Landing);
    restarts = 0;
    screen->Get<LandingSocialSignInPresenter>()->SocialSignIn(AccountType::Facebook);
    if (screenIsClosed) Leave(screen);
    accounts->Answer->Dispatch(MakeRef<SocialSignIn::ISignInResponse>());
    EXPECT_EQ(restarts, 1);
  }
}

TEST_F(SignInViewsTest, PressingOnTwoScreensStartsTheAppAnewOnce) {
  for (const bool secondIsClosed : {false, true}) {
    restarts = 0;
    // The first screen is left in both rounds, the second in the last round only. The two presses
    // share one pending promise, so a single dispatch answers both presenters, and still just one
    // restart may follow.
    for (const bool isClosed : {true, secondIsClosed}) {
      const auto screen = ShowScreen(Landing);
      screen->Get<LandingSocialSignInPresenter>()->SocialSignIn(AccountType::Facebook);
      if (isClosed) Leave(screen);
    }
    accounts->Answer->Dispatch(MakeRef<SocialSignIn::ISignInResponse>());
    EXPECT_EQ(restarts, 1);
  }
}

TEST_F(SignInViewsTest, WhoeverLeavesTheScreenHoldsNoRestartAndEndsNobodyElsesHold) {
  const auto application = models->Get<IApplicationModel>();
  for (const bool succeeds : {false, true}) {
    const auto screen = ShowScreen(Landing);
    restarts = 0;
    screen->Get<LandingSocialSignInPresenter>()->SocialSignIn(AccountType::Facebook);
    Leave(screen);
    // Leaving gives back the hold that the sign-in had put on restarts, without waiting for the
    // answer.
    EXPECT_TRUE(application->IsRestartEnabled());

    // A second hold, which has nothing to do with the sign-in. The late answer must leave it in
    // place, whether it is a success or a failure.
    application->DisableRestart();  // for a purchase
    if (succeeds) {
      accounts->Answer->Dispatch(MakeRef<SocialSignIn::ISignInResponse>());
    } else {
      accounts->Answer->ReportFail(MakeFailure<Exception>("Too late"));
    }
    EXPECT_FALSE(application->IsRestartEnabled());
    application->EnableRestart(false);
    // A success that came during the hold leads to its restart as soon as the hold ends; a failure
    // leads to none. The bool is compared as a number, so 1 or 0 is expected.
    EXPECT_EQ(restarts, succeeds);
  }
}

TEST_F(SignInViewsTest, AConflictThatNobodySawComesAgain) {
  std::vector<AccountType> conflicts;
  // Opens a screen, listens for conflicts and presses Facebook. The screen is returned so that the
  // caller can leave it or let it stay open for the answer.
  const auto press = [&] {
    const auto screen = ShowScreen(Landing);
    const auto presenter = screen->Get<LandingSocialSignInPresenter>();
    presenter->Conflicted.Add([&](AccountType type) { conflicts.push_back(type); });
    presenter->SocialSignIn(AccountType::Facebook);
    return screen;
  };
  // An empty response leads to a restart in the tests above, whereas this one, with true as its
  // first value, is reported as a conflict.
  const auto conflict = MakeRef<SocialSignIn::ISignInResponse>(SocialSignIn::SignInResponse{true, 0});
  // The first answer finds its screen gone, so no conflict is recorded. The next press gets a new
  // promise, and the same response then reaches an open screen and is told once.
  Leave(press());
  accounts->Answer->Dispatch(conflict);
  EXPECT_TRUE(conflicts.empty());

  press();
  accounts->Answer->Dispatch(conflict);
  EXPECT_THAT(conflicts, testing::ElementsAre(AccountType::Facebook));
  EXPECT_TRUE(models->Get<IApplicationModel>()->IsRestartEnabled());
  // A conflict still has to be settled by the player, so it ends the hold but asks for no restart.
  EXPECT_EQ(restarts, 0);
}

TEST_F(SignInViewsTest, OneOfTwoAccountsIsChosenOnce) {
  // Makes an account with as much as the details need: a level, a date and currencies. The gems
  // stand before the coins, so the coins must be found by type and not by place.
  const auto account = [](std::int64_t coins) {
    const auto amount = [](const char* type, std::int64_t value) {
      const auto currency = MakeRef<Currency>();
      currency->Type = type;
      currency->Value = value;
      return currency;
    };
    const auto summary = MakeRef<AccountResponse>();
    summary->Experience = MakeRef<AccountResponseExperience>();
    summary->Currencies = MakeList<Ref<ICurrency>>({amount("gems", 1), amount("coins", coins)});
    const auto info = MakeRef<AccountInfo>();
    info->UserSummary = summary;
    return MakeRef<SocialSignIn::MigratedAccount>(SocialSignIn::MigratedAccount{info, false});
  };
  // The second of these, with 20 coins, is the one expected behind the button of the other
  // account.
  accounts->Conflict = {account(1500), account(20)};
  const auto screen =
      ShowScreen(R"({"name": "Conflict", "components": [{"class": "Prefabs.Views.AccountConflictProperties"}],
    "children": [{"name": "HeaderLabel", "components": [{"class": "Lumen.Label"}]},
      {"name": "SubHeaderLabel", "components": [{"class": "Lumen.Label"}]},
      {"name": "CurrentAccountDisplayGroup", "children": [
        {"name": "HeaderLabel", "components": [{"class": "Lumen.Label"}]},
        {"name": "DetailsLabel", "components": [{"class": "Lumen.Label"}]},
        {"name": "SelectButtonGroup", "children": [{"name": "Button", "components": [{"class": "Lumen.Button"}]},
          {"name": "Label", "components": [{"class": "Lumen.Label"}]}]}]},
      {"name": "OtherAccountDisplayGroup", "children": [
        {"name": "HeaderLabel", "components": [{"class": "Lumen.Label"}]},
        {"name": "DetailsLabel", "components": [{"class": "Lumen.Label"}]},
        {"name": "SelectButtonGroup", "children": [{"name": "Button", "components": [{"class": "Lumen.Button"}]},
          {"name": "Label", "components": [{"class": "Lumen.Label"}]}]}]}]})");
  const auto& holder = *screen->Get<Prefabs::Views::AccountConflictProperties>();
  // One press passes on exactly one account and locks both buttons, so the choice can't be made
  // again or changed while the migration runs.
  holder.OtherAccountDisplayGroup.SelectButtonGroup.Button->Clicked.Raise();
  EXPECT_THAT(accounts->Chosen, testing::ElementsAre(accounts->Conflict[1]));
  EXPECT_FALSE(holder.CurrentAccountDisplayGroup.SelectButtonGroup.Button->Interactable());
  EXPECT_FALSE(holder.OtherAccountDisplayGroup.SelectButtonGroup.Button->Interactable());

  // The migration outlives its screen: the answer comes after the screen was destroyed and still
  // leads to one restart.
  screen->Destroy();
  accounts->Migration->Dispatch(100);
  EXPECT_EQ(restarts, 1);
}

}  // namespace
}  // namespace Veltro
