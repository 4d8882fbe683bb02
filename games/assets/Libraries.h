#pragma once

#include "lumen/assets/Asset.h"

// Collections of pictures, templates and values that designers make and screens refer to.
namespace Veltro {

class BalanceLevelIconLibrary : public Lumen::Asset {};
class BetUpContainerLibrary : public Lumen::Asset {};
class ClubLogoLibrary : public Lumen::Asset {};
class GameInfoButtonLibrary : public Lumen::Asset {};
class LoyaltyLibrary : public Lumen::Asset {};
class MultiTierJackpotWinLibrary : public Lumen::Asset {};
class MultiTierWheelSegmentLibrary : public Lumen::Asset {};
class NotificationsLibrary : public Lumen::Asset {};
class TileBorderLibrary : public Lumen::Asset {};
class WheelSegmentLibrary : public Lumen::Asset {};

namespace Types {

class Jackpot : public Lumen::Asset {};

}  // namespace Types

}  // namespace Veltro
