/*
 * Describes the presenters of round news. Closed is named once, at RoundNewsPresenter, and the
 * five derived ones refer to that class as their base.
 */
#include "app/competitions/prizes/RoundNews.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(RoundNewsPresenter, (PresenterBehaviour), (Closed))
DESCRIBE(ClubPromotedPresenter, (RoundNewsPresenter), ())
DESCRIBE(ClubDemotedPresenter, (RoundNewsPresenter), ())
DESCRIBE(ClubRewardsPresenter, (RoundNewsPresenter), ())
DESCRIBE(SeasonRewardsPresenter, (RoundNewsPresenter), ())
DESCRIBE(EndOfSeasonPresenter, (RoundNewsPresenter), ())
DESCRIBE(SeasonLeagueContributionPresenter, (PresenterBehaviour), (SeasonRewards))

}  // namespace Veltro
