/*
 * Prepares a club for its row in a list and lets the row react to the player. The decorator looks
 * up pictures, colour and division once, in its constructor, so later changes of the club don't
 * show in it. The view passes on presses and shows whether the row is selected.
 */
#include "app/clubs/rows/ClubListItem.h"

#include "app/clubs/rows/ClubLogo.h"
#include "app/competitions/ILeaguesModel.h"
#include "base/Classes.h"
#include "games/assets/TextureLibraries.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubListItemProperties, (PrefabBehaviour),
         (ClubNameText, SelectedClubNameText, ClubLogoBackground, ClubLogoForeground, AffiliationBorder,
          ClubCountryFlag, GemDivision, PheonixBorder, TigerBorder, DragonBorder, ClubButton1, ClubButton2,
          ActiveBackground, InactiveBackground, MemberTotalMaxNumberText, MemberTotalMaxNumberSelectedText))
DESCRIBE(ClubListItemPresenter, (PresenterBehaviour), ())
DESCRIBE(ClubListItemView, (ClubListItemView::Base), ())

ClubListItemDecorator::ClubListItemDecorator(const Ref<ClubsClient::IClub>& club,
                                             const Lumen::Handle<IClubsModel>& clubs,
                                             const Lumen::Handle<ILeaguesModel>& leagues)
    : Club(club), ClubLogoColor(Lumen::Color{0, 0, 0, 0}) {
  const auto isGiven = [](const Text& text) { return text && !text->empty(); };
  // The library may be absent; the pictures then stay empty.
  if (const auto pictures = clubs->ClubLogoLibrary()) {
    if (isGiven(club->LogoBackgroundId)) {
      ClubLogoBackground.Set(pictures->GetBackgroundLogo(LogoId(club->LogoBackgroundId)));
    }
    if (isGiven(club->LogoMainId)) {
      ClubLogoForeground.Set(pictures->GetForegroundLogo(LogoId(club->LogoMainId)));
    }
  }
  const auto flags = clubs->CountryFlagLibrary();
  if (flags && club->Country) {
    ClubCountryFlag.Set(flags->GetFlag(*club->Country));
  }
  if (isGiven(club->LogoHex)) {
    // A colour that can't be read becomes opaque white, while a club without one keeps the
    // transparent colour from the initializer.
    ClubLogoColor.Set(Lumen::Color::Parse(*club->LogoHex).value_or(Lumen::Color{1, 1, 1, 1}));
  }
  const auto& status = club->LeaguesOverallParticipationStatus;
  // Without a tier the index stays 0.
  if (status && status->CurrentTierId) DivisionIndex = leagues->GetDivisionForTier(*status->CurrentTierId);
}

void ClubListItemDecorator::ClearImages() {
  // The flag is kept.
  ClubLogoBackground.Set(nullptr);
  ClubLogoForeground.Set(nullptr);
}

void ClubListItemView::OnEnterState() {
  // Either button counts as a press on the row.
  for (const auto& button : {Prefab()->ClubButton1, Prefab()->ClubButton2}) {
    button->Clicked.Add(Entered(), [this] { Pressed.Raise(this); });
  }
}

void ClubListItemView::ToggleSelected(bool selected) {
  // The choice is kept in the decorator as well, so it doesn't depend on this view.
  Decorator->ToggleSelected(selected);
  Prefab()->ActiveBackground->SetActive(selected);
  Prefab()->InactiveBackground->SetActive(!selected);
}

void ClubListItemView::UpdateFrame(Affiliation affiliation) {
  Prefab()->AffiliationBorder->SetSprite(BorderOf(*Prefab(), affiliation));
}

}  // namespace Veltro
