#pragma once

#include "contracts/campaigns/Crm.h"

namespace Veltro {

// A campaign that came because the player opened a link: it goes before all others.
struct PromotionCrm {
  Ref<ICrm> Crm;
};
using IPromotionCrm = const PromotionCrm;

}  // namespace Veltro
