#include "app/holders/Views.h"

#include "base/Classes.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

DESCRIBE(ApplicationPreloaderProperties, (PrefabBehaviour), (LoadingText, LoadingBar, GameLogo))
DESCRIBE(LobbyProperties, (PrefabBehaviour), ())

}  // namespace Veltro::Prefabs::Views
