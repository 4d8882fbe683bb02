#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

namespace Veltro {

// When a web view keeps its page clear of notches and system bars.
BOOST_DEFINE_FIXED_ENUM_CLASS(ContentInsetAdjustmentBehavior, std::int32_t, Automatic, ScrollableAxes, Never,
                              Always)

}  // namespace Veltro
