/*
 * Checks the size of each kind of tile in a row 400 high, and the exceptions for a missing layout
 * element, an invalid kind and a missing parent.
 */
#include "framework/ui/widgets/UITileAutoSizer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/scene/Object.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

TEST(UITileAutoSizerTest, SizesATileByTheHeightOfItsRow) {
  const auto row = Lumen::Object::Make("Row");
  row->Rectangle().SetSize({1000, 400});
  const auto tile = Lumen::Object::Make("Tile", row);
  const auto sizer = tile->Add<UITileAutoSizer>();
  const auto resize = [&sizer](TileSize size) { return [&sizer, size] { sizer->Resize(size); }; };
  using testing::ThrowsMessage;
  // The tile has a parent already but no LayoutElement, so this throw comes from the Resize that
  // takes a height.
  EXPECT_THAT(resize(TileSize::Small),
              ThrowsMessage<Exception>("Add this component to the stage before calling Resize"));

  const auto element = tile->Add<Lumen::LayoutElement>();
  struct Case {
    TileSize Size;
    float Width;
    float Height;
  };
  // Tall takes the whole row: 400 * 1 = 400 high and 400 / 2.095, about 190.93, wide.
  for (const auto& [size, width, height] :
       {Case{TileSize::Small, 191.69f, 180}, Case{TileSize::Tall, 190.93f, 400},
        Case{TileSize::Huge, 409.84f, 400}, Case{TileSize::Wide, 377.36f, 180}}) {
    sizer->Resize(size);
    EXPECT_NEAR(element->PreferredWidth(), width, .01);
    EXPECT_NEAR(element->PreferredHeight(), height, .01);
  }
  EXPECT_THAT(resize(TileSize::None), ThrowsMessage<Exception>("Using invalid TileSize"));

  // The element is still there; now the lookup of the parent fails.
  tile->SetParent(nullptr);
  EXPECT_THAT(resize(TileSize::Small),
              ThrowsMessage<Exception>("Add this component to the stage before calling Resize"));
}

}  // namespace
}  // namespace Veltro
