#include "games/assets/Libraries.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(BalanceLevelIconLibrary, (Lumen::Asset), ())
DESCRIBE(BetUpContainerLibrary, (Lumen::Asset), ())
DESCRIBE(GameInfoButtonLibrary, (Lumen::Asset), ())
DESCRIBE(LoyaltyLibrary, (Lumen::Asset), ())
DESCRIBE(MultiTierJackpotWinLibrary, (Lumen::Asset), ())
DESCRIBE(MultiTierWheelSegmentLibrary, (Lumen::Asset), ())
DESCRIBE(NotificationsLibrary, (Lumen::Asset), ())
DESCRIBE(TileBorderLibrary, (Lumen::Asset), ())
DESCRIBE(WheelSegmentLibrary, (Lumen::Asset), ())

namespace Types {

DESCRIBE(Jackpot, (Lumen::Asset), ())

}  // namespace Types

}  // namespace Veltro
