#pragma once

#include <functional>
#include <vector>

#include "lumen/assets/Template.h"
#include "lumen/scene/Component.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Lumen {
class RectTransform;
}

namespace Veltro {

// One entry of a panel's list.
class ToolRow : public Lumen::Component {};

// A panel of the measuring overlay. It can be folded up, and is told once a second to show what is new.
class ToolPanel : public Lumen::Component {
 public:
  std::vector<Lumen::Handle<Lumen::Object>> _objectsToDisableWhenHidden;
  Lumen::Handle<Lumen::Button> _showOrHideButton;
  Lumen::Handle<Lumen::Label> _showOrHideButtonText;

  virtual void UpdateUi() {}
  virtual void ShowOrHide();

 protected:
  void WhenCreated() override;
  void EachFrame() override;

  // Makes the list as long as the entries, row by row from the template, and hands each row its entry. What
  // is too much goes.
  template <class Row, class Entries, class Show>
  static void ShowRows(std::vector<Lumen::Handle<Row>>& rows, const Ref<Lumen::Template>& rowTemplate,
                       Lumen::RectTransform& list, const Entries& entries, const Show& show) {
    std::size_t count = 0;
    for (auto& entry : entries) {
      if (count == rows.size()) rows.push_back(MakeRow(rowTemplate, list)->template Get<Row>());
      show(*rows[count++], entry);
    }
    while (rows.size() > count) {
      rows.back()->Owner().Destroy();
      rows.pop_back();
    }
  }

 private:
  static Lumen::Handle<Lumen::Object> MakeRow(const Ref<Lumen::Template>& rowTemplate,
                                              Lumen::RectTransform& list);

  float updateTimer_ = 0;
};

}  // namespace Veltro
