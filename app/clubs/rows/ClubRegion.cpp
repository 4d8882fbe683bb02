/*
 * Fills the region popup and the single flag buttons. The popup translates its headers on entry
 * and turns a tap on a country's button into the presenter's SelectedCountry trigger, with the
 * button's name as the code. A flag button instead takes its picture from a decorator and reports
 * presses by its own event.
 */
#include "app/clubs/rows/ClubRegion.h"

#include "base/Classes.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::RegionSelectorProperties, (PrefabBehaviour),
         (SelectRegionHeaderText, AmericasHeaderText, EuropeHeaderText, InternationalHeaderText,
          RegionButtonsParent, CloseButton))
DESCRIBE(Prefabs::ClubRegionComponentProperties, (PrefabBehaviour), (Id, Content, Button, Highlight))
DESCRIBE(RegionSelectorPresenter, (PresenterBehaviour), (SelectedCountry, Closed))
DESCRIBE(RegionSelectorView, (RegionSelectorView::Base), ())
DESCRIBE(ClubRegionComponentPresenter, (PresenterBehaviour), ())
DESCRIBE(ClubRegionComponentView, (ClubRegionComponentView::Base), ())

void RegionSelectorView::OnEnterState() {
  using enum TranslationKeys;
  Prefab()->SelectRegionHeaderText->SetText(Translate(POPUP_REGION_HEADER));
  Prefab()->AmericasHeaderText->SetText(Translate(POPUP_REGION_SELECTOR_AMERICAS_HEADER));
  Prefab()->EuropeHeaderText->SetText(Translate(POPUP_REGION_SELECTOR_EUROPE_HEADER));
  Prefab()->InternationalHeaderText->SetText(Translate(POPUP_REGION_SELECTOR_INTERNATIONAL_HEADER));
  // The countries come from the prefab: a further button below this parent, named by its code,
  // works without a change here.
  for (const auto& country : Prefab()->RegionButtonsParent->GetAllBelow<Lumen::Button>()) {
    country->Clicked.Add(Entered(),
                         [this, country] { Presenter()->TriggerSelectCountry(country->Owner().Name()); });
  }
  Prefab()->CloseButton->Clicked.Add(Entered(), [this] { Presenter()->TriggerClosed(); });
}

ClubRegionComponentDecorator::ClubRegionComponentDecorator(const Lumen::Handle<IClubsModel>& clubs,
                                                           ClubsClient::Countries id)
    : Id(id) {
  // Without a flag library the sprite stays empty, and the view then shows an empty one.
  if (const auto flags = clubs->CountryFlagLibrary()) Sprite.Set(flags->GetFlag(id));
}

void ClubRegionComponentView::Initialize(const Ref<IClubRegionComponentDecorator>& decorator) {
  Decorator = decorator;
  Prefab()->Id = static_cast<std::int32_t>(decorator->Id);
  // Takes the sprite as it is now and doesn't listen to it, so a later Unload of the decorator
  // doesn't reach the image.
  Prefab()->Content->SetSprite(decorator->Sprite.Value());
  Prefab()->Button->Clicked.Add(this, [this] { Pressed.Raise(this); });
  // Starts without a highlight, whatever the prefab or the decorator's IsSelected says.
  ToggleSelected(false);
}

}  // namespace Veltro
