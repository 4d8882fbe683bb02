/*
 * Holds the widgets of a jackpot display and of its tiers, with no logic of its own.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Image;
}  // namespace Lumen

namespace Veltro {
class ImageOverrider;
class TextMeshMaterialOverrider;
class TextMeshValueTicker;
}  // namespace Veltro

namespace Veltro::Prefabs::Components::Jackpots {

class JackpotProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> JackpotLabel, JackpotGlowLabel;
  std::vector<Lumen::Handle<TextMeshValueTicker>> Tickers;
  // A separate vector from Tickers, so equal lengths are not guaranteed by the type.
  std::vector<Lumen::Handle<Lumen::Object>> TickerContainers;
};

// How one tier of a jackpot looks.
struct JackpotTierProperties {
  Lumen::Handle<ImageOverrider> Icon;
  Lumen::Handle<TextMeshMaterialOverrider> Material;
};
// The empty parentheses say that the struct has no bases. A field added to the struct has to be
// named here too.
BOOST_DESCRIBE_STRUCT(JackpotTierProperties, (), (Icon, Material))

class QualifyableJackpotProperties : public Lumen::Component {
 public:
  // Icon and material travel together in one element, so a tier cannot have one list entry without
  // the other.
  std::vector<JackpotTierProperties> Tiers;
};

}  // namespace Veltro::Prefabs::Components::Jackpots
