/*
 * Declares the bonuses client as an interface and its implementation over a request executor. The
 * host comes from the ServiceAddress base and has to be set before the first call. What a call
 * lacks is reported through the promise it returns.
 */
#pragma once

#include "backend/transport/RequestExecutor.h"
#include "backend/transport/ServiceAddress.h"
#include "contracts/bonuses/BonusesService.h"

namespace Veltro {

// The client of the bonuses service.
class IBonusesApi : public ServiceAddress {
 public:
  // Lets the signatures below, and users of the interface, name the promise type briefly.
  template <class T>
  using Promise = Oxbel::Types::Promises::Promise<T>;

  virtual ~IBonusesApi() = default;
  virtual Ref<Promise<Ref<IBonusesCollectResponse>>> BonusCollect(
      const Ref<const BonusCollectRequestDataParams>& body, const Text& apiToken,
      const List<std::string>& bonusType) = 0;
  virtual Ref<Promise<Ref<IBonusesStatusResponse>>> BonusStatus(const Text& apiToken) = 0;
};

class BonusesApi final : public IBonusesApi {
 public:
  explicit BonusesApi(Ref<Networking::RequestExecutor> requestExecutor)
      : requestExecutor_(std::move(requestExecutor)) {}

  Ref<Promise<Ref<IBonusesCollectResponse>>> BonusCollect(
      const Ref<const BonusCollectRequestDataParams>& body, const Text& apiToken,
      const List<std::string>& bonusType) override;
  Ref<Promise<Ref<IBonusesStatusResponse>>> BonusStatus(const Text& apiToken) override;

 private:
  // Shared by both calls and fixed for the life of the client.
  const Ref<Networking::RequestExecutor> requestExecutor_;
};

}  // namespace Veltro
