/*
 * Keeps values under keys in three maps of one store, one map for each type of value. Keep and
 * Find get the map as a pointer to member, so one body serves all the overloads. Changes go into
 * the store's maps and then to CommitSoon, so true means that a value was taken in, not that it is
 * on the disk.
 */
#include "framework/app/PersistentStoreModel.h"

#include "platform/files/FileManagerFactory.h"

namespace Veltro {

void PersistentStoreModel::Initialize() {
  FileManagement::FileManagerFactory::OpenSettingStore(PersistentStoreName());
}

Ref<IPersistentStore> PersistentStoreModel::Store() const {
  return FileManagement::FileManagerFactory::CreatePersistentStore(PersistentStoreName());
}

template <class Map, class Value>
bool PersistentStoreModel::Keep(Map IPersistentStore::*map, std::string_view key, Value value) {
  // Only the key is checked here. An existing entry in this map is replaced, while one under the
  // same key in another map stays.
  if (key.empty()) return false;
  const auto store = Store();
  (*store.*map).insert_or_assign(std::string(key), std::move(value));
  FileManagement::FileManagerFactory::CommitSoon(*store);
  return true;
}

template <class Map, class Value>
bool PersistentStoreModel::Find(Map IPersistentStore::*map, std::string_view key, Value& value) const {
  const auto store = Store();
  const auto found = (*store.*map).find(key);
  const bool isThere = found != (*store.*map).end();
  // A miss overwrites the caller's variable with an empty value or zero, so a default put there
  // beforehand is lost.
  value = isThere ? found->second : Value();
  return isThere;
}

bool PersistentStoreModel::AddOrUpdateKeyAndValue(std::string_view key, std::string_view value) {
  // Empty text is refused before the store is touched: after "Ann", storing "" returns false and
  // "Ann" stays.
  return !value.empty() && Keep(&IPersistentStore::Strings, key, Text(value));
}
bool PersistentStoreModel::AddOrUpdateKeyAndValue(std::string_view key, std::int64_t value) {
  return Keep(&IPersistentStore::Numbers, key, value);
}
bool PersistentStoreModel::AddOrUpdateKeyAndValue(std::string_view key, double value) {
  return Keep(&IPersistentStore::Reals, key, value);
}

bool PersistentStoreModel::GetValueWithKey(std::string_view key, Text& value) const {
  return Find(&IPersistentStore::Strings, key, value);
}
bool PersistentStoreModel::GetValueWithKey(std::string_view key, std::int64_t& value) const {
  return Find(&IPersistentStore::Numbers, key, value);
}
bool PersistentStoreModel::GetValueWithKey(std::string_view key, double& value) const {
  return Find(&IPersistentStore::Reals, key, value);
}

// A key kept both as text and as a number loses the text at the first call and the number at the
// second. The result is true even if no map had it.
bool PersistentStoreModel::RemoveKey(std::string_view key) {
  const auto store = Store();
  const std::string name(key);
  // Only the first map that has it.
  store->Strings.erase(name) || store->Numbers.erase(name) || store->Reals.erase(name);
  FileManagement::FileManagerFactory::CommitSoon(*store);
  return true;
}

bool PersistentStoreModel::ContainsKey(std::string_view key) const {
  const auto store = Store();
  return store->Strings.contains(key) || store->Numbers.contains(key) || store->Reals.contains(key);
}

}  // namespace Veltro
