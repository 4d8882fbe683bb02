/*
 * Answers what the app reads from two Android classes, the phone's build and its version, with
 * fixed values and with what Lumen::Facts knows of the machine. Two static tables map a member's
 * name to a function that returns its value.
 */
#include "lumen/device/Facts.h"
#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

using Value = Lumen::Java::Value;

Value Sandbox(AndroidClass::Arguments) { return Text("sandbox"); }

// Takes the fact as a template argument, so that each instance is a plain function that fits the
// table. An empty fact gives "sandbox".
template <const std::string& (*Fact)()>
Value Known(AndroidClass::Arguments arguments) {
  return Fact().empty() ? Sandbox(arguments) : Text(Fact());
}

const AndroidClass build("android.os.Build", {{"BOARD", Sandbox},
                                              {"BRAND", Sandbox},
                                              {"CPU_ABI", Known<Lumen::Facts::Processor>},
                                              {"DEVICE", Known<Lumen::Facts::DeviceName>},
                                              {"MANUFACTURER", Sandbox},
                                              {"PRODUCT", Known<Lumen::Facts::DeviceModel>}});

// API level 33 is Android 13, so SDK_INT and RELEASE have to change together.
const AndroidClass version("android.os.Build$VERSION",
                           {{"SDK_INT", [](auto) -> Value { return std::int64_t{33}; }},
                            {"PREVIEW_SDK_INT", [](auto) -> Value { return std::int64_t{0}; }},
                            {"RELEASE", [](auto) -> Value { return Text("13"); }},
                            {"BASE_OS", Sandbox},
                            {"CODENAME", Sandbox},
                            {"INCREMENTAL", Sandbox},
                            {"SDK", Sandbox},
                            {"SECURITY_PATCH", Sandbox}});

}  // namespace
}  // namespace Veltro
