#include "platform/device/facts/DeviceOwner.h"

#include "backend/routing/IUserService.h"
#include "base/ProcessState.h"
#include "contracts/player/Player.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {
namespace {

constexpr const char* AccountKey = "GameAccountId";

const ProcessState freshDeviceOwner([] { DeviceOwner::Changed.RemoveAll(); });

}  // namespace

Event<std::string, std::string> DeviceOwner::Changed;

DeviceOwner::DeviceOwner(Ref<IPersistentStore> store, const Ref<IUserService>& user)
    : store_(std::move(store)) {
  const auto stored = store_->Strings.find(AccountKey);
  if (stored != store_->Strings.end()) account_ = stored->second;
  user->UserChanged.Add(this, &DeviceOwner::WhenUserChanged);
}

void DeviceOwner::WhenUserChanged(const Ref<IPlayer>& player) {
  const Text& account = player->GameAccountId;
  if (!account || account->empty()) return;
  const Text before = std::exchange(account_, account);
  if (before && before != account) Changed.Raise(*before, *account);
  // Last, so that what is cut off happens at the next start.
  store_->Strings[AccountKey] = account;
  FileManagement::FileManagerFactory::CommitSoon(*store_);
}

}  // namespace Veltro
