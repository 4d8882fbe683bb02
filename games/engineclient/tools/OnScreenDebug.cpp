#include "games/engineclient/tools/OnScreenDebug.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Classes.h"
#include "base/Clock.h"
#include "framework/ui/text/GroupedText.h"
#include "games/engineclient/tools/DebugUtils.h"
#include "lumen/debug/DebugGui.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/FrameTime.h"

namespace Veltro {
namespace {

constexpr float MillisecondsPerSecond = 1000;
constexpr float WeightOfLatest = .01f;  // in an average that is no true one

Lumen::Handle<OnScreenDebug> debugWindow;

// "1,234.50"
std::string TwoDecimals(float value) {
  const std::int64_t hundredths = std::llround(std::abs(static_cast<double>(value)) * 100);
  const char* sign = value < 0 && hundredths > 0 ? "-" : "";
  return Format("{0}{1}.{2}", sign, GroupedText(hundredths / 100), TwoDigits(hundredths % 100));
}

std::string SecondsText(float milliseconds) {
  return TwoDecimals(milliseconds / MillisecondsPerSecond) + "s";
}

}  // namespace

DESCRIBE(OnScreenDebug, (Lumen::Component), (WindowRect))

std::string OnScreenDebug::DebugComponent::ToString() const {
  const auto text = display_params.report_in_seconds ? &SecondsText : &TwoDecimals;
  if (display_params.display_average) {
    return Format("{0} - {1} avg {2} max {3}", name, text(value), text(avg), text(max));
  }
  if (display_params.report_in_seconds) return Format("{0} - {1}", name, text(value));
  const bool isWhole = value <= std::trunc(value);
  return Format("{0} - {1}{2}", name,
                isWhole ? NumberText(static_cast<std::int64_t>(value)) : TwoDecimals(value),
                display_params.unit);
}

Lumen::Handle<OnScreenDebug> OnScreenDebug::Instance() { return debugWindow; }

void OnScreenDebug::WhenCreated() {
  debugWindow = this;
  SetActive(true);
}

void OnScreenDebug::SetActive(bool active) {
  if (std::exchange(active_, active) != active && active) Display();
}

void OnScreenDebug::Display() {
  fontSize_ = std::min(Lumen::Screen::Height(), Lumen::Screen::Width()) * 3 / 100;
}

// ---- Values

const OnScreenDebug::DebugComponent* OnScreenDebug::Find(std::string_view name) const {
  const auto found = std::ranges::find(debugComponents_, name, &DebugComponent::name);
  return found == debugComponents_.end() ? nullptr : &*found;
}
OnScreenDebug::DebugComponent* OnScreenDebug::Find(std::string_view name) {
  return const_cast<DebugComponent*>(std::as_const(*this).Find(name));
}

const OnScreenDebug::DebugComponent& OnScreenDebug::ReportDebugValue(const std::string& name, float value,
                                                                     const DisplayParams& params) {
  const bool displaying = params.always_display || details_ > Detail::Minimal;
  if (DebugComponent* known = Find(name)) {
    const auto count = static_cast<float>(known->count);
    known->value = value;
    known->max = std::max(known->max, value);
    known->avg = params.true_average ? (known->avg * count + value) / (count + 1)
                                     : known->avg + (value - known->avg) * WeightOfLatest;
    ++known->count;
    known->displaying = displaying;
    return *known;
  }
  debugComponents_.push_back({.name = name,
                              .value = value,
                              .avg = value,
                              .max = value,
                              .ts = DebugUtils::TimeText(Clock::Current().LocalNow()),
                              .displaying = displaying,
                              .display_params = params});
  Lumen::EngineLog::Information("Profile: " + debugComponents_.back().ToString());
  return debugComponents_.back();
}

void OnScreenDebug::IncrementDebugValue(const std::string& name, float increment) {
  if (DebugComponent* known = Find(name)) {
    known->value += increment;
  } else {
    ReportDebugValue(name, increment);
  }
}

float OnScreenDebug::GetDebugValue(std::string_view key) const {
  const DebugComponent* known = Find(key);
  return known ? known->value : 0;
}

void OnScreenDebug::OutputAsJSon(JsonWriter& writer) const {
  writer.Key("debug_timings").BeginArray();
  for (const DebugComponent& one : debugComponents_) {
    writer.BeginObject().Key("name").Value(one.name).Key("value").Value(one.value).Key("ts").Value(one.ts);
    if (one.display_params.display_average) {
      writer.Key("count").Value(one.count).Key("avg").Value(one.avg).Key("max").Value(one.max);
    }
    writer.EndObject();
  }
  writer.EndArray();
}

void OnScreenDebug::EachFrame() {
  const double length = Lumen::FrameTime::RealDelta();
  if (length <= 0) return;  // its rate would be endless
  ReportDebugValue("fps", static_cast<float>(1 / length), {.display_average = true, .always_display = true});
}

// ---- The window

void OnScreenDebug::Clear() {
  std::erase_if(debugComponents_, [](const DebugComponent& one) { return !one.display_params.persist; });
  ResetWindow();
}

void OnScreenDebug::HideEntries() {
  for (DebugComponent& one : debugComponents_) one.displaying = false;
  ResetWindow();
}

void OnScreenDebug::ToggleView() {
  details_ = details_ == Detail::Full ? Detail::Minimal : static_cast<Detail>(static_cast<int>(details_) + 1);
  for (DebugComponent& one : debugComponents_) one.displaying = details_ > Detail::Minimal;
  ResetWindow();
}

void OnScreenDebug::ResetWindow() {
  WindowRect = {std::max(WindowRect.X, 0.f), std::max(WindowRect.Y, 0.f), 120, 50};
}

void OnScreenDebug::WhenDebugGui() {
  if (!active_) return;
  Lumen::DebugGui::SetFontSize(fontSize_);
  Lumen::DebugGui::SetAlignment(Lumen::DebugGui::Alignment::MiddleLeft);
  bool toggles = false;
  bool hides = false;
  WindowRect = Lumen::DebugGui::Window(0, WindowRect, "Info", [&] {
    ShowValues();
    Lumen::DebugGui::Row([&] {
      toggles = Lumen::DebugGui::Button("View");
      hides = Lumen::DebugGui::Button("Hide");
    });
  });
  if (toggles) ToggleView();
  if (hides) SetActive(false);
}

void OnScreenDebug::ShowValues() const {
  std::string group;
  int grouped = 0;
  float sum = 0;
  const auto showGroup = [&] {
    if (grouped == 0) return;
    Lumen::DebugGui::Box(Format("[{0}: {1}]: {2}", group, grouped, SecondsText(sum)));
    grouped = 0;
    sum = 0;
  };
  for (const DebugComponent& one : debugComponents_) {
    const DisplayParams& params = one.display_params;
    if (!one.displaying && !params.always_display) continue;
    if (details_ == Detail::Groups && !params.group.value_or("").empty()) {
      group = *params.group;
      ++grouped;
      sum += one.value;
    } else {
      showGroup();
      Lumen::DebugGui::Box(one.ToString());
    }
  }
  showGroup();
}

}  // namespace Veltro
