/*
 * Keeps the open stores in one map for the whole process, so that everyone who asks for a name
 * gets the same store. A store has to be opened before it can be fetched. The functions about
 * space and paths just pass their arguments on to FileManager.
 */
#include "platform/files/FileManagerFactory.h"

#include <map>

#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "platform/files/FileManager.h"
#include "platform/files/PersistentStore.h"

namespace Veltro::FileManagement {
namespace {

// By name, where an absent name is a key of its own, that of the default store.
std::map<Text, Ref<IPersistentStore>> stores;

const ProcessState freshFileManagerFactory([] { stores.clear(); });

}  // namespace

// The first opening decides on the cipher; for a store that is already open, the one given here is
// ignored.
void FileManagerFactory::OpenSettingStore(const Text& name, const Ref<const StoreCipher>& cipher) {
  if (!stores.contains(name)) stores.emplace(name, PersistentStore::Create(name, cipher));
}

Ref<IPersistentStore> FileManagerFactory::CreatePersistentStore(const Text& name) {
  const auto found = stores.find(name);
  if (found != stores.end()) return found->second;
  // The name is read only where there is one, as the default store has none to show.
  throw KeyNotFoundException(name ? Format("No store {0} present", *name) : "No default store present");
}

// Only errors of the file system are logged and dropped. Others still reach the caller.
void FileManagerFactory::CommitSoon(IPersistentStore& store) {
  try {
    store.Commit();
  } catch (const std::filesystem::filesystem_error& error) {
    Log::Warn("FileManagerFactory", "A store can't be written yet: {0}", FullText(error));
  }
}

// The values are gone from memory before the commit, so readers no longer see them even if the
// disk refuses.
void FileManagerFactory::ClearPersistentStore(IPersistentStore& store) {
  store.Numbers.clear();
  store.Reals.clear();
  store.Strings.clear();
  CommitSoon(store);
}

void FileManagerFactory::WipeAllPersistentData() {
  Log::Info("FileManagerFactory", "Wiping all persistent data...");
  // As CommitSoon drops such errors, a store that can't be written doesn't keep the later ones
  // from being cleared.
  for (const auto& [name, store] : stores) ClearPersistentStore(*store);
}

Ref<FileManager> FileManagerFactory::CreateFileManager(const std::filesystem::path& preferredPath) {
  return MakeRef<FileManager>(preferredPath);
}

bool FileManagerFactory::IsOutOfSpace(const std::filesystem::path& path, std::int64_t threshold) {
  return FileManager::IsOutOfSpace(path, threshold);
}

Text FileManagerFactory::FindPath(std::int64_t threshold, const std::filesystem::path& preferredPath) {
  return FileManager::FindPath(threshold, preferredPath);
}

}  // namespace Veltro::FileManagement
