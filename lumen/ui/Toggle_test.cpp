/*
 * Builds small trees of objects from template JSON and checks when a toggle is on and whom it
 * tells. The first test follows two toggles of one group through a step, taps and calls, and
 * collects what they tell in one string, so that the order counts too. The second checks what a
 * loaded toggle does to a panel bound to it by name.
 */
#include "lumen/ui/Toggle.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/assets/Template.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {
namespace {

TEST(ToggleTest, OfAGroupExactlyOneIsOnAndTheOneBeforeTellsFirst) {
  const auto canvas = Object::Make("Canvas");
  canvas->Add<Canvas>();
  canvas->Add<EventSystem>();
  const auto tabs = Instantiate(Veltro::MakeRef<Template>("Tabs.prefab", Veltro::KeptJson::Parse(R"({
    "name": "Tabs",
    "components": [{"class": "Lumen.ToggleGroup"}],
    "children": [
      {"name": "A", "components": [{"class": "Lumen.RectTransform", "AnchorMax": [0.5, 1]},
        {"class": "Lumen.Image"}, {"class": "Lumen.Toggle", "Group": "#"}]},
      {"name": "B", "components": [{"class": "Lumen.RectTransform", "AnchorMin": [0.5, 0]},
        {"class": "Lumen.Image"}, {"class": "Lumen.Toggle", "Group": "#", "Graphic": "#B/Mark"}],
       "children": [{"name": "Mark", "components": [{"class": "Lumen.Image"}]}]}]})")),
                                canvas);
  std::string told;
  const auto add = [&](const char* name) {
    const auto toggle = tabs->Find(name)->Get<Toggle>();
    toggle->Changed.Add([&told, name](bool on) { told += std::string(name) + (on ? "+ " : "- "); });
    return toggle;
  };
  const auto a = add("A");
  const auto b = add("B");
  const auto mark = b->Graphic;
  EXPECT_FALSE(mark->Enabled());

  TestFinger finger;
  // The listeners are in place before this first step, so the log has A+ from the group's own
  // choice.
  World::Step(.02);
  EXPECT_TRUE(a->On());
  finger.Tap(&b->Owner());
  finger.Tap(&b->Owner());
  EXPECT_TRUE(mark->Enabled());
  a->SetOn(true);
  a->SetOn(false);
  // The step gives A+, the first tap A- B+, and the second tap nothing, as B is on already.
  // SetOn(true) gives B- A+, and SetOn(false) nothing, since the group would be left without one.
  EXPECT_EQ(told, "A+ A- B+ B- A+ ");

  // One that comes later and is on takes over.
  const auto late = Object::Make("C", tabs)->Add<Toggle>();
  // It is on before it joins, so the group meets two that are on and has to choose.
  late->SetOn(true);
  late->SetGroup(tabs->Get<ToggleGroup>());
  EXPECT_FALSE(a->On());
  EXPECT_EQ(tabs->Get<ToggleGroup>()->Selected(), late);
}

TEST(ToggleTest, ATemplateFillsItWithoutACall) {
  const auto made = Instantiate(Veltro::MakeRef<Template>("Switch.prefab", Veltro::KeptJson::Parse(R"({
    "name": "Switch",
    "components": [{"class": "Lumen.Toggle", "Changed": [{"object": "#Panel", "method": "SetInteractable"}], "On": true}],
    "children": [{"name": "Panel", "components": [{"class": "Lumen.CanvasGroup", "Interactable": false}]}]})")));
  const auto toggle = made->Get<Toggle>();
  const auto panel = made->Find("Panel")->Get<CanvasGroup>();
  EXPECT_TRUE(toggle->On());
  // The loaded value of On tells nobody, or the panel would be interactable by now.
  EXPECT_FALSE(panel->Interactable());
  // Going through off makes the next call a real change, whose value reaches SetInteractable.
  toggle->SetOn(false);
  toggle->SetOn(true);
  EXPECT_TRUE(panel->Interactable());
}

}  // namespace
}  // namespace Lumen
