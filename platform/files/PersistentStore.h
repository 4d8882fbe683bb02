#pragma once

#include "base/Ref.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {

class JsonValue;
class StoreCipher;

// A store that stands as one document in the preferences, under its name.
class PersistentStore final : public IPersistentStore {
 public:
  // A document that can't be understood is replaced by an empty one. With a cipher, a plain one is understood
  // too, and encrypted by the next Commit.
  static Ref<PersistentStore> Create(const Text& name = {}, const Ref<const StoreCipher>& cipher = {});

  PersistentStore(std::string name, Ref<const StoreCipher> cipher);

  // Reals that are no finite numbers are dropped. The rest is kept, but the call throws and names them.
  void Commit() override;

 private:
  void Read(const JsonValue& json);

  const std::string name_;
  const Ref<const StoreCipher> cipher_;
};

}  // namespace Veltro
