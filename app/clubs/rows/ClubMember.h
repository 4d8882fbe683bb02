/*
 * Declares a member's row in three layers: the prefab's widgets, a decorator with the values to
 * show, and a view that joins them. Whoever builds the list makes the decorator, hands it to
 * Initialize, then calls ShowMember and listens to Pressed.
 */
#pragma once

#include "app/clubs/ClubsUserProfile.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"

// The rows of a club's members.
namespace Veltro::Prefabs::Views {

// The view checks the three buttons and the deselected and highlighted backgrounds before use. The
// other widgets have to be there.
class ClubMemberProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> PlayerRankText, PlayerScoreText;
  Lumen::Handle<Lumen::PlainLabel> PlayerNameText;
  Lumen::Handle<Lumen::RawImage> PlayerAvatarImage;
  Lumen::Handle<Lumen::Object> MutedImage, SelectedBackground, DeselectedBackground, HighlightedBackground;
  Lumen::Handle<Lumen::Button> SelectedButton, DeselectedButton, HighlightedButton;
  Lumen::Color RegularTextColor, HighlightedTextColor;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

class ClubMemberDecorator {
 public:
  // Stands in for the place of a member whose profile has no UserRank.
  static constexpr const char* UnknownPlayerPosition = "--";

  ClubMemberDecorator(const Ref<IClubsUserProfile>& member, const Lumen::Handle<IProfileModel>& profiles);

  const Ref<IClubsUserProfile> ClubsUserProfile;
  MutableBindableProperty<Ref<Lumen::Texture>> PlayerAvatar;
  // Made in the constructor, like the score; a later change of rank needs a new decorator.
  std::string PlayerPosition;
  std::string PlayerScore;

  std::string PlayerName() const;
};
using IClubMemberDecorator = ClubMemberDecorator;

class ClubMemberPresenter final : public PresenterBehaviour {};

// The player's own row is highlighted, and can't be selected then.
class ClubMemberView final : public ViewBehaviour<ClubMemberPresenter, Prefabs::Views::ClubMemberProperties> {
 public:
  Ref<IClubMemberDecorator> Decorator;
  Event<Lumen::Handle<ClubMemberView>> Pressed;

  using Base::Initialize;
  // Only keeps the decorator. Nothing is drawn until ShowMember.
  void Initialize(const Ref<IClubMemberDecorator>& decorator) { Decorator = decorator; }
  void OnEnterState() override;

  void ShowMember(bool hasStandings);  // without standings, there are neither places nor points
  void ToggleSelected(bool selected);
  void ToggleHighlight(bool isHighlighted);

 private:
  bool isHighlighted_ = false;
};

}  // namespace Veltro
