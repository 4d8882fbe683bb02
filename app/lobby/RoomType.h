#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

namespace Veltro {

// Rooms that the lobby shows as tiles.
enum class RoomType : std::int32_t { HighRollerRoom, HallOfFame };
BOOST_DESCRIBE_ENUM(RoomType, HighRollerRoom, HallOfFame)

}  // namespace Veltro
