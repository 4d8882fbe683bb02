#pragma once

#include <vector>

#include "app/clubs/IClubsModel.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"

// The signs of clubs, made of two symbols, a colour, a country, an animal and a league.
namespace Veltro::Prefabs::Views {

class ClubLogoProperties : public PrefabBehaviour {
 public:
  bool IsOtherClub = false;
  Lumen::Handle<Lumen::Image> TopLayerImage, BottomLayerImage, AffiliationBorder, CountryFlag, GemDivision;
  Ref<Lumen::Sprite> PheonixBorder, TigerBorder, DragonBorder;
  std::vector<Ref<Lumen::Sprite>> GemsDivisions;
};

class ClubLogoComponentProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Logo;
  Lumen::Handle<Lumen::Object> Highlight;
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

class ClubLogoLibrary;
class CountryFlagLibrary;

// Changes only what the club has. Divisions count from 0.
void ShowClubLogo(const ClubsClient::IClub& club, const ClubLogoLibrary& pictures,
                  const CountryFlagLibrary* flags, std::int32_t division,
                  const Prefabs::Views::ClubLogoProperties& logo);
// An id that is no number has the default picture, as an unknown one.
std::int32_t LogoId(const Text& id);

// The picture of a league's division. Those beyond the pictures have the last one.
Ref<Lumen::Sprite> GemOf(const std::vector<Ref<Lumen::Sprite>>& gems, std::int32_t division);

// The border of an animal, out of those that a holder has.
template <class Holder>
Ref<Lumen::Sprite> BorderOf(const Holder& holder, Affiliation animal) {
  const Ref<Lumen::Sprite> borders[] = {holder.PheonixBorder, holder.TigerBorder, holder.DragonBorder};
  return borders[static_cast<std::size_t>(animal)];
}

class ClubLogoPresenter final : public PresenterBehaviour {
 public:
  Event<>& ClubChanged();
  Ref<ClubsClient::IClub> Club();
  Ref<Veltro::ClubLogoLibrary> ClubLogoLibrary();
  Ref<Veltro::CountryFlagLibrary> CountryFlagLibrary();
  std::int32_t GetClubDivision(std::int64_t tierId);
};

// Shows the player's club, or the one that its owner names.
class ClubLogoView final : public ViewBehaviour<ClubLogoPresenter, Prefabs::Views::ClubLogoProperties> {
 public:
  void Initialize() override { ClearLogos(); }
  void OnEnterState() override;

  void SetOtherClub(const Ref<ClubsClient::IClub>& club);

 private:
  void ShowOwnClub();
  void ClearLogos();
};

// A symbol to choose.
class ClubLogoComponentDecorator {
 public:
  ClubLogoComponentDecorator(const Lumen::Handle<IClubsModel>& clubs, std::int32_t id, bool isForeground);

  const std::int32_t Id;
  MutableBindableProperty<Ref<Lumen::Sprite>> Logo;
  bool IsSelected = false;

  void ToggleSelected(bool selected) { IsSelected = selected; }
  void Unload() { Logo.Set(nullptr); }
};
using IClubLogoComponentDecorator = ClubLogoComponentDecorator;

class ClubLogoComponentPresenter final : public PresenterBehaviour {};

class ClubLogoComponentView final
    : public ViewBehaviour<ClubLogoComponentPresenter, Prefabs::Views::ClubLogoComponentProperties> {
 public:
  Ref<IClubLogoComponentDecorator> Decorator;
  Event<Lumen::Handle<ClubLogoComponentView>> Pressed;

  using Base::Initialize;
  void Initialize(const Ref<IClubLogoComponentDecorator>& decorator);

  void ToggleSelected(bool selected) { Prefab()->Highlight->SetActive(selected); }
};

}  // namespace Veltro
