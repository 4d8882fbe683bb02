/*
 * Declares the loyalty client, an interface with one call and its implementation over a request
 * executor. The ServiceAddress base supplies the host, which must be set before the call.
 */
#pragma once

#include "backend/transport/RequestExecutor.h"
#include "backend/transport/ServiceAddress.h"
#include "contracts/player/LoyaltyTable.h"

namespace Veltro {

// The client of the loyalty service.
class ILoyaltyApi : public ServiceAddress {
 public:
  template <class T>
  using Promise = Oxbel::Types::Promises::Promise<T>;

  virtual ~ILoyaltyApi() = default;
  // Without a host or a token the promise returned is a refusal and no request is made.
  virtual Ref<Promise<Ref<ILoyaltyResponse>>> Loyalty(const Text& apiToken) = 0;
};

class LoyaltyApi final : public ILoyaltyApi {
 public:
  explicit LoyaltyApi(Ref<Networking::RequestExecutor> requestExecutor)
      : requestExecutor_(std::move(requestExecutor)) {}

  Ref<Promise<Ref<ILoyaltyResponse>>> Loyalty(const Text& apiToken) override;

 private:
  const Ref<Networking::RequestExecutor> requestExecutor_;
};

}  // namespace Veltro
