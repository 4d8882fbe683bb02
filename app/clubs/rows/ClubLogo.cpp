/*
 * Draws a club's logo from two layers, a colour, a flag, a border and a division's gem.
 * ClubLogoView shows the player's own club and follows its changes, unless the prefab is marked
 * for another club; then SetOtherClub has to be called from outside. Both ways end in
 * ShowClubLogo, which fills the parts the prefab has. The component classes at the end show single
 * layers, as pressable pictures.
 */
#include "app/clubs/rows/ClubLogo.h"

#include <algorithm>

#include "app/competitions/ILeaguesModel.h"
#include "base/Classes.h"
#include "games/assets/TextureLibraries.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubLogoProperties, (PrefabBehaviour),
         (IsOtherClub, TopLayerImage, BottomLayerImage, AffiliationBorder, CountryFlag, GemDivision,
          PheonixBorder, TigerBorder, DragonBorder, GemsDivisions))
DESCRIBE(Prefabs::Views::ClubLogoComponentProperties, (PrefabBehaviour), (Logo, Highlight, Button))
DESCRIBE(ClubLogoPresenter, (PresenterBehaviour), ())
DESCRIBE(ClubLogoView, (ClubLogoView::Base), ())
DESCRIBE(ClubLogoComponentPresenter, (PresenterBehaviour), ())
DESCRIBE(ClubLogoComponentView, (ClubLogoComponentView::Base), ())

namespace {

bool IsGiven(const Text& text) { return text && !text->empty(); }

void ShowLayer(const Lumen::Handle<Lumen::Image>& layer, const Ref<Lumen::Sprite>& picture) {
  // Prefabs may leave out a layer.
  if (!layer) return;
  layer->SetSprite(picture);
  // ClearLogos switches the layers off, so they have to be switched on again here.
  layer->SetEnabled(true);
}

}  // namespace

// "17" gives 17; a missing or unreadable id gives -1.
std::int32_t LogoId(const Text& id) { return ParseInteger<std::int32_t>(id.value_or("")).value_or(-1); }

// What the club doesn't give, or the prefab doesn't have, is left as it was. flags may be null;
// the flag is then left alone too.
void ShowClubLogo(const ClubsClient::IClub& club, const ClubLogoLibrary& pictures,
                  const CountryFlagLibrary* flags, std::int32_t division,
                  const Prefabs::Views::ClubLogoProperties& logo) {
  if (IsGiven(club.LogoBackgroundId)) {
    ShowLayer(logo.BottomLayerImage, pictures.GetBackgroundLogo(LogoId(club.LogoBackgroundId)));
  }
  if (IsGiven(club.LogoMainId)) {
    ShowLayer(logo.TopLayerImage, pictures.GetForegroundLogo(LogoId(club.LogoMainId)));
  }
  const auto color = Lumen::Color::Parse(club.LogoHex.value_or(""));
  // The colour goes to the background layer alone. One that can't be read changes nothing, unlike
  // in a list row, where it becomes white.
  if (color && logo.BottomLayerImage) logo.BottomLayerImage->SetColor(*color);
  if (logo.CountryFlag && flags && club.Country) {
    logo.CountryFlag->SetSprite(flags->GetFlag(*club.Country));
  }
  if (club.Affiliation && logo.AffiliationBorder) {
    logo.AffiliationBorder->SetSprite(BorderOf(logo, *club.Affiliation));
  }
  const auto gem = static_cast<std::size_t>(std::max(division, 0));
  // With five gems, division -1 shows gem 0, division 4 shows gem 4 and division 5 leaves the
  // picture alone. The check also covers a prefab without gems.
  if (gem < logo.GemsDivisions.size()) logo.GemDivision->SetSprite(logo.GemsDivisions[gem]);
}

Ref<Lumen::Sprite> GemOf(const std::vector<Ref<Lumen::Sprite>>& gems, std::int32_t division) {
  // Without gems the upper bound below would be -1, under the lower one, which std::clamp doesn't
  // allow.
  if (gems.empty()) return nullptr;
  // Unlike ShowClubLogo, this holds a division beyond the end at the last gem: of three gems,
  // division 7 gets index 2 and division -1 index 0.
  return gems[static_cast<std::size_t>(std::clamp<std::int32_t>(division, 0, std::ssize(gems) - 1))];
}

Event<>& ClubLogoPresenter::ClubChanged() { return Get<IClubsModel>()->ClubChanged; }

Ref<ClubsClient::IClub> ClubLogoPresenter::Club() { return Get<IClubsModel>()->Club(); }

Ref<Veltro::ClubLogoLibrary> ClubLogoPresenter::ClubLogoLibrary() {
  return Get<IClubsModel>()->ClubLogoLibrary();
}

Ref<Veltro::CountryFlagLibrary> ClubLogoPresenter::CountryFlagLibrary() {
  return Get<IClubsModel>()->CountryFlagLibrary();
}

std::int32_t ClubLogoPresenter::GetClubDivision(std::int64_t tierId) {
  return Get<ILeaguesModel>()->GetDivisionForTier(tierId);
}

void ClubLogoView::OnEnterState() {
  if (Prefab()->IsOtherClub) return;
  Presenter()->ClubChanged().Add(Entered(), this, &ClubLogoView::ShowOwnClub);
  // ClubChanged tells of later changes, so the present club has to be shown by hand.
  ShowOwnClub();
}

void ClubLogoView::ShowOwnClub() {
  const auto club = Presenter()->Club();
  // A club without an id counts as no club, as it does in the chat.
  if (club && club->Id) {
    SetOtherClub(club);
  } else {
    ClearLogos();
  }
}

void ClubLogoView::SetOtherClub(const Ref<ClubsClient::IClub>& club) {
  const auto pictures = Presenter()->ClubLogoLibrary();
  // Without the library nothing is drawn, not even the flag or the border.
  if (!pictures) return;
  const auto& status = club->LeaguesOverallParticipationStatus;
  const std::int32_t division =
      status && status->CurrentTierId ? Presenter()->GetClubDivision(*status->CurrentTierId) : 0;
  // The raw pointer to the flags holds for the whole call, because the temporary reference lives
  // until the statement ends.
  ShowClubLogo(*club, *pictures, Presenter()->CountryFlagLibrary().Get(), division, *Prefab());
}

void ClubLogoView::ClearLogos() {
  for (const auto& layer : {Prefab()->TopLayerImage, Prefab()->BottomLayerImage}) {
    if (!layer) continue;
    layer->SetSprite(nullptr);
    layer->SetEnabled(false);
  }
  const auto flags = Presenter()->CountryFlagLibrary();
  // The flag isn't emptied like the layers; it falls back to the default one.
  if (Prefab()->CountryFlag && flags) Prefab()->CountryFlag->SetSprite(flags->GetDefaultFlag());
}

ClubLogoComponentDecorator::ClubLogoComponentDecorator(const Lumen::Handle<IClubsModel>& clubs,
                                                       std::int32_t id, bool isForeground)
    : Id(id) {
  const auto pictures = clubs->ClubLogoLibrary();
  // Logo then stays as it was made, and Id still tells which picture was meant.
  if (!pictures) return;
  Logo.Set(isForeground ? pictures->GetForegroundLogo(id) : pictures->GetBackgroundLogo(id));
}

void ClubLogoComponentView::Initialize(const Ref<IClubLogoComponentDecorator>& decorator) {
  Decorator = decorator;
  // Passes the view along, so the listener knows which picture was chosen.
  Prefab()->Button->Clicked.Add(this, [this] { Pressed.Raise(this); });
  // Starts unselected, whatever state the prefab was saved in.
  ToggleSelected(false);
}

}  // namespace Veltro
