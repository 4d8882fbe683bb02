#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <vector>

#include "app/clubs/ClubRows.h"
#include "app/clubs/rows/ClubLogo.h"
#include "app/clubs/rows/ClubRegion.h"
#include "contracts/clubs/Affiliation.h"
#include "framework/ui/widgets/ActiveViewSelector.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

// The choices of what a club looks like, where it is at home and which animal it stands for.
namespace Veltro::Prefabs::Views {

// Something that can be chosen for a club.
struct ClubElementSelection {
  std::int32_t Id = 0;
  Lumen::Handle<Lumen::Image> Content;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Object> Highlight;

  void OnSelect(bool selected) const { Highlight->SetActive(selected); }
};
BOOST_DESCRIBE_STRUCT(ClubElementSelection, (), (Id, Content, Button, Highlight))

struct AffiliationElementSelection : ClubElementSelection {
  Veltro::Affiliation Affiliation{};
};
BOOST_DESCRIBE_STRUCT(AffiliationElementSelection, (ClubElementSelection), (Affiliation))

class ClubElementsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<ActiveViewSelector> PageTabContentSelector, LogoTabContentSelector;
  Lumen::Handle<Lumen::Object> PageTabsContainer, LogoTabsContainer, ClubLogoComponentMainPrefab,
      ClubLogoComponentBackgroundPrefab, RegionOptionGameObject;
  Lumen::Handle<Lumen::Label> AffiliationLabel, AffiliationDescriptionLabel, RegionNameLabel;
  std::vector<ClubElementSelection> LogoColorsHighlights;
  std::vector<AffiliationElementSelection> AffiliationSelections;
  Lumen::Handle<Lumen::Transform> ClubLogoComponentsMainParent, ClubLogoComponentsBackgroundParent,
      ClubRegionOptionsParent;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

struct TextureDefinition;

// Whoever shows or sends the choices hears of each by these events, the first ones included.
class ClubElementsPresenter final : public PresenterBehaviour {
 public:
  static Event<Ref<Lumen::Sprite>, std::int32_t> OnBackgroundSelected;  // with its id in the library
  static Event<Ref<Lumen::Sprite>, std::int32_t> OnForegroundselected;
  static Event<Lumen::Color, std::int32_t> OnColorSelected;  // with its place among those on offer
  static Event<Affiliation> OnAffiliationSelected;
  static Event<Ref<Lumen::Sprite>, ClubsClient::Countries> OnRegionselected;

  void Initialize() override;

  Lumen::Handle<IClubsModel> ClubsModel() { return Get<IClubsModel>(); }
  bool HasClub() const { return hasClub_; }

  void SelectBackground(const Ref<Lumen::Sprite>& picture, std::int32_t id);
  void SelectForeground(const Ref<Lumen::Sprite>& picture, std::int32_t id);
  void SelectColor(const Lumen::Color& color, std::int32_t id);
  void SelectAffiliation(Affiliation affiliation);
  void SelectRegion(const Ref<Lumen::Sprite>& flag, ClubsClient::Countries country);

 private:
  bool hasClub_ = false;
};

// Begins with what the player's club has, or else with a symbol and a shape by chance.
class ClubElementsView final
    : public ViewBehaviour<ClubElementsPresenter, Prefabs::Views::ClubElementsProperties> {
 public:
  void Initialize() override;

 private:
  using Symbols = ClubRows<ClubLogoComponentView, IClubLogoComponentDecorator>;
  using Countries = ClubRows<ClubRegionComponentView, IClubRegionComponentDecorator>;
  using Tell = void (ClubElementsPresenter::*)(const Ref<Lumen::Sprite>&, std::int32_t);

  void OfferSymbols(Symbols& rows, std::vector<TextureDefinition> symbols, bool isForeground,
                    const Text& current, Tell tell);
  void OfferCountries(std::optional<ClubsClient::Countries> current);
  template <class Choice, class IsCurrent>
  void Offer(std::vector<Choice>& choices, IsCurrent isCurrent,
             void (ClubElementsView::*choose)(const Choice&));

  void ChooseCountry(const Countries::Row& row);
  void ChooseColor(const Prefabs::Views::ClubElementSelection& chosen);
  void ChooseAnimal(const Prefabs::Views::AffiliationElementSelection& chosen);

  Symbols foregrounds_, backgrounds_;
  Countries countries_;
};

}  // namespace Veltro
