/*
 * Declares two ways to choose a country. The selector is a whole popup: its state gets the present
 * region as a payload and leaves through one of two triggers, a country's code or closing. The
 * component is one flag among several, where a decorator holds the country and its picture, and
 * the owner of the views follows Pressed and sets the selection.
 */
#pragma once

#include <cstdint>

#include "app/clubs/IClubsModel.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

// Where a club or player is at home.
namespace Veltro::Prefabs::Views {

class RegionSelectorProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> SelectRegionHeaderText, AmericasHeaderText, EuropeHeaderText,
      InternationalHeaderText;
  Lumen::Handle<Lumen::Object> RegionButtonsParent;
  Lumen::Handle<Lumen::Button> CloseButton;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs {

class ClubRegionComponentProperties : public PrefabBehaviour {
 public:
  // The number of the country's enum value, written by the view's Initialize; 0 until then.
  std::int32_t Id = 0;
  Lumen::Handle<Lumen::Image> Content;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Object> Highlight;

  void OnSelect(bool selected) { Highlight->SetActive(selected); }
};

}  // namespace Veltro::Prefabs

namespace Veltro {

// Asks for a country. Each button is named by its country's code.
class RegionSelectorPresenter final : public PresenterBehaviour, public IStateComponentWithPayload<Text> {
 public:
  Text CurrentSelectedRegion;
  Trigger<Text> SelectedCountry;
  Trigger<> Closed;

  // Keeps the region for the visit; it fires nothing.
  void SetPayload(const Text& region) override { CurrentSelectedRegion = region; }
  // Passes the name on as it is. Whether it is a known country is left to the listener.
  void TriggerSelectCountry(const std::string& code) { SelectedCountry.Fire(code); }
  void TriggerClosed() { Closed.Fire(); }
};

class RegionSelectorView final
    : public ViewBehaviour<RegionSelectorPresenter, Prefabs::Views::RegionSelectorProperties> {
 public:
  void OnEnterState() override;
};

// A country to choose, by its flag.
class ClubRegionComponentDecorator {
 public:
  ClubRegionComponentDecorator(const Lumen::Handle<IClubsModel>& clubs, ClubsClient::Countries id);

  const ClubsClient::Countries Id;
  MutableBindableProperty<Ref<Lumen::Sprite>> Sprite;
  // The decorator's flag and the view's highlight are separate. An owner that changes the
  // selection has to call ToggleSelected on both to keep them in step.
  bool IsSelected = false;

  void ToggleSelected(bool selected) { IsSelected = selected; }
  // Lets go of the picture, while Id and IsSelected stay.
  void Unload() { Sprite.Set(nullptr); }
};
using IClubRegionComponentDecorator = ClubRegionComponentDecorator;

class ClubRegionComponentPresenter final : public PresenterBehaviour {};

class ClubRegionComponentView final
    : public ViewBehaviour<ClubRegionComponentPresenter, Prefabs::ClubRegionComponentProperties> {
 public:
  Ref<IClubRegionComponentDecorator> Decorator;
  // Carries the pressed view itself, so one listener can serve a whole row of flags and read the
  // country from its Decorator.
  Event<Lumen::Handle<ClubRegionComponentView>> Pressed;

  using Base::Initialize;
  // The decorator must not be null: its Id and Sprite are read at once.
  void Initialize(const Ref<IClubRegionComponentDecorator>& decorator);

  Lumen::Handle<Prefabs::ClubRegionComponentProperties> Properties() const { return Prefab(); }
  void ToggleSelected(bool selected) { Prefab()->OnSelect(selected); }
};

}  // namespace Veltro
