/*
 * Tests how templates become objects: references by path and by field name, copies of live
 * objects, world poses, waking order and templates that refer to each other. Most tests write
 * their JSON inline, where Fill puts class names in place of short words, and Read makes a
 * template of it without a bundle. The waking tests share the list of woken names and clear it
 * first.
 */
#include "lumen/assets/Template.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "lumen/assets/Bundle.h"
#include "lumen/scene/BoundEvent.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Has one field of each kind that reading and copying must handle: plain values, a component, a
// list of objects and an event.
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

// Names of the objects in the order in which their components woke.
std::vector<std::string> woken;

class WakesLate : public Component {
  void WhenCreated() override { woken.push_back(Owner().Name()); }
};
// Inherits WhenCreated and so writes to the same list, but its lower order lets it wake before a
// WakesLate.
class WakesEarly : public WakesLate {
 public:
  static constexpr int CreationOrder = -1;
};

// Count is described along with the fields, so that an event in the data can name it as its
// method.
DESCRIBE(LinkedRow, (Component), (Title, Spot, Next, Others, Pressed, Count))
DESCRIBE(WakesLate, (Component), ())
DESCRIBE(WakesEarly, (WakesLate), ())

std::string Fill(std::string text) {
  // ROW and STALL stand for a class name within quotes, LABEL for a whole component. They are
  // replaced wherever they occur, so object names must not contain them in capitals.
  for (const auto& [word, meaning] : {std::pair("ROW", "Lumen.LinkedRow"), std::pair("STALL", "Lumen.Stall"),
                                      std::pair("LABEL", R"({"class": "Lumen.Label"})")}) {
    text = Veltro::Replace(std::move(text), word, meaning);
  }
  return text;
}

Veltro::Ref<Template> Read(std::string text) {
  return Veltro::MakeRef<Template>("Rows.prefab", Veltro::KeptJson::Parse(Fill(std::move(text))));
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
  // The path names an object, and the field's type picks the LinkedRow on it.
  EXPECT_EQ(first->Next->Title, "second");
  // "#" alone is the root, and an inactive object is found like any other.
  EXPECT_THAT(first->Others, ElementsAre(rows->Find("Box"), rows));
  EXPECT_FALSE(rows->Find("Box")->Active());
  EXPECT_EQ(rows->Rectangle().AnchorMax(), (Vector2{.5f, 1}));
  // The RectTransform in the data went into the one that the object already had.
  EXPECT_EQ(rows->GetAll<RectTransform>().size(), 1);
}

// A screen's references, some of which its template names.
class Stall : public Component {
 public:
  // Not a component, so that fields within a nested record, alone and in a list, are tested as
  // well.
  struct Price {
    Handle<Label> Amount;
    Handle<Object> Coin;
  };

  Handle<Label> Title;
  Handle<Object> Hint;
  std::vector<Handle<Label>> Tabs;
  Price Total;
  std::vector<Price> Offers;
  // These two link the templates of a stall and its row in both directions.
  Handle<Stall> Row;
  Handle<Stall> Parent;
};
DESCRIBE(Stall::Price, (), (Amount, Coin))
DESCRIBE(Stall, (Component), (Title, Hint, Tabs, Total, Offers, Row, Parent))

TEST(TemplateTest, ReferencesThatAreLeftOutAreFoundByTheNamesOfTheirFields) {
  const auto stall =
      Instantiate(Read(R"({"name": "Stall", "components": [{"class": "STALL", "Hint": null}], "children": [
    {"name": "Next", "components": [{"class": "STALL"}], "children": [{"name": "Title", "components": [LABEL]}]},
    {"name": "Head", "children": [{"name": "Title"}, {"name": "Title", "components": [LABEL]}]},
    {"name": "Hint"},
    {"name": "Tabs", "children": [{"components": [LABEL]}, {"name": "Line"}, {"components": [LABEL]}]},
    {"name": "Amount", "components": [LABEL]},
    {"name": "Total", "children": [{"name": "Amount", "components": [LABEL]}]},
    {"name": "Offers", "children": [{"name": "Free"}, {"name": "Dear", "children": [{"name": "Coin"}]}]},
    {"name": "Buy", "components": [{"class": "Lumen.Button"}], "children": [
      {"name": "Target", "components": [{"class": "Lumen.Image"}]}]}]})"));
  const auto& fields = *stall->Get<Stall>();
  // Three objects are named Title. The one below Next belongs to the Stall there, and the first in
  // Head has no Label, which leaves the second in Head.
  EXPECT_EQ(&fields.Title->Owner(), stall->Find("Head")->ChildAt(1));
  // There is a child of this name, but the data say null, and that counts as given.
  EXPECT_FALSE(fields.Hint);
  // The list takes the labels from the children of "Tabs" and passes over "Line", which has none.
  EXPECT_THAT(fields.Tabs, ElementsAre(stall->Find("Tabs")->ChildAt(0)->Get<Label>(),
                                       stall->Find("Tabs")->ChildAt(2)->Get<Label>()));
  // The Amount beside Total comes first in the data, but a record's fields are looked for below
  // the object with the record's name.
  EXPECT_EQ(&fields.Total.Amount->Owner(), stall->Find("Total/Amount"));
  // Each child of "Offers" makes an entry, even "Free", where no coin is found.
  ASSERT_EQ(fields.Offers.size(), 2);
  EXPECT_FALSE(fields.Offers[0].Coin);
  EXPECT_EQ(fields.Offers[1].Coin, stall->Find("Offers/Dear/Coin"));
  EXPECT_EQ(&stall->Find("Next")->Get<Stall>()->Title->Owner(), stall->Find("Next/Title"));
  EXPECT_FALSE(stall->Find("Buy")->Get<Button>()->Target)
      << "An empty one stands for the button's own picture";
}

TEST(TemplateTest, ARowOfAnotherTemplateOutlivesTheFilesThatItCameFrom) {
  // Each file names the other, so reading one must cope with being led back to itself.
  auto bundle = Bundle::FromBytes(Bundle::Pack({
      {"Assets/Stall.prefab",
       Fill(R"({"name": "Stall", "components": [{"class": "STALL", "Row": "Assets/Row.prefab"}]})")},
      {"Assets/Row.prefab",
       Fill(R"({"name": "Row", "components": [{"class": "STALL", "Parent": "Assets/Stall.prefab"}],
        "children": [{"name": "Title", "components": [LABEL]}]})")},
  }));
  const auto stall = Instantiate(bundle->Load<Template>("Stall"))->Get<Stall>();
  // From here on only the stall's references lead to the row. The frame that follows lets anything
  // that went with the bundle disappear before the row is copied.
  bundle = nullptr;
  World::Step(0.1);
  const auto row = Instantiate(&stall->Row->Owner(), &stall->Owner())->Get<Stall>();
  // The title is the one in the new row, not the one in the tree it was copied from.
  EXPECT_EQ(&row->Title->Owner(), stall->Owner().Find("Row(clone)/Title"));
  // Parent leads out of the row's tree and was therefore not copied. It still points to the stall
  // template's own tree, whose Row is the same object that the copied stall refers to.
  EXPECT_EQ(row->Parent->Row, stall->Row);
}

TEST(TemplateTest, ACopyOfALiveObjectRefersToItself) {
  const auto outside = Object::Make("Outside");
  const auto original = Instantiate(Read(R"({"name": "Rows",
    "components": [{"class": "ROW", "Pressed": [{"object": "#Box", "method": "Count", "argument": 2}]}],
    "children": [{"name": "Box", "components": [{"class": "ROW", "Next": "#"}]}]})"));
  // Changed after reading, so these values can reach the copy only from the live object and not
  // from the data.
  original->Get<LinkedRow>()->Title = "changed";
  original->Get<LinkedRow>()->Others = {outside, original->Find("Box")};
  original->Get<LinkedRow>()->Pressed.Add([] { FAIL() << "Listeners that code has added aren't copied"; });
  original->SetActive(false);

  const auto copy = Instantiate(original, outside);
  // The original is a copy itself and already has the ending once.
  EXPECT_EQ(copy->Name(), "Rows(clone)(clone)");
  EXPECT_EQ(copy->Parent(), outside);
  EXPECT_FALSE(copy->Active());
  EXPECT_EQ(copy->Get<LinkedRow>()->Title, "changed");
  // The object outside stays the same, while Box is exchanged for the copy's own.
  EXPECT_THAT(copy->Get<LinkedRow>()->Others, ElementsAre(outside, copy->Find("Box")));
  EXPECT_EQ(copy->Find("Box")->Get<LinkedRow>()->Next, copy->Get<LinkedRow>());

  copy->Get<LinkedRow>()->Pressed.Raise();
  // The event's target and its argument of 2 came along, and the target is the copy's Box, so the
  // original counts nothing.
  EXPECT_EQ(copy->Find("Box")->Get<LinkedRow>()->presses, 2);
  EXPECT_EQ(original->Find("Box")->Get<LinkedRow>()->presses, 0);
}

TEST(TemplateTest, ACopyMayKeepTheWorldPoseAndLieBelowItsOriginal) {
  const auto parent = Object::Make("Parent");
  parent->Transform().SetPosition({10, 0});
  const auto original = Object::Make("Original", parent);
  // In the world; below a parent at x = 10 this is a local x of 20.
  original->Transform().SetPosition({30, 5, 2});
  const auto copy = Instantiate(original, original, Object::Keep::WorldPose);
  EXPECT_EQ(copy->Transform().Position(), Vector3(30, 5, 2));
  // The copy was finished before it was put below the original, so it doesn't contain itself.
  EXPECT_EQ(copy->ChildCount(), 0);
  // By default the local placement is kept, and without a parent the local x of 20 becomes the
  // world's.
  EXPECT_EQ(Instantiate(original)->Transform().Position(), Vector3(20, 5, 2));
}

// "A" refers to "D", which lies below a later root, so all roots must exist before fields are
// read.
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
  // "D" is last in the data but has the lower creation order. "B" is inactive and doesn't wake.
  EXPECT_THAT(woken, ElementsAre("D", "A"));
  EXPECT_EQ(World::FindRoot("A")->Get<LinkedRow>()->Next, World::FindRoot("C")->Find("D")->Get<LinkedRow>());
}

TEST(TemplateTest, TheTreeThatCopiesComeFromIsNeverSeen) {
  woken.clear();
  // Held until the end of the test, so the template's tree still exists while the world is
  // searched.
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
