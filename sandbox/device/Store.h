#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Veltro {

// The store of the phone, behind the plug-ins for Google Play and the Amazon Appstore. It sells what the
// backend's catalogues offer, and keeps each order in a file beside the backend's players.
class Store {
 public:
  struct Order {
    std::string Id{};
    std::string Sku{};
    std::int64_t Micros = 0;  // that the player has paid
    std::string Currency{};
    bool Finished = false;
  };
  // All that there ever were, the oldest first.
  static std::vector<Order> Orders();

  // For tests: instead of the panel of the next purchase, its button is pressed.
  static void PressNext(std::string button);

  // For tests: from now on the app isn't told such answers, until they are released.
  enum class Reply { Init, Fetch, Purchase, Finish, Resync };
  static void Hold(Reply kind);
  static void Release();
};

}  // namespace Veltro
