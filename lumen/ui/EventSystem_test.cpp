/*
 * Checks which objects hear of a pointer, and in what order. Small components write their object's
 * name and the event into one shared list, and Heard hands the list out and empties it, so an
 * expectation covers what came since the last call. The targets are pictures 100 pixels wide on
 * one canvas, touched by a simulated finger. Further tests cover overlapping and turned pictures,
 * colliders, handlers that destroy their object, and a system disabled in the middle of a press.
 */
#include "lumen/ui/EventSystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/drawing/Camera.h"
#include "lumen/motion/Collider.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/TestFinger.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> heard;
std::vector<std::string> Heard() { return std::exchange(heard, {}); }

class Note : public Component {
 protected:
  void Write(const std::string& what) { heard.push_back(Owner().Name() + " " + what); }
};

struct Clicks : Note, IPointerClickHandler {
  void WhenClicked(const PointerEvent&) override { Write("clicked"); }
};
struct Presses : Note, IPointerDownHandler, IPointerUpHandler {
  void WhenPointerDown(const PointerEvent&) override { Write("down"); }
  void WhenPointerUp(const PointerEvent& event) override {
    // Tells where the pointer was at the release, which need not be the object that was pressed.
    Write("up over " + (event.Under ? event.Under->Name() : "nothing"));
  }
};
struct Hovers : Note, IPointerEnterHandler, IPointerExitHandler {
  void WhenPointerEntered(const PointerEvent&) override { Write("entered"); }
  void WhenPointerLeft(const PointerEvent&) override { Write("left"); }
};
// WhenGripped keeps its default here, so a press on such an object writes nothing.
struct Drags : Note, IDragHandler {
  void WhenDragBegins(const PointerEvent&) override { Write("drag begins"); }
  void WhenDragged(const PointerEvent&) override { Write("dragged"); }
  void WhenDragEnds(const PointerEvent&) override { Write("drag ends"); }
};

class EventSystemTest : public testing::Test {
 protected:
  EventSystemTest() {
    // The list is global and would carry over what an earlier test left in it.
    heard.clear();
    canvas->Add<Canvas>();
    events = canvas->Add<EventSystem>();
  }

  // A picture 100 pixels wide and high.
  static Handle<Object> Picture(const std::string& name, const Handle<Object>& parent, Vector2 position) {
    const auto picture = Object::Make(name, parent);
    picture->Add<Image>();
    // With both anchors in one corner, the size delta is the size itself, whatever the parent
    // measures.
    picture->Rectangle().SetAnchorMax({0, 0});
    picture->Rectangle().SetSizeDelta({100, 100});
    picture->Rectangle().SetPosition(position);
    return picture;
  }

  Handle<Object> canvas = Object::Make("Canvas");
  Handle<EventSystem> events;
  TestFinger finger;
};

TEST_F(EventSystemTest, AnEventGoesToTheNearestObjectUpwardsThatHandlesItsKind) {
  const auto panel = Picture("Panel", canvas, {200, 200});
  panel->Add<Clicks>();
  panel->Add<Hovers>();
  const auto icon = Picture("Icon", panel, {200, 200});
  icon->Add<Presses>();
  icon->Add<Hovers>();
  finger.Tap(icon);
  // The icon handles the press, but the click climbs to the panel. Both are hovered, entered from
  // the outside in and left from the inside out.
  EXPECT_THAT(Heard(), ElementsAre("Panel entered", "Icon entered", "Icon down", "Icon up over Icon",
                                   "Panel clicked", "Icon left", "Panel left"));
}

TEST_F(EventSystemTest, AClickNeedsDownAndUpOnTheSameHandler) {
  Picture("A", canvas, {200, 200})->Add<Clicks>();
  Picture("B", canvas, {400, 200})->Add<Clicks>();
  // Down on A and up on B: the two handlers differ, so neither is clicked.
  finger.Down({200, 200});
  finger.MoveTo({400, 200});
  finger.Up();
  EXPECT_THAT(Heard(), IsEmpty());
  finger.Down({200, 200});
  finger.MoveTo({400, 200});
  // The way across B does no harm, as the place of the release decides. Nobody here handles drags,
  // so the distance doesn't cancel the click either.
  finger.MoveTo({230, 200});
  finger.Up();
  EXPECT_THAT(Heard(), ElementsAre("A clicked"));
}

TEST_F(EventSystemTest, AfterTenPixelsAPressIsADrag) {
  const auto strip = Picture("Strip", canvas, {200, 200});
  strip->Add<Drags>();
  const auto tile = Picture("Tile", strip, {200, 200});
  tile->Add<Clicks>();
  tile->Add<Presses>();
  finger.Down(tile);
  // One pixel short of DragDistance, so the press still stands; the next pixel makes it 10.
  finger.MoveBy({9, 0});
  EXPECT_THAT(Heard(), ElementsAre("Tile down"));
  finger.MoveBy({1, 0});
  // The drag belongs to the strip, so the tile is let go at once and gets no click later. The same
  // move both begins the drag and is its first step.
  EXPECT_THAT(Heard(), ElementsAre("Tile up over Tile", "Strip drag begins", "Strip dragged"));
  finger.MoveBy({0, 300});
  finger.Up();
  EXPECT_THAT(Heard(), ElementsAre("Strip dragged", "Strip drag ends"));

  // Whoever is dragged also hears of the release.
  tile->Destroy();
  strip->Add<Presses>();
  finger.Down(strip);
  finger.MoveBy({0, 20});
  finger.Up();
  EXPECT_THAT(Heard(), ElementsAre("Strip down", "Strip drag begins", "Strip dragged", "Strip up over Strip",
                                   "Strip drag ends"));
}

TEST_F(EventSystemTest, TheTopmostPictureThatTakesHitsGetsThePointer) {
  const auto below = Picture("Below", canvas, {200, 200});
  const auto window = Picture("Window", canvas, {200, 200});
  const auto above = Picture("Above", window, {200, 200});
  const auto hit = [](Vector2 point) {
    const auto object = EventSystem::HitAt(point);
    return object ? object->Name() : "nothing";
  };
  EXPECT_EQ(hit({200, 200}), "Above");

  // Turned by 45 degrees it has no corners there, and one to the right.
  above->Transform().SetLocalAngle(45);
  // A side of the turned square lies 50 from the middle, and this point about 64 along the
  // diagonal, so it misses.
  EXPECT_EQ(hit({245, 245}), "Window");
  // The corner reaches about 71 to the right, so 65 is still inside.
  EXPECT_EQ(hit({265, 200}), "Above");
  window->Add<ClipRect>();
  // The window ends at 250, so its clip cuts the corner off, and the pictures beneath end there
  // too.
  EXPECT_EQ(hit({265, 200}), "nothing");

  // Turning on its lower left corner at 200, the picture covers 200 to 300 both ways. Mirrored it
  // covers 100 to 200 in width, so 210 misses and 190 hits. The depth scale of 0 must not matter.
  above->Rectangle().SetPivot({0, 0});
  above->Transform().SetLocalAngle(0);
  above->Transform().SetPosition({200, 200});
  EXPECT_EQ(hit({210, 210}), "Above");
  above->Transform().SetLocalScale({-1, 1, 0});
  EXPECT_EQ(hit({210, 210}), "Window");
  EXPECT_EQ(hit({190, 210}), "Above");

  above->Get<Image>()->TakesHits = false;
  EXPECT_EQ(hit({190, 210}), "Window");
  // The group takes the window and what is on it out of the hit test, which uncovers the picture
  // below.
  window->Add<CanvasGroup>()->BlocksHits = false;
  EXPECT_EQ(hit({190, 210}), "Below");
  below->SetActive(false);
  EXPECT_EQ(hit({190, 210}), "nothing");
}

// Destroys its object at one of its events.
struct Leaves : Note,
                IPointerDownHandler,
                IPointerUpHandler,
                IPointerEnterHandler,
                IPointerExitHandler,
                IPointerClickHandler,
                IDragHandler {
  std::string At;
  void Hear(const std::string& what) {
    // Written first, while the object and its name are still there.
    Write(what);
    if (what == At) Owner().Destroy();
  }
  void WhenPointerDown(const PointerEvent&) override { Hear("down"); }
  void WhenPointerUp(const PointerEvent&) override { Hear("up"); }
  void WhenPointerEntered(const PointerEvent&) override { Hear("entered"); }
  void WhenPointerLeft(const PointerEvent&) override { Hear("left"); }
  void WhenClicked(const PointerEvent&) override { Hear("clicked"); }
  void WhenGripped(const PointerEvent&) override { Hear("gripped"); }
  void WhenDragBegins(const PointerEvent&) override { Hear("drag begins"); }
  void WhenDragged(const PointerEvent&) override { Hear("dragged"); }
  void WhenDragEnds(const PointerEvent&) override { Hear("drag ends"); }
};

TEST_F(EventSystemTest, CollidersGetThePointerByThePriorityOfTheirCaster) {
  class Caster : public ColliderCaster {
   public:
    // Behind the canvas of order 0 at first; the test later raises it to 5, in front.
    std::int32_t priority = -5;
    std::int32_t Priority() const override { return priority; }
  };
  const auto camera = Object::Make("Camera");
  camera->Add<Camera>();
  const auto caster = camera->Add<Caster>();
  const auto box = Object::Make("Box");
  box->Add<Collider>()->Size = {4, 4};
  // Turned, the box of 4 by 4 has its corners about 2.8 units from the middle, straight up and
  // sideways, and its sides 2 away on the diagonals.
  box->Transform().SetLocalAngle(45);
  const auto picture = Picture("Picture", canvas, {640, 360});  // the middle of the screen

  EXPECT_EQ(EventSystem::HitAt({640, 360}), picture);
  EXPECT_EQ(EventSystem::HitAt({640, 360 + 180}), box);  // its corner, two and a half units up
  // As 180 pixels are two and a half units, this is 1.8 both ways, about 2.55 along the diagonal
  // and so beyond the side.
  EXPECT_EQ(EventSystem::HitAt({640 + 130, 360 + 130}), nullptr);
  caster->priority = 5;
  EXPECT_EQ(EventSystem::HitAt({640, 360}), box);
  // The camera now leaves out the box's layer, so its caster finds nothing, whatever its priority.
  camera->Get<Camera>()->Layers = 2;
  EXPECT_EQ(EventSystem::HitAt({640, 360}), picture);
}

TEST_F(EventSystemTest, AnyEventMayDestroyItsObject) {
  // Plays a tap and then a drag on an object that destroys itself at the given event, and returns
  // what was heard.
  const auto play = [this](const std::string& end) {
    const auto object = Picture("A", canvas, {200, 200});
    object->Add<Leaves>()->At = end;
    finger.Tap(object);
    finger.Down({200, 200});
    finger.MoveBy({20, 0});
    finger.Up();
    // The handle is null if the object has already gone.
    if (object) object->Destroy();
    return Heard();
  };
  const auto all = play("");
  EXPECT_THAT(
      all, ElementsAre("A entered", "A down", "A gripped", "A up", "A clicked", "A left", "A entered",
                       "A down", "A gripped", "A drag begins", "A dragged", "A up", "A drag ends", "A left"));
  for (const std::string& last : all) {
    const auto heard = play(last.substr(2));
    // Nothing may follow the fatal event. For "up" the run has to stop after entered, down,
    // gripped and up, though the finger goes on. An event that comes twice ends it at the first.
    EXPECT_EQ(heard, std::vector(all.begin(), std::ranges::find(all, last) + 1));
  }
}

TEST_F(EventSystemTest, WhileDisabledItIsSilentAndNobodyIsLeftHolding) {
  const auto area = Picture("Area", canvas, {200, 200});
  area->Add<Presses>();
  area->Add<Clicks>();
  finger.Down(area);
  Heard();
  events->SetEnabled(false);
  // The held object hears the release, so it isn't left pressed, but no click comes of it.
  EXPECT_THAT(Heard(), ElementsAre("Area up over Area"));
  finger.Up();
  finger.Tap(area);
  // A disabled system stays the current one.
  EXPECT_EQ(EventSystem::Current(), events);
  TestFinger other(1);
  // Goes down while nothing listens, so after enabling its release belongs to no known pointer and
  // is dropped.
  other.Down(area);
  events->SetEnabled(true);
  other.Up();
  EXPECT_THAT(Heard(), IsEmpty());
  finger.Tap(area);
  EXPECT_THAT(Heard(), ElementsAre("Area down", "Area up over Area", "Area clicked"));
}

}  // namespace
}  // namespace Lumen
