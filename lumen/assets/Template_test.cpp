#include "lumen/assets/Template.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/BoundEvent.h"
#include "lumen/scene/World.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LinkedRow : public Component {
 public:
  std::string Title;
  Vector2 Spot;
  Handle<LinkedRow> Next;
  std::vector<Handle<Object>> Others;
  BoundEvent<> Pressed;
  int presses = 0;

  void Count(int by) { presses += by; }
};

std::vector<std::string> woken;

class WakesLate : public Component {
  void WhenCreated() override { woken.push_back(Owner().Name()); }
};
class WakesEarly : public WakesLate {
 public:
  static constexpr int CreationOrder = -1;
};

DESCRIBE(LinkedRow, (Component), (Title, Spot, Next, Others, Pressed, Count))
DESCRIBE(WakesLate, (Component), ())
DESCRIBE(WakesEarly, (WakesLate), ())

// The class names as templates write them.
const std::string RowName = Veltro::TypeName<LinkedRow>();

Veltro::Ref<Template> Read(std::string text) {
  text = Veltro::Replace(std::move(text), "ROW", RowName);
  return Veltro::MakeRef<Template>("Rows.prefab", Veltro::KeptJson::Parse(text));
}

TEST(TemplateTest, ReferencesLeadAnywhereInTheTreeAndPickWhatFits) {
  const auto rows = Instantiate(Read(R"({"name": "Rows", "components": [
      {"class": "ROW", "Title": "first", "Spot": [1, 2], "Next": "#Box/Second", "Others": ["#Box", "#"]},
      {"class": "Lumen.RectTransform", "AnchorMax": [0.5, 1]}],
    "children": [{"name": "Box", "active": false, "children": [
      {"name": "Second", "components": [{"class": "ROW", "Title": "second"}]}]}]})"));
  EXPECT_EQ(rows->Name(), "Rows(clone)");
  const auto first = rows->Get<LinkedRow>();
  EXPECT_EQ(first->Spot, (Vector2{1, 2}));
  EXPECT_EQ(first->Next->Title, "second");
  EXPECT_THAT(first->Others, ElementsAre(rows->Find("Box"), rows));
  EXPECT_FALSE(rows->Find("Box")->Active());
  EXPECT_EQ(rows->Rectangle().AnchorMax(), (Vector2{.5f, 1}));
  EXPECT_EQ(rows->GetAll<RectTransform>().size(), 1);
}

TEST(TemplateTest, WhatIsUnknownIsLoggedAndTheRestIsBuilt) {
  std::vector<std::string> lines;
  EngineLog::Received.Add(
      [&lines](const std::string& line, const std::string&, LogKind) { lines.push_back(line); });
  const auto broken = Read(R"({"name": "Rows", "colour": 1, "components": [
      {"class": "Nobody"}, {"class": "ROW", "colour": 1, "Spot": "there", "Next": "#Box", "Title": "built"}],
    "children": [{"name": "Box", "components": [{"class": "ROW", "Next": "#Nowhere"}]}]})");
  const auto rows = Instantiate(broken);
  Instantiate(broken);
  EXPECT_EQ(rows->Get<LinkedRow>()->Title, "built");
  EXPECT_EQ(rows->Get<LinkedRow>()->Next, rows->Find("Box")->Get<LinkedRow>());
  EXPECT_THAT(lines, ElementsAre("Rows.prefab, Rows: an object has no colour",
                                 "Rows.prefab, Rows: there is no component class Nobody",
                                 "Rows.prefab, Rows: " + RowName + " has no field colour",
                                 testing::StartsWith("Rows.prefab, Rows: " + RowName + ".Spot: "),
                                 "Rows.prefab, Rows/Box: " + RowName + ".Next: there is no object #Nowhere"));
}

TEST(TemplateTest, ACopyOfALiveObjectRefersToItself) {
  const auto outside = Object::Make("Outside");
  const auto original = Instantiate(Read(R"({"name": "Rows",
    "components": [{"class": "ROW", "Pressed": [{"object": "#Box", "method": "Count", "argument": 2}]}],
    "children": [{"name": "Box", "components": [{"class": "ROW", "Next": "#"}]}]})"));
  original->Get<LinkedRow>()->Title = "changed";
  original->Get<LinkedRow>()->Others = {outside, original->Find("Box")};
  original->Get<LinkedRow>()->Pressed.Add([] { FAIL() << "Listeners that code has added aren't copied"; });
  original->SetActive(false);

  const auto copy = Instantiate(original, outside);
  EXPECT_EQ(copy->Name(), "Rows(clone)(clone)");
  EXPECT_EQ(copy->Parent(), outside);
  EXPECT_FALSE(copy->Active());
  EXPECT_EQ(copy->Get<LinkedRow>()->Title, "changed");
  EXPECT_THAT(copy->Get<LinkedRow>()->Others, ElementsAre(outside, copy->Find("Box")));
  EXPECT_EQ(copy->Find("Box")->Get<LinkedRow>()->Next, copy->Get<LinkedRow>());

  copy->Get<LinkedRow>()->Pressed.Raise();
  EXPECT_EQ(copy->Find("Box")->Get<LinkedRow>()->presses, 2);
  EXPECT_EQ(original->Find("Box")->Get<LinkedRow>()->presses, 0);
}

TEST(TemplateTest, ACopyMayKeepTheWorldPoseAndLieBelowItsOriginal) {
  const auto parent = Object::Make("Parent");
  parent->Transform().SetPosition({10, 0});
  const auto original = Object::Make("Original", parent);
  original->Transform().SetPosition({30, 5, 2});
  const auto copy = Instantiate(original, original, Object::Keep::WorldPose);
  EXPECT_EQ(copy->Transform().Position(), Vector3(30, 5, 2));
  EXPECT_EQ(copy->ChildCount(), 0);
  EXPECT_EQ(Instantiate(original)->Transform().Position(), Vector3(20, 5, 2));
}

TEST(TemplateTest, ASceneIsCompleteBeforeAnythingWakesInCreationOrder) {
  woken.clear();
  const std::string late = Veltro::TypeName<WakesLate>();
  const std::string early = Veltro::TypeName<WakesEarly>();
  MakeScene(*Read(R"({"name": "Scene", "children": [
    {"name": "A", "components": [{"class": "ROW", "Next": "#C/D"}, {"class": ")" +
                  late + R"("}]},
    {"name": "B", "active": false, "components": [{"class": ")" +
                  early + R"("}]},
    {"name": "C", "children": [{"name": "D", "components": [{"class": ")" +
                  early + R"("}, {"class": "ROW"}]}]}]})"));
  EXPECT_THAT(woken, ElementsAre("D", "A"));
  EXPECT_EQ(World::FindRoot("A")->Get<LinkedRow>()->Next, World::FindRoot("C")->Find("D")->Get<LinkedRow>());
}

TEST(TemplateTest, TheTreeThatCopiesComeFromIsNeverSeen) {
  woken.clear();
  const auto source =
      Read(R"({"name": "Rows", "components": [{"class": ")" + Veltro::TypeName<WakesLate>() + R"("}]})");
  Instantiate(source)->Destroy();
  World::Step(0.1);
  EXPECT_THAT(woken, ElementsAre("Rows(clone)"));
  EXPECT_THAT(World::FindAll<WakesLate>(), IsEmpty());
  EXPECT_THAT(World::Roots(), IsEmpty());
}

}  // namespace
}  // namespace Lumen
