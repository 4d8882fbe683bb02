/*
 * Keeps three maps of small values as one JSON text in the preferences, encrypted if there is a
 * cipher. Create loads what was kept and decides what happens if that fails, and Commit writes the
 * maps back. The maps are public and changed directly, so stored_ holds a copy of what was last
 * read or written, and a commit without changes writes nothing. A write that the disk refuses is
 * tried again later.
 */
#include "platform/files/PersistentStore.h"

#include <cmath>

#include "base/Format.h"
#include "base/Json.h"
#include "core/threads/IDeferredCall.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Preferences.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/StoreCipher.h"

namespace Veltro {
namespace {

constexpr const char* DefaultName = "Kelvane.Veltro.Infrastructure.FileManagement.Impl.PersistentStore";
constexpr const char* Version = "1.0";
constexpr TimeSpan Patience = TimeSpan::FromSeconds(10);  // until a full disk may have room again

template <class Map, class Value>
void ReadSection(const JsonValue& section, Map& map, Value (JsonValue::*as)() const) {
  for (const JsonValue entry : section.EachItem()) {
    const auto [place, isNew] = map.emplace(entry["Key"].AsString(), (entry["Value"].*as)());
    // emplace keeps the first entry, so without this check a repeated key would silently lose its
    // second value.
    if (!isNew) throw FormatException(Format("The key {0} stands there twice", place->first));
  }
}

template <class Map>
void WriteSection(JsonWriter& json, const char* name, const Map& map) {
  json.Key(name).BeginArray();
  for (const auto& [key, value] : map) {
    json.BeginObject().Key("Key").Value(key).Key("Value").Value(value).EndObject();
  }
  json.EndArray();
}

}  // namespace

PersistentStore::PersistentStore(std::string name, Ref<const StoreCipher> cipher)
    : name_(std::move(name)), cipher_(std::move(cipher)) {
  Lumen::App::Paused.Add(this, [this](bool) { TryAgain(); });
  Lumen::App::Quitting.Add(this, &PersistentStore::TryAgain);
}

Ref<PersistentStore> PersistentStore::Create(const Text& name, const Ref<const StoreCipher>& cipher) {
  auto store = MakeRef<PersistentStore>(name.value_or(DefaultName), cipher);
  try {
    if (store->Load()) return store;
  } catch (const std::filesystem::filesystem_error& error) {
    // The kept text may still be good, while this store's maps don't show it. Each Commit rethrows
    // this error, so they can't overwrite that text.
    store->heldBack_ = std::current_exception();
    Lumen::EngineLog::Warning(Format("The store {0} can't be read: {1}", store->name_, FullText(error)));
    return store;
  } catch (const std::exception& exception) {
    Lumen::EngineLog::Warning(
        Format("The store {0} can't be read and starts anew: {1}", store->name_, FullText(exception)));
    // Reading may have filled some of the maps before it failed, so a fresh object takes over.
    store = MakeRef<PersistentStore>(store->name_, cipher);
  }
  FileManagement::FileManagerFactory::CommitSoon(*store);
  return store;
}

bool PersistentStore::Load() {
  const Text kept = Lumen::Preferences::GetText(name_);
  if (!kept || kept->empty()) return false;
  const Text document = cipher_ ? cipher_->Decrypt(*kept) : kept;
  if (!document) throw FormatException("It was encrypted with another key or has been changed");
  Read(*KeptJson::Parse(*document));
  // Decrypt gave the text back unchanged, so it was plain. Without stored_ the next Commit writes
  // even if no value has changed, and so encrypts it.
  if (cipher_ && document == kept) stored_.reset();  // it isn't encrypted yet
  return true;
}

void PersistentStore::Read(const JsonValue& json) {
  const auto version = json.Find("Version");
  // Another version leaves the maps empty and stored_ unset.
  if (!version || !version->IsString() || version->StringView() != Version) return;
  const JsonValue data = json["Data"];
  ReadSection(data["Strings"], Strings, &JsonValue::AsText);
  ReadSection(data["Numbers"], Numbers, &JsonValue::AsLong);
  ReadSection(data["Reals"], Reals, &JsonValue::AsDouble);
  stored_.emplace(Strings, Numbers, Reals);
}

void PersistentStore::Commit() {
  if (heldBack_) std::rethrow_exception(heldBack_);
  // This attempt takes the place of a retry that is still waiting.
  StopTimer(later_);
  isRefused_ = false;
  try {
    Write();
  } catch (const std::filesystem::filesystem_error&) {
    isRefused_ = true;
    // The timer holds only a weak reference, so a waiting retry doesn't keep the store alive.
    later_ = GenericDeferredCall::Execute(Patience, [store = weak_from_this()] {
      if (const auto self = store.lock()) self->TryAgain();
    });
    throw;
  }
}

void PersistentStore::TryAgain() {
  if (isRefused_) FileManagement::FileManagerFactory::CommitSoon(*this);
}

void PersistentStore::Write() {
  std::vector<std::string> dropped;
  // JSON has no form for NaN or infinity. Such entries leave the map itself, not just the text.
  std::erase_if(Reals, [&dropped](const auto& entry) {
    if (std::isfinite(entry.second)) return false;
    dropped.push_back(entry.first);
    return true;
  });

  // With a kept a = 1, adding b = NaN leaves the maps equal to stored_ once b is dropped. The
  // second test goes on all the same, so that the caller hears of b.
  if (stored_ == std::tie(Strings, Numbers, Reals) && dropped.empty()) return;
  // If saving throws, stored_ stays empty, and a retry with unchanged maps still writes.
  stored_.reset();  // until the disk has the new ones

  JsonWriter json;
  json.BeginObject().Key("Version").Value(Version).Key("Data").BeginObject();
  WriteSection(json, "Strings", Strings);
  WriteSection(json, "Numbers", Numbers);
  WriteSection(json, "Reals", Reals);
  json.EndObject().EndObject();
  Lumen::Preferences::SetText(name_, cipher_ ? cipher_->Encrypt(json.Text()) : json.Text());
  Lumen::Preferences::Save();

  stored_.emplace(Strings, Numbers, Reals);
  if (dropped.empty()) return;
  // Thrown last, when the other values are already saved. Commit doesn't catch this type, so it
  // starts no retry.
  throw ArgumentException(Format("No finite numbers, so not kept: {0}", Join(dropped, ", ")));
}

}  // namespace Veltro
