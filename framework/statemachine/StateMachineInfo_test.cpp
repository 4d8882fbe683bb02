/*
 * Checks the graph's types on their own, without a running machine: how files become linked
 * objects, how a state gets its identifier, how type names are shortened and which payloads fit
 * which components.
 */
#include "framework/statemachine/StateMachineInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/assets/Bundle.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::MatchesRegex;

TEST(StateMachineInfoTest, AGraphIsReadFromFiles) {
  // "#Street" points to an asset of the same file, "Graphs/Bar.asset#Counter" to one in another
  // file. Town and Bar need each other's parts: the way in ends at Counter, the way out starts
  // there.
  const auto bundle = Lumen::Bundle::FromBytes(Lumen::Bundle::Pack({
      {"Graphs/Town.asset", R"({"class": "StateMachineInfo", "States": [
        {"name": "Street", "StateInfoGuid": "street", "StateConfiguration": {"Layer": "Popup",
          "AssetReferences": [{"AssetPath": "Street.prefab"}], "Scripts": ["Rain"]}}],
        "SubStates": [
          {"name": "Bar", "StateMachine": "Graphs/Bar.asset", "ExitTransitions": [
            {"name": "OutOfBar", "From": "Graphs/Bar.asset#Counter", "To": "#Street"}]}],
        "Transitions": [
          {"name": "IntoBar", "From": "#Street", "To": "Graphs/Bar.asset#Counter", "SubStateInfo": "#Bar",
           "TriggerInfo": {"Name": "Thirst", "Component": {"Name": "Street", "Type": "StreetPresenter"}}}]})"},
      {"Graphs/Bar.asset", R"({"class": "StateMachineInfo", "States": [{"name": "Counter"}]})"},
  }));
  const auto town = bundle->Load<StateMachineInfo>("Graphs/Town.asset");
  const auto& into = town->Transitions.at(0);
  EXPECT_EQ(into->Name(), "IntoBar");
  // References must lead to the very same objects, not to equal copies, as states are compared by
  // reference.
  EXPECT_EQ(into->From, town->States.at(0));
  EXPECT_EQ(into->SubStateInfo, town->SubStates.at(0));
  EXPECT_EQ(into->To, into->SubStateInfo->StateMachine->States.at(0));
  // The file gives no type for the trigger, so it stays empty.
  EXPECT_EQ(into->TriggerInfo, (TriggerInfo{{"Street", "StreetPresenter"}, "Thirst", ""}));
  EXPECT_EQ(into->TransitionType, "DefaultTransition");
  EXPECT_EQ(into->SubStateInfo->ExitTransitions.at(0)->To, into->From);

  EXPECT_EQ(into->From->StateInfoGuid(), "street");
  const StateConfigurationInfo& street = *into->From->StateConfiguration;
  EXPECT_EQ(street.Layer, StateLayers::Popup);
  EXPECT_THAT(street.AssetReferences, ElementsAre(AssetReference{"", "", "Street.prefab"}));
  EXPECT_THAT(street.Scripts, ElementsAre("Rain"));
}

TEST(StateMachineInfoTest, AStateHasALastingIdentifier) {
  StateInfo state;
  const std::string guid = state.StateInfoGuid();
  // The form of a random UUID: the 4 is its version, and 8, 9, a or b marks its variant.
  EXPECT_THAT(guid, MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
  EXPECT_EQ(state.StateInfoGuid(), guid);
  // Another state must not get the same one.
  EXPECT_NE(StateInfo().StateInfoGuid(), guid);
}

TEST(StateMachineInfoTest, TypesAreShownWithoutNamespaces) {
  for (const auto& [type, shown] : std::vector<std::pair<std::string, std::string>>{
           {"", ""},
           {"System.Void", "Void"},
           {"Town", "Town"},
           {"Alpha.Beta.Map<Alpha.Text,Alpha.List<Alpha.Outer+Inner>>", "Map<Text,List<Inner>>"},
       }) {
    EXPECT_EQ((TriggerInfo{{}, "", type}.DisplayDataType()), shown);
    EXPECT_EQ((PayloadInfo{{}, type}.DisplayDataType()), shown);
  }
}

TEST(StateMachineInfoTest, APayloadFitsTheListedComponentsOrAnyTriggerWithoutOne) {
  const ComponentVO door{"Door", "DoorPresenter"};
  const ComponentVO gate{"Gate", "DoorPresenter"};
  const PayloadInfo key{{door}, "Key"};
  EXPECT_TRUE(key.IsCompatible(&door, "Key"));
  EXPECT_FALSE(key.IsCompatible(&door, "Coin"));
  // The gate has the right class but another name.
  EXPECT_FALSE(key.IsCompatible(&gate, "Key"));
  EXPECT_FALSE(key.IsCompatible(nullptr, "Key"));

  const PayloadInfo any{{}, PayloadInfo::Wildcard};
  EXPECT_TRUE(any.IsCompatible(nullptr, "Key"));
  EXPECT_FALSE(any.IsCompatible(&door, "Key"));
  // An empty list alone isn't enough: the type must be the wildcard too.
  EXPECT_FALSE((PayloadInfo{{}, "Key"}.IsCompatible(nullptr, "Key")));
}

}  // namespace
}  // namespace Veltro
