#include "app/payments/ClosedShop.h"
#include "base/Rows.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

const Row<VeltroContext> payments(32, [](VeltroContext& context) {
  context.Register<IPaymentsService>(ServiceType::Public, MakeRef<ClosedShop>());
});

}  // namespace
}  // namespace Veltro
