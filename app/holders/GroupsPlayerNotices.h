/*
 * Builds a check box from a button, a marker object and a flag, with free functions that act on
 * it. SetStatus stores the flag and then calls Refresh, which copies it to the marker.
 */
#pragma once

#include <boost/describe/class.hpp>

#include "app/holders/GroupsShared.h"
#include "lumen/scene/Object.h"

namespace Veltro::Prefabs::Groups::PlayerNotices {

// A check box made of a button.
struct CheckBoxGroup {
  Lumen::Handle<Lumen::Object> Container, Marker;
  Prefabs::Groups::Shared::ButtonGroup ButtonGroup;
  // Writing this directly leaves the marker as it was until Refresh runs; SetStatus does both.
  bool IsChecked = false;
};
BOOST_DESCRIBE_STRUCT(CheckBoxGroup, (), (Container, Marker, ButtonGroup, IsChecked))

namespace CheckBoxGroupExtensions {

// Shows or hides the whole box and leaves IsChecked alone, so the status survives hiding.
inline void SetActive(const CheckBoxGroup& group, bool active) { group.Container->SetActive(active); }
inline void Refresh(const CheckBoxGroup& group) { group.Marker->SetActive(group.IsChecked); }
// The flag must be stored first, because Refresh reads it from the group.
inline void SetStatus(CheckBoxGroup& group, bool state) {
  group.IsChecked = state;
  Refresh(group);
}

}  // namespace CheckBoxGroupExtensions
}  // namespace Veltro::Prefabs::Groups::PlayerNotices
