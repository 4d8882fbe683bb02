/*
 * Checks that a 0 is written back while null and absent members are left out.
 */
#include "contracts/thermometer/ThermometerConfig.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(ThermometerConfigTest, WhatIsUnsetIsNotWritten) {
  const auto config = ToObject<ThermometerConfig>(
      *KeptJson::Parse(R"({"decrement_interval": 0, "max_value": 100, "decrement_value": null})"));
  EXPECT_EQ(config->DecrementValue, std::nullopt);
  // The order is that of Write, not of the input.
  EXPECT_EQ(config->ToString(), R"({"max_value":100,"decrement_interval":0})");
}

}  // namespace
}  // namespace Veltro
