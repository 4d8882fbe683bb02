/*
 * Copies the object's height to the layout element one frame after a request, or after being
 * enabled.
 */
#include "framework/ui/widgets/RefitLayoutComponent.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(RefitLayoutComponent, (Lumen::Component), (LayoutElement, Refit))

void RefitLayoutComponent::Refit() {
  if (Running() && LayoutElement) StartRoutine(RefitLater());
}

Lumen::Routine RefitLayoutComponent::RefitLater() {
  co_yield Lumen::NextFrame();
  // Asked again, because the component may have been switched off during the wait.
  if (Running()) LayoutElement->SetMinimumHeight(Owner().Rectangle().Rect().Height);
}

}  // namespace Veltro
