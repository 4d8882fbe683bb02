/*
 * Declares a row of a club list in three parts: the prefab's properties, the decorator with the
 * data to show, and the view that joins them. The owner of the list creates a decorator for a
 * club, gives it to the view through Initialize and listens to Pressed.
 */
#pragma once

#include "app/clubs/IClubsModel.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

// The rows of a list of clubs.
namespace Veltro::Prefabs::Views {

class ClubListItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::PlainLabel> ClubNameText, SelectedClubNameText;
  Lumen::Handle<Lumen::Image> ClubLogoBackground, ClubLogoForeground, AffiliationBorder, ClubCountryFlag,
      GemDivision;
  // UpdateFrame picks one of these by the club's affiliation.
  Ref<Lumen::Sprite> PheonixBorder, TigerBorder, DragonBorder;
  Lumen::Handle<Lumen::Button> ClubButton1, ClubButton2;
  Lumen::Handle<Lumen::Object> ActiveBackground, InactiveBackground;
  Lumen::Handle<Lumen::Label> MemberTotalMaxNumberText, MemberTotalMaxNumberSelectedText;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

class ILeaguesModel;

class ClubListItemDecorator {
 public:
  // Reads club and clubs at once, so neither may be null; leagues is used just for a club with a
  // current tier.
  ClubListItemDecorator(const Ref<ClubsClient::IClub>& club, const Lumen::Handle<IClubsModel>& clubs,
                        const Lumen::Handle<ILeaguesModel>& leagues);

  const Ref<ClubsClient::IClub> Club;
  // 0 also stands for a club without a tier.
  std::int32_t DivisionIndex = 0;
  // Empty where the club has none.
  MutableBindableProperty<Ref<Lumen::Sprite>> ClubLogoBackground, ClubLogoForeground, ClubCountryFlag;
  // Transparent when the club names no colour, white when it names one that can't be read.
  MutableBindableProperty<Lumen::Color> ClubLogoColor;
  bool IsSelected = false;

  const Text& ClubName() const { return Club->Name; }
  std::optional<std::int32_t> ClubNumberMembers() const { return Club->MembersNumber; }
  std::optional<std::int32_t> ClubMaxMembers() const { return Club->MembersMax; }

  void ClearImages();  // those of the logo
  // Changes the data alone; the view's method of the same name calls this and then switches the
  // backgrounds.
  void ToggleSelected(bool selected) { IsSelected = selected; }
};
using IClubListItemDecorator = ClubListItemDecorator;

class ClubListItemPresenter final : public PresenterBehaviour {};

class ClubListItemView final
    : public ViewBehaviour<ClubListItemPresenter, Prefabs::Views::ClubListItemProperties> {
 public:
  Ref<IClubListItemDecorator> Decorator;
  // Carries the view itself, so a list can tell which row was pressed.
  Event<Lumen::Handle<ClubListItemView>> Pressed;

  using Base::Initialize;
  // Has to come before ToggleSelected, which uses the decorator. The base's Initialize is brought
  // in above because this overload would hide it.
  void Initialize(const Ref<IClubListItemDecorator>& decorator) { Decorator = decorator; }
  void OnEnterState() override;

  void ToggleSelected(bool selected);
  void UpdateFrame(Affiliation affiliation);
};

}  // namespace Veltro
