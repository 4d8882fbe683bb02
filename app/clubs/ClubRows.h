#pragma once

#include <algorithm>
#include <vector>

#include "app/clubs/ComponentBuilder.h"

namespace Veltro {

// The rows of a list, of which one is selected. They tell of presses by an event Pressed, which names the
// row.
//
//   members_.WithPrefab(Prefab()->MemberPrefab, Prefab()->Container);
//   members_.Add(decorator)->Pressed.Add(this, &MembersView::Choose);
template <class View, class Decorator>
class ClubRows {
 public:
  using Row = Lumen::Handle<View>;

  void WithPrefab(const Lumen::Handle<Lumen::Object>& prefab, const Lumen::Handle<Lumen::Object>& container) {
    builder_.WithPrefab(prefab).WithInitialParent(container);
    container_ = container;
  }

  // The last one of the list, and not selected.
  Row Add(const Ref<Decorator>& decorator) {
    const Row row = builder_.Build(decorator, container_);
    row->Initialize(decorator);
    row->ToggleSelected(false);
    rows_.push_back(row);
    return row;
  }

  void Select(const Row& chosen) {
    selected_ = chosen;
    for (const Row& row : rows_) {
      if (row && row != chosen) row->ToggleSelected(false);
    }
    if (chosen) chosen->ToggleSelected(true);
  }
  const Row& Selected() const { return selected_; }

  template <class Condition>
  Row Find(Condition condition) const {
    const auto found =
        std::ranges::find_if(rows_, [&](const Row& row) { return row && condition(*row->Decorator); });
    return found == rows_.end() ? Row() : *found;
  }
  const std::vector<Row>& All() const { return rows_; }
  bool IsEmpty() const { return rows_.empty(); }

  void Clear() {
    selected_ = {};
    for (const Row& row : std::exchange(rows_, {})) {
      if (row) row->Owner().Destroy();
    }
  }

 private:
  ComponentBuilder<View, Decorator> builder_;
  Lumen::Handle<Lumen::Object> container_;
  std::vector<Row> rows_;
  Row selected_;
};

}  // namespace Veltro
