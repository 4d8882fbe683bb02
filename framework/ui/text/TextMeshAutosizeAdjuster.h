#pragma once

#include <vector>

#include "lumen/scene/Component.h"

namespace Lumen {
class Label;
}

namespace Veltro {

// Gives labels that choose their own size one size that fits them all.
class TextMeshAutosizeAdjuster : public Lumen::Component {
 public:
  std::vector<Lumen::Handle<Lumen::Label>> Targets;

  // To be called when they have their texts.
  void Adjust();
};

}  // namespace Veltro
