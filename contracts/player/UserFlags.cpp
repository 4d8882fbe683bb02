/*
 * Moves named flags between JSON and a shared const map, for the answer and for the body of a
 * request. Both read through ReadFlags, and Body can write its flags back under the same key. A
 * null map means that no flags were given, which differs from an empty map.
 */
#include "contracts/player/UserFlags.h"

namespace Veltro {
namespace {

void ReadFlags(const JsonValue& json, Ref<UserFlagsApi::IUserFlags>& field) {
  const auto value = json.Find("flags");
  if (!value || value->IsNull()) return;
  // Built aside first, so a flag that fails to read leaves the field as it was. A name sent twice
  // keeps its last value.
  UserFlagsApi::UserFlags flags;
  for (const auto& [name, flag] : value->EachMember())
    flags.insert_or_assign(std::string(name), flag.AsBool());
  field = MakeRef<UserFlagsApi::IUserFlags>(std::move(flags));
}

}  // namespace

void UserFlagsApi::InlineResponse200::Read(const JsonValue& json) { ReadFlags(json, Flags); }

void Body::Read(const JsonValue& json) { ReadFlags(json, Flags); }
void Body::Write(JsonWriter& json) const {
  // Null writes no key at all, while an empty map writes an empty object.
  if (!Flags) return;
  json.Key("flags").BeginObject();
  for (const auto& [name, flag] : *Flags) json.Key(name).Value(flag);
  json.EndObject();
}

}  // namespace Veltro
