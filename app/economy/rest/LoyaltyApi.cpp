/*
 * Requests the loyalty table with a single GET, once it has made sure that there are a host and a
 * token.
 */
#include "app/economy/rest/LoyaltyApi.h"

namespace Veltro {

Ref<ILoyaltyApi::Promise<Ref<ILoyaltyResponse>>> LoyaltyApi::Loyalty(const Text& apiToken) {
  const auto without = [](std::string_view what) {
    return Networking::Without<Ref<ILoyaltyResponse>>(what, "Loyalty");
  };
  // The host is checked first, so a call that lacks both reports the host.
  if (!Host) return without("host");
  if (!apiToken) return without("required parameter 'apiToken'");
  return requestExecutor_->Execute<ILoyaltyResponse, LoyaltyResponse>(
      Networking::RequestBuilder()
          .WithHost(UrlOf("/loyalty", "/Kelvane/modernisation_loyalty/1.2.0"))
          .WithHttpMethod(Networking::HttpMethod::Get)
          .WithQueryParam("api_token", apiToken)
          .Build());
}

}  // namespace Veltro
