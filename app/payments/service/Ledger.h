#pragma once

#include <string>
#include <vector>

#include "base/Clock.h"
#include "base/Text.h"
#include "platform/files/IFileManager.h"

namespace Veltro {

// A purchase that is paid and not yet credited, with what the backend needs to know of it.
struct LedgerEntry {
  Text ProductId{};
  Text StoreProductId{};
  Text TransactionId{};
  Text IntentId{};
  Text OfferId{};
  Text CatalogId{};
  DateTime UpdatedAt = Clock::Current().UtcNow();
};

// Remembers such purchases in a file of its own, which is there only as long as it has entries. What fails is
// logged; a change that couldn't be written is written with the next one.
class Ledger final {
 public:
  // The file is read at the first use, or at the next that can read it. Entries that are older by then are
  // dropped. Until then nothing is written.
  Ledger(Ref<IFileManager> files, std::string fileName, TimeSpan inactivePurchaseLifespan);

  // Unless that transaction has an entry already.
  void Create(LedgerEntry entry);
  // By any of its ids, the most telling one first.
  std::optional<LedgerEntry> Read(const Text& id);
  // Fills in what is given of an entry with the same intent or transaction, or else of one without a
  // transaction and with the same product.
  void Update(const LedgerEntry& entry);
  void Delete(const LedgerEntry& entry);  // found in the same way

  void SetInactivePurchaseLifespan(TimeSpan lifespan) { lifespan_ = lifespan; }

 private:
  struct Document {
    std::vector<LedgerEntry> Entries;
    std::int64_t Revision = 0;
  };
  static Document Decode(const std::string& json);
  static std::string Encode(const Document& document);

  Document& Contents();
  std::optional<Document> Load(const std::string& fileName) const;  // throws if it can't be read now
  static std::vector<LedgerEntry>::iterator Find(std::vector<LedgerEntry>& entries, const LedgerEntry& entry);
  void Commit();
  void Save();

  const Ref<IFileManager> files_;
  const std::string fileName_;
  const std::string backupName_;  // left by a version that wrote in several steps
  TimeSpan lifespan_;
  Document contents_;
  bool isRead_ = false;
};

}  // namespace Veltro
