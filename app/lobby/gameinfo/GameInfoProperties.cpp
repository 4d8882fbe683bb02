/*
 * Lists the members of the three prefab classes under the names that prefab data uses for them, so
 * a member that is added or renamed in the header has to be changed here as well.
 */
#include "app/lobby/gameinfo/GameInfoProperties.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::Popups {

DESCRIBE(GameInfoProperties, (PrefabBehaviour),
         (JackpotLibrary, BorderLibrary, ButtonLibrary, BetUpContainerLibrary, Background, GameLogo,
          GameImage, Description, CanvasGroup, JackpotContainer, DefaultButtonsContainer,
          JackpotButtonsContainer, LinkButtonsContainer, LayoutContainer))

}  // namespace Veltro::Prefabs::Popups

namespace Veltro::Prefabs::Components {

DESCRIBE(BetUpContainerProperties, (PrefabBehaviour), (HeaderImage, IconImages))
DESCRIBE(GameInfoButtonProperties, (PrefabBehaviour), (JackpotLabel, Button, Text))

}  // namespace Veltro::Prefabs::Components
