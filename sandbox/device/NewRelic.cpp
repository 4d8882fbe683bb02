/*
 * Answers the calls meant for New Relic's Android agent, with no agent behind them. The objects
 * that the app asks for are all MonitoringParts, which accept any method. Once ThirdParty takes a
 * "start", isMonitored is set, and from then on the functions that record something answer true
 * instead of false.
 */
#include <atomic>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "lumen/device/EngineLog.h"
#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/ThirdParty.h"

namespace Veltro {
namespace {

using Lumen::Java;

constexpr std::string_view Monitoring = "NewRelic";

std::atomic<int> interactions = 0;
std::atomic<bool> isMonitored = false;

// Puts both values back to where they began, so that neither the numbering nor the monitoring
// carries over.
const ProcessState freshNewRelic([] {
  interactions = 0;
  isMonitored = false;
});

// What the agent is made of: it listens to all that it is told.
class MonitoringPart final : public Java::Object {
  Java::Value Answer(std::string_view method, std::span<const Java::Value> arguments) override {
    // Takes() stands first so that it sees every call, not just "start"; the other way round the
    // rest would be skipped.
    if (ThirdParty::Takes(Monitoring, method, arguments) && method == "start") isMonitored = true;
    return {};
  }
};

Java::Value MakePart(AndroidClass::Arguments) { return Ref<Java::Object>(MakeRef<MonitoringPart>()); }
// Reads the flag at the time of the call, so the same function answers false before the start and
// true after it.
Java::Value Recorded(AndroidClass::Arguments) { return isMonitored.load(); }

// Only writes a warning; the app goes on running.
Java::Value LogCrash(AndroidClass::Arguments arguments) {
  Lumen::EngineLog::Warning(Format("The agent would crash now: {0}", std::get<Text>(arguments[0])));
  return {};
}

// Interactions are counted up before they are named, so the first is "i1" and the next "i2". Names
// without a function are accepted and do nothing more here.
const AndroidClass newRelic("com.newrelic.agent.android.NewRelic",
                            {{"withApplicationToken", MakePart},
                             {"agentConfiguration", MakePart},
                             {"enableFeature"},
                             {"disableFeature"},
                             {"crashNow", LogCrash},
                             {"setAttribute", [](auto) -> Java::Value { return true; }},
                             {"incrementAttribute", Recorded},
                             {"removeAttribute", Recorded},
                             {"removeAllAttributes", Recorded},
                             {"startInteraction",
                              [](auto) -> Java::Value { return Text(Format("i{0}", ++interactions)); }},
                             {"endInteraction"},
                             {"recordCustomEvent", Recorded},
                             {"recordHandledException", Recorded},
                             {"recordBreadcrumb", Recorded}},
                            Monitoring);
const AndroidClass traceMachine("com.newrelic.agent.android.tracing.TraceMachine",
                                {{"enterMethod"}, {"exitMethod"}}, Monitoring);
const AndroidClass featureFlag("com.newrelic.agent.android.FeatureFlag", {{"NetworkRequests", MakePart}});
const AndroidClass applicationPlatform("com.newrelic.agent.android.ApplicationPlatform",
                                       {{"Lumen", MakePart}});
const AndroidClass javaException("java.lang.Exception", {{"new", MakePart}}, Monitoring);

}  // namespace
}  // namespace Veltro
