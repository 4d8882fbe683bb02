/*
 * Lists labelled facts in five groups, each under its own layout; the rows are made once, on
 * creation, and UpdateUi rewrites their values in place.
 */
#pragma once

#include <string_view>
#include <vector>

#include "debug/profiling/ToolPanel.h"

namespace Lumen {
class PlainLabel;
}

namespace Veltro {

class PropertyView final : public ToolRow {
 public:
  Lumen::Handle<Lumen::Label> HeaderText;
  Lumen::Handle<Lumen::PlainLabel> ValueText;
};

// What is known about device, screen, permissions and app.
class DeviceInfoView final : public ToolPanel {
 public:
  Lumen::Handle<Lumen::Layout> _deviceInfoPropertiesParent;
  Lumen::Handle<Lumen::Layout> _screenInfoPropertiesParent;
  Lumen::Handle<Lumen::Layout> _iOSInfoPropertiesParent;
  Lumen::Handle<Lumen::Layout> _androidInfoPropertiesParent;
  Lumen::Handle<Lumen::Layout> _applicationInfoPropertiesParent;
  Lumen::Handle<Lumen::Object> _propertyViewPrefab;
  Lumen::Handle<Lumen::Object> _propertyLongViewPrefab;  // for long lists

  void UpdateUi() override;

 private:
  struct Group;
  static const Group Groups[];
  // A row as UpdateUi needs it: Of tells how to get the value, Label what to ask for, and Value
  // where the text goes. Of and Label own nothing, so what they refer to must outlive the view.
  struct Property {
    const Group& Of;
    std::string_view Label;
    Lumen::Handle<Lumen::PlainLabel> Value;
  };

  void WhenCreated() override;
  void AddProperties(const Group& group, std::string_view labels, const Lumen::Handle<Lumen::Object>& prefab);

  std::vector<Property> properties_;
};

}  // namespace Veltro
