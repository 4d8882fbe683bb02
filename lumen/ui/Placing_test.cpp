/*
 * Checks where grid, circle and aspect fitter put things, with expected numbers counted from the
 * middle of the room.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/scene/World.h"
#include "lumen/ui/AspectFitter.h"
#include "lumen/ui/GridLayout.h"
#include "lumen/ui/RadialLayout.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

using testing::ElementsAre;

Handle<Object> Room(Vector2 size) {
  const auto room = Object::Make("Room");
  room->Rectangle().SetSizeDelta(size);
  return room;
}

Vector2 MiddleOf(const Handle<Object>& object) {
  const RectTransform& rectangle = object->Rectangle();
  return rectangle.ToWorld(rectangle.Rect().Center()).Flat();
}

TEST(GridLayoutTest, FillsColumnAfterColumn) {
  const auto room = Room({400, 250});
  const auto grid = room->Add<GridLayout>();
  grid->SetRows(2);
  grid->SetSpacing({10, 20});
  grid->SetInsets({.Left = 5, .Top = 15});
  // The second cell is inactive and must leave no gap, so three cells fill two columns.
  for (int i = 0; i < 4; ++i) Object::Make("Cell", room)->SetActive(i != 1);
  std::vector<Vector2> places;
  for (const auto& cell : room->GetAllBelow<Transform>()) places.push_back(MiddleOf(&cell->Owner()));
  places.erase(places.begin());  // of the room itself
  // Cells are 100 by 100. The first starts 5 from the left edge at -200, so its middle is at -145.
  // From the top at 125 it is 15 and half a cell down to 60.
  EXPECT_THAT(places, ElementsAre(Vector2{-145, 60}, Vector2{-145, -60}, Vector2{-35, 60}));
  // Two columns, one gap and the left inset: 200 + 10 + 5. The height is 200 + 20 + 15.
  EXPECT_EQ(grid->PreferredWidth(), 215);
  EXPECT_EQ(grid->PreferredHeight(0), 235);
}

TEST(RadialLayoutTest, GoesRoundClockwiseFromTheTop) {
  const auto room = Room({200, 200});
  const auto circle = room->Add<RadialLayout>();
  circle->SetRadius(50);
  for (int i = 0; i < 4; ++i) Object::Make("Cell", room);
  const auto second = room->ChildAt(1);
  EXPECT_NEAR((MiddleOf(second) - Vector2{50, 0}).Length(), 0, .001);
  // Angles grow anticlockwise, so a quarter turn clockwise is 270. As the last of four it is three
  // quarters round, which gives 90.
  EXPECT_FLOAT_EQ(second->Transform().LocalAngle(), 270);

  circle->SetEnabled(false);
  second->Transform().SetLastSibling();
  EXPECT_FLOAT_EQ(second->Transform().LocalAngle(), 270) << "it leaves them alone";
  circle->SetEnabled(true);
  EXPECT_FLOAT_EQ(second->Transform().LocalAngle(), 90);
}

TEST(AspectFitterTest, KeepsItsShapeInAnyRoom) {
  const auto room = Room({400, 100});
  const auto picture = Object::Make("Picture", room);
  picture->Add<AspectFitter>()->SetRatio(2);
  // The height is the limit here, 100 * 2 = 200. In the narrow room it is the width, 100 / 2 = 50.
  EXPECT_EQ(picture->Rectangle().Rect().Size(), Vector2(200, 100));
  room->Rectangle().SetSizeDelta({100, 400});
  World::Step(.1);
  EXPECT_EQ(picture->Rectangle().Rect().Size(), Vector2(100, 50));
}

}  // namespace
}  // namespace Lumen
