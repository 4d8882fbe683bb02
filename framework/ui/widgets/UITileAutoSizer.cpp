/*
 * Sizes a tile from the height of its row: the kind of tile picks a share of that height and a
 * ratio, and the results go to the LayoutElement of the same object. The first Resize reads the
 * height from the parent and hands it to the second, which remembers the kind so that Follow can
 * repeat the work for a new height.
 */
#include "framework/ui/widgets/UITileAutoSizer.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(UITileAutoSizer, (Lumen::Component),
         (SmallAspectRatio, TallApsectRatio, HugeAspectRatio, WideAspectRatio, DefaultSmallHeightRatio,
          DefaultTallHeightRatio, DefaultHugeHeightRatio, DefaultWideHeightRatio))

namespace {

constexpr const char* NotOnStage = "Add this component to the stage before calling Resize";

struct Shape {
  float HeightRatio;
  float AspectRatio;
};

Shape ShapeOf(const UITileAutoSizer& sizer, TileSize size) {
  switch (size) {
    case TileSize::Small:
      return {sizer.DefaultSmallHeightRatio, sizer.SmallAspectRatio};
    case TileSize::Tall:
      return {sizer.DefaultTallHeightRatio, sizer.TallApsectRatio};
    case TileSize::Huge:
      return {sizer.DefaultHugeHeightRatio, sizer.HugeAspectRatio};
    case TileSize::Wide:
      return {sizer.DefaultWideHeightRatio, sizer.WideAspectRatio};
    default:
      throw Exception("Using invalid TileSize");
  }
}

}  // namespace

void UITileAutoSizer::Resize(TileSize size) {
  const auto parent = Owner().Parent();
  if (!parent) throw Exception(NotOnStage);
  Resize(size, parent->Rectangle().Rect().Height);
}

void UITileAutoSizer::Resize(TileSize size, float rowHeight) {
  const auto element = Owner().Get<Lumen::LayoutElement>();
  if (!element) throw Exception(NotOnStage);
  const Shape shape = ShapeOf(*this, size);
  const float height = rowHeight * shape.HeightRatio;
  element->SetPreferredHeight(height);
  // In a row of 400 a Small tile is 400 * .45 = 180 high and 180 / .939, about 191.69, wide.
  element->SetPreferredWidth(height / shape.AspectRatio);
  // Stored last, so a throw above leaves Follow with the former kind, or with none.
  size_ = size;
}

void UITileAutoSizer::Follow(float rowHeight) {
  if (size_) Resize(*size_, rowHeight);
}

}  // namespace Veltro
