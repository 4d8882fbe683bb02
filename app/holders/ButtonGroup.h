#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "base/Event.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Groups::Shared {

struct ButtonGroup {
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> Label;
};
BOOST_DESCRIBE_STRUCT(ButtonGroup, (), (Button, Label))

struct ButtonGroupExtensions {
  // The callback then is the only one that code has added.
  static void Set(const ButtonGroup& buttonGroup, std::string labelText, Listener<> onClickCallback,
                  bool enableWordWrapping);
};

}  // namespace Veltro::Prefabs::Groups::Shared
