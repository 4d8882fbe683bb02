/*
 * Lets the app report interactions, methods and failures by enum value, for an INewRelicService
 * that takes names and method infos. An interaction started with a promise is followed until that
 * promise settles.
 */
#pragma once

#include "bridges/telemetry/INewRelicModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class INewRelicService;
struct NewRelicMethodInfo;

enum class NewRelicEvent : std::int32_t { AssetManagement };
BOOST_DESCRIBE_ENUM(NewRelicEvent, AssetManagement)

// Names for the service what happens in the app.
class NewRelicModel final : public Model, public virtual INewRelicModel {
 public:
  void StartInteraction(NewRelicInteraction interaction) override;
  void StartInteraction(NewRelicInteraction interaction, const Ref<Promise<>>& step) override;
  void CompleteInteraction() override;
  void TraceMethod(NewRelicMethod method) override;

  void ReportException(std::string_view message, std::string_view trace) override;
  void LogEvent(NewRelicEvent event, const std::string& message);

 private:
  Ref<INewRelicService> Service() const;
  NewRelicMethodInfo InfoOf(NewRelicMethod method) const;
  void WhenFailed(const Failure& why);

  // Holds a valid interaction from the start, so a reader needs no check for none.
  NewRelicInteraction interaction_ = NewRelicInteraction::InitializeApplication;
};

}  // namespace Veltro
