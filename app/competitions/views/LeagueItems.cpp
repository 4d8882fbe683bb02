#include "app/competitions/views/LeagueItems.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(ClubStandingItemPresenter, (PresenterBehaviour), ())
DESCRIBE(PlayerContributionItemPresenter, (PresenterBehaviour), ())
DESCRIBE(ClubStandingItemView, (ClubStandingItemView::Base), ())
DESCRIBE(PlayerContributionItemView, (PlayerContributionItemView::Base), ())

}  // namespace Veltro
