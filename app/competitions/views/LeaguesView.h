/*
 * Declares the ladder's template and the view that lights it. The template holds a list of
 * divisions, each with its own tiers, and a separate list of colors that the view indexes by
 * division.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/competitions/views/LeaguesPresenter.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/effects/GradientImage.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

// A division of a league, with its tiers.
struct Division {
  // Switched on for the own division only.
  Lumen::Handle<Lumen::Object> Highlight;
  Lumen::Handle<ActiveSpriteSwap> SpriteSwitcher;
  // From the lowest tier up: the view fills them in this order and stops at the own one.
  std::vector<Lumen::Handle<Lumen::Image>> Tiers;
};
// Division is a plain struct and no PrefabBehaviour, so its fields are described here, under the
// names that templates use.
BOOST_DESCRIBE_STRUCT(Division, (), (Highlight, SpriteSwitcher, Tiers))

class LeaguesProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> HomeButton, ClubButton;
  // One for each division, lowest first; the last also serves the divisions beyond the list.
  std::vector<Lumen::Color> HighlightColors;
  std::vector<Division> Divisions;
  Lumen::Handle<Lumen::Label> LeagueNameText, LeaguesContrubutionPointsText, LeaguesContrubutionHeaderText,
      ClubButtonText;
  Lumen::Handle<GradientImage> TopHighlight, BottomHighlight;
  Lumen::Handle<Lumen::Image> LogoShine;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// The ladder of leagues, lit up to where the player's club stands.
class LeaguesView final : public ViewBehaviour<LeaguesPresenter, Prefabs::Views::LeaguesProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void SetLeagueTierText();
  // Listens to the presenter's points, so it runs again whenever they change.
  void SetLeaguePoints(std::int64_t points);
};

}  // namespace Veltro
