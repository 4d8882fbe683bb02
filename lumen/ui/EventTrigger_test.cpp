/*
 * Taps an object whose trigger is bound partly by a template and partly in code. Both ways end in
 * the same diary component, whose string records the order in which the events came.
 */
#include "lumen/ui/EventTrigger.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "lumen/assets/Template.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {

class Diary : public Component {
 public:
  void Open() { Entries += "open "; }
  void Write(const PointerEvent& event) { Entries += event.Under->Name() + " "; }

  std::string Entries;
};
DESCRIBE(Diary, (Component), (Open, Write))

namespace {

TEST(EventTriggerTest, ATemplateAttachesMethodsToWhatFingersDo) {
  const auto canvas = Object::Make("Canvas");
  canvas->Add<Canvas>();
  canvas->Add<EventSystem>();
  // The "#" bindings reach the diary on the new object itself.
  const auto page = Instantiate(Veltro::MakeRef<Template>("Page.prefab", Veltro::KeptJson::Parse(R"({
    "name": "Page",
    "components": [{"class": "Lumen.Image"}, {"class": "Lumen.Diary"}, {"class": "Lumen.EventTrigger",
      "Entered": [{"object": "#", "method": "Open"}], "Down": [{"object": "#", "method": "Write"}]}]})")),
                                canvas);
  const auto trigger = page->Get<EventTrigger>();
  const auto diary = page->Get<Diary>();
  for (auto* event : {&trigger->Up, &trigger->Clicked}) event->Add(diary.Get(), &Diary::Write);
  TestFinger().Tap(page);
  // Entering writes "open "; press, release and click then write the object's name once each.
  // Leaving is bound to nothing, so it would not show here.
  EXPECT_EQ(diary->Entries, "open Page(clone) Page(clone) Page(clone) ");
}

}  // namespace
}  // namespace Lumen
