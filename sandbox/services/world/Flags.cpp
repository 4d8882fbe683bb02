#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

struct FlagsCorner {
  std::map<std::string, bool> Flags = {{"has_been_in_club", true}};
};
BOOST_DESCRIBE_STRUCT(FlagsCorner, (), (Flags))

void WriteFlags(BackendCall& call) {
  Stored::Write(call.Member("flags"), call.Account.Keep<FlagsCorner>().Flags);
}

const Row<BackendWorld> flags(64, [](BackendWorld& world) {
  world.AnswerService("/api/user_flags", WriteFlags);
  world.AnswerService("/api/user_flags/update", [](BackendCall& call) {
    if (const auto sent = call.Json->Find("flags")) {
      for (const auto& [name, flag] : sent->EachMember()) {
        call.Account.Keep<FlagsCorner>().Flags[std::string(name)] = flag.AsBool();
      }
    }
    WriteFlags(call);
  });
});

}  // namespace
}  // namespace Veltro
