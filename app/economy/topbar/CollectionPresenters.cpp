/*
 * Registers both presenters with the class descriptions and lists the locker's triggers and their
 * methods by name.
 */
#include "app/economy/topbar/CollectionPresenters.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(CollectionLockerPresenter, (PresenterBehaviour),
         (Closed, BackToLobby, OpenClubSettings, TriggerClosed, TriggerBackToLobby, TriggerOpenClubSettings))
DESCRIBE(CollectionsPresenter, (PresenterBehaviour), ())

}  // namespace Veltro
