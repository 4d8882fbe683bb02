/*
 * Stores settings by key, where the type of the argument alone decides which map is written or
 * read. A number stored under a key is therefore not found when asked for as text.
 */
#pragma once

#include "framework/app/IPersistentStoreModel.h"
#include "framework/mvp/Model.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {

class PersistentStoreModel : public Model, public virtual IPersistentStoreModel {
 public:
  void Initialize() override;

  bool AddOrUpdateKeyAndValue(std::string_view key, std::string_view value) override;
  bool AddOrUpdateKeyAndValue(std::string_view key, std::int64_t value) override;
  bool AddOrUpdateKeyAndValue(std::string_view key, double value) override;
  bool GetValueWithKey(std::string_view key, Text& value) const override;
  bool GetValueWithKey(std::string_view key, std::int64_t& value) const override;
  bool GetValueWithKey(std::string_view key, double& value) const override;
  bool RemoveKey(std::string_view key) override;
  bool ContainsKey(std::string_view key) const override;

 protected:
  // Asked again at each access, so an override must give the same name every time.
  virtual Text PersistentStoreName() const { return {}; }  // none: the default one

 private:
  // Both templates are defined in the source file, so they can be used only from there.
  template <class Map, class Value>
  bool Keep(Map IPersistentStore::*map, std::string_view key, Value value);
  template <class Map, class Value>
  bool Find(Map IPersistentStore::*map, std::string_view key, Value& value) const;

  Ref<IPersistentStore> Store() const;
};

}  // namespace Veltro
