#pragma once

#include <boost/describe/enum.hpp>

#include "contracts/registry/Writing.h"

namespace Veltro {

// The animal that a club stands for.
enum class Affiliation : std::int32_t { PHOENIX, TIGER, DRAGON };
BOOST_DESCRIBE_ENUM(Affiliation, PHOENIX, TIGER, DRAGON)

inline constexpr Converter AffiliationConverter(NamesOf<Affiliation>(
    {{Affiliation::PHOENIX, "phoenix"}, {Affiliation::TIGER, "tiger"}, {Affiliation::DRAGON, "dragon"}}));

}  // namespace Veltro
