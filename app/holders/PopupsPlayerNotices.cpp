/*
 * Names the fields of the player notices popup for description, including the three groups that
 * are stored by value.
 */
#include "app/holders/PopupsPlayerNotices.h"

#include "base/Classes.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro::Prefabs::Popups::PlayerNotices {

// Follows the header's declaration order. A new field has to be added here as well, or it will not
// be described.
DESCRIBE(PlayerNoticesProperties, (PrefabBehaviour),
         (MinimumScrollThreshold, MaximumScrollThreshold, ScrollThreshold, BodyScrollRect, BodyLayoutElement,
          Header, Body, HyperlinkTextConfiguration, CheckBoxSource, ButtonSource, Canvas))

}  // namespace Veltro::Prefabs::Popups::PlayerNotices
