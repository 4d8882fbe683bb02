/*
 * Turns the enums of the start into the texts that the monitoring service takes, and ties an
 * interaction to a promise. The service is fetched from the context on each call and not kept.
 */
#include "bridges/telemetry/NewRelicModel.h"

#include "bridges/telemetry/INewRelicService.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

Ref<INewRelicService> NewRelicModel::Service() const { return VeltroContext()->NewRelic(); }

NewRelicMethodInfo NewRelicModel::InfoOf(NewRelicMethod method) const {
  return {ToText(method), ToText(interaction_)};
}

void NewRelicModel::StartInteraction(NewRelicInteraction interaction) {
  Service()->StartInteraction(ToText(interaction), InfoOf(NewRelicMethod::Started), {});
}

void NewRelicModel::StartInteraction(NewRelicInteraction interaction, const Ref<Promise<>>& step) {
  // Has to come first, because InfoOf takes the class name from this field.
  interaction_ = interaction;
  StartInteraction(interaction);
  step->Then(this, &NewRelicModel::CompleteInteraction)->Fail(this, &NewRelicModel::WhenFailed);
}

void NewRelicModel::CompleteInteraction() {
  // This opens one more trace and doesn't end the first. After a plain successful step "Started"
  // and "Completed" are both open, and the stop below ends the two.
  TraceMethod(NewRelicMethod::Completed);
  Service()->StopCurrentInteraction({});
}

void NewRelicModel::TraceMethod(NewRelicMethod method) { Service()->TraceMethod(InfoOf(method), true, {}); }

void NewRelicModel::WhenFailed(const Failure& why) {
  Service()->TraceMethod(InfoOf(NewRelicMethod::Failed), true, {{"error", why->what()}});
}

void NewRelicModel::ReportException(std::string_view message, std::string_view trace) {
  Service()->RecordExceptionEvent(std::string(message), std::string(trace), {}, {});
}

void NewRelicModel::LogEvent(NewRelicEvent event, const std::string& message) {
  Service()->RecordEvent(ToText(event), {{"message", message.empty() ? "NoMessage" : message}});
}

}  // namespace Veltro
