/*
 * Tells the app at /api/init to show the tutorial for as long as the account's flag is unset.
 * Either /api/tutorial_seen or the settling of an account sets it, and nothing here clears it.
 */
#include "sandbox/services/world/Tutorial.h"

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

const Row<BackendWorld> tutorial(112, [](BackendWorld& world) {
  world.Settled.Add([](BackendWorld::Account& account) { account.Keep<TutorialCorner>().IsSeen = true; });
  world.Answer("/api/init", [](BackendCall& call) {
    const bool isSeen = call.Account.Keep<TutorialCorner>().IsSeen;
    call.Member("tutorial").BeginObject().Key("show").Value(!isSeen).EndObject();
  });
  world.Answer("/api/tutorial_seen",
               [](BackendCall& call) { call.Account.Keep<TutorialCorner>().IsSeen = true; });
});

}  // namespace
}  // namespace Veltro
