#include "base/Rows.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "core/utilities/Time.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

const Row<VeltroContext> time(4, [](VeltroContext& context) {
  context.Register<ITime>(ServiceType::Internal, MakeRef<Time>());
});

const Row<VeltroContext> scheduler(7, [](VeltroContext& context) {
  context.Register(ServiceType::Infrastructure, Scheduler::Instance());
});

const Row<VeltroContext> deferredCalls(10, [](VeltroContext& context) {
  context.Register<IDeferredCallFactory>(ServiceType::Infrastructure, MakeRef<DeferredCallFactory>());
});

}  // namespace
}  // namespace Veltro
