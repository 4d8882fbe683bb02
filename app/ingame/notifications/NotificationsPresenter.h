#pragma once

#include "app/ingame/INotificationsModel.h"
#include "framework/mvp/PresenterBehaviour.h"

namespace Lumen {
class Image;
}

namespace Veltro {

namespace Framework::Notifications {

// Brings an area of the screen the notifications that it shows.
class NotificationsPresenter : public PresenterBehaviour {
 public:
  Event<> Disabled;  // what is shown has to go

  void OnEnterState() override;

  bool IsEnabled() { return Get<INotificationsModel>()->IsEnabled(); }
  void SetIsEnabled(bool enabled) { Get<INotificationsModel>()->SetIsEnabled(enabled); }

  template <class T>
  void Subscribe(Listener<const T&> handler) {
    Get<INotificationsModel>()->Subscribe(std::move(handler));
  }
  template <class T>
  void Unsubscribe(const Listener<const T&>& handler) {
    Get<INotificationsModel>()->Unsubscribe(handler);
  }
  void DispatchPending() { Get<INotificationsModel>()->DispatchPending(); }
};

}  // namespace Framework::Notifications

namespace Notifications {

class NotificationsPresenter : public Framework::Notifications::NotificationsPresenter {
 public:
  void Translate(Lumen::Image& image, bool embedded);
};

}  // namespace Notifications

}  // namespace Veltro
