#pragma once

#include <string>
#include <vector>

#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/telemetry/INewRelicModel.h"
#include "framework/app/ErrorModel.h"
#include "framework/app/PallowApplicationModel.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

// Writes down what would leave the device.
class TestTelemetry final : public Model,
                            public virtual INewRelicModel,
                            public virtual Framework::Analytics::IAnalyticsModel {
 public:
  std::vector<std::string> Sent;
  bool Offline = false;  // then each report ends in an error line

  void ReportException(std::string_view message, std::string_view) override {
    Sent.emplace_back(message);
    if (Offline) Lumen::EngineLog::Error("Nothing was reported");
  }
  void LogApplicationBackgrounded() override { Sent.emplace_back("app_backgrounded"); }
  void LogApplicationForegrounded() override { Sent.emplace_back("app_foregrounded"); }
  void LogHandledErrorShown(std::string_view error) override { Sent.emplace_back(error); }
};

// The models that watchers work with, for tests.
class TestModels final : public ModelLocator {
 protected:
  void CreateModels() override {
    AddModel<ErrorModel>();
    AddModel<TestTelemetry>();
    AddModel<PallowApplicationModel>();
  }
};

}  // namespace Veltro
