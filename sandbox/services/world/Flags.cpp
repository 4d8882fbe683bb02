/*
 * Keeps named yes-or-no flags for each account and serves them to the client. An update sets just
 * the names it sends, leaves the others, and answers with the whole set.
 */
#include "sandbox/services/world/Clubs.h"

namespace Veltro {
namespace {

struct FlagsCorner {
  std::map<std::string, bool> Flags;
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
        SetUserFlag(call.Account, std::string(name), flag.AsBool());
      }
    }
    WriteFlags(call);
  });
});

}  // namespace

void SetUserFlag(BackendWorld::Account& account, const std::string& name, bool flag) {
  account.Keep<FlagsCorner>().Flags[name] = flag;
}

// A name that was never set counts as false. Looking it up with find keeps the question from
// adding an entry, which would then show in the answers.
bool HasUserFlag(BackendWorld::Account& account, const std::string& name) {
  const auto& flags = account.Keep<FlagsCorner>().Flags;
  const auto found = flags.find(name);
  return found != flags.end() && found->second;
}

}  // namespace Veltro
