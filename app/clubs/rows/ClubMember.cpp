/*
 * Turns a club member's profile into what a row shows, and writes it into the row's widgets. The
 * decorator formats rank and score once and asks for the avatar; the view needs that decorator
 * before ShowMember, which uses it unchecked. Selection and highlight work on shared backgrounds,
 * and isHighlighted_ settles which of them may change those.
 */
#include "app/clubs/rows/ClubMember.h"

#include "base/Classes.h"
#include "framework/ui/text/GroupedText.h"
#include "games/assets/TextureLibraries.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubMemberProperties, (PrefabBehaviour),
         (PlayerRankText, PlayerScoreText, PlayerNameText, PlayerAvatarImage, MutedImage, SelectedBackground,
          DeselectedBackground, HighlightedBackground, SelectedButton, DeselectedButton, HighlightedButton,
          RegularTextColor, HighlightedTextColor))
DESCRIBE(ClubMemberPresenter, (PresenterBehaviour), ())
DESCRIBE(ClubMemberView, (ClubMemberView::Base), ())

ClubMemberDecorator::ClubMemberDecorator(const Ref<IClubsUserProfile>& member,
                                         const Lumen::Handle<IProfileModel>& profiles)
    : ClubsUserProfile(member),
      PlayerAvatar(PictureOfPlayer(member->ProfileInfo ? member->ProfileInfo->AvatarId : std::nullopt,
                                   profiles->PlayerAvatarLibrary())),
      PlayerPosition(member->UserRank ? TwoDigits(*member->UserRank) : UnknownPlayerPosition),
      PlayerScore(GroupedText(member->UserPoints.value_or(0))) {}

// Read from the profile at every call, unlike position and score. A missing profile and a profile
// without a name both give an empty string.
std::string ClubMemberDecorator::PlayerName() const {
  return ClubsUserProfile->ProfileInfo ? ClubsUserProfile->ProfileInfo->Name.value_or("") : "";
}

void ClubMemberView::OnEnterState() {
  for (const auto& button :
       {Prefab()->SelectedButton, Prefab()->DeselectedButton, Prefab()->HighlightedButton}) {
    // The prefab may lack some of the three buttons. Those it has all raise the same event, with
    // this row as its argument.
    if (button) button->Clicked.Add(Entered(), [this] { Pressed.Raise(this); });
  }
}

void ClubMemberView::ShowMember(bool hasStandings) {
  const auto row = Prefab();
  row->PlayerNameText->SetText(Decorator->PlayerName());
  row->PlayerRankText->SetText(hasStandings ? Decorator->PlayerPosition : "");
  row->PlayerScoreText->SetText(hasStandings ? Decorator->PlayerScore : "");
  const auto& place = Decorator->ClubsUserProfile->UserInClub;
  // A member without UserInClub gets no muted mark.
  row->MutedImage->SetActive(place && place->IsChatAllowed == false);
  // Called at once with the present picture and again when it changes, so an avatar that arrives
  // late still reaches the row.
  Decorator->PlayerAvatar.AddListenerAndCallIt(
      this,
      [picture = row->PlayerAvatarImage](const Ref<Lumen::Texture>& avatar) { picture->SetTexture(avatar); });
}

void ClubMemberView::ToggleSelected(bool selected) {
  // Without this return, a selection that moves through the list would change the backgrounds of
  // the highlighted row.
  if (isHighlighted_) return;
  Prefab()->SelectedBackground->SetActive(selected);
  if (Prefab()->DeselectedBackground) Prefab()->DeselectedBackground->SetActive(!selected);
}

void ClubMemberView::ToggleHighlight(bool isHighlighted) {
  // Set before anything is drawn; from here on ToggleSelected does nothing until the highlight is
  // taken away.
  isHighlighted_ = isHighlighted;
  if (Prefab()->HighlightedBackground) Prefab()->HighlightedBackground->SetActive(isHighlighted);
  if (Prefab()->DeselectedBackground) Prefab()->DeselectedBackground->SetActive(!isHighlighted);
  const Lumen::Color color = isHighlighted ? Prefab()->HighlightedTextColor : Prefab()->RegularTextColor;
  Prefab()->PlayerRankText->SetColor(color);
  Prefab()->PlayerNameText->SetColor(color);
  Prefab()->PlayerScoreText->SetColor(color);
}

}  // namespace Veltro
