#pragma once

#include <boost/describe/enum.hpp>
#include <boost/describe/enum_to_string.hpp>
#include <cstdint>
#include <string>

namespace Veltro {

enum class AccountType : std::int32_t { Unknown, Google, Apple, Facebook };
BOOST_DESCRIBE_ENUM(AccountType, Unknown, Google, Apple, Facebook)
inline std::string ToText(AccountType type) { return boost::describe::enum_to_string(type, ""); }

}  // namespace Veltro
