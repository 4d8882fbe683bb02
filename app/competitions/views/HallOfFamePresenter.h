#pragma once

#include <string>
#include <vector>

#include "contracts/leagues/TopContributors.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Lumen {
class Texture;
}

// The players who have done most for their clubs, in all leagues.
namespace Veltro {

class IProfileModel;

// Stands before the hall, so that no visual transition leads into it: the answer to what it asks for first
// would come before anybody listens.
class HallOfFamePreloader final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> OpenHallOfFame;

  void OnStartState() override { OpenHallOfFame.Fire(); }
};

class HallOfFameItemDecorator {
 public:
  // Ranks count from 1.
  HallOfFameItemDecorator(const ITopContributorData& contributor, std::int32_t rank,
                          const IProfileModel& profiles);

  MutableBindableProperty<Ref<Lumen::Texture>> PlayerAvatar;
  const std::string PlayerName;
  const std::string ClubName;
  const Ref<LeaguesClient::IClub> ClubTopPlayer;  // none for who has left it
  const std::string PlayerPosition;
  const std::string PlayerScore;
  bool IsSelected = false;

  void ToggleSelected(bool selected) { IsSelected = selected; }
};
using IHallOfFameItemDecorator = HallOfFameItemDecorator;

class HallOfFamePresenter final : public PresenterBehaviour {
 public:
  Trigger<> Back;

  Event<> TopContributorsLoaded;
  std::vector<Ref<IHallOfFameItemDecorator>> PlayerProfileItems;  // the best one first

  void Initialize() override;

  IBindableProperty<bool>& UiEnabled();
  void GoBack() { Back.Fire(); }
  void ShowTopContributors() { TopContributorsLoaded.Raise(); }

 private:
  void AddItems(const Ref<ITopContributors>& contributors);
};

}  // namespace Veltro
