/*
 * Tests how graphs are completed and checked. The first test sends small content through
 * CompleteGraphs, MakeBundles and CheckContent and reads the log. The second packs completed
 * graphs into a bundle, finds one of them again and follows its transitions, so the references
 * that were written must lead to real states as well.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "base/Text.h"
#include "framework/statemachine/BasePresenter.h"
#include "framework/statemachine/StateMachineInfo.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/TestLog.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Fires both kinds of text but takes only std::string, so one state that leads to itself is enough
// for a right and a wrong transition.
class Postbox : public BasePresenter, public IStateComponentWithPayload<std::string> {
 public:
  Trigger<Text> Card;
  Trigger<std::string> Letter;

  void SetPayload(const std::string&) override {}
};
// Graphs name the class and its triggers by text, and this makes those names known.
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
    CompleteGraphs(files);
    // Begins after CompleteGraphs, so only what bundling and checking report is compared.
    Lumen::TestLog log;
    CheckContent(MakeBundles(files));
    // The transition uses one of the two triggers, and the other is reported as dead in a line
    // that begins this way.
    std::erase_if(log, [](const std::string& line) { return line.starts_with("Warning: "); });
    return std::vector<std::string>(log);
  };
  EXPECT_THAT(logFor("Letter"), IsEmpty());
  EXPECT_THAT(logFor("Card"),
              ElementsAre(HasSubstr("Card hands over another kind of text than Street takes")));
}

// A street with a shop and a park, both of which have a kiosk.
TEST(GraphsTest, WhatHoldsForSeveralStatesIsWrittenOnce) {
  ContentFiles files{{"Kiosk.asset", R"({"class": "StateMachineInfo", "States": [{"name": "Kiosk"}]})"},
                     {"Street.asset", R"({"class": "StateMachineInfo",
    "States": [{"name": "Shop"}, {"name": "Park"}, {"name": "Pond"}],
    "SubStates": [
      {"name": "*Kiosk", "From": ["#Shop", "#Park"], "StateMachine": "Kiosk.asset", "ExitTransitions": [
        {"name": "Leave", "From": "Kiosk.asset#Kiosk", "To": "#*"}]},
      {"name": "ParkKiosk", "ExitTransitions": [
        {"name": "FeedDucks", "From": "Kiosk.asset#Kiosk", "To": "#Pond"}]}],
    "Transitions": [
      {"name": "Visit", "From": ["#Shop", "#Park"], "To": "Kiosk.asset#Kiosk", "SubStateInfo": "#*Kiosk"}]})"}};
  // Begins before CompleteGraphs here, as that logs a graph it can't complete instead of throwing.
  Lumen::TestLog log;
  CompleteGraphs(files);
  const auto bundle = Lumen::Bundle::FromBytes(Lumen::Bundle::Pack(files));
  const auto street =
      dynamic_pointer_cast<StateMachineInfo>(Lumen::Bundle::Find("Street.asset", typeid(StateMachineInfo)));
  ASSERT_TRUE(street);
  std::vector<std::string> ways;
  for (const auto& visit : street->Transitions) {
    for (const auto& exit : visit->SubStateInfo->ExitTransitions) {
      ways.push_back(Format("{0} {1} {2}", visit->From->Name(), exit->Name(), exit->To->Name()));
    }
  }
  // ParkKiosk is there twice, once from the star and once with FeedDucks alone. Joined, it has
  // both exits, while ShopKiosk has only Leave.
  EXPECT_THAT(ways, ElementsAre("Shop Leave Shop", "Park Leave Park", "Park FeedDucks Pond"));
  EXPECT_THAT(log, IsEmpty());
}

}  // namespace
}  // namespace Veltro
