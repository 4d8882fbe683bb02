#include <gtest/gtest.h>

#include "base/ProcessState.h"

namespace {

// Every test starts with the process as it was in the beginning.
class FreshProcess : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo&) override { Veltro::ResetForTests(); }
};

}  // namespace

// A library of the window system's keeps some memory for good.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus"; }

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new FreshProcess);
  return RUN_ALL_TESTS();
}
