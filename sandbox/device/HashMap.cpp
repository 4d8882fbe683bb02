/*
 * Lets the app make a java.util.HashMap and fill it with put, the only method it answers. A
 * plug-in that is handed the map gets at its entries through Of().
 */
#include "sandbox/device/HashMap.h"

#include "base/Format.h"
#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

using Lumen::Java;

const AndroidClass hashMap("java.util.HashMap", {{"new", [](auto) -> Java::Value {
                                                    return Ref<Java::Object>(MakeRef<HashMap>());
                                                  }}});

}  // namespace

// The reference is good only while the caller's value holds the map.
const HashMap& HashMap::Of(const Java::Value& value) {
  const auto* object = std::get_if<Ref<Java::Object>>(&value);
  const auto map = object ? dynamic_pointer_cast<HashMap>(*object) : nullptr;
  if (!map) throw Lumen::JavaException("That is no java.util.HashMap");
  return *map;
}

Java::Value HashMap::Answer(std::string_view method, std::span<const Java::Value> arguments) {
  if (method != "put") throw Lumen::JavaException(Format("There is no HashMap.{0}", method));
  // A null key throws here; the value is stored as it came.
  Entries.Set(std::get<Text>(arguments[0]).value(), arguments[1]);
  return {};
}

}  // namespace Veltro
