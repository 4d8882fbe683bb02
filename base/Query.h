#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Text.h"

// What addresses and forms carry: "name=Ada&city=S%C3%A3o%20Paulo".
namespace Veltro {

void AddToQuery(std::string& query, std::string_view name, std::string_view value);

// Puts it behind what the address asks already.
std::string WithQuery(std::string url, std::string_view query);

// Names and values, unescaped. A name without "=" has no value. Forms write a blank as a plus, which whoever
// reads one replaces before.
std::vector<std::pair<std::string, Text>> ReadQuery(std::string_view query);

}  // namespace Veltro
