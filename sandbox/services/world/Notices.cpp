#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

const Row<BackendWorld> notices(65, [](BackendWorld& world) {
  world.AnswerService("/api/notices/list");
  world.AnswerService("/api/notices/answer");
});

}  // namespace
}  // namespace Veltro
