#include "base/Format.h"
#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/KeptId.h"

namespace Veltro {
namespace {

using Value = Lumen::Java::Value;

constinit KeptId advertisingId("sandbox-advertising.txt");

// The first argument is the activity's content resolver.
void Expect(std::string_view setting, AndroidClass::Arguments arguments) {
  const Text name = std::get<Text>(arguments[1]);
  if (name != setting) throw Lumen::JavaException(Format("There is no setting {0}", name));
}

const AndroidClass secureSettings("android.provider.Settings$Secure",
                                  {{"getString",
                                    [](auto arguments) -> Value {
                                      Expect("advertising_id", arguments);
                                      return Text(advertisingId.Value());
                                    }},
                                   {"getInt", [](auto arguments) -> Value {
                                      Expect("limit_ad_tracking", arguments);
                                      return std::int64_t{0};
                                    }}});

}  // namespace
}  // namespace Veltro
