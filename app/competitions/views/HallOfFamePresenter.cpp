/*
 * Fetches the top contributors and turns them into items that the view can show. Initialize asks
 * for them, the answer fills PlayerProfileItems, and TopContributorsLoaded then tells the view to
 * read that list. The UI is disabled from the request until an answer or a failure.
 */
#include "app/competitions/views/HallOfFamePresenter.h"

#include "app/competitions/ILeaguesModel.h"
#include "app/economy/IProfileModel.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/ui/text/GroupedText.h"
#include "games/assets/TextureLibraries.h"

namespace Veltro {

DESCRIBE(HallOfFamePreloader, (PresenterBehaviour), (OpenHallOfFame))
DESCRIBE(HallOfFamePresenter, (PresenterBehaviour), (Back, GoBack))

HallOfFameItemDecorator::HallOfFameItemDecorator(const ITopContributorData& contributor, std::int32_t rank,
                                                 const IProfileModel& profiles)
    : PlayerAvatar(
          PictureOfPlayer(contributor.PlayerProfile ? contributor.PlayerProfile->AvatarId : std::nullopt,
                          profiles.PlayerAvatarLibrary())),
      PlayerName(contributor.PlayerProfile ? contributor.PlayerProfile->Name.value_or("") : ""),
      ClubName(contributor.Club ? contributor.Club->Name.value_or("") : ""),
      ClubTopPlayer(contributor.Club),
      PlayerPosition(ToText(rank)),
      PlayerScore(GroupedText(contributor.Points.value_or(0))) {}

void HallOfFamePresenter::Initialize() {
  const auto application = Get<IApplicationModel>();
  application->DisableUI();
  Get<ILeaguesModel>()
      ->RequestTopContributors()
      ->Then(this,
             [this, application](const Ref<ITopContributors>& contributors) {
               // The event carries no data, so the items have to be in place before it is raised.
               AddItems(contributors);
               ShowTopContributors();
               application->EnableUI();
             })
      ->Fail(this, [application](const Failure& why) {
        // Has to come before the throw, or the UI would stay disabled and the player couldn't go
        // back.
        application->EnableUI();
        throw Exception("The hall of fame can't be shown", why);
      });
  Get<Analytics::IAnalyticsModel>()->LogEnterHallOfFame();
}

void HallOfFamePresenter::AddItems(const Ref<ITopContributors>& contributors) {
  // Such an answer leaves the list empty, and the event is raised all the same.
  if (!contributors || !contributors->Leaderboard) return;
  const auto profiles = Get<IProfileModel>();
  std::int32_t rank = 0;
  for (const auto& contributor : *contributors->Leaderboard) {
    // Ranks follow the order of the answer, so equal points still get different ranks, such as 2
    // and 3.
    PlayerProfileItems.push_back(MakeRef<IHallOfFameItemDecorator>(*contributor, ++rank, *profiles));
  }
}

IBindableProperty<bool>& HallOfFamePresenter::UiEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

}  // namespace Veltro
