/*
 * Fills the top bar with the player's club points, her rank, her contribution and her profile. The
 * presenters fetch from the club, profile and avatar models. The two club views set their texts in
 * Initialize, then follow OnChange until Dispose removes the same listeners. The profile view sets
 * its name and picture on entering the state instead, and its click listener lives only from entry
 * to exit.
 */
#include "app/lobby/widgets/TopBarWidgets.h"

#include "app/clubs/IClubsModel.h"
#include "app/economy/IProfileModel.h"
#include "app/economy/IUserAvatarModel.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/GroupedText.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

namespace Veltro {

DESCRIBE(TopBarPointsPresenter, (ClubWidgetPresenter), ())
DESCRIBE(TopBarPointsView, (TopBarPointsView::Base), ())
DESCRIBE(PlayerTopBarProfilePresenter, (PresenterBehaviour), ())
DESCRIBE(PlayerTopBarProfileView, (PlayerTopBarProfileView::Base), ())
DESCRIBE(PlayerScrollBarInformationPresenter, (PresenterBehaviour), (OpenPlayerProfile))
DESCRIBE(PlayerScrollBarInformationView, (PlayerScrollBarInformationView::Base), ())
DESCRIBE(CharmPresenter, (PresenterBehaviour), ())
DESCRIBE(CharmView, (CharmView::Base), ())

// ---- Points and rank

IBindableProperty<std::int32_t>& TopBarPointsPresenter::DisplayLeaguePoints() {
  return Get<IClubsModel>()->DisplayClubPlayerPoints();
}
IBindableProperty<std::int32_t>& TopBarPointsPresenter::DisplayLeagueRank() {
  return Get<IClubsModel>()->DisplayClubPlayerRank();
}

std::int32_t TopBarPointsPresenter::GetPlayerPoints() {
  // Zero stands both for being in no club and for a club profile that has no points yet.
  return IsInClub() ? Get<IClubsModel>()->ClubsUserProfile()->UserPoints.value_or(0) : 0;
}

std::int32_t TopBarPointsPresenter::GetPlayerRank() {
  return IsInClub() ? Get<IClubsModel>()->ClubsUserProfile()->UserRank.value_or(0) : 0;
}

std::int32_t TopBarPointsPresenter::GetTotalPlayers() {
  const auto club = Get<IClubsModel>()->Club();
  return club ? club->MembersNumber.value_or(0) : 0;
}

void TopBarPointsView::Initialize() {
  const auto presenter = Presenter();
  // Leaves before any listener is added, so joining a club later doesn't bring this view back.
  if (!presenter->IsInClub()) return Owner().SetActive(false);
  Prefab()->TournamentPointsSuffixText->SetText(Translate(TranslationKeys::TOP_BAR_POINTS_SUFFIX));
  presenter->DisplayLeaguePoints().OnChange.Add(this, &TopBarPointsView::ChangePoints);
  presenter->DisplayLeagueRank().OnChange.Add(this, &TopBarPointsView::ShowRank);
  // The first values come from the club profile; the bindable properties supply only the later
  // changes.
  ShowPoints(presenter->GetPlayerPoints());
  ShowRank(presenter->GetPlayerRank());
}

void TopBarPointsView::Dispose() {
  // Object and method must be the pair given to Add, as they are what identifies the listener.
  Presenter()->DisplayLeaguePoints().OnChange.Remove(this, &TopBarPointsView::ChangePoints);
  Presenter()->DisplayLeagueRank().OnChange.Remove(this, &TopBarPointsView::ShowRank);
}

void TopBarPointsView::ChangePoints(std::int32_t points) {
  // The listener outlasts membership, so a change that arrives after the player has left her club
  // is ignored.
  if (Presenter()->IsInClub()) ShowPoints(points);
}

void TopBarPointsView::ShowPoints(std::int32_t points) {
  Prefab()->TournamentPointsText->SetText(Translate(TranslationKeys::NOT_LOCALISED, GroupedText(points)));
}

void TopBarPointsView::ShowRank(std::int32_t rank) {
  constexpr auto key = TranslationKeys::TOP_BAR_POINTS_TOURNAMENTS_RANKING;
  // Ranks start at 1, so 0, which GetPlayerRank gives for no rank, shows a dash for both numbers.
  // Rank 3 in a club of 50 passes 3 and 50. The member count is read anew each time.
  Prefab()->ClubTournamentPositionText->SetText(
      rank < 1 ? Translate(key, "-", "-") : Translate(key, rank, Presenter()->GetTotalPlayers()));
}

// ---- Contribution to the club

IBindableProperty<std::int32_t>& PlayerTopBarProfilePresenter::DisplayLeaguePoints() {
  return Get<IClubsModel>()->DisplayClubPlayerPoints();
}

void PlayerTopBarProfileView::Initialize() {
  Presenter()->DisplayLeaguePoints().OnChange.Add(this, &PlayerTopBarProfileView::ChangePoints);
  // The starting value is shown at once; only later changes go through ChangeTo and may be counted
  // up.
  points_.JumpTo(Presenter()->DisplayLeaguePoints().Value());
  Prefab()->ClubContributionHeaderText->SetText(
      Translate(TranslationKeys::COMPONENT_TOP_BAR_CLUB_CONTRIBUTION));
}

void PlayerTopBarProfileView::Dispose() {
  Presenter()->DisplayLeaguePoints().OnChange.Remove(this, &PlayerTopBarProfileView::ChangePoints);
  // Ends a count still under way, which would otherwise go on calling ShowPoints on a view that is
  // being disposed.
  points_.Finish();
}

void PlayerTopBarProfileView::ChangePoints(std::int32_t points) {
  // exchange returns the old value, so only the first change starts the switcher. Nothing in this
  // class sets the flag back.
  if (!std::exchange(isSwitching_, true)) {
    Prefab()->SwitcherAnimation->PlayAnimation(SwitcherAnimationState::StartSwitcher);
  }
  // The switcher above starts whatever ChangeTo answers; the points animation plays only if it
  // returns true.
  if (!points_.ChangeTo(points)) return;
  Prefab()->LeaguePointsAnimation->PlayAnimation(LeaguePointsAnimationState::LeaguePointsUpdated);
}

// Called by points_ with the value the count has reached, not directly by ChangePoints.
void PlayerTopBarProfileView::ShowPoints(std::int64_t points) {
  Prefab()->ClubContributionAmountText->SetText(
      Translate(TranslationKeys::NOT_LOCALISED, GroupedText(points)));
}

// ---- Picture and name

Ref<PlayerProfileClient::IPlayerProfile> PlayerScrollBarInformationPresenter::ProfileInfo() {
  return Get<IProfileModel>()->ProfileInfo();
}

Text PlayerScrollBarInformationPresenter::ProfileName() {
  const auto profile = ProfileInfo();
  return profile ? profile->Name : Text();
}

Ref<Veltro::PlayerAvatarLibrary> PlayerScrollBarInformationPresenter::PlayerAvatarLibrary() {
  return Get<IProfileModel>()->PlayerAvatarLibrary();
}
IBindableProperty<Ref<Lumen::Texture>>& PlayerScrollBarInformationPresenter::UserAvatar() {
  return Get<IUserAvatarModel>()->UserAvatar();
}
IBindableProperty<bool>& PlayerScrollBarInformationPresenter::UiEnabled() {
  return Get<IApplicationModel>()->UIEnabled();
}

void PlayerScrollBarInformationPresenter::TriggerOpenPlayerProfile() {
  const auto profile = ProfileInfo();
  const auto player = Get<IClubsModel>()->ClubsUserProfile();
  // Comes before the trigger, so whoever opens the profile finds the club profile already filled
  // in. The profile passed on may be null.
  player->SetProfileInfo(profile);
  OpenPlayerProfile.Fire({.IsSelf = true, .PlayerClubsProfile = player});
  // The profile opens even without profile data; only the log entry is left out, because it needs
  // the user id.
  if (profile) Get<Analytics::IAnalyticsModel>()->LogEnterYourProfileScreen(profile->UserId);
}

void PlayerScrollBarInformationView::Initialize() {
  // Follows changes only, so until the first one the button stays as the prefab has it.
  Presenter()->UiEnabled().OnChange.Add(this, &PlayerScrollBarInformationView::EnableButton);
}

void PlayerScrollBarInformationView::OnEnterState() {
  Prefab()->PlayerProfileButton->Clicked.Add(Presenter().Get(),
                                             &PlayerScrollBarInformationPresenter::TriggerOpenPlayerProfile);
  Prefab()->PlayerNameText->SetText(Translate(TranslationKeys::NOT_LOCALISED, Presenter()->ProfileName()));
  // With no picture to choose, the image keeps the texture it has.
  if (const auto picture = ChoosePicture()) Prefab()->UserImage->SetTexture(picture);
}

// Undoes the Add in OnEnterState; without it a second entry would open the profile twice for one
// press. It removes every listener, so others shouldn't hang theirs on this button.
void PlayerScrollBarInformationView::OnExitState() { Prefab()->PlayerProfileButton->Clicked.RemoveAll(); }

void PlayerScrollBarInformationView::Dispose() {
  Presenter()->UiEnabled().OnChange.Remove(this, &PlayerScrollBarInformationView::EnableButton);
}

void PlayerScrollBarInformationView::EnableButton(bool enabled) {
  Prefab()->PlayerProfileButton->SetInteractable(enabled);
}

Ref<Lumen::Texture> PlayerScrollBarInformationView::ChoosePicture() const {
  const auto profile = Presenter()->ProfileInfo();
  // The sign chooses the source: negative for the player's own picture, positive for one from the
  // library, 0 for the default. A missing profile or avatar id counts as 0.
  const std::int32_t id = profile ? profile->AvatarId.value_or(0) : 0;
  const auto& own = Presenter()->UserAvatar().Value();
  // With id -1 and a loaded picture, that picture is used. If it isn't there, -1 falls through to
  // the library's default.
  if (id < 0 && own) return own;
  const auto library = Presenter()->PlayerAvatarLibrary();
  // The library may be missing; the null returned here is what OnEnterState checks for.
  if (!library) return nullptr;
  return id > 0 ? library->GetAvatar(id) : library->GetDefaultAvatar();
}

}  // namespace Veltro
