/*
 * Describes the holders used inside a game: an input handler, a debug panel and a thermometer bar.
 * The lists repeat the header's field names, so both change together.
 */
#include "app/holders/ComponentsInGame.h"

#include "base/Classes.h"
#include "framework/ui/widgets/Fills.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Components::InGame {

// The empty field list matches a class without members; the entry still records the class and its
// base.
DESCRIBE(GameInputHandlerProperties, (PrefabBehaviour), ())
DESCRIBE(InGameDebuggerProperties, (PrefabBehaviour),
         (Simple, Advanced, Jackpot, Container, TopAnchor, BottomAnchor, FeatureInput, TriggerFeature,
          IncreaseBet, DecreaseBet, MaxBet, Spin, Move, JackpotValues))
DESCRIBE(ThermometerBarProperties, (PrefabBehaviour),
         (FillThermometer, LanternsLibrary, ThermometerTitle, ThermometerMessage, MainLantern,
          ThermometerLock, PoppableLantern, MainLanternParent, ListStartingPositions, ShowHideThermometer,
          ShowThermometerButton))

}  // namespace Veltro::Prefabs::Components::InGame
