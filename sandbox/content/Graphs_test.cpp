#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Text.h"
#include "framework/statemachine/BasePresenter.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/device/TestLog.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Postbox : public BasePresenter, public IStateComponentWithPayload<std::string> {
 public:
  Trigger<Text> Card;
  Trigger<std::string> Letter;

  void SetPayload(const std::string&) override {}
};
DESCRIBE(Postbox, (BasePresenter), (Card, Letter))

// Both are called "System.String" in graphs.
TEST(GraphsTest, AScreenMustTakeTheVeryKindOfTextThatATriggerHandsOver) {
  const auto logFor = [](const std::string& trigger) {
    ContentFiles files{{"Assets/Street.prefab",
                        R"({"name": "Street", "components": [{"class": "Postbox"}]})"},
                       {"Assets/Graph.asset", R"({"class": "StateMachineInfo", "States": [{"name": "Street",
             "StateConfiguration": {"AssetReferences": [{"AssetPath": "Assets/Street.prefab"}]}}],
           "Transitions": [{"name": "Post", "From": "#Street", "To": "#Street", "TriggerInfo": {
             "Name": ")" + trigger + R"(", "Component": {"Name": "Street", "Type": "Postbox"}}}]})"}};
    FillTriggerTypes(files);
    Lumen::TestLog log;
    CheckContent(MakeBundles(files));
    std::erase_if(log, [](const std::string& line) { return line.starts_with("Warning: "); });
    return std::vector<std::string>(log);
  };
  EXPECT_THAT(logFor("Letter"), IsEmpty());
  EXPECT_THAT(logFor("Card"),
              ElementsAre(HasSubstr("Card hands over another kind of text than Street takes")));
}

}  // namespace
}  // namespace Veltro
