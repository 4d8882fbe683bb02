/*
 * Keeps the age rules, the retries and a timed block. The service feeds it: configurations set the
 * limits, account statuses start or lift a block, and a change of player clears it. One timer,
 * blockEnd_, calls Reset when a block runs out.
 */
#include "platform/device/consent/AgeVerifier.h"

#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/Log.h"
#include "core/threads/IDeferredCall.h"
#include "core/utilities/Given.h"
#include "core/utilities/Time.h"

namespace Veltro {

AgeVerifier::AgeVerifier(Ref<ITime> time, Ref<IDeferredCallFactory> deferredCalls)
    : time_(time ? std::move(time) : MakeRef<Time>()),
      deferredCalls_(Given(std::move(deferredCalls), "deferredCallFactory")) {}

// The timer calls back into this object, so it must not outlive it.
AgeVerifier::~AgeVerifier() { StopTimer(blockEnd_); }

TimeSpan AgeVerifier::BlockedExpiration() const {
  return IsUserBlocked() ? BlockExpiry - time_->Now() : TimeSpan();
}

void AgeVerifier::Reset() {
  // Read before the retries are refilled, so that the event is raised only when a block really
  // ended.
  const bool wasBlocked = IsUserBlocked();
  StopTimer(blockEnd_);
  IsAgeValidated = false;
  ResetRetries();
  if (wasBlocked) BlockedExpired.Raise();
}

void AgeVerifier::Configure(const Ref<IAgeValidation>& validation) {
  if (!validation) return;
  ShouldValidateAge = validation->PerformAgeValidation;
  AgeLimit = validation->MinimumAge;
  maxRetries_ = validation->AllowedRetries;
  // New limits don't refill the retries of a blocked user.
  if (!IsUserBlocked()) ResetRetries();
}

void AgeVerifier::SetAccountStatus(const Ref<IAccountStatus>& status) {
  if (!status) return;
  Reason = status->Reason;
  DisplayText = status->DisplayText;
  if (!status->Blocked) {
    if (IsUserBlocked()) Reset();
    return;
  }
  // Otherwise the timer of an earlier block could end this one too soon.
  StopTimer(blockEnd_);
  retriesRemaining_ = 0;
  const bool hasEnd = status->UnblockBy != DateTime();  // else it lasts until the next status or player
  BlockExpiry = hasEnd ? status->UnblockBy : DateTime::FromTicks(INT64_MAX);
  const TimeSpan left = BlockedExpiration();
  // An end already past leaves nothing to wait for. With ten minutes left, the timer below runs
  // for ten minutes.
  if (left <= TimeSpan()) return Reset();
  blockEnd_ = deferredCalls_->Execute(left, Listener<>(this, &AgeVerifier::Reset));
}

AgeVerifierService::AgeVerifierService(Ref<ITime> time, Ref<IDeferredCallFactory> deferredCalls,
                                       const Ref<IDataRouterService>& router, const Ref<IUserService>& user)
    : AgeVerifier(std::move(time), std::move(deferredCalls)) {
  router->Subscribe<IConfiguration>(this, [this](const Ref<IConfiguration>& configuration) {
    Log::Debug(this, "OnConfiguration");
    Configure(configuration->AgeValidation);
  });
  router->Subscribe<IAccountStatus>(this, &AgeVerifierService::SetAccountStatus);
  // Without a user service, a change of player resets nothing.
  if (user) user->UserChanged.Add(this, [this](const Ref<IPlayer>&) { Reset(); });
}

}  // namespace Veltro
