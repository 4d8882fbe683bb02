#pragma once

#include "contracts/configuration/Account.h"
#include "platform/device/consent/IAgeVerifier.h"

namespace Veltro {

class IDataRouterService;
class IDeferredCall;
class IDeferredCallFactory;
class ITime;
class IUserService;
struct AgeValidation;
using IAgeValidation = const AgeValidation;

class AgeVerifier : public Tracked, public IAgeVerifier {
 public:
  bool ShouldValidateAge = false;
  std::int32_t AgeLimit = 0;
  bool IsAgeValidated = false;
  DateTime BlockExpiry;
  BlockReason Reason = BlockReason::Unknown;
  Text DisplayText;  // for a blocked player

  // Without a clock it makes one of its own.
  AgeVerifier(Ref<ITime> time, Ref<IDeferredCallFactory> deferredCalls);
  ~AgeVerifier() override;

  std::int32_t MaxRetries() const override { return maxRetries_; }
  std::int32_t RetriesRemaining() const override { return retriesRemaining_; }
  bool IsUserBlocked() const override { return retriesRemaining_ == 0; }
  TimeSpan BlockedExpiration() const override;
  void Reset() override;
  void ResetRetries() { retriesRemaining_ = maxRetries_ + 1; }

  // Without a record nothing changes.
  void Configure(const Ref<IAgeValidation>& validation);
  void SetAccountStatus(const Ref<IAccountStatus>& status);

 private:
  const Ref<ITime> time_;
  const Ref<IDeferredCallFactory> deferredCalls_;
  std::int32_t maxRetries_ = 0;
  std::int32_t retriesRemaining_ = 1;
  Ref<IDeferredCall> blockEnd_;
};

// The same with what the backend says. With a user service, each player begins anew.
class AgeVerifierService final : public AgeVerifier {
 public:
  AgeVerifierService(Ref<ITime> time, Ref<IDeferredCallFactory> deferredCalls,
                     const Ref<IDataRouterService>& router, const Ref<IUserService>& user = {});
};

}  // namespace Veltro
