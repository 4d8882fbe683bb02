#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "framework/statemachine/BehaviourFactory.h"

namespace Veltro {
namespace {

// Only one view and one presenter join a holder. Where others could as well, somebody has to look whether the
// right ones do, and then lists them here.
TEST(ViewsTest, NoHolderIsSharedByUnrelatedViews) {
  const BehaviourFactory factory;
  std::vector<std::string> shared;
  for (const ClassInfo* view : Classes::All()) {
    const ClassInfo* chosen = factory.TryGetViewDefinition(view->Holder);
    if (!chosen || view->IsA(chosen->Type) || chosen->IsA(view->Type)) continue;
    shared.push_back(
        Format("{0}: {1} instead of {2}", Classes::Find(view->Holder)->Name, chosen->Name, view->Name));
  }
  EXPECT_THAT(shared, testing::IsEmpty());
}

}  // namespace
}  // namespace Veltro
