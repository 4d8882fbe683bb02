/*
 * Checks that a panel whose UpdateUi throws leaves warnings in the log and nothing graver:
 * becoming active, a call of ShowOrHide and one step of the world give exactly three entries
 * together.
 */
#include "debug/profiling/ToolPanel.h"

#include <gmock/gmock.h>

#include "lumen/device/EngineLog.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"

namespace Veltro {
namespace {

class SilentDevicePanel final : public ToolPanel {
 public:
  void UpdateUi() override { throw Exception("The device doesn't answer"); }
};

// An error would start the app anew.
TEST(ToolPanelTest, WhatCannotBeReadCostsAWarning) {
  std::vector<Lumen::LogKind> kinds;
  Lumen::EngineLog::Received.Add(
      [&](const auto&, const auto&, Lumen::LogKind kind) { kinds.push_back(kind); });
  const auto object = Lumen::Object::Make("Panel");
  // Held inactive until the button is assigned, so the panel has it when it becomes active.
  object->SetActive(false);
  const auto panel = object->Add<SilentDevicePanel>();
  panel->_showOrHideButton = object->Add<Lumen::Button>();
  object->SetActive(true);
  panel->ShowOrHide();
  Lumen::World::Step(0.1);
  EXPECT_THAT(kinds, testing::AllOf(testing::SizeIs(3), testing::Each(Lumen::LogKind::Warning)));
}

}  // namespace
}  // namespace Veltro
