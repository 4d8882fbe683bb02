/*
 * Drives the presenters with models whose answers the test holds back, and records which way out
 * each one takes. The tests start a presenter, check that nothing has fired yet, settle the
 * promise and compare the recorded ways. They cover the check for guests, a late list on the
 * landing screen and the outcomes of a Facebook login. The recorded string and the restart count
 * are emptied between rounds, so each round is judged alone.
 */
#include "app/accounts/signin/SignInPresenters.h"

#include <gmock/gmock.h>

#include "app/accounts/signin/TestSocialSignInModel.h"
#include "app/economy/bonuses/TestBonusModel.h"
#include "app/lobby/TestScreens.h"
#include "backend/api/EbrixException.h"
#include "bridges/social/FacebookException.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/configuration/Account.h"
#include "framework/app/TestModels.h"
#include "framework/errors/AccountStatusException.h"

namespace Veltro {
namespace {

// Its list comes when the test says so.
class AwaitedAccounts final : public Model, public TestSocialSignInModel {
 public:
  // Must be set before a presenter calls Listed, which hands out whatever is here.
  Ref<Promise<>> Answer;
  bool AnyConnected = false;

  Ref<Promise<>> Listed() const override { return Answer; }
  bool IsAnyAccountConnected() const override { return AnyConnected; }
};

// Ends when the test says how.
class FacebookLogin final : public TestSignIn {
 public:
  bool LoggedIn = false;
  Ref<Promise<bool>> Answer;

  bool IsLoggedIn() const override { return LoggedIn; }
  // Each login gets a new promise and Answer keeps it, so the test can settle the login that was
  // started last.
  Ref<Promise<bool>> Login() override { return Answer = MakeRef<Promise<bool>>(); }
  // Clearing the flag makes the call visible: the test sets it to true before a failure and
  // expects false afterwards.
  void Logout() override { LoggedIn = false; }
};

class PresenterModels final : public TestModels {
  void CreateModels() override {
    AddModel<FacebookLogin>();  // goes before the one of all tests
    TestModels::CreateModels();
    AddModel<AwaitedAccounts>();
    AddModel<TestBonusModel>();
  }
};

class SignInPresentersTest : public testing::Test, protected WaysOut {
 protected:
  // Calls neither Initialize nor OnStartState, so a test that needs them does so itself.
  template <class Presenter>
  static Lumen::Handle<Presenter> Make() {
    return Lumen::Object::Make("Presenter")->Add<Presenter>();
  }

  // A member, and so ready before the body of a test makes its presenters, which get their models
  // from it.
  const Lumen::Handle<PresenterModels> models = Lumen::Object::Make("Models")->Add<PresenterModels>();
};

// Runs once for a guest and once for a player with an account, each time with a new promise and a
// new presenter.
TEST_F(SignInPresentersTest, GuestsAreAskedOnceTheListOfAccountsHasCome) {
  const auto accounts = models->Get<AwaitedAccounts>();
  for (const bool isConnected : {false, true}) {
    accounts->Answer = MakeRef<Promise<>>();
    const auto check = Make<SignedInCheckPresenter>();
    Note(check->SignedIn, "lobby");
    Note(check->NotSignedIn, "landing");
    check->OnStartState();
    EXPECT_EQ(ways, "");
    // Changed only after the presenter has started, so a presenter that asked too early would take
    // the wrong way in the second round.
    accounts->AnyConnected = isConnected;
    accounts->Answer->Dispatch();
    // Takes the recorded way and empties the string for the next round.
    EXPECT_EQ(std::exchange(ways, ""), isConnected ? "lobby " : "landing ");
  }
}

// Raises the update twice with the same argument. Just the second one may lead on, which shows
// that the presenter asks the model and doesn't trust the argument.
TEST_F(SignInPresentersTest, WhoseAccountsAreListedLateDoesntStayWithTheGuests) {
  const auto accounts = models->Get<AwaitedAccounts>();
  const auto landing = Make<LandingSocialSignInPresenter>();
  landing->Initialize();
  Note(landing->Proceed, "lobby");
  accounts->OnConnectedAccountsUpdated.Raise(true);
  EXPECT_EQ(ways, "");
  accounts->AnyConnected = true;
  accounts->OnConnectedAccountsUpdated.Raise(true);
  EXPECT_EQ(ways, "lobby ");
}

// Runs each case through both Facebook presenters, since they share the handling of failures but
// send the outcomes different ways. The first row shows the difference: with nobody logged in, the
// popup counts as cancelled and the login as completed.
TEST_F(SignInPresentersTest, EachEndOfAFacebookLoginHasItsWay) {
  using enum Facebook::FacebookError;
  const auto facebook = [](Facebook::FacebookError error) {
    return MakeFailure<FacebookException>(error, "Facebook");
  };
  // An empty Error means that no popup may appear. Restarts is the number for one presenter.
  const struct {
    Failure Why;  // none when the login went well, but left nobody signed in
    Text Error;   // what the player reads first
    std::string PopupWay, LoginWay;
    int Restarts;
  } cases[] = {
      {{}, {}, "cancelled ", "completed ", 0},
      {MakeFailure<AccountStatusException>(MakeRef<IAccountStatus>()), {}, "blocked ", "blocked ", 0},
      {facebook(UserCanceled), {}, "cancelled ", "cancelled ", 0},
      {facebook(OAuthError), "ERROR_FACEBOOK_APP_DEAUTHORIZED", "cancelled ", "cancelled ", 0},
      {facebook(PasswordChanged), "ERROR_FACEBOOK_PASSWORD_CHANGED", "cancelled ", "cancelled ", 0},
      {facebook(Unknown), "ERROR_FACEBOOK_LOGIN", "cancelled ", "cancelled ", 0},
      {MakeFailure<EbrixException>(MakeRef<TextResponse>(), "Refused", EbrixError::FailedToMergeAccounts),
       "ERROR_FACEBOOK_MERGE", "cancelled ", "cancelled ", 0},
      {MakeFailure<Exception>("Anything"), "ERROR_FACEBOOK_LOGIN", "", "", 1},
  };

  int restarts = 0;
  models->Get<IApplicationModel>()->RestartRequired.Add([&] { ++restarts; });
  // Settles the login that is under way and then plays the player's part: it takes the error, if
  // one is expected, and runs its callbacks.
  const auto end = [&](const Failure& failure, const Text& error) {
    const auto login = models->Get<FacebookLogin>();
    // With a failure somebody counts as logged in first, so the check below passes only if the
    // presenter has logged out. Without one it is false from the start, which gives the login that
    // leaves nobody signed in.
    login->LoggedIn = static_cast<bool>(failure);
    failure ? login->Answer->ReportFail(failure) : login->Answer->Dispatch(false);
    EXPECT_FALSE(login->LoggedIn);
    const auto errors = models->Get<IErrorModel>();
    // Compares both directions: an expected error must be there, and an unexpected one fails the
    // test. On failure this leaves just the lambda, not the test.
    ASSERT_EQ(errors->Any(), error.has_value());
    if (!error) return;
    EXPECT_EQ(ways, "") << "before the player has read it";
    const auto shown = errors->Pop();
    EXPECT_EQ(shown->Description, *error);
    // Stands for the player closing the popup. The cancelled way may be recorded from here on and
    // not earlier.
    for (const Listener<>& callback : shown->CallBack()) callback();
  };
  for (const auto& [failure, error, popupWay, loginWay, expectedRestarts] : cases) {
    SCOPED_TRACE(failure ? failure->what() : "no failure");
    const auto popup = Make<FacebookSignInPresenter>();
    Note(popup->Cancelled, "cancelled");
    Note(popup->UserBlocked, "blocked");
    popup->LoginToFacebook();
    end(failure, error);
    EXPECT_EQ(std::exchange(ways, ""), popupWay);

    const auto login = Make<SocialLoginPresenter>();
    Note(login->Completed, "completed");
    Note(login->UserBlocked, "blocked");
    // Added by hand because this is an event; the trailing space matches what Note writes for the
    // triggers.
    login->SignInCancelled.Add([&] { ways += "cancelled "; });
    login->LoginToFacebook();
    end(failure, error);
    EXPECT_EQ(std::exchange(ways, ""), loginWay);
    // Both presenters have met the same failure by now, so a case with 1 restart counts 2, and one
    // with 0 stays at 0.
    EXPECT_EQ(std::exchange(restarts, 0), 2 * expectedRestarts);
  }
}

}  // namespace
}  // namespace Veltro
