/*
 * Defines the event for exceptions from listeners of toolkit promises, and gives ProcessState the
 * step that empties it.
 */
#include "core/promises/ToolkitPromise.h"

#include "base/ProcessState.h"

namespace Veltro::Oxbel::Types::Promises {

constinit Event<Failure> OnCallbackException;

namespace {

const ProcessState freshToolkitPromise([] { OnCallbackException.RemoveAll(); });

}  // namespace
}  // namespace Veltro::Oxbel::Types::Promises
