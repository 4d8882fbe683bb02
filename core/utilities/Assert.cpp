#include "core/utilities/Assert.h"

#include "base/ProcessState.h"

namespace Veltro {
namespace {

const ProcessState state([] { Assert::SuppressAssertions = false; });

}  // namespace

std::atomic<bool> Assert::SuppressAssertions = false;

}  // namespace Veltro
