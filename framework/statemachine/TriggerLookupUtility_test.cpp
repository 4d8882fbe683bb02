/*
 * Checks that triggers are listed in the order of the components, with inherited ones before a
 * class's own.
 */
#include "framework/statemachine/TriggerLookupUtility.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/statemachine/BasePresenter.h"

namespace Veltro {
namespace {

struct Dialog : BasePresenter {
  Trigger<> Closed;
};
struct Question : Dialog {
  Trigger<bool> Answered;
};
// Registers the classes under the names by which the components below refer to them.
DESCRIBE(Dialog, (BasePresenter), (Closed))
DESCRIBE(Question, (Dialog), (Answered))

TEST(TriggerLookupUtility, DescribesTheTriggersOfClasses) {
  const ComponentVO question{"Popup_Leave", "Question"};
  const ComponentVO dialog{"Popup_Error", "Dialog"};
  // The unknown class in the middle adds nothing and doesn't keep the dialog after it from being
  // listed.
  EXPECT_THAT(TriggerLookupUtility::GetTriggers({question, {"Popup", "NoSuchClass"}, dialog}),
              testing::ElementsAre(TriggerInfo{question, "Closed", "System.Void"},
                                   TriggerInfo{question, "Answered", "System.Boolean"},
                                   TriggerInfo{dialog, "Closed", "System.Void"}));
}

}  // namespace
}  // namespace Veltro
