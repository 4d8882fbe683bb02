#include "app/holders/ComponentsInGame.h"

#include "base/Classes.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro::Prefabs::Components::InGame {

DESCRIBE(GameInputHandlerProperties, (PrefabBehaviour), ())
DESCRIBE(InGameDebuggerProperties, (PrefabBehaviour),
         (Simple, Advanced, Jackpot, Container, TopAnchor, BottomAnchor, FeatureInput, TriggerFeature,
          IncreaseBet, DecreaseBet, MaxBet, Spin, Move, JackpotValues))

}  // namespace Veltro::Prefabs::Components::InGame
