#pragma once

#include <vector>

#include "lumen/scene/Component.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class Button;
class Graphic;
class Label;
class Layout;
class RectTransform;
}  // namespace Lumen

namespace Veltro {

// What the labels of tools tell by their colour.
struct ToolColors {
  static constexpr Lumen::Color Running{.125f, .796875f, .125f, 1};
  static constexpr Lumen::Color NotRunning{.125f, .125f, .125f, 1};
  static constexpr Lumen::Color Yellow{1, .9215686f, .01568627f, 1};
  static constexpr Lumen::Color Green{0, 1, 0, 1};
  static constexpr Lumen::Color Red{1, 0, 0, 1};

  // Once a frame, until the graphic has that colour.
  static void Approach(Lumen::Graphic& graphic, Lumen::Color target);
};

// One entry of a panel's list.
class ToolRow : public Lumen::Component {
 protected:
  ToolRow() = default;
};

// A panel of the measuring overlay. It can be folded up, and is told once a second to show what is new.
class ToolPanel : public Lumen::Component {
 public:
  std::vector<Lumen::Handle<Lumen::Object>> _objectsToDisableWhenHidden;
  Lumen::Handle<Lumen::Button> _showOrHideButton;
  Lumen::Handle<Lumen::Label> _showOrHideButtonText;

  virtual void UpdateUi() {}
  void Refresh();  // the same, where a device that doesn't answer costs a warning
  void ShowOrHide();

 protected:
  ToolPanel() = default;

  // Shows what there is at once, so whoever derives from it is ready by then.
  void WhenCreated() override;
  void EachFrame() override;

  // Where rows lie: the layout places them, and the container, which scrolls, becomes as high as they are.
  struct List {
    const Lumen::Handle<Lumen::Object>& RowPrefab;
    const Lumen::Handle<Lumen::Layout>& Layout;
    const Lumen::Handle<Lumen::RectTransform>& Container;
  };
  // Makes as many rows as there are entries, and hands each its own.
  template <class Row, class Entries, class Show>
  static void ShowRows(const List& list, std::vector<Lumen::Handle<Row>>& rows, Entries&& entries,
                       const Show& show) {
    std::size_t count = 0;
    for (auto& entry : entries) {
      if (count == rows.size()) rows.push_back(MakeRow(list)->template Get<Row>());
      show(*rows[count++], entry);
    }
    while (rows.size() > count) {
      rows.back()->Owner().Destroy();
      rows.pop_back();
    }
    FitHeight(*list.Container, *list.Layout);
  }
  static void FitHeight(Lumen::RectTransform& container, const Lumen::Layout& layout);

 private:
  static Lumen::Handle<Lumen::Object> MakeRow(const List& list);

  float updateTimer_ = 0;
};

// The panel of a service: what that has measured can be saved, sent and forgotten.
class ServicePanel : public ToolPanel {
 public:
  Lumen::Handle<Lumen::Button> _saveToFileButton;
  Lumen::Handle<Lumen::Button> _saveToServerButton;
  Lumen::Handle<Lumen::Button> _resetButton;

  void UpdateUi() override;

 protected:
  struct Service {
    void (*SaveToFile)();
    void (*SaveToServer)();
    void (*Reset)();
  };
  explicit ServicePanel(const Service& service) : service_(service) {}

  void WhenCreated() override;

 private:
  const Service service_;
};

// The same for one that measures only when it is told to.
class SamplingServicePanel : public ServicePanel {
 public:
  Lumen::Handle<Lumen::Button> _enableOrDisableButton;
  Lumen::Handle<Lumen::Label> _enableOrDisableButtonText;

  void UpdateUi() override;

 protected:
  SamplingServicePanel(const Service& service, const bool& isServiceRunning, void (*enableOrDisable)())
      : ServicePanel(service), isServiceRunning_(isServiceRunning), enableOrDisable_(enableOrDisable) {}

  void WhenCreated() override;

 private:
  const bool& isServiceRunning_;
  void (*const enableOrDisable_)();
};

}  // namespace Veltro
