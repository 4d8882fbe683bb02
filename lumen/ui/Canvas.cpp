/*
 * Turns the trees below the root canvases into flat lists and paints them. Refresh walks a tree
 * depth first into nodes, which hold what an object passes down, and sheets, which hold what is
 * drawn in one go; it does so only when the tree or a canvas setting has changed. Draw refreshes,
 * works out place, alpha and visible area from the first node to the last, then paints sheet by
 * sheet. Graphics walks the same sheets, so its order is that of drawing. In the layout phase a
 * root canvas has its graphics measured again when its scale has changed.
 */
#include "lumen/ui/Canvas.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "lumen/assets/Resources.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Camera.h"
#include "lumen/drawing/Mesh2D.h"
#include "lumen/drawing/Painter.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/Graphic.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/SortingLayers.h"

namespace Lumen {

DESCRIBE(SortingLayers, (Asset), (Layers))
DESCRIBE(Canvas, (Component), (SortingLayer, Order, OverrideSorting, Camera))

namespace {

Placement PlacementOf(const Transform& transform) {
  const Vector3 position = transform.LocalPosition();
  const Vector3 scale = transform.LocalScale();
  const Quaternion rotation = transform.LocalRotation();
  // Most simply placed case: without a turn the axes are just the scale, and the two products can
  // be spared.
  if (rotation == Quaternion()) return {{scale.X, 0}, {0, scale.Y}, position.Flat()};
  return {(rotation * Vector3{scale.X, 0}).Flat(), (rotation * Vector3{0, scale.Y}).Flat(), position.Flat()};
}

Placement WorldPlacementOf(const Transform& transform) {
  const Pose pose = transform.WorldPose();
  return {pose.X.Flat(), pose.Y.Flat(), pose.Origin.Flat()};
}

// The upright area around a rectangle.
Rect Around(const Placement& placement, const Rect& rectangle) {
  // After a turn any corner may be the outermost, so all four count. A rectangle of 4 by 2 at the
  // origin, turned a quarter to the left, covers -2 to 0 across and 0 to 4 upwards.
  const Vector2 a = placement * rectangle.Min();
  const Vector2 b = placement * rectangle.Max();
  const Vector2 c = placement * Vector2{rectangle.X, rectangle.Max().Y};
  const Vector2 d = placement * Vector2{rectangle.Max().X, rectangle.Y};
  const auto [left, right] = std::minmax({a.X, b.X, c.X, d.X});
  const auto [low, high] = std::minmax({a.Y, b.Y, c.Y, d.Y});
  return {left, low, right - left, high - low};
}

// Parents come before their children, and siblings in their order.
bool ComesBefore(const Object& a, const Object& b) {
  // The sibling indices from the root down. Vectors compare item by item and a shorter one comes
  // before its own continuation, so {0, 2} lies before {0, 2, 1}, and that before {1}.
  const auto path = [](const Object& object) {
    std::vector<int> indices;
    for (Handle<Object> at = const_cast<Object*>(&object); at; at = at->Parent()) {
      indices.insert(indices.begin(), at->Transform().SiblingIndex());
    }
    return indices;
  };
  return path(a) < path(b);
}

// With the layers "Screens" and "Popups", "Popups" gives 1. No name, no list and an unknown name
// all give 0, the same as "Screens".
int LayerNumber(const std::string& name) {
  const auto list = name.empty() ? nullptr : Resources::Load<SortingLayers>("SortingLayers");
  if (!list) return 0;
  const auto found = std::ranges::find(list->Layers, name);
  return found == list->Layers.end() ? 0 : static_cast<int>(found - list->Layers.begin());
}

}  // namespace

// Everything that is drawn, in lists that change with the tree alone: most frames just walk along them.
class Canvas::Drawing {
 public:
  static Drawing& Current() {
    static Drawing drawing;
    return drawing;
  }

  void Refresh() {
    const std::uint64_t changes = Frames::Current().TreeChanges;
    // The settings of a canvas are plain fields that tell nobody of a change, so they are compared
    // here. The count is looked at first, so the pointers in known_ are followed only while the
    // tree is still the same.
    if (changes == changes_ && std::ranges::all_of(known_, &Known::Holds)) return;
    changes_ = changes;
    known_.clear();
    nodes_.clear();
    sheets_.clear();
    std::vector<Canvas*> roots;
    for (const auto& canvas : Canvas::AllRunning()) {
      known_.emplace_back(*canvas);
      // Nested canvases are met on the way down from their roots.
      if (canvas->IsRoot()) roots.push_back(canvas.Get());
    }
    std::ranges::sort(roots,
                      [](const Canvas* a, const Canvas* b) { return ComesBefore(a->Owner(), b->Owner()); });
    for (const Canvas* root : roots) Collect(root->Owner(), None, 0);
    // The sort has to be stable: sheets with the same layer and order keep the order of the
    // hierarchy in which they were collected.
    std::ranges::stable_sort(sheets_, {},
                             [](const Sheet& sheet) { return std::tuple(sheet.Layer, sheet.Order); });
  }

  template <class Visit>
  void Each(Visit&& visit) const {
    for (const Sheet& sheet : sheets_) {
      for (const auto& [graphic, node] : sheet.Graphics)
        visit(*graphic, nodes_[static_cast<std::size_t>(node)]);
    }
  }

  void Draw(Painter& painter) {
    Refresh();
    const Rect screen{0, 0, static_cast<float>(painter.Width()), static_cast<float>(painter.Height())};
    // One pass is enough because a node comes after the one above it, whose values are then those
    // of this frame.
    for (Node& node : nodes_) {
      const Node* above = node.Above == None ? nullptr : &nodes_[static_cast<std::size_t>(node.Above)];
      node.Place =
          (above ? above->Place : WorldPlacementAbove(*node.Rectangle)) * PlacementOf(*node.Rectangle);
      node.Alpha = above ? above->Alpha : 1;
      node.Shown = above ? above->Shown : screen;
      // Two groups with an alpha of 0.5, one in the other, leave 0.25 for what lies in both.
      if (node.Group) node.Alpha *= node.Group->Alpha;
      if (node.Clips)
        node.Shown = Intersection(node.Shown, Painter::Snap(Around(node.Place, node.Rectangle->Rect())));
    }
    Each([&painter](Graphic& graphic, const Node& node) {
      Color tint = graphic.Tint();
      tint.A *= node.Alpha;
      // Without the last digits, which change while something turns.
      const float scale = std::round(node.Place.Y.Length() * 1024) / 1024;
      // Written as a negation, the last test also turns away a scale that is not a number.
      if (tint.A <= 0 || node.Shown.Width <= 0 || node.Shown.Height <= 0 || !(scale > 0)) return;
      Frames::Attempt(&graphic, [&] {
        const Mesh2D& mesh = graphic.MeshFor({node.Rectangle->Rect(), scale});
        painter.SetClip(node.Shown);
        painter.Draw(mesh, node.Place, tint);
      });
    });
  }

 private:
  static constexpr std::int32_t None = -1;

  // The settings that the lists were made with.
  struct Known {
    explicit Known(const Canvas& canvas)
        : Owner(&canvas), Layer(canvas.SortingLayer), Order(canvas.Order), Override(canvas.OverrideSorting) {}
    bool Holds() const {
      return Owner->Order == Order && Owner->OverrideSorting == Override && Owner->SortingLayer == Layer;
    }

    const Canvas* Owner;
    std::string Layer;
    int Order;
    bool Override;
  };

  // An object on which something is drawn, or below which; parents come first.
  struct Node {
    const RectTransform* Rectangle;
    std::int32_t Above;
    const CanvasGroup* Group;
    bool Clips;
    // In this frame:
    Placement Place{};
    float Alpha = 1;
    Rect Shown{};
  };

  // What is drawn in one go: a canvas without those below that are sorted by themselves.
  struct Sheet {
    int Layer;
    int Order;
    std::vector<std::pair<Graphic*, std::int32_t>> Graphics;  // each with the number of its node
  };

  template <class T>
  static T* RunningOn(const Object& object) {
    const auto component = object.Get<T>();
    return component && component->Running() ? component.Get() : nullptr;
  }

  // Tells whether anything is drawn there.
  bool Collect(const Object& object, std::int32_t above, std::size_t sheet) {
    if (!object.ActiveInHierarchy()) return false;
    const Canvas* canvas = RunningOn<Canvas>(object);
    // A root opens a sheet of its own, a nested canvas only if it overrides the sorting. The sheet
    // goes down by value, so the siblings that follow still land in the one of the canvas above.
    if (canvas && (above == None || canvas->OverrideSorting)) {
      sheet = sheets_.size();
      sheets_.push_back({LayerNumber(canvas->SortingLayer), canvas->Order, {}});
    }
    // Nodes refer to each other by number, as the vector may move them while it grows.
    const auto number = static_cast<std::int32_t>(nodes_.size());
    nodes_.push_back(
        {&object.Rectangle(), above, RunningOn<CanvasGroup>(object), RunningOn<ClipRect>(object) != nullptr});
    bool drawn = false;
    for (const auto& graphic : object.GetAll<Graphic>()) {
      if (!graphic->Running()) continue;
      sheets_[sheet].Graphics.emplace_back(graphic.Get(), number);
      drawn = true;
    }
    for (std::size_t i = 0; i < object.ChildCount(); ++i) drawn |= Collect(*object.ChildAt(i), number, sheet);
    // Nodes below that draw nothing have already removed themselves, so the last one is this
    // object's own.
    if (!drawn) nodes_.pop_back();
    return drawn;
  }

  static Placement WorldPlacementAbove(const Transform& transform) {
    // A root canvas may lie below objects that are no canvas; their placement has no node and is
    // taken from the scene.
    const auto above = transform.Owner().Parent();
    return above ? WorldPlacementOf(above->Transform()) : Placement();
  }

  // A count that the tree does not start with, so that the first Refresh builds the lists.
  std::uint64_t changes_ = UINT64_MAX;
  std::vector<Known> known_;
  std::vector<Node> nodes_;
  std::vector<Sheet> sheets_;
};

bool Canvas::IsRoot() const {
  const auto parent = Owner().Parent();
  // The search starts at the parent, so that a canvas does not find itself.
  return !parent || !parent->GetAbove<Canvas>();
}

float Canvas::ScaleFactor() const {
  // A canvas that is no root has a parent with a canvas above, so neither step of the climb can
  // give null.
  Handle<Canvas> root = const_cast<Canvas*>(this);
  while (!root->IsRoot()) root = root->Owner().Parent()->GetAbove<Canvas>();
  const RectTransform& rectangle = root->Owner().Rectangle();
  rectangle.Rect();  // the layout sets the scale as well
  return rectangle.Scale().Y;
}

Rect Canvas::PixelRect() const { return PixelRect(Owner().Rectangle()); }

Rect Canvas::PixelRect(const RectTransform& rectangle) const {
  return Painter::Snap(Around(WorldPlacementOf(rectangle), rectangle.Rect()));
}

std::vector<Handle<Graphic>> Canvas::Graphics() {
  std::vector<Handle<Graphic>> all;
  // Brings the lists up to date for a caller who asks between a change and the next drawing.
  Drawing::Current().Refresh();
  Drawing::Current().Each([&all](Graphic& graphic, const auto&) { all.emplace_back(&graphic); });
  return all;
}

// The widths of characters are whole pixels, so texts have other proportions at another scale.
void Canvas::FollowScale() {
  if (!IsRoot()) return;
  const float scale = ScaleFactor();
  // Stores the new scale and compares the old one in one step. The first time that is 0, so
  // everything is measured once when the scale is known.
  if (std::exchange(scale_, scale) == scale) return;
  for (const auto& graphic : Owner().GetAllBelow<Graphic>()) graphic->Owner().Rectangle().Remeasure();
}

const FrameWork Canvas::followScale_(Phase::Layout, 0, [] {
  for (const auto& canvas : AllRunning()) canvas->FollowScale();
});
// Behind the cameras.
const FrameWork Canvas::draw_(Phase::Drawing, 100, [] {
  if (Painter* painter = Screen::Painter()) Drawing::Current().Draw(*painter);
});
// A new Drawing has its start count again, so the old pointers are gone and the next Refresh
// collects anew.
const Veltro::ProcessState Canvas::state_([] { Drawing::Current() = {}; });

}  // namespace Lumen
