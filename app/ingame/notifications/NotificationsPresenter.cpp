/*
 * Passes the model's Disabled on as the presenter's own event, and has the locale model translate
 * images for the derived presenter.
 */
#include "app/ingame/notifications/NotificationsPresenter.h"

#include "base/Classes.h"
#include "games/locale/ILocaleModel.h"

namespace Veltro {

namespace Framework::Notifications {

DESCRIBE(NotificationsPresenter, (PresenterBehaviour), ())

void NotificationsPresenter::OnEnterState() {
  // Bound to Entered() and not to the presenter, since each entry subscribes anew.
  Get<INotificationsModel>()->Disabled.Add(Entered(), &Disabled, &Event<>::Raise);
}

}  // namespace Framework::Notifications

namespace Notifications {

DESCRIBE(NotificationsPresenter, (Framework::Notifications::NotificationsPresenter), ())

void NotificationsPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

}  // namespace Notifications

}  // namespace Veltro
