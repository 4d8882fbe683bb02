#pragma once

#include <boost/describe/class.hpp>

#include "framework/mvp/PresenterBehaviour.h"

namespace Veltro {

// Works on the item that the trigger into its state has handed over.
template <class TItem>
class LiveOpsPresenter : public PresenterBehaviour, public IStateComponentWithPayload<Ref<TItem>> {
 public:
  const Ref<TItem>& Item() const { return item_; }
  void SetPayload(const Ref<TItem>& item) override { item_ = item; }

 private:
  Ref<TItem> item_;

  BOOST_DESCRIBE_CLASS(LiveOpsPresenter, (PresenterBehaviour), (), (), ())
};

}  // namespace Veltro
