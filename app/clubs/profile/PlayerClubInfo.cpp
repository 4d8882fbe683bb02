/*
 * Shows the club part of a player's profile and decides which controls fit the person on show. The
 * payload in the presenter says whose profile it is, while club and league data are read from
 * their models. Initialize adds the listeners that follow the models, and OnEnterState sets the
 * panel up anew for the current player. Clicks go back to the presenter, which fires the trigger
 * for the next screen.
 */
#include "app/clubs/profile/PlayerClubInfo.h"

#include "app/competitions/ILeaguesModel.h"
#include "base/Classes.h"
#include "framework/app/IApplicationModel.h"
#include "framework/ui/text/GroupedText.h"

namespace Veltro {

// The lists repeat the member names of the classes, odd spellings included, so a member that is
// renamed in the header has to be renamed here too.
DESCRIBE(Prefabs::Views::PlayerClubInfoProperties, (PrefabBehaviour),
         (ClubInfoContainer, BuySaleContainer, PlayerBalanceContainer, MuteReportContainer, ClubButton,
          LeaveClubButton, ReportButton, MuteButton, UnmuteButton, ClubNameText, ClubButtonText,
          LeaveClubButtonText, ReportButtonText, MuteButtonText, UnuteButtonText, PlayerRankText,
          LeaguesContrubutionHeaderText, LeaguesOwnContrubutionPointsText, LeaguesTotalContrubutionPointsText,
          LeaguesContrubutionPointsOfText))
DESCRIBE(PlayerClubInfoPresenter, (PresenterBehaviour), (OpenClubHome, ConfirmationPopup, ReportMemberPopup))
DESCRIBE(PlayerClubInfoView, (PlayerClubInfoView::Base), ())
DESCRIBE(PlayerContributionItemPresenter, (PresenterBehaviour), ())

namespace {

using enum TranslationKeys;

}  // namespace

bool PlayerClubInfoPresenter::IsInClub() { return ClubsModel()->IsInClub(); }

bool PlayerClubInfoPresenter::ShowRoundStandings() { return Get<ILeaguesModel>()->ShowRoundStandings(); }

IBindableProperty<bool>& PlayerClubInfoPresenter::UIEnabled() {
  return Get<IApplicationModel>()->UIEnabled();
}

IBindableProperty<std::int64_t>& PlayerClubInfoPresenter::CurrentLeaguePoints() {
  return Get<ILeaguesModel>()->CurrentLeaguePoints();
}

void PlayerClubInfoView::Initialize() {
  Presenter()->UIEnabled().OnChange.Add(this, &PlayerClubInfoView::EnableButtons);
  // ShowPoints is called at once as well as on later changes, and it reads the player's profile
  // from the payload, so the payload has to be set before this runs.
  Presenter()->CurrentLeaguePoints().AddListenerAndCallIt(this, &PlayerClubInfoView::ShowPoints);
}

void PlayerClubInfoView::OnEnterState() {
  const auto presenter = Presenter();
  const auto panel = Prefab();
  const bool isInClub = presenter->IsInClub();
  const bool isSelf = presenter->IsSelf();
  panel->ClubInfoContainer->SetActive(isInClub);
  panel->ClubButton->Owner().SetActive(isInClub);
  // The club is only looked at if there is one, and a club without a name gives an empty text.
  panel->ClubNameText->SetText(isInClub ? presenter->ClubsModel()->Club()->Name.value_or("") : "");
  WriteTexts();
  if (presenter->ShowRoundStandings()) ShowRank();

  panel->BuySaleContainer->SetActive(isSelf);
  panel->PlayerBalanceContainer->SetActive(isSelf);
  // Leaving needs both: the player's own profile and a club to leave.
  panel->LeaveClubButton->Owner().SetActive(isSelf && isInClub);
  panel->MuteReportContainer->SetActive(!isSelf);
  panel->ReportButton->Owner().SetActive(!isSelf);

  // OnEnterState can run again for another player, so these handlers are tied to Entered() and not
  // just to the view, as those in Initialize are.
  presenter->OnMuteStateChanged.Add(Entered(), this, &PlayerClubInfoView::ShowMuteButtons);
  panel->ClubButton->Clicked.Add(Entered(), presenter.Get(), &PlayerClubInfoPresenter::TriggerGoToClub);
  panel->LeaveClubButton->Clicked.Add(Entered(), this, &PlayerClubInfoView::AskToLeave);
  panel->ReportButton->Clicked.Add(Entered(), presenter.Get(), &PlayerClubInfoPresenter::TriggerReportMember);
}

void PlayerClubInfoView::WriteTexts() {
  const auto panel = Prefab();
  panel->ClubButtonText->SetText(Translate(VIEW_PLAYER_PROFILE_CLUB_BUTTON));
  panel->LeaveClubButtonText->SetText(Translate(VIEW_PLAYER_PROFILE_LEAVE_CLUB_BUTTON));
  panel->ReportButtonText->SetText(Translate(VIEW_PLAYER_PROFILE_REPORT_BUTTON));
  panel->MuteButtonText->SetText(Translate(VIEW_PLAYER_PROFILE_MUTE_BUTTON));
  panel->UnuteButtonText->SetText(Translate(VIEW_PLAYER_PROFILE_UNMUTE_BUTTON));
  panel->LeaguesContrubutionHeaderText->SetText(Translate(VIEW_CLUB_HOME_LEAGUES_CONTRIBUTION_HEADER));
  panel->LeaguesContrubutionPointsOfText->SetText(Translate(LEAGUES_CONTRIBUTION_TEXT_OF));
}

// In the club's own tournament.
void PlayerClubInfoView::ShowRank() {
  // A missing rank becomes 0, which the test below treats as not ranked yet. Rank 3 in a club of
  // 20 passes 3 and "20" to the rank text; a missing rank shows the text about spins instead. If
  // the club or its member count is unknown, the second value is empty.
  const std::int32_t rank = Presenter()->PlayerClubsProfile()->UserRank.value_or(0);
  const auto club = Presenter()->ClubsModel()->Club();
  const auto members = club ? club->MembersNumber : std::nullopt;
  const std::string ofMembers = members ? std::to_string(*members) : "";
  const std::string text = rank > 0 ? Translate(VIEW_PLAYER_PROFILE_LEAGUES_PLAYER_RANK, rank, ofMembers)
                                    : Translate(VIEW_CLUB_HOME_LEADERBOARD_SPINS_NEEDED);
  // The text is translated already, so it is wrapped as NOT_LOCALISED to pass through as it is.
  Prefab()->PlayerRankText->SetText(Translate(NOT_LOCALISED, text));
  Prefab()->PlayerRankText->Owner().SetActive(true);
}

void PlayerClubInfoView::ShowPoints(std::int64_t ofClub) {
  // Only the club's points arrive with the event. The player's own are read again from the payload
  // each time, and count as 0 if missing.
  const std::int32_t own = Presenter()->PlayerClubsProfile()->UserPoints.value_or(0);
  Prefab()->LeaguesTotalContrubutionPointsText->SetText(Translate(NOT_LOCALISED, GroupedText(ofClub)));
  Prefab()->LeaguesOwnContrubutionPointsText->SetText(Translate(NOT_LOCALISED, GroupedText(own)));
}

void PlayerClubInfoView::ShowMuteButtons(bool isChatAllowed) {
  // At most one of the two buttons shows: with chat allowed it is Mute, otherwise Unmute. On one's
  // own profile, or without admin rights, both are hidden.
  const bool isAllowed = !Presenter()->IsSelf() && Presenter()->ClubsModel()->IsPlayerAdmin();
  Prefab()->MuteButton->Owner().SetActive(isAllowed && isChatAllowed);
  Prefab()->UnmuteButton->Owner().SetActive(isAllowed && !isChatAllowed);
}

void PlayerClubInfoView::AskToLeave() {
  // Nothing is left yet: this only fires the trigger for the confirmation, with the keys of its
  // message and its two buttons.
  Presenter()->TriggerConfirmationPopup(POPUP_CONFIRMATION_LEAVE_CLUB_MESSAGE,
                                        POPUP_CONFIRMATION_DEFAULT_CONFIRM_BUTTON,
                                        POPUP_CONFIRMATION_DEFAULT_CANCEL_BUTTON);
}

void PlayerClubInfoView::EnableButtons(bool enabled) {
  for (const auto& button : Buttons()) button->SetInteractable(enabled);
}

std::vector<Lumen::Handle<Lumen::Button>> PlayerClubInfoView::Buttons() const {
  const auto panel = Prefab();
  // EnableButtons reaches just the buttons in this list, so a new button must be added here to be
  // locked along with the others.
  return {panel->ClubButton, panel->LeaveClubButton, panel->ReportButton, panel->MuteButton,
          panel->UnmuteButton};
}

}  // namespace Veltro
