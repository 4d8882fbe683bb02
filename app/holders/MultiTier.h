/*
 * Defines the multi-tier holders as distinct types without fields, so each can be told apart by
 * its class alone.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"

namespace Veltro::Prefabs::MultiTier {

class MultiTierJackpotWinProperties : public PrefabBehaviour {};

class MultiTierProperties : public PrefabBehaviour {};

class MultiTierTapToSpinProperties : public PrefabBehaviour {};

class MultiTierTotalWinProperties : public PrefabBehaviour {};

}  // namespace Veltro::Prefabs::MultiTier
