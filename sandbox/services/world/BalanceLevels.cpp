/*
 * Answers a small service from its sample alone, without a handler.
 */
#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

const Row<BackendWorld> balanceLevels(62, [](BackendWorld& world) {
  world.AnswerService("/api/balance_levels/list");
});

}  // namespace
}  // namespace Veltro
