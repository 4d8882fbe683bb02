/*
 * Runs the ledger on real files and moves the clock by hand. Open stands for a new start of the
 * app, while Stored and Transactions look at the file itself, so a test can tell what was written
 * from what is held in memory. Store writes a file directly, for contents the ledger wouldn't
 * produce, such as entries without a time.
 */
#include "app/payments/service/Ledger.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Json.h"
#include "core/log/LogTargets.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "platform/files/FileManager.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Ids = std::vector<std::string>;

class LedgerTest : public testing::Test {
 protected:
  LedgerTest() { Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>()); }

  // As after a start of the app.
  Ledger Open() const { return {files, "PaymentsLedger", TimeSpan::FromDays(7)}; }

  std::string Stored() const {
    return files->Exists("PaymentsLedger", true) ? files->Read("PaymentsLedger", true) : "";
  }
  Ids Transactions() const {
    Ids ids;
    const std::string stored = Stored();
    if (stored.empty()) return ids;
    const KeptJson json = KeptJson::Parse(stored);
    // An entry with a null transaction_id shows as an empty text and keeps its place in the order.
    for (const JsonValue entry : (*json)["entries"].EachItem()) ids.push_back(entry.TextOf("transaction_id"));
    return ids;
  }
  void Store(const std::string& entries, const std::string& file = "PaymentsLedger") const {
    files->Write(file, R"({"entries":[)" + entries + R"(],"revision":4})", true);
  }

  const Lumen::TestFolders folders;
  TestClock clock;
  const Ref<FileManager> files = MakeRef<FileManager>();
};

TEST_F(LedgerTest, KeepsAPurchaseUntilItIsCredited) {
  clock.SetUtcNow(DateTime::Of(2024, 5, 1, 13, 45, 9));
  const LedgerEntry bought{.ProductId = "coins_small",
                           .StoreProductId = "com.veltro.coins_small",
                           .TransactionId = "G1",
                           .IntentId = "i1",
                           .CatalogId = "general"};
  Open().Create(bought);
  const std::string stored = Stored();
  // The time is 739006 days of 864000000000 ticks and 49509 seconds (13:45:09) of 10000000 ticks.
  EXPECT_EQ(stored, R"({"entries":[{"product_id":"coins_small","store_product_id":"com.veltro.coins_small",)"
                    R"("transaction_id":"G1","intent_id":"i1","offer_id":null,"catalog_id":"general",)"
                    R"("updated_at":638501679090000000}],"revision":1})");

  Ledger ledger = Open();
  // The transaction is known, so Create returns before Commit: the product isn't changed and the
  // revision stays 1.
  ledger.Create({.ProductId = "coins_large", .TransactionId = "G1"});
  EXPECT_EQ(Stored(), stored);
  EXPECT_EQ(ledger.Read("G1")->CatalogId, "general");

  ledger.Delete({.TransactionId = "G1"});
  EXPECT_FALSE(ledger.Read("G1"));
  EXPECT_TRUE(std::filesystem::is_empty(files->BasePath()));
}

TEST_F(LedgerTest, FindsAnEntryByWhatTellsMost) {
  // Four entries are made below: coins with G1 and i1, coins with G2, coins alone, and store.gems.
  // In the cases i1 wins over G2; the unknown i9 falls back to G2; the unknown G9 falls back to
  // the coins entry without a transaction; COINS differs in case, so store.gems decides; empty and
  // null ids match nothing.
  const struct {
    LedgerEntry Deleted;
    Ids Left;
  } cases[] = {
      {{.ProductId = "coins", .TransactionId = "G2", .IntentId = "i1"}, {"G2", "", ""}},
      {{.ProductId = "coins", .TransactionId = "G2", .IntentId = "i9"}, {"G1", "", ""}},
      {{.ProductId = "coins", .StoreProductId = "store.gems", .TransactionId = "G9"}, {"G1", "G2", ""}},
      {{.ProductId = "COINS", .StoreProductId = "store.gems"}, {"G1", "G2", ""}},
      {{.ProductId = "", .StoreProductId = "", .TransactionId = "", .IntentId = ""}, {"G1", "G2", "", ""}},
      {{}, {"G1", "G2", "", ""}}};
  for (const auto& [deleted, left] : cases) {
    Ledger ledger = Open();
    ledger.Create({.ProductId = "coins", .TransactionId = "G1", .IntentId = "i1"});
    ledger.Create({.ProductId = "coins", .TransactionId = "G2", .IntentId = ""});
    ledger.Create({.ProductId = "coins", .IntentId = ""});
    ledger.Create({.StoreProductId = "store.gems"});
    EXPECT_FALSE(ledger.Read({}));
    EXPECT_FALSE(ledger.Read(""));
    ledger.Delete(deleted);
    EXPECT_EQ(Transactions(), left) << ToText(deleted.ProductId);
    // The next case makes the same four entries, so the file of this one has to go.
    files->Delete("PaymentsLedger", true);
  }
}

TEST_F(LedgerTest, AnUpdateKeepsWhatItDoesNotName) {
  Ledger ledger = Open();
  ledger.Create({.ProductId = "coins", .IntentId = "i1", .CatalogId = "general"});
  clock.Advance(TimeSpan::FromDays(5));
  ledger.Update({.TransactionId = "G1", .IntentId = "i1", .CatalogId = "event"});
  ledger.Update({.TransactionId = "G2"});
  // Ten days after the purchase, but five after the update, which is within the seven days.
  clock.Advance(TimeSpan::FromDays(5));
  const auto entry = Open().Read("G1");
  EXPECT_EQ(entry->ProductId, "coins");
  EXPECT_EQ(entry->CatalogId, "event");
  EXPECT_FALSE(Open().Read("G2"));
}

TEST_F(LedgerTest, WhatAFullDiskRefusesIsWrittenWithTheNextChange) {
  Ledger ledger = Open();
  ledger.Create({.TransactionId = "G1"});
  const std::string stored = Stored();
  const Lumen::TestLog log;
  Lumen::TestFolders::FillDisk();
  // The write fails, yet the entry stays in memory and goes out with the file that G3 causes.
  ledger.Create({.TransactionId = "G2"});
  Lumen::TestFolders::FreeDisk();
  EXPECT_THAT(log, ElementsAre(HasSubstr("Unable to commit ledger")));
  EXPECT_EQ(Stored(), stored);
  EXPECT_TRUE(ledger.Read("G2"));
  ledger.Create({.TransactionId = "G3"});
  EXPECT_EQ(Transactions(), (Ids{"G1", "G2", "G3"}));
}

TEST_F(LedgerTest, WhatCantBeReadNowIsReadLaterAndNotWrittenOver) {
  Open().Create({.TransactionId = "G1"});
  const auto file = files->BasePath() / "PaymentsLedger";
  const auto aside = folders.Root() / "aside";
  rename(file, aside);
  // The link points at itself, so access ends in an error and not in a missing file, which the
  // ledger would take for an empty one.
  create_symlink(file, file);  // which no path leads through
  Ledger ledger = Open();
  ledger.Create({.TransactionId = "G2"});
  EXPECT_TRUE(ledger.Read("G2"));
  EXPECT_TRUE(is_symlink(file));

  // Replaces the link. The next use reads G1 and then creates G2 again on top, hence the order.
  rename(aside, file);
  EXPECT_TRUE(ledger.Read("G1"));
  EXPECT_EQ(Transactions(), (Ids{"G1", "G2"}));
}

TEST_F(LedgerTest, OldEntriesGoWhenTheFileIsRead) {
  const auto entry = [](const std::string& id, const std::string& time) {
    return R"({"transaction_id":")" + id + R"(","updated_at":)" + time + "}";
  };
  const DateTime limit = clock.UtcNow() - TimeSpan::FromDays(7);
  // One tick past the limit is too old, the limit itself isn't. This needs a clock that stands
  // still.
  Store(entry("old", std::to_string(limit.Ticks() - 1)) + "," +
        entry("young", std::to_string(limit.Ticks())) + R"(,{"transaction_id":"timeless"},)" +
        entry("null", "null"));

  // The old entry is dropped from memory, but the file can't be rewritten and keeps it until the
  // next start.
  Lumen::TestFolders::FillDisk();
  EXPECT_FALSE(Open().Read("old"));
  Lumen::TestFolders::FreeDisk();
  EXPECT_EQ(Transactions(), (Ids{"old", "young", "timeless", "null"}));
  EXPECT_TRUE(Open().Read("young"));
  EXPECT_EQ(Transactions(), (Ids{"young", "timeless", "null"}));
  // The last start wrote its own time into the two entries without one, so by now they have aged
  // eight days, too.
  clock.Advance(TimeSpan::FromDays(8));
  EXPECT_FALSE(Open().Read("timeless"));
  EXPECT_EQ(Stored(), "");
}

TEST_F(LedgerTest, ABackupGoesFirstIfItCanBeRead) {
  const std::string backup = "PaymentsLedger.bak";
  Store(R"({"transaction_id":"half"})");
  Store(R"({"transaction_id":"whole"})", backup);
  EXPECT_TRUE(Open().Read("whole"));
  // The backup's entries have replaced those of the main file and weren't merged with them.
  EXPECT_EQ(Transactions(), Ids{"whole"});
  EXPECT_FALSE(files->Exists(backup, true));

  const Lumen::TestLog log;
  files->Write(backup, R"({"entries":[{"transaction_id":"ha)", true);
  EXPECT_TRUE(Open().Read("whole"));
  EXPECT_FALSE(files->Exists(backup, true));
  // Valid JSON, but without entries, which counts as broken as well and gives the second warning.
  files->Write("PaymentsLedger", R"({"revision":3})", true);
  EXPECT_FALSE(Open().Read("whole"));
  EXPECT_FALSE(files->Exists("PaymentsLedger", true));
  const auto warning = HasSubstr("Unable to load ledger. Dropping ledger");
  EXPECT_THAT(log, ElementsAre(warning, warning));
}

}  // namespace
}  // namespace Veltro
