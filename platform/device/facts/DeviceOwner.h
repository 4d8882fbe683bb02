#pragma once

#include <string>

#include "base/Event.h"
#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

class IPersistentStore;
class IUserService;
struct Player;

// Knows whose device this is: the last account that has played on it, be it in an earlier process.
class DeviceOwner final : public Tracked {
 public:
  // Another account plays from now on. Names the game accounts, the earlier one first. After a start that was
  // cut off it can come again.
  static Event<std::string, std::string> Changed;

  // An empty store belongs to the first account that comes.
  DeviceOwner(Ref<IPersistentStore> store, const Ref<IUserService>& user);

 private:
  void WhenUserChanged(const Ref<const Player>& player);

  const Ref<IPersistentStore> store_;
  Text account_;  // the store can be wiped before the next one comes
};

}  // namespace Veltro
