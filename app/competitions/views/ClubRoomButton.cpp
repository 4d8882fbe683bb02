/*
 * Fills the lobby's club button and the label for the joining bonus. Both views read their
 * presenter and switch parts of the prefab on and off. The button also follows later changes of
 * the club and of the UI's state, while the label is settled once in Initialize.
 */
#include "app/competitions/views/ClubRoomButton.h"

#include "app/competitions/views/LobbyLeagueLabels.h"
#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::ClubRoomButtonProperties, (PrefabBehaviour),
         (Button, JoinButton, JoinButtonContainer, ClubSeal, ClubLogo, ClubBackground, ClubPhoenix,
          ClubDragon, ClubTiger, BottomText, TopText, TransitionToClubsAnimation, GameLogo))
DESCRIBE(Prefabs::Components::JoiningBonusLabelProperties, (PrefabBehaviour),
         (IsPlayerProfile, JoiningBonusAmount, JoiningBonusText))
DESCRIBE(ClubRoomButtonView, (ClubRoomButtonView::Base), (OnTransitionComplete))
DESCRIBE(JoiningBonusLabelView, (JoiningBonusLabelView::Base), ())

void ClubRoomButtonView::Initialize() {
  const auto presenter = Presenter();
  presenter->UIEnabled().AddListenerAndCallIt(this, &ClubRoomButtonView::OnUIEnabledChanged);
  presenter->ClubChanged().Add(this, &ClubRoomButtonView::ShowClub);
  Prefab()->BottomText->SetText(Translate(TranslationKeys::CLUBS_LOBBY_JOIN_BUTTON));
  presenter->Translate(*Prefab()->GameLogo, false);
  // ClubChanged only reports later changes, so the first state has to be shown here.
  ShowClub();
}

void ClubRoomButtonView::ShowClub() {
  const auto widget = Prefab();
  const bool hasClub = Presenter()->HasClub();
  widget->ClubLogo->SetActive(hasClub);
  widget->ClubBackground->SetActive(hasClub);
  widget->ClubSeal->SetActive(!hasClub);
  widget->JoinButtonContainer->SetActive(!hasClub);
  // Without a club, or with one that has no affiliation, this is empty and equals none of the
  // three, so no animal is shown.
  const auto animal = hasClub ? Presenter()->Club()->Affiliation : std::nullopt;
  widget->ClubPhoenix->SetActive(animal == Affiliation::PHOENIX);
  widget->ClubDragon->SetActive(animal == Affiliation::DRAGON);
  widget->ClubTiger->SetActive(animal == Affiliation::TIGER);
}

void ClubRoomButtonView::OnUIEnabledChanged(bool enabled) { Prefab()->Button->SetInteractable(enabled); }

void ClubRoomButtonView::OnEnterState() {
  // Bound to Entered(), so presses count only while the view is in its state.
  Prefab()->Button->Clicked.Add(Entered(), this, &ClubRoomButtonView::OnButtonPressed);
  Prefab()->JoinButton->Clicked.Add(Entered(), this, &ClubRoomButtonView::OnButtonPressed);
}

// The lobby may be gone after the first step.
void ClubRoomButtonView::OnButtonPressed() {
  // Read before ShowClubHome, because Prefab() may no longer be usable after it.
  const auto animation = Prefab()->TransitionToClubsAnimation;
  Presenter()->ShowClubHome();
  if (animation) animation->PlayAnimation(ClubButtonAnimationState::LobbyToClubsTransitionOut);
}

void JoiningBonusLabelView::Initialize() {
  const auto presenter = Presenter();
  // The offer is for players who have never taken part in a club, and an amount of 0 hides the
  // label too.
  const bool isOffered = !presenter->ParticipatedInClub() && presenter->BonusAmount > 0;
  Owner().SetActive(isOffered);
  if (!isOffered) return;
  if (Prefab()->IsPlayerProfile) {
    Prefab()->JoiningBonusAmount->SetText(
        Translate(TranslationKeys::VIEW_PLAYER_PROFILE_INFO_BONUS, presenter->BonusAmount));
    return;
  }
  // The text takes the amount in the language's unit: with a unit of 1000, 5000 is passed as 5.
  Prefab()->JoiningBonusAmount->SetText(
      Translate(TranslationKeys::CLUBS_LOBBY_NUMBER_WITH_K,
                presenter->BonusAmount / CompactUnit(presenter->SystemLanguage())));
  Prefab()->JoiningBonusText->SetText(Translate(TranslationKeys::CLUBS_LOBBY_JOIN_TEXT));
}

}  // namespace Veltro
