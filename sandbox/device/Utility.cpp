#include "lumen/device/Facts.h"
#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

using Value = Lumen::Java::Value;

Value DeviceId(AndroidClass::Arguments) { return Text(Lumen::Facts::UniqueId()); }

// No older generation of the app has left anything.
const AndroidClass utility("com.kelvane.android.Utility",
                           {{"getUniqueDeviceID", DeviceId},
                            {"getThirdUniqueDeviceId", DeviceId},
                            {"getAndroidId", DeviceId},
                            {"GetSharedPreferences", [](auto) -> Value { return Text(); }}});

}  // namespace
}  // namespace Veltro
