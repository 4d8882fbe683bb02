/*
 * Names what a sound does when it runs by itself.
 */
#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

namespace Veltro {

enum class AudioState : std::int32_t { Play, Pause, Stop };
BOOST_DESCRIBE_ENUM(AudioState, Play, Pause, Stop)

}  // namespace Veltro
