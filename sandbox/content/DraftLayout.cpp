/*
 * Nests the widgets drafted for a class's fields into one another and spreads widgets over rows.
 * JoinParts first settles which field belongs to which other one, then moves the trees and leaves
 * an empty optional wherever a widget went into another. InRows orders widgets by place and lets
 * neighbours that want the same number abreast share a row.
 */
#include "sandbox/content/DraftLayout.h"

#include <algorithm>

#include "base/Format.h"
#include "lumen/ui/Label.h"
#include "sandbox/content/Holders.h"

namespace Veltro {
namespace {

constexpr int MostAbreast = 4;

// The slots are the whole's own: those of parts that are in it already don't count.
struct Slots {
  bool Caption;
  bool Content;
};

// A part takes over a slot or becomes a child. For a slot, only its field's name goes into the
// whole and its own tree is dropped. Otherwise the tree goes under the content or, without one,
// under the piece named like the whole's field, which must exist.
void Put(Piece part, const FieldInfo& partField, Piece& whole, const FieldInfo& wholeField, Slots slots) {
  const std::string name(partField.Name);
  const ClassInfo* info = TargetOf(*partField.Type);
  Piece* caption = slots.Caption ? whole.Find("the caption") : nullptr;
  Piece* content = slots.Content ? whole.Find("the content") : nullptr;
  if (caption && info && info->IsA(typeid(Lumen::Label))) {
    caption->Become(*info);
    whole.Replace("the caption", name);
  } else if (content && RefersToAnything(*partField.Type)) {
    whole.Replace("the content", name);
  } else {
    Piece& around = content ? *content : *whole.Find(wholeField.Name);
    around.Children.push_back(std::move(part));
  }
}

}  // namespace

void JoinParts(const ClassInfo& owner, const std::vector<FieldInfo>& fields, const DraftNotes& notes,
               std::vector<std::optional<Theme::Widget>>& widgets) {
  std::vector<std::vector<std::size_t>> parts(fields.size());
  std::vector<bool> isPart(fields.size());
  for (std::size_t whole = 0; whole < fields.size(); ++whole) {
    if (!widgets[whole]) continue;
    const bool saysOneThing = widgets[whole]->Tree.Find("the caption");
    for (const std::string& name : notes.PartsOf(owner, fields[whole])) {
      const auto found = std::ranges::find(fields, name, &FieldInfo::Name);
      const auto part = static_cast<std::size_t>(found - fields.begin());
      // A field joins just one whole, the first in field order that can take it. An unknown name
      // gives an index past the end, so that test must come before widgets is indexed.
      if (found == fields.end() || part == whole || !widgets[part] || isPart[part]) continue;
      parts[whole].push_back(part);
      isPart[part] = true;
      if (saysOneThing) break;
    }
  }
  // From the inside out.
  const auto join = [&](const auto& self, std::size_t whole) -> void {
    if (parts[whole].empty()) return;
    Piece& tree = widgets[whole]->Tree;
    const Slots slots{tree.Find("the caption") != nullptr, tree.Find("the content") != nullptr};
    for (const std::size_t part : parts[whole]) {
      // The part must be complete before Put takes its tree.
      self(self, part);
      Put(std::move(widgets[part]->Tree), fields[part], tree, fields[whole], slots);
      widgets[part].reset();
    }
  };
  for (std::size_t i = 0; i < fields.size(); ++i) {
    // Fields that are parts of each other in a ring have no outermost one, so they are never
    // joined and keep their own widgets.
    if (!isPart[i]) join(join, i);
  }
}

std::vector<Piece> InRows(std::vector<Theme::Widget> widgets, Density density, const Theme& theme) {
  using Place = Theme::Place;
  const auto isFree = [](const auto& widget) {
    return widget.Place == Place::Corner || widget.Place == Place::Hidden;
  };
  const auto isOnTop = [](const auto& widget) { return widget.Place == Place::Top; };
  // The inner call returns the range behind the free widgets, so the order becomes free, top,
  // rest.
  std::ranges::stable_partition(std::ranges::stable_partition(widgets, isFree), isOnTop);

  std::vector<Piece> rows;
  int abreast = 1;  // in the last row
  int room = 0;
  for (Theme::Widget& widget : widgets) {
    const bool shares = density == Density::Crowded ? widget.Abreast > 0 : widget.Abreast > 1;
    const int wanted = !shares ? 1 : density == Density::Crowded ? MostAbreast : widget.Abreast;
    if (isFree(widget) || wanted == 1) {
      rows.push_back(std::move(widget.Tree));
      room = 0;
      continue;
    }
    // Three airy widgets with Abreast 2 make rows of two and one. A 3 after a single 2 opens a new
    // row, though a place is left.
    if (room == 0 || wanted != abreast) {
      rows.push_back(theme.Part("Row", Format("row {0}", rows.size())));
      abreast = room = wanted;
    }
    rows.back().Children.push_back(std::move(widget.Tree));
    --room;
  }
  return rows;
}

}  // namespace Veltro
