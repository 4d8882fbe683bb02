/*
 * Keeps one router collection behind all instances, made on first use. The callback given to
 * ProcessState drops it with its subscribers, and the next call to Routers starts an empty one.
 */
#include "backend/routing/DataRouterService.h"

#include "base/Format.h"
#include "base/ProcessState.h"

namespace Veltro {
namespace {

std::unique_ptr<RouterCollection> sharedRouters;
const ProcessState freshDataRouterService([] { sharedRouters.reset(); });

}  // namespace

DataRouterException::DataRouterException(const std::string& type, Failure inner)
    : Exception(Format("Uncaught error routing data of type {0}", type), std::move(inner)) {}

RouterCollection& DataRouterService::Routers() {
  if (!sharedRouters) sharedRouters = std::make_unique<RouterCollection>();
  return *sharedRouters;
}

}  // namespace Veltro
