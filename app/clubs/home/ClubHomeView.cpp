/*
 * Runs the club home screen: it switches between three tabs, writes the fixed texts and the club's
 * header, and counts down the round. Rows and missions are left to three helpers, which Initialize
 * connects to the presenter before the view adds its own listeners to the loading events.
 * OnEnterState then binds the buttons and opens the current tab. The chosen tab is shared state:
 * scrolling waits for the end of the frame and then asks currentTab_ which list to move. Each of
 * the two recurring jobs, scrolling and the countdown, keeps a routine handle so that a new start
 * replaces the old one.
 */
#include "app/clubs/home/ClubHomeView.h"

#include <algorithm>

#include "app/accounts/screens/HelpButton.h"
#include "app/clubs/IClubsModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "base/Classes.h"
#include "core/utilities/Time.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro {

DESCRIBE(ClubHomeView, (ClubHomeView::Base), ())

namespace {

using enum TranslationKeys;

// A missing number becomes empty text, not 0, so that an unknown count isn't mistaken for a real
// one.
std::string NumberOr(const std::optional<std::int32_t>& number) { return number ? ToText(*number) : ""; }

}  // namespace

void ClubHomeView::Initialize() {
  Presenter()->UiEnabled().AddListenerAndCallIt(this, &ClubHomeView::OnUiEnabledChange);
  // Hidden until the club's data is there: MemberList::Show turns it on for an admin once
  // ClubInfoLoaded is raised.
  Prefab()->ClubAdminButton->Owner().SetActive(false);
  members_.Connect(Presenter(), Prefab());
  league_.Connect(Presenter(), Prefab());
  missions_.Connect(*this, &*Presenter(), MissionBoardWidgets::Of(*Prefab()));
  Presenter()->LeagueLoaded.Add(this, &ClubHomeView::SetupLeagueObjects);
  Presenter()->ClubInfoLoaded.Add(this, &ClubHomeView::ShowClub);
  // MemberList rebuilds its rows on the same event. The order of the two listeners doesn't matter,
  // because the scroll waits for the end of the frame.
  Presenter()->ClubInfoLoaded.Add(this, &ClubHomeView::ShowOwnRow);
  Presenter()->LeagueClubsUpdated.Add(this, &ClubHomeView::ShowOwnRow);
}

// The tabs' buttons aren't in this list, so OnUiEnabledChange handles them in a second loop.
std::vector<Lumen::Handle<Lumen::Button>> ClubHomeView::Buttons() const {
  const auto screen = Prefab();
  return {screen->ClubAdminButton,      screen->LeaderboardPayoutsButton,
          screen->FindMeButton,         screen->LeaguesFindMeButton,
          screen->LobbyButton,          screen->MissionsUncollectedRewardsButton,
          screen->LeagueProgressButton, screen->LeaguePayoutsButton};
}

void ClubHomeView::OnUiEnabledChange(bool enabled) {
  for (const auto& button : Buttons()) button->SetInteractable(enabled);
  for (const auto& tab : Prefab()->ClubHomeTabs) tab.TabButton->SetInteractable(enabled);
}

// Binds the presses with Entered(), opens a tab, writes the texts and asks for the missions. The
// listeners for loaded data aren't added here but in Initialize.
void ClubHomeView::OnEnterState() {
  const auto screen = Prefab();
  const auto presenter = Presenter();
  for (const auto& tab : screen->ClubHomeTabs) {
    // The type is copied into the handler, which is called long after the loop's reference to the
    // tab is gone.
    tab.TabButton->Clicked.Add(Entered(), [this, type = tab.TabType] { ChangeClubHomeTab(type); });
  }
  // League on the first entry, and later whichever tab was open last. This also sends that tab's
  // analytics event, if it has one.
  ChangeClubHomeTab(currentTab_);
  WriteTexts();
  screen->ClubAdminButton->Clicked.Add(Entered(), presenter.Get(), &ClubHomePresenter::TriggerOpenClubAdmin);
  screen->LobbyButton->Clicked.Add(Entered(), [presenter] { presenter->TriggerBackToLobby(); });
  screen->LeaderboardPayoutsButton->Clicked.Add(Entered(), presenter.Get(),
                                                &ClubHomePresenter::TriggerPayoutsPopup);
  screen->LeagueProgressButton->Clicked.Add(Entered(), presenter.Get(),
                                            &ClubHomePresenter::TriggerLeagueProgress);
  screen->LeaguePayoutsButton->Clicked.Add(Entered(), presenter.Get(),
                                           &ClubHomePresenter::TriggerLeaguePayoutsPopup);
  screen->FindMeButton->Clicked.Add(Entered(), &members_, &MemberList::FindCurrentPlayer);
  screen->LeaguesFindMeButton->Clicked.Add(Entered(), &league_, &LeagueTable::FindCurrentClub);
  screen->MissionsUncollectedRewardsButton->Clicked.Add(Entered(), &missions_,
                                                        &MissionBoard::CollectSeasonRewards);
  presenter->LoadMissions();
  HelpButtonPresenter::UpdateLocation.Raise(HelpButtonLocation::ClubHome);

  // The division serves as an index into the symbols. A value beyond the list matches no symbol,
  // and then all of them are off.
  const auto division = static_cast<std::size_t>(presenter->LeaguesModel()->CurrentDivision());
  for (std::size_t i = 0; i < screen->LeagueColorSymbols.size(); ++i) {
    screen->LeagueColorSymbols[i]->SetActive(i == division);
  }
  // Its tab change comes after the one above, so a campaign's wish wins over the remembered tab.
  StartRoutine(CheckCrmTarget());
}

// A campaign may have led here because of one tab.
Lumen::Routine ClubHomeView::CheckCrmTarget() {
  co_yield Lumen::EndOfFrame{};
  // Other values leave the tab as it is.
  const CrmUiElementType wanted = Presenter()->GetCrmUiElementType();
  if (wanted == CrmUiElementType::IntraGroupLeaderboard) ChangeClubHomeTab(Tab::Leaderboard);
  if (wanted == CrmUiElementType::Missions) ChangeClubHomeTab(Tab::Missions);
  // The wish counts once. If it stayed, each later entry would jump to the campaign's tab again.
  Presenter()->ResetCrmUiElementType();
}

// Sets every tab afresh from its TabType, so it needs no knowledge of the tab that was open
// before. Calling it with the current tab is allowed, as OnEnterState does, but repeats the
// analytics event.
void ClubHomeView::ChangeClubHomeTab(Tab tab) {
  currentTab_ = tab;
  const auto screen = Prefab();
  for (const auto& each : screen->ClubHomeTabs) {
    const bool isShown = each.TabType == tab;
    // The open tab can't be pressed, so a second press doesn't reload it or log the event twice.
    each.TabButton->SetInteractable(!isShown);
    each.TabRoot->SetActive(isShown);
    each.SelectedTab->SetActive(isShown);
    if (each.TabType != Tab::Missions) each.ScrollRollRoot->SetActive(isShown);
  }
  // Needs currentTab_ to be set already, as the routine reads it to choose the list.
  ShowOwnRow();
  // The season timer and the scrolling text belong to the two ranking tabs and are hidden on
  // Missions.
  screen->SeasonTimerParent->SetActive(tab != Tab::Missions);
  screen->TextScrollParent->SetActive(tab != Tab::Missions);
  if (tab == Tab::League) Presenter()->LogLeagueTabEnteredEvent();
  if (tab == Tab::Missions) Presenter()->SendMissionsAnalyticsEvent();
  HelpButtonPresenter::UpdateOpeningTab.Raise(tab == Tab::League     ? POPUP_TUTORIAL_TAB_LEAGUES
                                              : tab == Tab::Missions ? POPUP_TUTORIAL_TAB_MISSIONS
                                                                     : POPUP_TUTORIAL_TAB_LEADERBOARD);
}

// Can be called as often as wanted: the waiting scroll is dropped for a new one, so several events
// in one frame end in a single scroll.
void ClubHomeView::ShowOwnRow() {
  StopRoutine(scrolling_);
  scrolling_ = StartRoutine(ScrollToOwnRow());
}

// New rows have no places yet.
Lumen::Routine ClubHomeView::ScrollToOwnRow() {
  co_yield Lumen::EndOfFrame{};
  // The tab is read after the wait, so a change within the same frame is respected. Missions has
  // no own row and nothing moves.
  if (currentTab_ == Tab::League) league_.ScrollToOwn();
  if (currentTab_ == Tab::Leaderboard) members_.ScrollToOwn();
}

void ClubHomeView::WriteTexts() {
  const auto screen = Prefab();
  // Fixed texts only. Labels that show values, such as MembersCountText and RoundTimeLeft, are
  // written where the values are known.
  const std::pair<Lumen::Handle<Lumen::Label>, TranslationKeys> texts[] = {
      {screen->MissionsUncollectedRewardsButtonText,
       VIEW_CLUB_HOME_MISSIONS_UNCOLLECTED_SEASON_REWARDS_BUTTON},
      {screen->MissionsUncollectedRewardsMainText, VIEW_CLUB_HOME_MISSIONS_UNCOLLECTED_MISSIONS_REWARDS_TEXT},
      {screen->MembersWelcomeText, VIEW_CLUB_HOME_MEMBERS_ROLL},
      {screen->ClubChatButtonText, VIEW_CLUB_CHAT_BUTTON},
      {screen->ClubAdminButtonText, VIEW_CLUB_ADMIN_BUTTON},
      {screen->ClubChatSendButtonText, VIEW_CLUB_CHAT_SEND_TEXT},
      {screen->FindMeButtonText, VIEW_CLUB_HOME_LEADERBOARD_FIND_ME},
      {screen->LeaguesFindMeButtonText, VIEW_CLUB_HOME_LEADERBOARD_FIND_ME},
      {screen->LeaderboardPayoutButtonText, VIEW_CLUB_HOME_LEADERBOARD_PAYOUT_BUTTON},
      {screen->SpinsNeededText, VIEW_CLUB_HOME_LEADERBOARD_SPINS_NEEDED},
      {screen->LeagueSpinsNeededText, VIEW_CLUB_HOME_LEADERBOARD_SPINS_NEEDED},
      {screen->LeaguesContrubutionHeaderText, VIEW_CLUB_HOME_LEAGUES_CONTRIBUTION_HEADER},
      {screen->LeagueProgressButtonText, VIEW_CLUB_HOME_LEAGUE_PROGRESS_BUTTON},
      {screen->LeaguePayoutsButtonText, VIEW_CLUB_HOME_LEAGUE_PAYOUT_BUTTON},
      {screen->MissionTimerMainText, VIEW_CLUB_HOME_MISSIONS_TIME_REMINDING_BANNER},
      {screen->NoMissionsText, VIEW_CLUB_HOME_MISSIONS_NO_MISSIONS_MESSAGE},
      {screen->NoMissionsBannerText, VIEW_CLUB_HOME_MISSIONS_MORE_MISSIONS_COMING_SOON},
      {screen->MissionsCompletedBannerText, VIEW_CLUB_HOME_MISSIONS_COMPLETE_BANNER},
      {screen->LeagueItemText, LEAGUE_NAME_ITEM},
      {screen->ClubGetMorePointsScrollText, VIEW_CLUB_HOME_GET_MORE_POINTS_SCROLL}};
  for (const auto& [label, key] : texts) label->SetText(Translate(key));
  screen->ClubChatTapHereToChatText->SetText(Translate(VIEW_CLUB_CHAT_TAP_HERE_TO_CHAT));
  // The label and the function that makes its text share a name; the call reaches the free
  // function.
  screen->LeagueColorText->SetText(LeagueColorText(*Presenter()->LeaguesModel(), Translator()));
  WriteTabTexts();
  // Fills the header at entry, without waiting for the next ClubInfoLoaded.
  ShowClub();
}

void ClubHomeView::ShowClub() {
  const auto clubs = Presenter()->ClubsModel();
  if (!clubs->IsInClub()) return;  // not any more
  const auto club = clubs->Club();
  Prefab()->ClubNameText->SetText(club->Name.value_or(""));
  // With 12 members of at most 50 this reads "12/50"; without a member count it reads "/50".
  Prefab()->MembersCountText->SetText(
      Format("{0}/{1}", NumberOr(club->MembersNumber), NumberOr(club->MembersMax)));
}

void ClubHomeView::WriteTabTexts() {
  // The lookup below throws for a type that isn't in this map, so a new tab type needs its line
  // here.
  const std::map<Tab, TranslationKeys> texts{{Tab::League, VIEW_CLUB_HOME_LEAGUE_TAB},
                                             {Tab::Missions, VIEW_CLUB_HOME_MISSIONS_TAB},
                                             {Tab::Leaderboard, VIEW_CLUB_HOME_LEADERBOARD_TAB}};
  for (const auto& tab : Prefab()->ClubHomeTabs) {
    const std::string text = Translate(texts.at(tab.TabType));
    // The normal and the selected look have separate labels, so both get the text.
    tab.TabText->SetText(text);
    tab.SelectedTabText->SetText(text);
  }
}

// ---- The round's time

void ClubHomeView::SetupLeagueObjects() {
  // Both timers go off here, and ShowRoundTime turns one of them on.
  Prefab()->RoundTimerParent->SetActive(false);
  Prefab()->NextRoundTimerParent->SetActive(false);
  // The league can be loaded more than once. Without the stop, each load would add another endless
  // loop that writes the same labels.
  StopRoutine(roundTimer_);
  roundTimer_ = StartRoutine(ShowTimeLeft());
}

Lumen::Routine ClubHomeView::ShowTimeLeft() {
  while (true) {
    // Drawn before the wait, so the time doesn't appear a second late.
    ShowRoundTime();
    co_yield Lumen::Seconds{1};
  }
}

// Chooses between three states: a round that runs now, a wait for the next season, or neither. It
// reads the league and the server's time anew at each tick, so the change from one state to
// another needs no event.
void ClubHomeView::ShowRoundTime() {
  const auto screen = Prefab();
  const auto& league = Presenter()->League;
  const auto now = static_cast<std::int64_t>(TimeHelper::ToUnixTimeSeconds(Presenter()->CurrentServerTime()));
  // League, season and round can each be absent, and then round is null and counts as not running.
  const auto round = league && league->ActiveSeason ? league->ActiveSeason->Round : nullptr;
  // Both ends belong to the round, so at EndTime it still runs with nothing left.
  const bool isRunning = round && round->StartTime <= now && now <= round->EndTime;
  const bool isWaiting = !isRunning && league && league->NextSeasonInfo;
  // In the third state the round's timer stays visible, with its text emptied below.
  screen->RoundTimerParent->SetActive(!isWaiting);
  screen->NextRoundTimerParent->SetActive(isWaiting);
  if (isRunning) {
    const std::int64_t length = round->EndTime - round->StartTime;
    // For a start of 1000, an end of 4600 and a now of 1900 the bar is 900 / 3600 = 0.25 full and
    // 45 minutes are left. A round without length gives a full bar in place of a division by zero.
    screen->SeasonTimerBar->SetFillAmount(
        length > 0 ? static_cast<float>(now - round->StartTime) / static_cast<float>(length) : 1);
    const TimeSpan left = TimeSpan::FromSeconds(static_cast<double>(round->EndTime - now));
    screen->RoundTimeLeft->SetText(Translate(VIEW_CLUB_HOME_ROUND_TIME_REMAINING, left.Days(), left.Hours(),
                                             left.Minutes(), left.Seconds()));
  } else if (isWaiting) {
    // Once the start has passed, the difference is negative; it is held at zero until new league
    // data arrives.
    const TimeSpan left = TimeSpan::FromSeconds(
        static_cast<double>(std::max<std::int64_t>(0, league->NextSeasonInfo->StartTime - now)));
    screen->ToNextRoundTimeLeft->SetText(
        Translate(VIEW_CLUB_HOME_TO_NEXT_ROUND_TIME_REMAINING, left.Minutes(), left.Seconds()));
  } else {
    screen->RoundTimeLeft->SetText("");
  }
}

}  // namespace Veltro
