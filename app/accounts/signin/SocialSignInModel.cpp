/*
 * Keeps what the player has connected, and carries sign-ins, migrations and sign-outs to a service
 * that is made at the first session start. Answers from the service update the model's lists, and
 * OnConnectedAccountsUpdated then tells the listeners. A change of user empties what belongs to
 * the player, while the service itself stays. As an answer may arrive after such a change, the
 * callbacks of SignIn and Migrate ask SamePlayer before they touch the lists.
 */
#include "app/accounts/signin/SocialSignInModel.h"

#include <algorithm>

#include "backend/routing/DataRouterService.h"
#include "backend/routing/SamePlayer.h"
#include "contracts/configuration/AbTest.h"
#include "contracts/session/InitData.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/IDeferredCall.h"
#include "framework/app/IApplicationConfigurationModel.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

// How long Listed may keep others waiting for the backend.
constexpr TimeSpan LongestList = TimeSpan::FromSeconds(3);

// Neither a missing bonus nor one without an amount is an error; both count as 0.
std::int64_t AmountOf(const Ref<SocialAccounts::IBonus>& bonus) {
  return bonus ? bonus->Amount.value_or(0) : 0;
}

template <class... T>
Ref<Promise<T...>> Refused(std::string why) {
  // The error travels in the promise instead of being thrown, so callers have one way of handling
  // failure.
  return PromiseFactory::CreateFailedPromise<T...>(MakeFailure<InvalidAccountTypeException>(std::move(why)));
}

template <class... T>
Ref<Promise<T...>> TooEarly() {
  return PromiseFactory::CreateFailedPromise<T...>("No session has started yet");
}

}  // namespace

// Without a list, or without this test in it, the earlier setting stays. Names and values are
// compared regardless of case, so "TRUE" switches it on, while a missing value switches it off.
void FacebookLimitedLoginAbTest::ParseAbTest(const List<Ref<IAbTest>>& tests) {
  constexpr std::string_view name = "facebook_use_stay_logged_in_response_in_att_switch";
  if (!tests) return;
  const auto test = std::ranges::find_if(*tests, [name](const Ref<IAbTest>& one) {
    return EqualsIgnoringCase(one->ExperimentName.value_or(""), name);
  });
  if (test == tests->end()) return;
  stayLoggedInOnTrackingModeChange_ = EqualsIgnoringCase((*test)->Value.value_or(""), "true");
}

void SocialSignInModel::Initialize() {
  VeltroContext()->Router()->Subscribe<IInitData>(this, &SocialSignInModel::OnSessionStart);
  VeltroContext()->User()->ApiTokenRefreshed.Add(this, &SocialSignInModel::OnApiTokenRefreshed);
  VeltroContext()->User()->UserChanged.Add(this, &SocialSignInModel::OnUserChanged);
}

void SocialSignInModel::OnSessionStart(const Ref<IInitData>& session) {
  const Text token = VeltroContext()->App()->ApiToken();
  // The service outlives the session, so a later session just brings a new token. The experiment
  // is therefore read at the first start alone, as its result goes into the service's making.
  if (service_) {
    service_->SetApiToken(token);
  } else {
    facebookLogin_.ParseAbTest(session->AbTesting);
    service_ = signInServices_->CreateService(
        accountServices_->CreateService(token, Get<IApplicationConfigurationModel>()->EbrixHost(),
                                        VeltroContext(), facebookLogin_.StayLoggedInOnTrackingModeChange()));
  }
  // A settled promise can't become pending again, so a later session gets a new one. One that is
  // still pending is kept, because others may have been waiting on it since before the session.
  if (listed_->State() != PromiseState::Pending) listed_ = MakeRef<Promise<>>();
  // The timer holds the promise itself and not the member, so that an old timer can't settle the
  // promise of a later session. The end of the list dispatches the same promise, and whichever
  // comes first lets the waiting go on.
  GenericDeferredCall::Execute(LongestList, [listed = listed_] { listed->Dispatch(); });
  // Has to follow the replacement of listed_, which it captures.
  RefreshConnectedAccounts();
}

void SocialSignInModel::OnApiTokenRefreshed(const Text& token) {
  if (service_) service_->SetApiToken(token);
}

void SocialSignInModel::OnUserChanged(const Ref<IPlayer>&) {
  // The user can change before the first session has made a service.
  if (service_) service_->ForgetPlayer();
  // Otherwise the next player's SignIn would be given the pending promise of the one before.
  signIn_ = nullptr;
  accountsToMigrate_ = EmptyList();
  // Goes through TakeAccounts rather than setting the members, so that listeners hear that the
  // accounts are gone.
  TakeAccounts(EmptyList());
}

// ---- What is connected

void SocialSignInModel::RefreshConnectedAccounts() {
  // Needs service_, which the callers have made or checked. A failure leaves the known accounts in
  // place and raises false. Either way listed is dispatched, so those who wait for it aren't stuck
  // when the backend refuses.
  service_->GetConnectedAccounts()
      ->Then(this, &SocialSignInModel::TakeAccounts)
      ->Fail(this, [this](const Failure&) { OnConnectedAccountsUpdated.Raise(false); })
      ->Finally([listed = listed_] { listed->Dispatch(); });
}

// Replaces the whole list instead of merging. The members are set before the event is raised, as
// listeners read them from within it.
void SocialSignInModel::TakeAccounts(const List<Ref<ISocialAccountDetail>>& accounts) {
  std::vector<Ref<SocialSignIn::ISocialAccount>> connected;
  for (const auto& account : *accounts) {
    connected.push_back(
        MakeRef<SocialSignIn::ISocialAccount>(account->Name, account->Image, account->AccountType));
  }
  isAnyAccountConnected_ = !connected.empty();
  connectedAccounts_ = MakeList(std::move(connected));
  OnConnectedAccountsUpdated.Raise(true);
}

List<AccountType> SocialSignInModel::UnconnectedAccounts() const {
  return service_ ? service_->UnconnectedAccounts() : EmptyList();
}

bool SocialSignInModel::IsAccountSupported(AccountType type) const {
  // The platform's rule comes before the plug-ins' answer: no Apple on Android, and no Google on
  // an iPhone or iPad, even where a plug-in would support it.
  const Platform platform = VeltroContext()->App()->Platform();
  const bool isApples = platform == Platform::IPhone || platform == Platform::IPad;
  if (type == AccountType::Apple && platform == Platform::Android) return false;
  if (type == AccountType::Google && isApples) return false;
  return service_ && service_->IsAccountTypeSupported(type);
}

bool SocialSignInModel::IsConnected(AccountType type) const { return static_cast<bool>(FindAccount(type)); }

bool SocialSignInModel::IsSignedInOnDevice(AccountType type) const {
  return service_ && service_->IsSignedInOnDevice(type);
}

// ---- Connecting

Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> SocialSignInModel::SignIn(AccountType type) {
  using Response = Ref<SocialSignIn::ISignInResponse>;
  if (type == AccountType::Unknown) {
    return Refused<Response>("Cannot connect Account with Unknown AccountType.");
  }
  if (!service_) return TooEarly<Response>();
  // Asking twice would connect the account twice, and start the app anew after each answer.
  if (signIn_ && signIn_->State() == PromiseState::Pending) return signIn_;
  // The callbacks below hold result rather than signIn_, since a change of user clears the member
  // while the request is still under way.
  const auto result = signIn_ = MakeRef<Promise<Response>>();
  // SamePlayer is made now, with the callbacks, and so stands for the player who pressed the
  // button.
  service_->SignIn(type)
      ->Then(this,
             [this, result, same = SamePlayer(VeltroContext()->User())](
                 const Ref<SocialAccounts::IBonus>& bonus, const Ref<IPlayer>&) {
               if (same()) {
                 // Shows at once what the service already knows. The list that is asked for next
                 // may fail, and the new account stays visible then.
                 TakeAccounts(service_->ConnectedAccounts());
                 RefreshConnectedAccounts();
               }
               // The caller gets an answer even if the player has changed; just the model's lists
               // are left alone.
               result->Dispatch(MakeRef<SocialSignIn::ISignInResponse>(false, AmountOf(bonus)));
             })
      ->Fail(this, [this, result](const Failure& why) {
        // The service reports a conflict as a failure, but to the caller it is an answer that
        // calls for a choice. Other failures are passed on as they are.
        const auto conflict = dynamic_pointer_cast<IConflictedAccountsException>(why);
        if (!conflict) return result->ReportFail(why);
        // Stored before the dispatch, so that a handler can read AccountsToMigrate straight away.
        // The current account comes first and is the one marked as local.
        accountsToMigrate_ = MakeList<Ref<SocialSignIn::IMigratedAccount>>(
            {MakeRef<SocialSignIn::IMigratedAccount>(conflict->CurrentAccount, true),
             MakeRef<SocialSignIn::IMigratedAccount>(conflict->OtherAccount, false)});
        result->Dispatch(MakeRef<SocialSignIn::ISignInResponse>(true, 0));
      });
  return result;
}

Ref<Promise<std::int64_t>> SocialSignInModel::Migrate(const Ref<SocialSignIn::IMigratedAccount>& account) {
  if (!service_) return TooEarly<std::int64_t>();
  const auto result = MakeRef<Promise<std::int64_t>>();
  // The id is enough, because the service has kept the details of the connect. The account and its
  // AccountInfo must not be null.
  service_->Migrate(account->AccountInfo->GameAccountId)
      ->Then(this,
             [this, result, same = SamePlayer(VeltroContext()->User())](
                 const Ref<SocialAccounts::IBonus>& bonus, const Ref<IPlayer>&) {
               if (same()) {
                 // The choice is cleared on success alone, so after a failure the player can try
                 // again with either account.
                 accountsToMigrate_ = EmptyList();
                 // Set ahead of the list, which takes a while and might fail.
                 isAnyAccountConnected_ = true;
                 RefreshConnectedAccounts();
               }
               result->Dispatch(AmountOf(bonus));
             })
      ->Fail([result](const Failure& why) { result->ReportFail(why); });
  return result;
}

// ---- Signing out

Ref<Promise<List<Ref<ISocialAccountDetail>>>> SocialSignInModel::SignOut(AccountType type) {
  using Accounts = List<Ref<ISocialAccountDetail>>;
  if (type == AccountType::Unknown) return Refused<Accounts>("Cannot sign out of the UNKNOWN account type");
  if (!service_) return TooEarly<Accounts>();
  const auto answer = service_->SignOut(type);
  // The model listens to the same promise that the caller gets. A fulfilled one carries the
  // accounts that remain, so no new list is asked for here.
  answer->Then(this, &SocialSignInModel::TakeAccounts)->Fail(this, &SocialSignInModel::OnSignOutFailed);
  return answer;
}

Ref<Promise<>> SocialSignInModel::SignOutOnDevice(AccountType type) {
  if (type == AccountType::Unknown) return Refused<>("Cannot sign out of the UNKNOWN account type");
  if (!service_) return TooEarly<>();
  const auto answer = service_->SignOutOnDevice(type);
  answer
      ->Then(this,
             [this] {
               Log::Info(this, "Sign Out completed successfully");
               // This answer carries no accounts, unlike that of SignOut, so they are listed
               // again.
               RefreshConnectedAccounts();
             })
      ->Fail(this, &SocialSignInModel::OnSignOutFailed);
  return answer;
}

// Writes the reason and changes nothing, as the caller learns of the failure from the promise it
// was given.
void SocialSignInModel::OnSignOutFailed(const Failure& why) {
  Log::Info(this, "Sign Out failed with error message {0}", why->what());
}

}  // namespace Veltro
