#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

namespace Veltro {

enum class AccountType : std::int32_t { Unknown, Google, Apple, Facebook };
BOOST_DESCRIBE_ENUM(AccountType, Unknown, Google, Apple, Facebook)

}  // namespace Veltro
