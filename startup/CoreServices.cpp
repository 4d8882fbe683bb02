/*
 * Puts time, the scheduler and the factory of deferred calls into a context, each by a row that
 * pairs its place in ServiceOrder with the function that registers it.
 */
#include "base/Rows.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "core/utilities/Time.h"
#include "platform/context/VeltroContext.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<VeltroContext> time(ServiceOrder::Time, [](VeltroContext& context) {
  context.Register<ITime>(ServiceType::Internal, MakeRef<Time>());
});

// The one shared Scheduler is registered, not a new object.
const Row<VeltroContext> scheduler(ServiceOrder::Scheduler, [](VeltroContext& context) {
  context.Register(ServiceType::Infrastructure, Scheduler::Instance());
});

const Row<VeltroContext> deferredCalls(ServiceOrder::DeferredCalls, [](VeltroContext& context) {
  context.Register<IDeferredCallFactory>(ServiceType::Infrastructure, MakeRef<DeferredCallFactory>());
});

}  // namespace
}  // namespace Veltro
