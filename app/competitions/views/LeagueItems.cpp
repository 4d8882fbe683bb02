/*
 * Describes the two row templates and their classes by name; the views add no behavior to their
 * base.
 */
#include "app/competitions/views/LeagueItems.h"

#include "base/Classes.h"

namespace Veltro {

// The list is empty because the template has no fields to fill.
DESCRIBE(Prefabs::Views::ClubStandingItemProperties, (PrefabBehaviour), ())
DESCRIBE(Prefabs::Views::PlayerContributionItemProperties, (PrefabBehaviour),
         (PositionNumber, PlayerScore, PlayerName))
DESCRIBE(ClubStandingItemPresenter, (PresenterBehaviour), ())
DESCRIBE(PlayerContributionItemPresenter, (PresenterBehaviour), ())
DESCRIBE(ClubStandingItemView, (ClubStandingItemView::Base), ())
DESCRIBE(PlayerContributionItemView, (PlayerContributionItemView::Base), ())

}  // namespace Veltro
