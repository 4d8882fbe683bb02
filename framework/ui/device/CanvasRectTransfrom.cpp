/*
 * Reads the size from the rect transform at every call and keeps no copy, so callers get its
 * current value.
 */
#include "framework/ui/device/CanvasRectTransfrom.h"

#include "base/Classes.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(CanvasRectTransfrom, (Lumen::Component), (_rectTranfrom))

float CanvasRectTransfrom::Width() const { return _rectTranfrom->SizeDelta().X; }
float CanvasRectTransfrom::Height() const { return _rectTranfrom->SizeDelta().Y; }

}  // namespace Veltro
