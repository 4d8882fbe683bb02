#include "app/holders/Popups.h"

#include "base/Classes.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

DESCRIBE(ErrorProperties, (PrefabBehaviour), (TitleText, MessageText, ButtonArea, Button, ButtonText))
DESCRIBE(ExitApplicationProperties, (PrefabBehaviour), (Message, YesButton, YesText, NoButton, NoText))

}  // namespace Veltro::Prefabs::Popups
