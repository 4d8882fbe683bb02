#include <gtest/gtest.h>

#include "base/ProcessState.h"

namespace {

// Every test starts with the process as it was in the beginning.
class FreshProcess : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo&) override { Veltro::ResetForTests(); }
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new FreshProcess);
  return RUN_ALL_TESTS();
}
