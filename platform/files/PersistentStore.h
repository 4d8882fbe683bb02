#pragma once

#include <optional>
#include <tuple>

#include "base/Ref.h"
#include "base/Tracked.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {

class IDeferredCall;
class JsonValue;
class StoreCipher;

// A store that stands as one document in the preferences, under its name.
class PersistentStore final : public IPersistentStore,
                              public Tracked,
                              public std::enable_shared_from_this<PersistentStore> {
 public:
  // Always gives a store, even if nothing can be read or written. A document that can't be understood is
  // replaced by an empty one. With a cipher, a plain one is understood too, and encrypted by the next Commit.
  static Ref<PersistentStore> Create(const Text& name = {}, const Ref<const StoreCipher>& cipher = {});

  PersistentStore(std::string name, Ref<const StoreCipher> cipher);

  // Throws a std::filesystem::filesystem_error when the disk refuses, and then tries again from time to time,
  // and when the app is paused, comes back or quits.
  // Reals that are no finite numbers are dropped: the rest is kept, but the call throws and names them.
  void Commit() override;

 private:
  bool Load();  // false when there is no document
  void Read(const JsonValue& json);
  void Write();
  void TryAgain();

  const std::string name_;
  // What the document holds for certain, so that only changes are written.
  std::optional<std::tuple<decltype(Strings), decltype(Numbers), decltype(Reals)>> stored_;
  const Ref<const StoreCipher> cipher_;
  std::exception_ptr heldBack_;  // why the document wasn't read; it may be whole, so nothing replaces it
  bool isRefused_ = false;       // the last Commit, by the disk
  Ref<IDeferredCall> later_;
};

}  // namespace Veltro
