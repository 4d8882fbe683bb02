#include "platform/files/FileManagerFactory.h"

#include <map>

#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "platform/files/PersistentStore.h"

namespace Veltro::FileManagement {
namespace {

std::map<Text, Ref<IPersistentStore>> stores;

const ProcessState state([] { stores.clear(); });

}  // namespace

void FileManagerFactory::OpenSettingStore(const Text& name, const Ref<const StoreCipher>& cipher) {
  if (!stores.contains(name)) stores.emplace(name, PersistentStore::Create(name, cipher));
}

Ref<IPersistentStore> FileManagerFactory::CreatePersistentStore(const Text& name) {
  const auto found = stores.find(name);
  if (found != stores.end()) return found->second;
  throw KeyNotFoundException(name ? Format("No store {0} present", *name) : "No default store present");
}

void FileManagerFactory::ClearPersistentStore(IPersistentStore& store) {
  store.Numbers.clear();
  store.Reals.clear();
  store.Strings.clear();
  store.Commit();
}

void FileManagerFactory::WipeAllPersistentData() {
  Log::Info("FileManagerFactory", "Wiping all persistent data...");
  for (const auto& [name, store] : stores) ClearPersistentStore(*store);
}

}  // namespace Veltro::FileManagement
