/*
 * Gives a request its defaults: strategies of its own for retry and back-off, and a tracking
 * object from a process-wide hook.
 */
#include "backend/transport/HttpRequest.h"

#include "base/ProcessState.h"

namespace Veltro {
namespace {

const ProcessState freshHttpRequest([] {
  HttpRequest::CreateTrackingObject = nullptr;
  HttpRequest::GlobalTimeoutSeconds = 0;
});

}  // namespace

HttpRequest::AttachCustomTrackingObject HttpRequest::CreateTrackingObject;
std::int32_t HttpRequest::GlobalTimeoutSeconds = 0;

HttpRequest::HttpRequest()
    : RetryStrategy(MakeRef<MaxRetriesStrategy>(5)),
      BackOffEscalationStrategy(MakeRef<ExponentialEscalationStrategy>(1, 3)) {}

std::shared_ptr<void> HttpRequest::CreateCustomTrackingObject() {
  // An empty std::function would throw when called, so without a hook the result is null.
  return CreateTrackingObject ? CreateTrackingObject() : nullptr;
}

}  // namespace Veltro
