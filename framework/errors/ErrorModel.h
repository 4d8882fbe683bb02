/*
 * Holds the queue of errors and two flags for what is on the screen. The base class takes the
 * posts, and AddToQueue decides whether and where an error goes in.
 */
#pragma once

#include "framework/app/MessengerModelBase.h"

namespace Veltro {

class ErrorModel final : public MessengerModelBase<Error>, public virtual IErrorModel {
 public:
  IBindableProperty<bool>& IsDisplayingError() override { return isDisplayingError_; }
  IBindableProperty<bool>& IsDisplayingNetworkLoss() override { return isDisplayingNetworkLoss_; }
  void NotifyErrorDisplayed() override { isDisplayingError_.Set(true); }
  void NotifyErrorDismissed() override { isDisplayingError_.Set(false); }
  void NotifyNetworkLossDisplayed() override { isDisplayingNetworkLoss_.Set(true); }
  void NotifyNetworkLossDismissed() override { isDisplayingNetworkLoss_.Set(false); }

  using MessengerModelBase::Post;
  // The using above keeps the base's Post visible; this overload would otherwise hide it from the
  // call below.
  void Post(const Ref<const Error>& error, const Listener<>& callback) override {
    Post(error->WithCallBack(callback, false));
  }

 private:
  bool AddToQueue(const Ref<const Error>& error) override;

  MutableBindableProperty<bool> isDisplayingError_;
  MutableBindableProperty<bool> isDisplayingNetworkLoss_;
};

}  // namespace Veltro
