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
  const auto element = Owner().Get<Lumen::LayoutElement>();
  const auto parent = Owner().Parent();
  if (!element || !parent) throw Exception("Add this component to the stage before calling Resize");
  const Shape shape = ShapeOf(*this, size);
  const float height = parent->Rectangle().Rect().Height * shape.HeightRatio;
  element->SetPreferredHeight(height);
  element->SetPreferredWidth(height / shape.AspectRatio);
}

}  // namespace Veltro
