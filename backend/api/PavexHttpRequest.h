#pragma once

#include "backend/transport/UrlVariables.h"

namespace Veltro {

struct FeatureTotalWinChangedRequest;
struct JackpotsWinRequest;
struct PlaceBetRequest;
struct ProcessSpinRequest;
struct SettleBetRequest;

// What the game kit tells of a round: its signed payload as it is, but with the members of every object in
// one order, which the signature counts on. All attempts send the same text.
class PavexHttpRequest final : public HttpJsonRequest {
 public:
  explicit PavexHttpRequest(Ref<PlaceBetRequest> request);
  explicit PavexHttpRequest(Ref<SettleBetRequest> request);
  explicit PavexHttpRequest(Ref<ProcessSpinRequest> request);
  explicit PavexHttpRequest(Ref<JackpotsWinRequest> request);
  explicit PavexHttpRequest(Ref<FeatureTotalWinChangedRequest> request);

  std::string GetData() override;

 private:
  std::function<std::string()> encode_;
  Text data_;
};

}  // namespace Veltro
