/*
 * Declares the interfaces that turn a source into display actions, target actions and end
 * locations. The source type is a template parameter, so each kind of source can have its own
 * implementations while the results keep the same types.
 */
#pragma once

#include <vector>

#include "app/liveops/ILiveOpsItem.h"

namespace Veltro {

// They make the parts of an item from what a source sends.

template <class TSource>
class ILiveOpsDisplayActionFactory {
 public:
  virtual ~ILiveOpsDisplayActionFactory() = default;
  virtual Ref<ILiveOpsDisplayAction> Create(const TSource& source) = 0;
};

template <class TSource>
class ILiveOpsTargetActionFactory {
 public:
  virtual ~ILiveOpsTargetActionFactory() = default;
  virtual Ref<ILiveOpsTargetAction> Create(const TSource& source) = 0;
};

// For a source that yields several actions for one item. ILiveOpsItem::TargetAction then gives out
// one at a time.
template <class TSource>
class ILiveOpsMultiTargetActionFactory {
 public:
  virtual ~ILiveOpsMultiTargetActionFactory() = default;
  virtual std::vector<Ref<ILiveOpsTargetAction>> CreateMany(const TSource& source) = 0;
};

template <class TSource>
class ILiveOpsEndLocationFactory {
 public:
  virtual ~ILiveOpsEndLocationFactory() = default;
  virtual Ref<ILiveOpsEndLocation> Create(const TSource& source) = 0;
};

template <class TSource>
class ILiveOpsMultiEndLocationFactory {
 public:
  virtual ~ILiveOpsMultiEndLocationFactory() = default;
  virtual std::vector<Ref<ILiveOpsEndLocation>> CreateMany(const TSource& source) = 0;
};

}  // namespace Veltro
