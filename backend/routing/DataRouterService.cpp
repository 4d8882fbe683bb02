#include "backend/routing/DataRouterService.h"

#include "base/Format.h"
#include "base/ProcessState.h"

namespace Veltro {
namespace {

std::unique_ptr<RouterCollection> shared;
const ProcessState fresh([] { shared.reset(); });

}  // namespace

DataRouterException::DataRouterException(const std::string& type, Failure inner)
    : Exception(Format("Uncaught error routing data of type {0}", type), std::move(inner)) {}

RouterCollection& DataRouterService::Routers() {
  if (!shared) shared = std::make_unique<RouterCollection>();
  return *shared;
}

}  // namespace Veltro
