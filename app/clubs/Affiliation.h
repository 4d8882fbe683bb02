#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

namespace Veltro {

// The animal that a club stands for.
enum class Affiliation : std::int32_t { PHOENIX, TIGER, DRAGON };
BOOST_DESCRIBE_ENUM(Affiliation, PHOENIX, TIGER, DRAGON)

}  // namespace Veltro
