#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "base/Text.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Veltro {

// How a value is shown.
struct DebugDisplayParams {
  Text group = {};
  bool persist = false;          // stays when the rest is cleared
  bool display_average = false;  // and the largest
  bool always_display = false;
  bool true_average = false;       // of all values, not mostly of the latest
  bool report_in_seconds = false;  // the values are milliseconds
  Text unit = {};
};

// A small window of named values: frame rate, counters, sizes. Whoever reports one does it by way of
// Instance, which is none where no scene has the window.
class OnScreenDebug final : public Lumen::Component {
 public:
  using DisplayParams = DebugDisplayParams;
  enum class Detail { Minimal, Groups, Full };

  struct DebugComponent {
    std::string ToString() const;

    std::string name;
    std::int32_t count = 1;
    float value = 0;
    float avg = 0;
    float max = 0;
    std::string ts;  // when it was first reported
    bool displaying = false;
    DisplayParams display_params;
  };

  Lumen::Rect WindowRect{20, 20, 120, 50};  // in pixels from the top left. Whoever looks on may drag it.

  static Lumen::Handle<OnScreenDebug> Instance();  // the one that was made last

  bool Active() const { return active_; }
  void SetActive(bool active);

  const DebugComponent& ReportDebugValue(const std::string& name, float value,
                                         const DisplayParams& params = {});
  void IncrementDebugValue(const std::string& name, float increment);
  float GetDebugValue(std::string_view key) const;  // 0: nobody has reported it

  void Clear();
  void HideEntries();
  void ToggleView();
  void OutputAsJSon(JsonWriter& writer) const;  // as a member of the object that it writes

 private:
  void WhenCreated() override;
  void EachFrame() override;
  void WhenDebugGui() override;

  void Display();
  void ShowValues() const;
  const DebugComponent* Find(std::string_view name) const;
  DebugComponent* Find(std::string_view name);
  void ResetWindow();

  bool active_ = false;
  std::vector<DebugComponent> debugComponents_;  // in the order in which they came up
  Detail details_ = Detail::Minimal;
  std::int32_t fontSize_ = 0;
};

}  // namespace Veltro
