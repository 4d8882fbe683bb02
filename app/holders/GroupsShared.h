/*
 * Defines small groups of widgets that other holders embed: a control together with its label.
 * They are plain structs described for Boost.Describe, and the button group also has a helper that
 * sets its label and click callback together.
 */
#pragma once

#include <boost/describe/class.hpp>

#include <string>

#include "base/Event.h"
#include "lumen/scene/Object.h"

namespace Lumen {
class Button;
class Dropdown;
class Label;
class Toggle;
}  // namespace Lumen

namespace Veltro::Prefabs::Groups::Shared {

// Set reaches both widgets through these handles without checking them, so both must be assigned
// before it is called.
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

// Built on a Toggle and without a flag of its own, unlike the CheckBoxGroup of PlayerNotices,
// which is made of a button. The names differ only in one capital letter.
struct CheckboxGroup {
  Lumen::Handle<Lumen::Toggle> Toggle;
  Lumen::Handle<Lumen::Label> Label;
};
BOOST_DESCRIBE_STRUCT(CheckboxGroup, (), (Toggle, Label))

struct DropdownGroup {
  Lumen::Handle<Lumen::Dropdown> Dropdown;
  Lumen::Handle<Lumen::Label> Label;
};
BOOST_DESCRIBE_STRUCT(DropdownGroup, (), (Dropdown, Label))

}  // namespace Veltro::Prefabs::Groups::Shared
