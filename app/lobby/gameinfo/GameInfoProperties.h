/*
 * Holds the links from a page's prefab to its parts: the libraries from which blocks and buttons
 * are made, the images and texts to fill, and the containers for what is added per game. There is
 * no logic here; GameInfoView reads the fields.
 */
#pragma once

#include <vector>

#include "framework/mvp/PrefabBehaviour.h"
#include "games/assets/Libraries.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Popups {

class GameInfoProperties : public PrefabBehaviour {
 public:
  Ref<Types::Jackpot> JackpotLibrary;
  Ref<TileBorderLibrary> BorderLibrary;
  Ref<GameInfoButtonLibrary> ButtonLibrary;
  Ref<Veltro::BetUpContainerLibrary> BetUpContainerLibrary;
  Lumen::Handle<Lumen::Image> Background, GameLogo, GameImage;
  Lumen::Handle<Lumen::Label> Description;
  Lumen::Handle<Lumen::CanvasGroup> CanvasGroup;
  // GameInfoView switches the three button containers off whenever it clears the page.
  Lumen::Handle<Lumen::RectTransform> JackpotContainer, DefaultButtonsContainer, JackpotButtonsContainer,
      LinkButtonsContainer, LayoutContainer;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro::Prefabs::Components {

class BetUpContainerProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> HeaderImage;
  // In the order of the page's buttons: image 0 belongs to the first button.
  std::vector<Lumen::Handle<Lumen::Image>> IconImages;
};

class GameInfoButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> Text;
};

}  // namespace Veltro::Prefabs::Components
