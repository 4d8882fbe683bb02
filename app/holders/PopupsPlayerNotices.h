/*
 * Declares the fields of a notice popup with a scrolling body, a check box group and a button
 * group.
 */
#pragma once

#include "app/holders/GroupsPlayerNotices.h"
#include "app/holders/GroupsShared.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "framework/ui/widgets/HyperlinkTextConfiguration.h"

namespace Lumen {
class Canvas;
class Label;
class LayoutElement;
class ScrollView;
}  // namespace Lumen

namespace Veltro::Prefabs::Popups::PlayerNotices {

class PlayerNoticesProperties : public PrefabBehaviour {
 public:
  // All three start at 0. Nothing here keeps ScrollThreshold between the minimum and maximum, so
  // code that sets them has to do that.
  float MinimumScrollThreshold = 0, MaximumScrollThreshold = 0, ScrollThreshold = 0;
  Lumen::Handle<Lumen::ScrollView> BodyScrollRect;
  Lumen::Handle<Lumen::LayoutElement> BodyLayoutElement;
  Lumen::Handle<Lumen::Label> Header, Body;
  // This and the two groups below are held by value, so their headers must be included; a forward
  // declaration would not give the compiler their size.
  Veltro::HyperlinkTextConfiguration HyperlinkTextConfiguration;
  Prefabs::Groups::PlayerNotices::CheckBoxGroup CheckBoxSource;
  Prefabs::Groups::Shared::ButtonGroup ButtonSource;
  Lumen::Handle<Lumen::Canvas> Canvas;
};

}  // namespace Veltro::Prefabs::Popups::PlayerNotices
