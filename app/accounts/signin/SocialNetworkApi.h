/*
 * Declares the backend's side of connecting accounts as an interface, on which
 * SocialAccountService depends, and its REST implementation. Connecting uses the calls in order:
 * Config gives what the device needs to sign in, Connect sends who signed in, and Migrate settles
 * a conflict with the same kind of details. The caller passes the token to each call, as the
 * client keeps none.
 */
#pragma once

#include "app/rest/ServiceClients.h"
#include "contracts/accounts/SocialNetworks.h"
#include "contracts/registry/Errors.h"

namespace Veltro {

// The client of the service that ties accounts elsewhere to game accounts. A network is "google", "apple" or
// "facebook". What the service refuses fails with an ApiException<Rest::ErrorModel>.
class ISocialNetworkApi {
 public:
  virtual ~ISocialNetworkApi() = default;

  // The answer has a part for the network asked about, such as Google's client_id, which the
  // device's client needs before it can sign in.
  virtual Ref<Promise<Ref<INetworkConfigs>>> Config(const Text& apiToken, const Text& network) = 0;
  // A conflict is no failure here: the promise is fulfilled, and the answer's connection_status
  // reads "conflict" instead of "added".
  virtual Ref<Promise<Ref<IConnectResponse>>> Connect(const Ref<INetworkDetails>& body, const Text& apiToken,
                                                      const Text& network) = 0;
  virtual Ref<Promise<Ref<INetworkList>>> ConnectedAccounts(const Text& apiToken) = 0;
  virtual Ref<Promise<Ref<INetworkList>>> Logout(const Text& apiToken, const Text& network) = 0;
  // Takes the details again, so whoever calls Connect has to keep them until a conflict is
  // settled.
  virtual Ref<Promise<Ref<IMigrationResponse>>> Migrate(const Ref<INetworkDetails>& body,
                                                        const Text& apiToken, const Text& network,
                                                        std::int64_t gameAccountId) = 0;
};

// Host and OverrideBasePath are set from outside after construction, and that has to happen before
// the first call.
class SocialNetworkApi final : public RestClient, public ISocialNetworkApi {
 public:
  using RestClient::RestClient;

  Ref<Promise<Ref<INetworkConfigs>>> Config(const Text& apiToken, const Text& network) override;
  Ref<Promise<Ref<IConnectResponse>>> Connect(const Ref<INetworkDetails>& body, const Text& apiToken,
                                              const Text& network) override;
  Ref<Promise<Ref<INetworkList>>> ConnectedAccounts(const Text& apiToken) override;
  Ref<Promise<Ref<INetworkList>>> Logout(const Text& apiToken, const Text& network) override;
  Ref<Promise<Ref<IMigrationResponse>>> Migrate(const Ref<INetworkDetails>& body, const Text& apiToken,
                                                const Text& network, std::int64_t gameAccountId) override;

 private:
  // Defined in the .cpp file, so it can be instantiated there alone.
  template <class Record>
  Ref<RestRequest<Record, const Record, Rest::ErrorModel>> Begin(const char* method, std::string_view path,
                                                                 const Text& apiToken) const;
};

}  // namespace Veltro
