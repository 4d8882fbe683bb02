/*
 * Declares the sharing row that a popup can hold: the properties name its widgets and the kind of
 * event to share, and the view asks the presenter once, in Initialize, whether to show it. Since
 * that answer is a constant false, the row's object is switched off whenever the view is
 * initialised.
 */
#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string>
#include <vector>

#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Toggle.h"

namespace Veltro::Prefabs::Components {

enum class ShareType : std::int32_t {
  FacebookConnectBonus,
  DailyWheelBonus,
  LevelUpBonus,
  SingleJackpotWin,
  MultiTierJackpotWin
};
// Lets Boost find the enumerators by name at run time; one that is added to the enum but not here
// would be unknown to such a lookup.
BOOST_DESCRIBE_ENUM(ShareType, FacebookConnectBonus, DailyWheelBonus, LevelUpBonus, SingleJackpotWin,
                    MultiTierJackpotWin)

class ShareProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Toggle> Toggle;
  Lumen::Handle<Lumen::Label> Label;
  ShareType Type{};
  std::vector<std::string> UserData;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

// Popups with a win have room for sharing it, which the app doesn't offer.
class SharePresenter final : public PresenterBehaviour {
 public:
  bool IsSharingVisible() const { return false; }
};

class ShareView final : public ViewBehaviour<SharePresenter, Prefabs::Components::ShareProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
