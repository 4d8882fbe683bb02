/*
 * Lowers the row count of a grid once, when the component starts. Later changes of the viewport
 * have no effect, and rows are never added.
 */
#include "framework/ui/widgets/AdjustGridLayoutRowsForHeight.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/GridLayout.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(AdjustGridLayoutRowsForHeight, (Lumen::Component), (_viewport))

void AdjustGridLayoutRowsForHeight::WhenStarted() {
  const auto grid = Owner().Get<Lumen::GridLayout>();
  const float room = _viewport->Rect().Height;
  const auto needed = [&grid](int rows) {
    const Lumen::Insets& insets = grid->Insets();
    // Gaps lie only between rows: three rows of 100 with a spacing of 10 need 320, plus the
    // insets.
    return static_cast<float>(rows) * grid->CellSize().Y + static_cast<float>(rows - 1) * grid->Spacing().Y +
           insets.Top + insets.Bottom;
  };
  int rows = grid->Rows();
  while (rows > 1 && needed(rows) > room) --rows;
  grid->SetRows(rows);
}

}  // namespace Veltro
