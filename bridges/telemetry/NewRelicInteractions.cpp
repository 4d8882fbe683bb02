/*
 * Keeps the current interaction with the hashes of its open methods, and reports each change both
 * to the agent and as an event. Starting one opens its first method trace, TraceMethod adds or
 * ends further ones, and stopping ends those still open before the interaction itself. While
 * interactions are disabled or none is current, tracing and stopping do nothing.
 */
#include "base/ProcessState.h"
#include "bridges/telemetry/NewRelicService.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

std::uint64_t methodCount = 0;
const ProcessState freshNewRelicInteractions([] { methodCount = 0; });

}  // namespace

// Two infos with the same names still differ in their hash, so a trace can be ended only with the
// info that started it, or a copy.
NewRelicMethodInfo::NewRelicMethodInfo(std::string methodName, std::string className)
    : MethodName(std::move(methodName)),
      ClassName(std::move(className)),
      Hash(std::to_string(methodCount++)) {}

void NewRelicService::StartInteraction(const std::string& name, const NewRelicMethodInfo& method,
                                       const Attributes& attributes) {
  if (!AreInteractionsEnabled || name.empty()) return;
  // Another interaction is closed first, with the new one's attributes on its "Stop" event.
  if (interaction_ && interaction_->Name != name) StopCurrentInteraction(attributes);
  // Has to be set before the next two calls: the event takes its name from here, and TraceMethod
  // returns at once without it.
  interaction_ = {agent_->StartInteraction(name), name, {}};
  RecordInteractionEvent("Start", attributes);
  TraceMethod(method, true, {});
}

void NewRelicService::TraceMethod(const NewRelicMethodInfo& method, bool start,
                                  const Attributes& attributes) {
  if (!AreInteractionsEnabled || !interaction_) return;
  if (start) {
    interaction_->Methods.push_back(method.Hash);
    agent_->StartTracingMethod(method);
  } else {
    // A method that isn't open is ignored, which keeps the agent from ending some other trace.
    if (std::erase(interaction_->Methods, method.Hash) == 0) return;
    agent_->EndTracingMethod();
  }
  Attributes told = attributes;
  told.Set("method_name", method.MethodName);
  told.Set("class_name", method.ClassName);
  told.Set("method_hash", method.Hash);
  RecordInteractionEvent(start ? "StartTracingMethod" : "EndTracingMethod", told);
}

void NewRelicService::StopCurrentInteraction(const Attributes& attributes) {
  if (!AreInteractionsEnabled || !interaction_) return;
  for (std::size_t i = 0; i < interaction_->Methods.size(); ++i) agent_->EndTracingMethod();
  // Comes before the reset, as the event still needs the interaction's name.
  RecordInteractionEvent("Stop", attributes);
  agent_->StopCurrentInteraction(interaction_->Id);
  interaction_.reset();
}

void NewRelicService::RecordInteractionEvent(const std::string& action, Attributes attributes) {
  if (!AreInteractionsEnabled) return;
  attributes.Set("interaction_name", interaction_ ? interaction_->Name : "unknown_interaction");
  Log::Debug(this, "RecordInteractionEvent");
  RecordEvent(action + "InteractionEvent", attributes);
}

}  // namespace Veltro
