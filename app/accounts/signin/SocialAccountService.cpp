/*
 * Connects, migrates, lists and disconnects the social accounts of a player, between the native
 * client on the device and the backend. Connecting fetches the configs, signs in on the device and
 * then tells the backend, which either accepts or names two conflicting game accounts. The details
 * of a conflict are kept so that a later migration can send them again. Requests may outlive a
 * change of player, so answers are checked against the player, the token or a counter of changes
 * before they touch the shared list. Disconnecting signs out on the device first and on the
 * backend after that.
 */
#include "app/accounts/signin/SocialAccountService.h"

#include <algorithm>

#include "app/accounts/signin/SocialNetworkApi.h"
#include "bridges/signin/SocialAccountError.h"
#include "core/promises/PromiseOf.h"

namespace Veltro {
namespace {

// Finds out why the backend refused. Failures of another kind, or without content, are Unknown.
SocialAccountErrorType ErrorTypeOf(const Failure& failure) {
  using enum SocialAccountErrorType;
  const auto refusal = dynamic_pointer_cast<const Rest::ApiExceptionOf<Rest::ErrorModel>>(failure);
  if (!refusal || !refusal->ErrorContent) return Unknown;
  const auto type = static_cast<SocialAccountErrorType>(refusal->ErrorContent->Code);
  // The cast accepts any number, so the code counts only if it is one of these three; others must
  // not leave here as enum values nobody handles.
  const bool isKnown =
      type == IncorrectAccountUsed || type == AlreadyDisconnected || type == UserDoesNotHaveNetwork;
  return isKnown ? type : Unknown;
}

void FailForAnother(const Ref<BasePromise>& result) {
  result->ReportFail(MakeFailure<Exception>("The account was meant for another player"));
}

}  // namespace

// Keeps the message and the original failure, and adds the type so that callers needn't look into
// the backend's answer.
SocialAccountException::SocialAccountException(const Failure& inner)
    : Exception(inner->what(), inner), ErrorType(ErrorTypeOf(inner)) {}

// Both ids lead to the same details, because the player may pick either account. After a conflict
// between 7 and 9, Get(7) and Get(9) return the same object.
void NetworkDetailsCollection::Update(std::int64_t gameAccountId, std::int64_t otherGameAccountId,
                                      const Ref<INetworkDetails>& details) {
  byAccount_[gameAccountId] = byAccount_[otherGameAccountId] = details;
}

Ref<INetworkDetails> NetworkDetailsCollection::Get(std::int64_t gameAccountId) const {
  const auto found = byAccount_.find(gameAccountId);
  return found == byAccount_.end() ? nullptr : found->second;
}

// Compares the objects and not their contents, so it takes out both ids of one conflict together.
// Removing the details of 7 and 9 leaves neither behind.
void NetworkDetailsCollection::Remove(const Ref<INetworkDetails>& details) {
  std::erase_if(byAccount_, [&](const auto& entry) { return entry.second == details; });
}

SocialAccountService::SocialAccountService(Ref<ISocialAccountClient> client, Ref<ISocialNetworkApi> api,
                                           Ref<ISocialAccountAdapter> adapter, Ref<IUserService> user)
    : client_(std::move(client)), api_(std::move(api)), adapter_(std::move(adapter)), user_(std::move(user)) {
  client_->Loggers.Add(this, &SocialAccountService::PassOn);
}

// Must name the same object and method as the constructor did; the client may live on and would
// otherwise log through a service that is gone.
SocialAccountService::~SocialAccountService() {
  client_->Loggers.Remove(this, &SocialAccountService::PassOn);
}

// Turns the arguments into text and takes the same path as the client's messages. The level is
// checked in PassOn, so the conversion happens even for lines that are then dropped.
template <class... Arguments>
void SocialAccountService::Tell(Veltro::LogLevel level, std::string_view message,
                                const Arguments&... arguments) const {
  PassOn(level, this, message, std::array<std::string, sizeof...(Arguments)>{ToText(arguments)...});
}

void SocialAccountService::PassOn(Veltro::LogLevel level, const LogSource& source, std::string_view message,
                                  std::span<const std::string> arguments) const {
  // The one place where the level is applied, both for this service's lines and for those of the
  // client.
  if (level >= LogLevel()) Log::LogWithLevel(level, source, FormatWith(message, arguments));
}

// Makes the usual end of a failed step: log the line with its reason, then fail the promise that
// the caller holds. The listener keeps a reference to the result, so it can still be failed after
// the calling method has returned.
Listener<Failure> SocialAccountService::Failing(const Ref<BasePromise>& result, std::string line) {
  return {this, [this, result, line = std::move(line)](const Failure& why) {
            Tell(LogLevel::Warn, "{0} {1}", line, why);
            result->ReportFail(why);
          }};
}

// Drops what belongs to the player who leaves. Without this the next one could migrate with the
// former player's details.
void SocialAccountService::ForgetPlayer() {
  conflicts_ = {};
  // An empty list and not null, because the readers of this field dereference it without a check.
  connectedSocialAccounts_ = EmptyList();
}

// Starts with all three networks and takes away those unsupported here and those connected. If
// Apple is unsupported and Google connected, Facebook remains.
std::set<AccountType> SocialAccountService::UnconnectedSocialNetworks() const {
  std::set networks{AccountType::Apple, AccountType::Google, AccountType::Facebook};
  std::erase_if(networks, [this](AccountType type) { return !IsSupported(type); });
  for (const auto& account : *connectedSocialAccounts_) networks.erase(account->AccountType);
  return networks;
}

bool SocialAccountService::IsSignedInOnDevice(AccountType type) const {
  // For Facebook the device's own session counts. The other networks are judged by the list of
  // connected accounts.
  if (type == AccountType::Facebook) return client_->IsSignedIn(type);
  return std::ranges::any_of(*connectedSocialAccounts_,
                             [type](const auto& account) { return account->AccountType == type; });
}

// ---- Connecting

Ref<ISocialAccountService::Connection> SocialAccountService::Connect(AccountType type) {
  Tell(LogLevel::Debug, "Retrieving social network configs for {0}", type);
  // Stands for the whole chain: the configs, the native sign-in and the connect call settle this
  // one promise, whichever of them ends it.
  const auto result = MakeRef<Connection>();
  // A type without a network name throws here, before the caller has a promise. The player is
  // noted in the same statement, ahead of the wait, so that later steps can notice a change.
  api_->Config(apiToken_, adapter_->GetNetworkType(type))
      ->Then(this,
             [this, type, result, same = SamePlayer(user_)](const Ref<INetworkConfigs>& configs) {
               Tell(LogLevel::Info, "Social network configs retrieved for {0}", type);
               Tell(LogLevel::Debug, "{0}", configs->ToJson());
               SignIn(type, *configs, same, result);
             })
      ->Fail(Failing(result, Format("Retrieve social network configs failed for {0}", type)));
  return result;
}

void SocialAccountService::SignIn(AccountType type, INetworkConfigs& configs, const SamePlayer& same,
                                  const Ref<Connection>& result) {
  Tell(LogLevel::Debug, "Initiating native sign-in flow for {0}", type);
  PromiseOf([&] {
    // The client gets the configs just fetched before it signs in.
    client_->Init(type, adapter_->GetSocialAccountConfigs(configs));
    return client_->SignIn(type);
  })
      ->Then(this,
             [this, type, result, same](const Ref<INativeSocialAccount>& account) {
               // Without this the code below would dereference null. The answer becomes an
               // internal error, so the caller's promise doesn't stay open.
               if (!account) {
                 return result->ReportFail(MakeFailure<SocialAccountError>(
                     Format("{0} has told neither an account nor an error", type), 0,
                     NativeErrorType::InternalError, ""));
               }
               Tell(LogLevel::Info, "Native sign-in succeeded for {0}", type);
               ConnectAccount(*account, same, result);
             })
      ->Fail(Failing(result, Format("Native sign-in for {0} failed", type)));
}

void SocialAccountService::ConnectAccount(INativeSocialAccount& account, const SamePlayer& same,
                                          const Ref<Connection>& result) {
  // The player may have changed while the sign-in was open on the device. apiToken_ would then be
  // the new player's, and the account would be connected to the wrong one.
  if (!same()) return FailForAnother(result);
  Tell(LogLevel::Debug, "Begin connect api call");
  // Made before the request, since account is just a reference and the listener needs both objects
  // later. The details may be kept for a conflict, and own goes into the list.
  const Ref<INetworkDetails> details = adapter_->RequestNetworkDetails(account);
  const Ref<ISocialAccountDetail> own = adapter_->GetSocialAccountDetail(account);
  PromiseOf([&] { return api_->Connect(details, apiToken_, adapter_->GetNetworkType(account.Type)); })
      ->Then(this,
             [this, details, own, same, result](const Ref<IConnectResponse>& response) {
               Tell(LogLevel::Info, "Connect api call succeeded");
               // No other account means that the backend has connected this one.
               if (!response->OtherAccountInfo) {
                 // Only the list depends on the player still being the same. The connection itself
                 // has happened, so the result is dispatched either way.
                 if (same()) TakeConnected(own);
                 result->Dispatch(response->Bonus, response->User);
               } else if (!same()) {
                 // A conflict is of use only to the player who caused it, so its details are not
                 // kept for another.
                 FailForAnother(result);
               } else {
                 TakeConflict(*response, details, result);
               }
             })
      ->Fail(Failing(result, "Connect api call failed"));
}

// Also if the list that names it can't be read afterwards.
void SocialAccountService::TakeConnected(const Ref<ISocialAccountDetail>& account) {
  // Marks lists that are still under way as outdated, since they may have been put together
  // without this account.
  ++changes_;
  // Works on a copy and then replaces the list. Lists that were handed out earlier keep their
  // contents.
  auto accounts = *connectedSocialAccounts_;
  accounts.push_back(account);
  connectedSocialAccounts_ = MakeList(std::move(accounts));
}

// Expects OtherAccountInfo to be there, which the caller has checked. CurrentAccountInfo is
// checked here, because a conflict needs both ids.
void SocialAccountService::TakeConflict(IConnectResponse& response, const Ref<INetworkDetails>& details,
                                        const Ref<Connection>& result) {
  if (!response.CurrentAccountInfo) {
    return result->ReportFail(MakeFailure<Exception>("The conflict names one account only"));
  }
  const std::int64_t current = response.CurrentAccountInfo->GameAccountId;
  const std::int64_t other = response.OtherAccountInfo->GameAccountId;
  Tell(LogLevel::Info, "Conflicted accounts detected: {0} and {1}", current, other);
  // Comes before the failure is reported: a listener may call Migrate right away, and that needs
  // the details.
  conflicts_.Update(current, other, details);
  // A conflict reaches the caller as a failure that carries both accounts, so it must be told
  // apart by the exception's type.
  result->ReportFail(MakeFailure<ConflictedAccountsException>(response.CurrentAccountInfo,
                                                              response.OtherAccountInfo, response.User));
}

// Works for the ids of an earlier conflict, since the details are not asked for again. Either of
// the two ids will do.
Ref<ISocialAccountService::Connection> SocialAccountService::Migrate(std::int64_t gameAccountId) {
  Tell(LogLevel::Debug, "Begin migrate api call");
  const Ref<INetworkDetails> details = conflicts_.Get(gameAccountId);
  // Fails the returned promise and sends no request if the id is unknown, for example after
  // ForgetPlayer.
  if (!details) {
    const std::string message = Format(
        "Attempted to migrate a user id which is not cached via a previous conflict: {0}", gameAccountId);
    Tell(LogLevel::Warn, message);
    return PromiseFactory::CreateFailedPromise<Ref<SocialAccounts::IBonus>, Ref<IPlayer>>(message);
  }
  const auto result = MakeRef<Connection>();
  api_->Migrate(details, apiToken_, adapter_->GetNetworkType(*details), gameAccountId)
      ->Then(this,
             [this, details, result](const Ref<IMigrationResponse>& response) {
               Tell(LogLevel::Info, "Migrate api call succeeded");
               // Only after success, and for both ids of the conflict. After a failed call the
               // details are still there, so the player can try again.
               conflicts_.Remove(details);
               result->Dispatch(response->Bonus, response->User);
             })
      ->Fail(Failing(result, "Migrate api call failed"));
  return result;
}

// ---- What is connected

Ref<Promise<ISocialAccountService::Accounts>> SocialAccountService::RefreshConnectedAccounts() {
  Tell(LogLevel::Debug, "Refreshing list of accounts");
  const auto result = MakeRef<Promise<Accounts>>();
  // Attached once to the promise that is returned, before the request starts. A refresh that has
  // to ask several times therefore logs at most one failure here.
  result->Fail(
      this, [this](const Failure& why) { Tell(LogLevel::Warn, "Refresh list of accounts failed {0}", why); });
  ListAccounts(result);
  return result;
}

// An answer that was asked for with another token may tell of another player, and one from before a network
// came or went lacks that. So they are asked for again.
void SocialAccountService::ListAccounts(const Ref<Promise<Accounts>>& result) {
  // Remembers the token and the counter as they are at the request. If changes_ was 3 and
  // TakeConnected makes it 4 before the answer, the answer is outdated.
  const auto isOutdated = [this, apiToken = apiToken_, changes = changes_] {
    return apiToken != apiToken_ || changes != changes_;
  };
  api_->ConnectedAccounts(apiToken_)
      ->Then(this,
             [this, isOutdated, result](const Ref<INetworkList>& list) {
               // Asks again with the current token and passes the same result on, so the caller
               // waits for one answer however often the list is fetched.
               if (isOutdated()) return ListAccounts(result);
               Tell(LogLevel::Info, "List of accounts refreshed");
               TakeList(*list, result);
             })
      ->Fail(this, [this, isOutdated, result](const Failure& why) {
        // An outdated failure says nothing about the current player, so it leads to another
        // request and not to a failed result.
        if (isOutdated()) return ListAccounts(result);
        result->ReportFail(why);
      });
}

// Replaces the whole list with the backend's, for a refresh as well as after a disconnect. If the
// answer has no Networks, the list becomes empty.
void SocialAccountService::TakeList(INetworkList& list, const Ref<Promise<Accounts>>& result) {
  Tell(LogLevel::Info, "Refreshing list of connected social accounts");
  std::vector<Ref<ISocialAccountDetail>> accounts;
  if (list.Networks) {
    for (const auto& network : *list.Networks) accounts.push_back(adapter_->GetSocialAccountDetail(*network));
  }
  connectedSocialAccounts_ = MakeList(std::move(accounts));
  result->Dispatch(connectedSocialAccounts_);
}

Ref<Promise<ISocialAccountService::Accounts>> SocialAccountService::Disconnect(AccountType type) {
  const auto result = MakeRef<Promise<Accounts>>();
  // Runs only after the device has signed out; if that fails, the backend isn't asked and the
  // account stays connected there.
  const auto logout = [this, type, result] {
    Tell(LogLevel::Info, "Success native sign out for: {0}", type);
    const Text network = adapter_->GetNetworkType(type);
    api_->Logout(apiToken_, network)
        ->Then(this,
               [this, network, result, apiToken = apiToken_](const Ref<INetworkList>& list) {
                 Tell(LogLevel::Info, "Successful API logout call for {0} network", network);
                 // With another token the answer describes the former player's accounts, so the
                 // list is fetched for the current one.
                 if (apiToken != apiToken_) return ListAccounts(result);
                 // Raised before the new list is taken, so that a refresh asked for earlier can't
                 // bring the disconnected network back.
                 ++changes_;
                 TakeList(*list, result);
               })
        ->Fail(this, [this, result](const Failure& why) {
          Tell(LogLevel::Warn, "API logout call failed with exception {0}", why);
          // Wrapped so that the caller can read from ErrorType why the backend refused, such as an
          // account that was already disconnected.
          result->ReportFail(MakeFailure<SocialAccountException>(why));
        });
  };
  // A failed sign-out on the device is passed on as it is, without the wrapping that the backend's
  // failures get.
  SignOutOnDevice(type)->Then(this, logout)->Fail([result](const Failure& why) { result->ReportFail(why); });
  return result;
}

// Supplies the adapter itself, so whoever creates the service passes in just the client, the API
// and the user service.
Ref<ISocialAccountService> SocialAccount::SocialAccountServiceFactory::Create(
    Ref<ISocialAccountClient> client, Ref<ISocialNetworkApi> api, Ref<IUserService> user) {
  return MakeRef<SocialAccountService>(std::move(client), std::move(api), MakeRef<SocialAccountAdapter>(),
                                       std::move(user));
}

}  // namespace Veltro
