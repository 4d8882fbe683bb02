/*
 * Fills the small player widgets of the top bars: points and rank in the club, the contribution
 * that counts up in the lobby, and the picture and name that open the profile. The presenters hold
 * hardly any state and pass on what the shared models know, while the views listen to those models
 * and write texts and pictures. OnChange reports later changes only, so a view also has to draw
 * the present state itself. The counted points are the exception: they live outside the widgets,
 * so they outlast a bar that is closed.
 */
#include "app/economy/topbar/PlayerWidgets.h"

#include "app/clubs/IClubsModel.h"
#include "app/economy/IProfileModel.h"
#include "app/economy/IUserAvatarModel.h"
#include "base/ProcessState.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/GroupedText.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::TopBar::TopBarPointsProperties, (PrefabBehaviour),
         (ClubTournamentPositionText, TournamentPointsText, TournamentPointsSuffixText))
DESCRIBE(Prefabs::Components::TopBar::PlayerTopBarProfileProperties, (PrefabBehaviour),
         (ClubContributionContainer, ClubContributionHeaderText, ClubContributionAmountText, CharmImage,
          LeaguePointsAnimation, SwitcherAnimation))
DESCRIBE(Prefabs::Components::TopBar::PlayerScrollBarInformationProperties, (PrefabBehaviour),
         (UserImage, PlayerProfileButton, PlayerNameText))
DESCRIBE(Prefabs::Components::TopBar::PlayerTopBarInformationProperties, (PrefabBehaviour),
         (ActiveViewSelector, PlayerProgressContainer, PlayerProfileContainer, UserImage,
          PlayerProfileButton))
DESCRIBE(Prefabs::CharmProperties, (PrefabBehaviour), (Animator))
DESCRIBE(TopBarPointsPresenter, (ClubWidgetPresenter), ())
DESCRIBE(TopBarPointsView, (TopBarPointsView::Base), ())
DESCRIBE(PlayerTopBarProfilePresenter, (PresenterBehaviour), ())
DESCRIBE(PlayerTopBarProfileView, (PlayerTopBarProfileView::Base), ())
DESCRIBE(PlayerInformationPresenter, (PresenterBehaviour), (OpenPlayerProfile))
DESCRIBE(PlayerScrollBarInformationPresenter, (PlayerInformationPresenter), ())
DESCRIBE(PlayerScrollBarInformationView, (PlayerScrollBarInformationView::Base), ())
DESCRIBE(PlayerTopBarInformationPresenter, (PlayerInformationPresenter), ())
DESCRIBE(PlayerTopBarInformationView, (PlayerTopBarInformationView::Base), ())
DESCRIBE(CharmPresenter, (PresenterBehaviour), ())
DESCRIBE(CharmView, (CharmView::Base), ())

namespace {

// A game's top bar doesn't show the points, so the lobby's goes on from where it was left.
struct CountedPoints {
  std::optional<std::int64_t> Member;  // of which club
  std::int32_t Points;
};
// Empty until a bar first asks for it. It is shared by all contribution widgets, one after the
// other.
std::optional<CountedPoints> counted;
// Registers the reset that empties the points again, so they don't carry over when the process
// state is made fresh.
const ProcessState freshCountedPoints([] { counted.reset(); });

}  // namespace

// ---- Points and rank

IBindableProperty<std::int32_t>& TopBarPointsPresenter::DisplayLeaguePoints() {
  return Get<IClubsModel>()->DisplayClubPlayerPoints();
}
IBindableProperty<std::int32_t>& TopBarPointsPresenter::DisplayLeagueRank() {
  return Get<IClubsModel>()->DisplayClubPlayerRank();
}

std::int32_t TopBarPointsPresenter::GetPlayerPoints() {
  // Without a club the profile isn't asked at all, and a profile without points counts as 0 too.
  return IsInClub() ? Get<IClubsModel>()->ClubsUserProfile()->UserPoints.value_or(0) : 0;
}

std::int32_t TopBarPointsPresenter::GetPlayerRank() {
  // 0 lies below the first rank and stands for "none"; ShowRank turns it into dashes.
  return IsInClub() ? Get<IClubsModel>()->ClubsUserProfile()->UserRank.value_or(0) : 0;
}

std::int32_t TopBarPointsPresenter::GetTotalPlayers() {
  const auto club = Get<IClubsModel>()->Club();
  return club ? club->MembersNumber.value_or(0) : 0;
}

void TopBarPointsView::Initialize() {
  const auto presenter = Presenter();
  Prefab()->TournamentPointsSuffixText->SetText(Translate(TranslationKeys::TOP_BAR_POINTS_SUFFIX));
  presenter->DisplayLeaguePoints().OnChange.Add(this, &TopBarPointsView::ChangePoints);
  presenter->DisplayLeagueRank().OnChange.Add(this, &TopBarPointsView::ShowRank);
  presenter->ClubChanged().Add(this, &TopBarPointsView::ShowPlace);
  // The listeners above don't report what is already there, so the first state is drawn here.
  ShowPlace();
}

void TopBarPointsView::ShowPlace() {
  // Outside a club the whole widget is hidden. Its texts are still set, to 0 and dashes, so no old
  // numbers are left when it comes back.
  Owner().SetActive(Presenter()->IsInClub());
  ShowPoints(Presenter()->GetPlayerPoints());
  ShowRank(Presenter()->GetPlayerRank());
}

void TopBarPointsView::ChangePoints(std::int32_t points) {
  // The shared points may change while the player has no club; the text then keeps what ShowPlace
  // has put there.
  if (Presenter()->IsInClub()) ShowPoints(points);
}

void TopBarPointsView::ShowPoints(std::int32_t points) {
  Prefab()->TournamentPointsText->SetText(Translate(TranslationKeys::NOT_LOCALISED, GroupedText(points)));
}

void TopBarPointsView::ShowRank(std::int32_t rank) {
  constexpr auto key = TranslationKeys::TOP_BAR_POINTS_TOURNAMENTS_RANKING;
  // Rank 3 in a club of 20 passes 3 and 20 to the translation. Any rank below 1 shows a dash for
  // both, as the size says nothing without a place.
  Prefab()->ClubTournamentPositionText->SetText(
      rank < 1 ? Translate(key, "-", "-") : Translate(key, rank, Presenter()->GetTotalPlayers()));
}

// ---- Contribution to the club

IBindableProperty<std::int32_t>& PlayerTopBarProfilePresenter::DisplayLeaguePoints() {
  return Get<IClubsModel>()->DisplayClubPlayerPoints();
}

// Gives a reference into the shared state, so the view can both read where to begin and write back
// what it has reached. If the membership has changed, counting starts from the present points. Say
// 100 were kept and the model now has 130: the same member counts from 100 to 130, while another
// one begins at 130 and sees no gain that isn't theirs.
std::int32_t& PlayerTopBarProfilePresenter::CountedPoints() {
  const auto club = Get<IClubsModel>()->Club();
  // No club and a club without a member id both give an empty value, and these compare as equal.
  const auto member = club ? club->CurrentMemberId : std::nullopt;
  if (!counted || counted->Member != member) counted = {member, DisplayLeaguePoints().Value()};
  return counted->Points;
}

void PlayerTopBarProfileView::Initialize() {
  Presenter()->DisplayLeaguePoints().OnChange.Add(this, &PlayerTopBarProfileView::ChangePoints);
  // Takes the old number without counting. OnEnterState then moves on to the present one, so this
  // has to come first, before ChangePoints overwrites the kept points.
  points_.JumpTo(Presenter()->CountedPoints());
  // Added once and kept for every run of the switcher; it lets ChangePoints start the next one.
  Prefab()->SwitcherAnimation->AddListener(SwitcherAnimationState::StartSwitcher, this,
                                           [this] { isSwitching_ = false; });
  Prefab()->ClubContributionHeaderText->SetText(
      Translate(TranslationKeys::COMPONENT_TOP_BAR_CLUB_CONTRIBUTION));
}

// Points that were won while the bar was away are counted now; if there are none, nothing moves.
void PlayerTopBarProfileView::OnEnterState() { ChangePoints(Presenter()->DisplayLeaguePoints().Value()); }

void PlayerTopBarProfileView::ChangePoints(std::int32_t points) {
  // Written before the early return, so the kept points follow the model even when nothing is
  // animated.
  Presenter()->CountedPoints() = points;
  if (!points_.ChangeTo(points)) return;
  // Sets the flag and reads its old value in one go. Several gains in a row share a switcher that
  // is already running instead of starting it over, while the points animation below plays for
  // each of them.
  if (!std::exchange(isSwitching_, true)) {
    Prefab()->SwitcherAnimation->PlayAnimation(SwitcherAnimationState::StartSwitcher);
  }
  Prefab()->LeaguePointsAnimation->PlayAnimation(LeaguePointsAnimationState::LeaguePointsUpdated);
}

void PlayerTopBarProfileView::ShowPoints(std::int64_t points) {
  Prefab()->ClubContributionAmountText->SetText(
      Translate(TranslationKeys::NOT_LOCALISED, GroupedText(points)));
}

// ---- Picture and name

Ref<PlayerProfileClient::IPlayerProfile> PlayerInformationPresenter::ProfileInfo() {
  return Get<IProfileModel>()->ProfileInfo();
}
Event<>& PlayerInformationPresenter::ProfileChanged() { return Get<IProfileModel>()->ProfileChanged; }
Ref<Veltro::PlayerAvatarLibrary> PlayerInformationPresenter::PlayerAvatarLibrary() {
  return Get<IProfileModel>()->PlayerAvatarLibrary();
}
IBindableProperty<bool>& PlayerInformationPresenter::UiEnabled() {
  return Get<IApplicationModel>()->UIEnabled();
}

void PlayerInformationPresenter::TriggerOpenPlayerProfile() {
  const auto profile = ProfileInfo();
  const auto player = Get<IClubsModel>()->ClubsUserProfile();
  // Has to come before the event, which hands this very object to whoever opens the profile.
  player->SetProfileInfo(profile);
  OpenPlayerProfile.Fire({.IsSelf = true, .PlayerClubsProfile = player});
  // The event is fired with or without a profile, but the log needs a user id, so it is left out
  // when there is none.
  if (profile) Get<Analytics::IAnalyticsModel>()->LogEnterYourProfileScreen(profile->UserId);
}

Ref<Lumen::Texture> PlayerInformationPresenter::ChoosePicture() {
  const auto profile = ProfileInfo();
  // A missing profile is treated like one without a chosen avatar, so the choice between library
  // and own picture is made in one place.
  return PictureOfPlayer(profile ? profile->AvatarId : std::nullopt, PlayerAvatarLibrary(), OwnPicture());
}

Text PlayerScrollBarInformationPresenter::ProfileName() {
  const auto profile = ProfileInfo();
  // An empty name clears the label while the profile isn't there yet.
  return profile ? profile->Name : Text();
}
IBindableProperty<Ref<Lumen::Texture>>& PlayerScrollBarInformationPresenter::UserAvatar() {
  return Get<IUserAvatarModel>()->UserAvatar();
}

void PlayerScrollBarInformationView::ShowProfile() {
  // The base draws what both widgets share; this one adds the name.
  Base::ShowProfile();
  Prefab()->PlayerNameText->SetText(Translate(TranslationKeys::NOT_LOCALISED, Presenter()->ProfileName()));
}

bool PlayerTopBarInformationPresenter::IsLoggedIn() { return Get<IFacebookModel>()->IsLoggedIn(); }
Ref<IFacebookUser> PlayerTopBarInformationPresenter::User() { return Get<IFacebookModel>()->User().Value(); }
IBindableProperty<Ref<Lumen::Texture>>& PlayerTopBarInformationPresenter::UserImage() {
  return Get<IFacebookModel>()->UserImage();
}

void PlayerTopBarInformationView::Initialize() {
  Base::Initialize();
  // The picture can arrive after the widget has been drawn, so it is drawn again then. The base
  // has already set up the rest.
  Presenter()->UserImage().OnChange.Add(this, &PlayerTopBarInformationView::ShowPicture);
}

}  // namespace Veltro
