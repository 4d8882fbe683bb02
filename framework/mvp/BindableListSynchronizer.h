#pragma once

#include <algorithm>
#include <functional>
#include <optional>

#include "framework/mvp/BindableList.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

// Keeps a list of what a screen shows in step with a model's list. Targets whose source item stays are kept,
// in the source's order.
template <class TSource, class TTarget>
class BindableListSynchronizer : public Tracked {
 public:
  using Mapper = std::function<TTarget(const TSource&)>;                // makes the target for a source
  using Matcher = std::function<bool(const TTarget&, const TSource&)>;  // whether one stands for the other
  using DeleteHandler = std::function<void(const TTarget&)>;
  using IndexChangeHandler = std::function<void(std::size_t newIndex, const TTarget&)>;  // also of new ones

  // The handlers, which are optional, run before the target list changes.
  BindableListSynchronizer(BindableList<TSource>& source, MutableList<TTarget>& target, Mapper mapper,
                           Matcher matcher, DeleteHandler deleted = {}, IndexChangeHandler indexChanged = {})
      : source_(&source),
        target_(&target),
        mapper_(std::move(mapper)),
        matcher_(std::move(matcher)),
        deleted_(std::move(deleted)),
        indexChanged_(std::move(indexChanged)) {
    source.AddListenerAndCallIt(this, &BindableListSynchronizer::Synchronize);
  }

  // The target keeps its items.
  void Unwatch() {
    if (source_) source_->OnChange.Remove(this, &BindableListSynchronizer::Synchronize);
  }

 private:
  struct Item {
    std::size_t index;  // in the target
    TTarget target;
  };

  void Synchronize(ImmutableList<TSource>& sources) {
    std::vector<Item> remaining;
    for (const TTarget& target : target_->Immutable()) remaining.push_back({remaining.size(), target});

    std::vector<TTarget> kept;
    kept.reserve(sources.size());
    for (const TSource& source : sources) {
      const auto match =
          std::ranges::find_if(remaining, [&](const Item& item) { return matcher_(item.target, source); });
      std::optional<std::size_t> oldIndex;
      if (match == remaining.end()) {
        kept.push_back(mapper_(source));
      } else {
        oldIndex = match->index;
        kept.push_back(std::move(match->target));
        remaining.erase(match);
      }
      const std::size_t index = kept.size() - 1;
      if (oldIndex != index && indexChanged_) indexChanged_(index, kept.back());
    }

    if (deleted_) {
      for (const Item& item : remaining) deleted_(item.target);
    }
    target_->SetItems(std::move(kept));
  }

  Lumen::Handle<BindableList<TSource>> source_;
  Lumen::Handle<MutableList<TTarget>> target_;
  Mapper mapper_;
  Matcher matcher_;
  DeleteHandler deleted_;
  IndexChangeHandler indexChanged_;
};

}  // namespace Veltro
