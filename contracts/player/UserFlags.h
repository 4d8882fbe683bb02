#pragma once

#include <map>

#include "contracts/registry/Writing.h"

namespace Veltro {
namespace UserFlagsApi {

// What the backend remembers of a player, by name.
using UserFlags = std::map<std::string, bool>;
using IUserFlags = const UserFlags;

struct InlineResponse200 : IJsonReadable {
  Ref<IUserFlags> Flags;
  void Read(const JsonValue& json) override;
};
using IInlineResponse200 = const InlineResponse200;

}  // namespace UserFlagsApi

// The flags to set.
struct Body : WritableRecord {
  Ref<UserFlagsApi::IUserFlags> Flags;
  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

}  // namespace Veltro
