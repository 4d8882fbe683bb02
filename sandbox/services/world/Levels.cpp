#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

struct LevelsCorner {
  std::int64_t Xp = 0;
  std::int32_t Level = 1;
};
BOOST_DESCRIBE_STRUCT(LevelsCorner, (), (Xp, Level))

const Row<BackendWorld> levels(40, [](BackendWorld& world) {
  world.WritingUser.Add([](BackendWorld::Account& account, JsonWriter& json) {
    const auto& [xp, level] = account.Keep<LevelsCorner>();
    json.Key("xp").Value(xp).Key("level").Value(level);
  });
});

}  // namespace
}  // namespace Veltro
