/*
 * Defines the switch, false at first, and hands ProcessState a function that clears it.
 */
#include "core/utilities/Assert.h"

#include "base/ProcessState.h"

namespace Veltro {
namespace {

const ProcessState freshAssert([] { Assert::SuppressAssertions = false; });

}  // namespace

std::atomic<bool> Assert::SuppressAssertions = false;

}  // namespace Veltro
