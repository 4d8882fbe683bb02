/*
 * Turns each operation on connected accounts into one REST request and a promise of its parsed
 * answer. The public methods first check their parameters and return early, without a request,
 * when one is missing. The rest goes through Begin, which sets the address, the HTTP method and
 * the token, so that a method adds just its own query parameters and body before it executes the
 * request.
 */
#include "app/accounts/signin/SocialNetworkApi.h"

namespace Veltro {

// Record is the type that the answer is parsed into. The token is added first and so heads the
// query, as in "?api_token=T&network=google". The template can be defined here because it is
// private and used in this file alone.
template <class Record>
Ref<RestRequest<Record, const Record, Rest::ErrorModel>> SocialNetworkApi::Begin(const char* method,
                                                                                 std::string_view path,
                                                                                 const Text& apiToken) const {
  // The second argument is the service's own base path. With OverrideBasePath set to "/api/" it
  // doesn't appear in the address.
  return requestFactory_
      ->Create<Record, const Record, Rest::ErrorModel>(UrlOf(path, "/Kelvane/Social_network/1.0.0"))
      ->WithHttpMethod(method)
      ->WithQueryParam("api_token", apiToken);
}

Ref<Promise<Ref<INetworkConfigs>>> SocialNetworkApi::Config(const Text& apiToken, const Text& network) {
  if (!apiToken) return Rest::WithoutParameter<Ref<INetworkConfigs>>("apiToken", "Config");
  if (!network) return Rest::WithoutParameter<Ref<INetworkConfigs>>("network", "Config");
  return Begin<NetworkConfigs>("GET", "/social_networks/configs", apiToken)
      ->WithQueryParam("network", network)
      ->Execute();
}

Ref<Promise<Ref<IConnectResponse>>> SocialNetworkApi::Connect(const Ref<INetworkDetails>& body,
                                                              const Text& apiToken, const Text& network) {
  // The body is dereferenced for its text below, so a null one has to be turned away here.
  if (!body) return Rest::WithoutParameter<Ref<IConnectResponse>>("body", "Connect");
  if (!apiToken) return Rest::WithoutParameter<Ref<IConnectResponse>>("apiToken", "Connect");
  if (!network) return Rest::WithoutParameter<Ref<IConnectResponse>>("network", "Connect");
  // When the answer is lost on the way the request is sent again, so the same body can reach the
  // backend twice for one call.
  return Begin<ConnectResponse>("POST", "/social_networks/connect", apiToken)
      ->WithQueryParam("network", network)
      ->WithBody(body->ToString())
      ->Execute();
}

Ref<Promise<Ref<INetworkList>>> SocialNetworkApi::ConnectedAccounts(const Text& apiToken) {
  if (!apiToken) return Rest::WithoutParameter<Ref<INetworkList>>("apiToken", "ConnectedAccounts");
  // Takes no network, as one answer lists the accounts of them all.
  return Begin<NetworkList>("GET", "/social_networks/list", apiToken)->Execute();
}

Ref<Promise<Ref<INetworkList>>> SocialNetworkApi::Logout(const Text& apiToken, const Text& network) {
  if (!apiToken) return Rest::WithoutParameter<Ref<INetworkList>>("apiToken", "Logout");
  if (!network) return Rest::WithoutParameter<Ref<INetworkList>>("network", "Logout");
  // Answers with the same record as ConnectedAccounts. An answer of "{}" leaves the player with no
  // connected accounts.
  return Begin<NetworkList>("POST", "/social_networks/logout", apiToken)
      ->WithQueryParam("network", network)
      ->Execute();
}

Ref<Promise<Ref<IMigrationResponse>>> SocialNetworkApi::Migrate(const Ref<INetworkDetails>& body,
                                                                const Text& apiToken, const Text& network,
                                                                std::int64_t gameAccountId) {
  if (!body) return Rest::WithoutParameter<Ref<IMigrationResponse>>("body", "Migrate");
  if (!apiToken) return Rest::WithoutParameter<Ref<IMigrationResponse>>("apiToken", "Migrate");
  if (!network) return Rest::WithoutParameter<Ref<IMigrationResponse>>("network", "Migrate");
  // The body holds the details of the connect that ended in a conflict, and game_account_id says
  // which of the two game accounts is kept, as in "network=facebook&game_account_id=21".
  return Begin<MigrationResponse>("POST", "/social_networks/migrate", apiToken)
      ->WithQueryParam("network", network)
      ->WithQueryParam("game_account_id", gameAccountId)
      ->WithBody(body->ToString())
      ->Execute();
}

}  // namespace Veltro
