#pragma once

#include <optional>

#include "base/DateTime.h"
#include "contracts/campaigns/Crm.h"

namespace Veltro {

class CrmManager;

class CrmItemFactory {
 public:
  // Puts the campaign where its kind belongs, or carries out what it orders: some only end others. Banners
  // and tiles that the player has had before come with that time.
  static void Create(const Ref<ICrm>& crm, const Ref<CrmManager>& manager, bool isTopPriority,
                     std::optional<DateTime> shownTime);
};

}  // namespace Veltro
