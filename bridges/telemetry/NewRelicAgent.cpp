/*
 * Passes calls on to the vendor's Java classes and turns their failures into warnings and empty
 * answers. Start configures a builder step by step, hands over the attributes collected so far and
 * then starts the agent; from then on SetAttribute goes directly to the vendor. Events take
 * another path: Record turns their attributes into a Java map, with texts redacted and split and
 * numbers made real. Calls that can throw run inside Guarded, including the lookups of Java
 * constants and objects that serve as arguments.
 */
#include "bridges/telemetry/NewRelicAgent.h"

#include "base/Redact.h"
#include "base/TypeName.h"
#include "core/log/Log.h"
#include "core/utilities/StringExtensions.h"
#include "lumen/device/Java.h"

namespace Veltro {
namespace {

using Lumen::Java;
using Payload = NamedValues<Java::Value>;

constexpr const char* Vendor = "com.newrelic.agent.android.NewRelic";
constexpr const char* Tracing = "com.newrelic.agent.android.tracing.TraceMachine";

void Warn(const std::string& what) { Log::Warn("NewRelicAgent", "{0}", what); }

// A failed call answers with the empty value of its result type: false, a null reference or an
// absent text. Callers therefore can't tell a refusal from an honest false.
template <class Call>
auto Guarded(const Call& call) {
  try {
    return call();
  } catch (...) {
    Warn(FullText(CurrentFailure()));
    return decltype(call())();
  }
}

template <class Result = void, class... Arguments>
Result CallVendor(const char* method, const Arguments&... arguments) {
  return Guarded([&] { return Java::CallStatic<Result>(Vendor, method, arguments...); });
}

// At least one. What is secret goes before the cuts, which could hide it.
std::vector<std::string> Fragments(const std::string& text, std::int32_t length) {
  // The caller may take the first fragment unchecked, since an empty text still gives one empty
  // fragment.
  auto fragments = StringExtensions::SplitIntoFragments(Redact(text), length);
  if (fragments.empty()) fragments.emplace_back();
  return fragments;
}

// Events have texts and reals; yes and no are 1 and 0. A long text goes on below "trace 1", "trace 2" and so
// on.
struct PayloadWriter {
  Payload& Into;
  const std::string& Name;

  // A text of 4002 characters under "trace" becomes 2000 under "trace", 2000 under "trace 1" and 2
  // under "trace 2".
  void operator()(const Text& text) const {
    constexpr std::int32_t MaxAttributeLength = 2000;
    const auto fragments = Fragments(text.value_or("No value"), MaxAttributeLength);
    for (std::size_t i = 0; i < fragments.size(); ++i) {
      Into.Set(i == 0 ? Name : Format("{0} {1}", Name, i), Text(fragments[i]));
    }
  }
  void operator()(auto number) const { Into.Set(Name, static_cast<double>(number)); }
};

// The payload may come with entries, to which the attributes are added; those without a name are
// left out. The finished map goes last, after the method's own arguments.
template <class... Arguments>
bool Record(const char* method, Payload payload, const Attributes& attributes,
            const Arguments&... arguments) {
  return Guarded([&] {
    for (const auto& [name, value] : attributes) {
      if (!name.empty()) std::visit(PayloadWriter{payload, name}, value);
    }
    return Java::CallStatic<bool>(Vendor, method, arguments..., Java::NewMap(payload));
  });
}

// For attributes of the session, not of events: a bool stays a bool, a whole number stays whole,
// and an absent text becomes empty instead of "No value".
Java::Value ValueOf(const Attribute& attribute) {
  if (const auto* text = std::get_if<Text>(&attribute)) return Text(Redact(text->value_or("")));
  return std::visit([](const auto& value) -> Java::Value { return value; }, attribute);
}

}  // namespace

void NewRelicAgent::Start(const std::string& applicationToken) {
  // Has to come before the first call that carries the token, so that the token is known as a
  // secret by the time something could log it.
  KeepSecret(applicationToken);
  const auto activity = Guarded([] { return Java::Activity(); });
  if (!activity) Warn("Could not load activity context");
  const auto builder = CallVendor<Ref<Java::Object>>("withApplicationToken", applicationToken);
  if (!builder) Warn("NewRelicJavaInstance initialization failed");
  // Each option is guarded by itself, so one that is refused doesn't keep the others from being
  // set. Without a builder the options are skipped.
  const auto build = [&](const char* method, const auto& value) {
    if (builder) Guarded([&] { builder->Call(method, value); });
  };

  build("usingSsl", SslEnabled);
  build("withCrashReportingEnabled", CrashReportingEnabled);
  build("withHttpResponseBodyCaptureEnabled", HttpResponseBodyCaptureEnabled);
  // The lookup of the flag can throw too, and it runs before the call it serves, so the guard has
  // to enclose both.
  Guarded([&] {
    const auto requests =
        Java::GetStatic<Ref<Java::Object>>("com.newrelic.agent.android.FeatureFlag", "NetworkRequests");
    Java::CallStatic(Vendor, NetworkRequestEventsEnabled ? "enableFeature" : "disableFeature", requests);
  });
  build("withLoggingEnabled", LogLevel != NewRelicLogLevel::NONE);
  if (LogLevel != NewRelicLogLevel::NONE) build("withLogLevel", static_cast<std::int32_t>(LogLevel));
  build("withApplicationVersion", ApplicationVersion);
  build("withApplicationBuild", ApplicationBuild);
  // The platform constant is fetched before build is entered, outside that function's own guard.
  // If the fetch throws, the platform version below isn't set either.
  Guarded([&] {
    build("withApplicationFramework",
          Java::GetStatic<Ref<Java::Object>>("com.newrelic.agent.android.ApplicationPlatform", "Lumen"));
    Java::GetStatic<Ref<Java::Object>>(Vendor, "agentConfiguration")
        ->Call("setApplicationPlatformVersion", PlatformVersion);
  });
  // The attributes go over before "start", so that the agent has them from its first moment.
  for (const auto& [name, value] : attributes_) CallVendor<bool>("setAttribute", name, ValueOf(value));
  build("start", activity);
  started_ = true;
}

void NewRelicAgent::CrashNow(const Text& message) {
  CallVendor("crashNow", Redact(message.value_or("This is a demonstration crash")));
}

// Before the start, true means only that the value is held back; afterwards it is the vendor's
// answer.
bool NewRelicAgent::SetAttribute(const std::string& name, const Attribute& value) {
  if (started_) return CallVendor<bool>("setAttribute", name, ValueOf(value));
  attributes_.Set(name, value);
  return true;
}

bool NewRelicAgent::IncrementAttribute(const std::string& name, double amount) {
  return CallVendor<bool>("incrementAttribute", name, amount);
}

bool NewRelicAgent::RemoveAttribute(const std::string& name) {
  return CallVendor<bool>("removeAttribute", name);
}

bool NewRelicAgent::RemoveAllAttributes() { return CallVendor<bool>("removeAllAttributes"); }

std::string NewRelicAgent::StartInteraction(const std::string& name) {
  return CallVendor<Text>("startInteraction", name).value_or("");
}

void NewRelicAgent::StopCurrentInteraction(const std::string& id) { CallVendor("endInteraction", id); }

// Class, method and hash make up the name: method "Started" of class "Start" with hash 0 is
// entered as "Start.Started.0".
void NewRelicAgent::StartTracingMethod(const NewRelicMethodInfo& method) {
  const std::string name = Format("{0}.{1}.{2}", method.ClassName, method.MethodName, method.Hash);
  Guarded([&] { Java::CallStatic(Tracing, "enterMethod", name); });
}

void NewRelicAgent::EndTracingMethod() {
  Guarded([] { Java::CallStatic(Tracing, "exitMethod"); });
}

bool NewRelicAgent::RecordCustomEvent(const std::string& type, const std::string& name,
                                      const Attributes& attributes) {
  return Record("recordCustomEvent", {}, attributes, type, name);
}

bool NewRelicAgent::RecordCustomEvent(const std::string& type, const Attributes& attributes) {
  return Record("recordCustomEvent", {}, attributes, type);
}

bool NewRelicAgent::RecordHandledException(const Failure& exception, const Attributes& attributes) {
  constexpr std::int32_t MaxExceptionLength = 4095;
  // Keeps the first piece and drops the rest, so 5000 characters become 4095. The result goes into
  // the payload as it is, past the split at 2000 that attributes undergo.
  const auto shortened = [](const std::string& text) {
    return Text(text.empty() ? "No Value" : Fragments(text, MaxExceptionLength)[0]);
  };
  // The Java exception is created before Record is entered, so the guard inside Record wouldn't
  // catch its failure.
  return Guarded([&] {
    // Exceptions know neither module nor stack, so their type and causes have to do.
    const auto caught = dynamic_pointer_cast<const NewRelicCaughtException>(exception);
    const Payload source{
        {"exception_source", shortened(caught ? "" : TypeName(typeid(*exception)))},
        {"exception_stackTrace", shortened(caught ? caught->StackTrace : FullText(exception))}};
    return Record("recordHandledException", source, attributes,
                  Java::New("java.lang.Exception", Redact(exception->what())));
  });
}

bool NewRelicAgent::RecordBreadcrumb(const std::string& name, const Attributes& attributes) {
  return Record("recordBreadcrumb", {}, attributes, name);
}

}  // namespace Veltro
