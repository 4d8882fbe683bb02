/*
 * Connects a player's accounts elsewhere to the game account, with a device client for the native
 * sign-in, an API for the backend and an adapter, which are handed in and kept for the service's
 * life. A connect runs in steps: SignIn takes the network's configs, ConnectAccount takes the
 * native account, and the backend's answer goes to TakeConnected or TakeConflict. The steps wait
 * for answers in between, so the SamePlayer made at the start travels along with them. After a
 * conflict the details that were sent wait in conflicts_ for Migrate, which is given just a game
 * account id.
 */
#pragma once

#include <map>

#include "app/accounts/signin/SocialAccountAdapter.h"
#include "backend/routing/SamePlayer.h"
#include "bridges/signin/ISocialAccountClient.h"

namespace Veltro {

class ISocialNetworkApi;

// What was sent in connects that ended in a conflict, by either of its game accounts.
class NetworkDetailsCollection {
 public:
  // With accounts 21 and 22 in conflict, the same details answer to both ids, so a migrate to
  // either one finds them.
  void Update(std::int64_t gameAccountId, std::int64_t otherGameAccountId,
              const Ref<INetworkDetails>& details);
  Ref<INetworkDetails> Get(std::int64_t gameAccountId) const;
  void Remove(const Ref<INetworkDetails>& details);  // from both

 private:
  std::map<std::int64_t, Ref<INetworkDetails>> byAccount_;
};

class SocialAccountService final : public Tracked, public ISocialAccountService {
 public:
  SocialAccountService(Ref<ISocialAccountClient> client, Ref<ISocialNetworkApi> api,
                       Ref<ISocialAccountAdapter> adapter, Ref<IUserService> user);
  ~SocialAccountService() override;

  const Text& ApiToken() const { return apiToken_; }
  Veltro::LogLevel LogLevel() const { return client_->LogLevel(); }

  void SetApiToken(Text token) override { apiToken_ = std::move(token); }
  void ForgetPlayer() override;

  bool IsSupported(AccountType type) const override { return client_->IsAccountTypeSupported(type); }
  std::set<AccountType> UnconnectedSocialNetworks() const override;
  Ref<Promise<Accounts>> RefreshConnectedAccounts() override;
  const Accounts& ConnectedSocialAccounts() const override { return connectedSocialAccounts_; }
  Ref<Connection> Connect(AccountType type) override;
  bool IsSignedInOnDevice(AccountType type) const override;
  Ref<Connection> Migrate(std::int64_t gameAccountId) override;
  // Goes straight to the device's client and leaves connectedSocialAccounts_ as it is.
  Ref<Promise<>> SignOutOnDevice(AccountType type) override { return client_->SignOut(type); }
  Ref<Promise<Accounts>> Disconnect(AccountType type) override;

 private:
  // The steps of a connect. It ends where another player has come since its beginning.
  void SignIn(AccountType type, INetworkConfigs& configs, const SamePlayer& same,
              const Ref<Connection>& result);
  void ConnectAccount(INativeSocialAccount& account, const SamePlayer& same, const Ref<Connection>& result);
  void TakeConnected(const Ref<ISocialAccountDetail>& account);
  void TakeConflict(IConnectResponse& response, const Ref<INetworkDetails>& details,
                    const Ref<Connection>& result);

  void ListAccounts(const Ref<Promise<Accounts>>& result);
  void TakeList(INetworkList& list, const Ref<Promise<Accounts>>& result);

  // Writes why a step has failed, and fails the whole with the same.
  Listener<Failure> Failing(const Ref<BasePromise>& result, std::string line);
  template <class... Arguments>
  void Tell(Veltro::LogLevel level, std::string_view message, const Arguments&... arguments) const;
  void PassOn(Veltro::LogLevel level, const LogSource& source, std::string_view message,
              std::span<const std::string> arguments) const;

  const Ref<ISocialAccountClient> client_;
  const Ref<ISocialNetworkApi> api_;
  const Ref<ISocialAccountAdapter> adapter_;
  const Ref<IUserService> user_;
  NetworkDetailsCollection conflicts_;
  Text apiToken_;
  // An empty list rather than null, as ConnectedSocialAccounts hands it out without a check.
  Accounts connectedSocialAccounts_ = EmptyList();
  // A list that was asked for before a connect can arrive after it and must not take the new
  // account away. A count that has moved on in between shows such a list to be stale.
  std::int32_t changes_ = 0;  // that the player has made to them
};

namespace SocialAccount {

struct SocialAccountServiceFactory {
  // Asks for no adapter, though the service's constructor needs one, so Create has to supply it.
  static Ref<ISocialAccountService> Create(Ref<ISocialAccountClient> client, Ref<ISocialNetworkApi> api,
                                           Ref<IUserService> user);
};

}  // namespace SocialAccount

}  // namespace Veltro
