#pragma once

#include "app/ingame/INotificationsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Nobody shows notifications yet, so none is kept.
class NotificationsModel final : public Model, public virtual INotificationsModel {
 public:
  bool IsEnabled() const override { return isEnabled_; }
  void SetIsEnabled(bool enabled) override { isEnabled_ = enabled; }
  void Queue(const Ref<const INotification>&) override {}

 private:
  bool isEnabled_ = false;
};

}  // namespace Veltro
