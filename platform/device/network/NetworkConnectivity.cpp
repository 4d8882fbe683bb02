/*
 * Turns the device's name for its connection into a network generation by looking it up in a fixed
 * table.
 */
#include "platform/device/network/NetworkConnectivity.h"

#include <algorithm>
#include <array>

namespace Veltro {
namespace {

struct Generation {
  std::string_view Name;
  // Eleven is the length of the 3G row; the shorter rows are filled up with empty names.
  std::array<std::string_view, 11> Kinds;
};

constexpr Generation Generations[] = {
    {"2G", {"CDMA", "EDGE", "IDEN", "CDMA1X", "RTT", "GPRS"}},
    {"3G",
     {"HSPAP", "WCDMA", "CDMAEVDOREV0", "HSPA", "EVDO", "UMTS", "HSDPA", "EHRPD", "HSUPA", "CDMAEVDOREVA",
      "CDMAEVDOREVB"}},
    {"4G", {"LTE"}},
};

}  // namespace

Text NetworkConnectivity::NetworkType() {
  Text type = ConnectionType();
  // Without this, "" would match the filler in the first row and come out as "2G".
  if (!type || type->empty()) return type;
  for (const Generation& generation : Generations) {
    if (std::ranges::count(generation.Kinds, *type) > 0) return std::string(generation.Name);
  }
  // Only exact names match, so "WiFi" and "lte" come back unchanged.
  return type;
}

}  // namespace Veltro
