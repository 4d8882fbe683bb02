/*
 * Reads what size each label shows, then fixes all of them at the smallest.
 */
#include "framework/ui/text/TextMeshAutosizeAdjuster.h"

#include <algorithm>
#include <limits>

#include "base/Classes.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(TextMeshAutosizeAdjuster, (Lumen::Component), (Targets, Adjust))

void TextMeshAutosizeAdjuster::Adjust() {
  // Every size is read before the first label changes; without targets neither loop runs.
  float smallest = std::numeric_limits<float>::max();
  for (const auto& label : Targets) smallest = std::min(smallest, label->ShownSize());
  for (const auto& label : Targets) {
    label->SetAutoSize(false);
    label->SetSize(smallest);
  }
}

}  // namespace Veltro
