/*
 * Keeps the entries in memory and writes the whole list as JSON after a change. Read, Create,
 * Update and Delete get the list from Contents, which reads the file on first use, drops what is
 * too old and adds what was created while the file couldn't be read. The changing methods end in
 * Commit, which raises the revision and calls Save. Until a read has succeeded isRead_ stays false
 * and Save does nothing, so memory alone holds the changes.
 */
#include "app/payments/service/Ledger.h"

#include <algorithm>

#include "contracts/registry/Reading.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

using LedgerId = Text LedgerEntry::*;

// Decode, Encode and the merge in Update run over this table, so an id that is missing here is
// neither stored nor merged. Its order is the order of the keys in the file.
constexpr std::pair<std::string_view, LedgerId> LedgerKeys[] = {
    {"product_id", &LedgerEntry::ProductId},
    {"store_product_id", &LedgerEntry::StoreProductId},
    {"transaction_id", &LedgerEntry::TransactionId},
    {"intent_id", &LedgerEntry::IntentId},
    {"offer_id", &LedgerEntry::OfferId},
    {"catalog_id", &LedgerEntry::CatalogId}};

// The ids that entries are found by, in this order. A product alone doesn't tell one purchase from another.
struct SearchedId {
  LedgerId Id;
  bool IsProduct;
};
constexpr SearchedId SearchedIds[] = {{&LedgerEntry::IntentId, false},
                                      {&LedgerEntry::TransactionId, false},
                                      {&LedgerEntry::ProductId, true},
                                      {&LedgerEntry::StoreProductId, true}};

// Where the backend knows no intents, all purchases have the same empty id.
bool IsGiven(const Text& id) { return id && !id->empty(); }

}  // namespace

Ledger::Ledger(Ref<IFileManager> files, std::string fileName, TimeSpan inactivePurchaseLifespan)
    : files_(std::move(files)),
      fileName_(std::move(fileName)),
      backupName_(fileName_ + ".bak"),
      lifespan_(inactivePurchaseLifespan) {}

void Ledger::Create(LedgerEntry entry) {
  auto& entries = Contents().Entries;
  // Entries without a transaction aren't compared, so two of them for the same product can stand
  // side by side.
  if (IsGiven(entry.TransactionId) &&
      std::ranges::find(entries, entry.TransactionId, &LedgerEntry::TransactionId) != entries.end()) {
    return;
  }
  entries.push_back(std::move(entry));
  Commit();
}

std::optional<LedgerEntry> Ledger::Read(const Text& id) {
  if (!IsGiven(id)) return {};
  const auto& entries = Contents().Entries;
  for (const SearchedId& searched : SearchedIds) {
    const auto found = std::ranges::find(entries, id, searched.Id);
    if (found != entries.end()) return *found;
  }
  return {};
}

void Ledger::Update(const LedgerEntry& entry) {
  auto& entries = Contents().Entries;
  const auto found = Find(entries, entry);
  if (found == entries.end()) return;
  LedgerEntry merged = entry;
  for (const auto& [key, id] : LedgerKeys) {
    // Just null is filled in. An empty id counts as given here and replaces the known one.
    if (!(merged.*id)) merged.*id = (*found).*id;
  }
  merged.UpdatedAt = Clock::Current().UtcNow();
  // The old entry goes after its ids have been copied. The merged one joins the end of the list
  // with a new time, so its lifespan starts again.
  entries.erase(found);
  entries.push_back(std::move(merged));
  Commit();
}

void Ledger::Delete(const LedgerEntry& entry) {
  auto& entries = Contents().Entries;
  const auto found = Find(entries, entry);
  if (found == entries.end()) {
    Log::Debug("Ledger", "Delete: Cannot find ledger entry with transactionId={0} productId={1}",
               entry.TransactionId, entry.ProductId);
    return;
  }
  entries.erase(found);
  Commit();
}

std::vector<LedgerEntry>::iterator Ledger::Find(std::vector<LedgerEntry>& entries, const LedgerEntry& entry) {
  for (const SearchedId& searched : SearchedIds) {
    const Text& id = entry.*searched.Id;
    if (!IsGiven(id)) continue;
    const auto found = std::ranges::find_if(entries, [&](const LedgerEntry& known) {
      // A product finds just an entry that still has no transaction: with G1 and G2 known for
      // coins, an entry for coins and an unknown G9 matches neither of them.
      return known.*searched.Id == id && !(searched.IsProduct && IsGiven(known.TransactionId));
    });
    if (found != entries.end()) return found;
  }
  return entries.end();
}

Ledger::Document& Ledger::Contents() {
  if (isRead_) return contents_;
  std::optional<Document> backup;
  Document stored;
  try {
    backup = Load(backupName_);
    if (backup) Log::Info("Ledger", "Backup ledger exists - reverting...");
    stored = backup ? *backup : Load(fileName_).value_or(Document());
  } catch (const std::exception& exception) {
    Log::Warn("Ledger", "Unable to access ledger. The next use tries again: {0}", exception);
    return contents_;
  }
  // Has to be set before the loop below: Create calls Contents again, which would otherwise read
  // the file anew, and Save would write nothing.
  isRead_ = true;
  const auto boughtMeanwhile = std::exchange(contents_, std::move(stored)).Entries;
  const DateTime oldest = Clock::Current().UtcNow() - lifespan_;
  // An entry exactly as old as the lifespan stays.
  const auto dropped =
      std::erase_if(contents_.Entries, [&](const LedgerEntry& entry) { return entry.UpdatedAt < oldest; });
  if (backup || dropped > 0) Save();
  for (const LedgerEntry& entry : boughtMeanwhile) Create(entry);
  return contents_;
}

std::optional<Ledger::Document> Ledger::Load(const std::string& fileName) const {
  if (!files_->Exists(fileName, true)) return {};
  // A failure to read passes through to Contents, which tries again at the next use. Broken JSON
  // is caught below instead and its file deleted, since another try would end the same way.
  const std::string json = files_->Read(fileName, true);
  try {
    return Decode(json);
  } catch (const JsonException& exception) {
    Log::Warn("Ledger", "Unable to load ledger. Dropping ledger {0}", exception);
    files_->Delete(fileName, true);
    return {};
  }
}

void Ledger::Commit() {
  ++contents_.Revision;
  Save();
}

void Ledger::Save() {
  if (!isRead_) return;  // the file may hold other purchases
  try {
    if (contents_.Entries.empty()) {
      files_->Delete(fileName_, true);
    } else {
      files_->Write(fileName_, Encode(contents_), true);
    }
    // Comes last, so that a failed write leaves the backup for the next start.
    files_->Delete(backupName_, true);
  } catch (const std::exception& exception) {
    Log::Warn("Ledger", "Unable to commit ledger. The next change tries again: {0}", exception);
  }
}

Ledger::Document Ledger::Decode(const std::string& json) {
  Document document;
  if (json.empty()) return document;
  const KeptJson kept = KeptJson::Parse(json);
  for (const JsonValue item : (*kept)["entries"].EachItem()) {
    LedgerEntry& entry = document.Entries.emplace_back();
    for (const auto& [key, id] : LedgerKeys) Optional(item, key, entry.*id);
    const auto updatedAt = item.Find("updated_at");
    // Without a time the entry keeps the one from its construction, which is now, so its lifespan
    // starts at this read.
    if (updatedAt && !updatedAt->IsNull()) entry.UpdatedAt = DateTime::FromTicks(updatedAt->AsLong());
  }
  Optional(*kept, "revision", document.Revision);
  return document;
}

std::string Ledger::Encode(const Document& document) {
  JsonWriter json;
  json.BeginObject().Key("entries").BeginArray();
  for (const LedgerEntry& entry : document.Entries) {
    json.BeginObject();
    for (const auto& [key, id] : LedgerKeys) json.Key(key).Value(entry.*id);
    json.Key("updated_at").Value(entry.UpdatedAt.Ticks()).EndObject();
  }
  json.EndArray().Key("revision").Value(document.Revision).EndObject();
  return std::move(json).Text();
}

}  // namespace Veltro
