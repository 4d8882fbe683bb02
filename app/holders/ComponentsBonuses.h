/*
 * Holds the labels of two kinds of bonus reward.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Label;
}  // namespace Lumen

namespace Veltro::Prefabs::Components::Bonuses {

class BetUnlockedRewardProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> BetUnlockedHeader, AmountText;
};

// Shares AmountText with the class above by name only, not through a base.
class CoinsRewardProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> AmountText, CoinsText;
};

}  // namespace Veltro::Prefabs::Components::Bonuses
