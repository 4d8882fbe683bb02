/*
 * Names the fields of the tutorial popup for description by name.
 */
#include "app/holders/Tutorial.h"

#include "base/Classes.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Toggle.h"

namespace Veltro::Prefabs::Tutorial {

// Fields follow the header's order; one that is missing from this list is not described, even
// though the class has it.
DESCRIBE(TutorialProperties, (PrefabBehaviour),
         (TabPrefab, TabParent, TabsToggleGroup, CloseButton, TitleText, InformationText, TutorialImage,
          DefaultImage))

}  // namespace Veltro::Prefabs::Tutorial
