/*
 * Checks that a purchase is neither lost nor booked twice, wherever it is cut off. Own versions of
 * rename and remove tell a listener of each file that is replaced or deleted. A table lists the
 * writes of a purchase and of a resumption, with what the next start finds after a cut at each,
 * and one test compares it with the real writes. Another runs the purchase in a child process that
 * dies around the chosen write, then starts the app in the parent on the same folders.
 */
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <variant>

#include "app/payments/IPaymentsService.h"
#include "backend/api/IEbrixService.h"
#include "backend/routing/IUserService.h"
#include "base/ProcessState.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "core/log/LogTargets.h"
#include "core/threads/LumenHelper.h"
#include "core/threads/VeltroSingleton.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Files.h"
#include "lumen/device/Java.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/TestFrames.h"
#include "platform/context/VeltroContext.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/Store.h"
#include "sandbox/server/Server.h"
#include "sandbox/services/BackendServer.h"
#include "sandbox/services/world/Payments.h"
#include "startup/Sandbox.h"

namespace {

// Guards the listener, which is called on whichever thread did the write. Report holds it during
// that call, so a listener must not replace or delete a file or call FollowWrites: the mutex isn't
// recursive.
std::mutex writesMutex;
std::function<void(const std::string& file)> whenWritten;

int Report(int result, const char* path) {
  // Kept aside, since the listener may set errno and the caller should see what the system call
  // left.
  const int code = errno;
  if (result == 0) {
    const std::scoped_lock lock(writesMutex);
    if (whenWritten) whenWritten(std::filesystem::path(path).filename());
  }
  errno = code;
  return result;
}

// Hears of each file that has new contents or is gone, before the thread that did it goes on.
void FollowWrites(std::function<void(const std::string& file)> listener) {
  // Waits for a running listener to end, so once this returns, the old one no longer touches what
  // it captured.
  const std::scoped_lock lock(writesMutex);
  whenWritten = std::move(listener);
}

}  // namespace

// Whatever replaces or deletes a file ends in one of these, which take the place of the system library's.
extern "C" {
int renameat2(int fromFolder, const char* from, int toFolder, const char* to, unsigned flags) noexcept {
  // Goes to the kernel directly, as a call to the library's function of this name would end up
  // here again. On failure syscall gives -1 and sets errno, just as callers of the library expect.
  return Report(static_cast<int>(syscall(SYS_renameat2, fromFolder, from, toFolder, to, flags)), to);
}
int rename(const char* from, const char* to) noexcept { return renameat2(AT_FDCWD, from, AT_FDCWD, to, 0); }
int remove(const char* path) noexcept {
  int result = static_cast<int>(syscall(SYS_unlinkat, AT_FDCWD, path, 0));
  // Unlinking a directory fails with EISDIR on Linux and with EPERM by POSIX. Then rmdir decides
  // on both the result and errno.
  if (result != 0 && (errno == EISDIR || errno == EPERM)) result = rmdir(path);
  return Report(result, path);
}
}

namespace Veltro {
namespace {

using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

constexpr std::int64_t AtFirst = 100'000;
constexpr std::int64_t WithBought = 250'000;  // by event_coins; coins_small has the same id in the store

constexpr const char* IntentPath = "/api/purchase_intent";
constexpr const char* PaymentPath = "/api/create_payment";
constexpr const char* ResumptionPath = "/api/process_unconsumed_payments";

// How the app is cut off, and what the next start finds.
enum class Cut { Killed, Silenced, DiskFull };
// Unpaid: the store has no order. Owed: it has one, but the balance lacks the coins. Credited: the
// coins are there, but the order isn't finished. Done: nothing is left to resume. So Owed and
// Credited are the two that need a resumption.
enum class Found { Unpaid, Owed, Credited, Done };

// What a purchase and a resumption write, one after the other. The app is killed right after that, its answer
// never comes, or the disk is full from just before it.
struct Write {
  const char* Name;
  const char* File;
  std::variant<std::monostate, const char*, Store::Reply> Answer;  // of the backend's path, or of the store
  // Empty where a cut doesn't apply: nobody answers a write to the ledger, so it can't be
  // silenced.
  std::optional<Found> Outcomes[3];                                // by Cut
};
using enum Found;
// Rows stand in the order of the writes, outcomes in the order of Cut. Take Order: killed or left
// without an answer once the store has written it, the player is Owed; with the disk full before
// it, there is no order and all stays Unpaid. Within a purchase or a resumption, a full disk
// therefore leaves what a kill after the previous row leaves.
constexpr Write Writes[] = {
    {"Intent", "sandbox-players.json", IntentPath, {Unpaid, Unpaid, Unpaid}},
    {"Order", "sandbox-store.json", Store::Reply::Purchase, {Owed, Owed, Unpaid}},
    {"LedgerEntry", "PaymentsLedger", {}, {Owed, {}, Owed}},
    {"Payment", "sandbox-players.json", PaymentPath, {Credited, Credited, Owed}},
    {"Finish", "sandbox-store.json", Store::Reply::Finish, {Done, Done, Credited}},
    {"EntryRemoved", "PaymentsLedger", {}, {Done, {}, Done}},
    {"ResumedPayment", "sandbox-players.json", ResumptionPath, {Credited, Credited, Owed}},
    {"ResumedFinish", "sandbox-store.json", Store::Reply::Finish, {Done, Done, Credited}},
    {"ResumedEntryRemoved", "PaymentsLedger", {}, {Done, {}, Done}},
};
// The first six rows are the purchase, the other three the resumption. A row added to the purchase
// must raise this, or BuyAndDie takes the purchase's last row for a resumption.
constexpr std::size_t WritesOfPurchase = 6;

// Only to the files of store, world and ledger.
void FollowBooks(const std::function<void(const std::string& file)>& listener) {
  // Other files are passed over, as one more write would shift the count that BuyAndDie compares
  // with the row's number.
  FollowWrites([listener](const std::string& file) {
    if (std::ranges::any_of(Writes, [&](const Write& write) { return write.File == file; })) listener(file);
  });
}

// The app's services with the sandbox's store and backend. Where a test has two processes, the one that is
// cut off finds the other one's folders by a variable.
class PurchaseTest : public testing::Test {
 protected:
  PurchaseTest() {
    Lumen::App::Folders paths = Lumen::App::Paths();
    const char* shared = std::getenv(SharedFolder);
    // Only a process without the variable makes folders. A child inherits it, uses the parent's
    // and leaves its own member empty.
    if (!shared) {
      folders.emplace();
      setenv(SharedFolder, folders->Root().c_str(), 1);
      shared = folders->Root().c_str();
    }
    paths.Persistent = std::filesystem::path(shared) / "persistent";
    paths.Cache = std::filesystem::path(shared) / "cache";
    Lumen::App::SetPaths(paths);
  }
  ~PurchaseTest() override {
    FollowWrites({});
    // Otherwise the next test in this process would take this test's folders for its own.
    unsetenv(SharedFolder);
  }

  void Start() {
    Lumen::Java::SetHost(MakeRef<AndroidHost>(Lumen::App::Paths().Persistent / "system.log"));
    auto& configuration = ApplicationConfigurationStorage::Instance();
    sandbox.emplace(configuration);
    context = MakeRef<VeltroContext>();
    context->Init(
        "Veltro", "3.41.2", configuration.EbrixVersion, configuration.EbrixHost, configuration.Environment,
        VeltroSingleton::GetMonoBehaviourSingletonObject<LumenHelper>(false)->Shared<LumenHelper>());
    const auto session = context->Ebrix()->Init(configuration.Environment, configuration.EbrixHost, {}, {});
    ASSERT_EQ(Await(session), "done");
    ASSERT_EQ(Await(Shop().Initialize()), "done");
    ASSERT_EQ(Await(Shop().ReloadCatalogs({}, {CatalogType::LiveOps}, nullptr)), "done");
    Wait(0.5);  // the store has reported what isn't finished
  }
  void StartAgain() {
    const Lumen::App::Folders paths = Lumen::App::Paths();
    // The context goes before the sandbox it talks to. The paths are put back after the reset, so
    // Start works on the files that the last run left.
    context = nullptr;
    sandbox.reset();
    ResetForTests();
    Lumen::App::SetPaths(paths);
    Start();
  }

  IPaymentsService& Shop() const { return *context->Payments(); }
  Ref<Promise<Ref<IPaymentTransaction>>> Buy(const std::string& storeProduct, const char* catalog) const {
    Store::PressNext("Buy");
    return Shop().Purchase(
        Shop().StoreReader()->GetProductWithStoreAndCatalogId("com.veltro." + storeProduct, catalog));
  }
  auto BuyEventCoins() const { return Buy("coins_small", "event"); }

  // Pays for event_coins, and the backend hears nothing of it.
  void OweEventCoins() {
    // The prepared answer carries an error code, so the purchase fails after the store has taken
    // the order. Order and ledger entry stay behind, which is the state Owed.
    sandbox->Network().AnswerNext(PaymentPath, {.Headers = {{"KVN_ERROR_CODE", "1"}}});
    EXPECT_NE(Await(BuyEventCoins()), "done");
  }

  // Whether what was resumed had been credited before.
  std::vector<bool> Resume() {
    std::vector<bool> credited;
    const auto resumption = Shop().Resume();
    resumption->Then([&](const Ref<IResumeResult>& result) {
      const auto receipts = result->DeliveredReceipts();
      for (const auto& receipt : *receipts) credited.push_back(receipt->TransactionWas);
    });
    EXPECT_EQ(Await(resumption), "done");
    return credited;
  }

  template <class... T>
  std::string Await(const Ref<Promise<T...>>& promise) {
    // Empty means that the promise is still open. A failure's text is returned, so a comparison
    // with "done" shows the reason when it fails.
    std::string outcome;
    promise->Then([&](const auto&...) { outcome = "done"; })->Fail([&](const Failure& why) {
      outcome = why->what();
    });
    Lumen::StepInTime(clock, [&] { return !outcome.empty(); });
    return outcome;
  }
  void Wait(double seconds) {
    // Clock and frames move on together by 0.02 seconds, about 25 times for half a second, so
    // waits that go by either of them run down.
    for (; seconds > 0; seconds -= 0.02) {
      clock.Advance(TimeSpan::FromSeconds(0.02));
      Lumen::World::Step(0.02);
    }
  }

  std::int64_t Balance() {
    // Read from the backend's world and compared with what the app holds, so each check of a
    // balance covers both sides.
    const auto coins =
        sandbox->Backend().Change([](BackendWorld& world) { return world.Accounts.at(0).Balance; });
    EXPECT_EQ(context->User()->Player()->Balance, coins);
    return coins;
  }
  static bool HasLedger() { return exists(Lumen::App::Paths().Cache / "PaymentsLedger"); }

  static constexpr const char* SharedFolder = "VELTRO_PURCHASE_TEST";
  // Declared ahead of the clock, the sandbox and the context, so it is destroyed after them.
  std::optional<Lumen::TestFolders> folders;
  TestClock clock;
  std::optional<Sandbox> sandbox;
  Ref<VeltroContext> context;
};

TEST_F(PurchaseTest, WritesWhatTheTableSays) {
  Start();
  std::vector<std::string> written, expected;
  const auto note = [&](const std::string& file) { written.push_back(file); };
  FollowBooks(note);
  EXPECT_EQ(Await(BuyEventCoins()), "done");
  // Nothing is noted during OweEventCoins, whose writes would repeat the first rows of the table.
  // What remains is six writes of the purchase and three of the resumption.
  FollowWrites({});
  EXPECT_EQ(Balance(), WithBought);
  OweEventCoins();
  FollowBooks(note);
  EXPECT_THAT(Resume(), ElementsAre(false));
  FollowWrites({});
  for (const Write& write : Writes) expected.emplace_back(write.File);
  EXPECT_THAT(written, ElementsAreArray(expected));
  EXPECT_FALSE(HasLedger());
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
}

struct Cell {
  std::size_t Number;  // of the write
  Veltro::Cut Cut;

  // value() throws for an empty outcome, so a cell may only name a cut that its row has; Cells
  // sees to that.
  Found Outcome() const { return Writes[Number].Outcomes[static_cast<int>(Cut)].value(); }
  std::string Name() const {
    constexpr const char* Cuts[] = {"Killed", "Silenced", "DiskFull"};
    return std::string(Writes[Number].Name) + Cuts[static_cast<int>(Cut)];
  }
  friend void PrintTo(const Cell& cell, std::ostream* out) { *out << cell.Name(); }
};

// Nine writes with three cuts would make 27 cells. The three ledger rows have no outcome for
// Silenced, which leaves 24.
std::vector<Cell> Cells() {
  std::vector<Cell> cells;
  for (std::size_t number = 0; number < std::size(Writes); ++number) {
    for (const Cut cut : {Cut::Killed, Cut::Silenced, Cut::DiskFull}) {
      if (Writes[number].Outcomes[static_cast<int>(cut)]) cells.push_back({number, cut});
    }
  }
  return cells;
}

class CutPurchaseTest : public PurchaseTest, public testing::WithParamInterface<Cell> {
 protected:
  void BuyAndDie() {
    // SIGALRM is not the signal that the parent expects, so a hanging child fails the test.
    alarm(50);  // it ends also if it hangs
    Start();
    const auto [number, cut] = GetParam();
    const bool isResumption = number >= WritesOfPurchase;
    if (isResumption) OweEventCoins();

    // How many writes precede the chosen one within its own run. Finish is row 4, so 4 do;
    // ResumedFinish is row 7, so it is 7 - 6 = 1.
    const std::size_t before = isResumption ? number - WritesOfPurchase : number;
    std::atomic<std::size_t> count = 0;
    // When no write precedes the chosen one, the listener would be called too late to fill the
    // disk.
    if (cut == Cut::DiskFull && before == 0) Lumen::TestFolders::FillDisk();
    // The count is atomic because writes may come from other threads than this one. For Order,
    // before is 1: the disk is filled at the first write, while the kill comes at the second,
    // right after the order is stored. SIGKILL can't be handled, so the app gets no chance to tidy
    // up.
    FollowBooks([&, cut = cut](const std::string&) {
      ++count;
      if (cut == Cut::DiskFull && count == before) Lumen::TestFolders::FillDisk();
      if (cut == Cut::Killed && count > before) std::raise(SIGKILL);
    });
    const auto& answer = Writes[number].Answer;
    const auto reply = cut == Cut::Silenced ? std::get_if<Store::Reply>(&answer) : nullptr;
    if (reply) {
      Store::Hold(*reply);
    } else if (cut == Cut::Silenced) {
      // One cut wouldn't silence the backend, as the app repeats a request whose answer is lost.
      // The get below would throw for a row without an answer, but Cells makes no such cell for
      // Silenced.
      for (int attempt = 0; attempt < 20; ++attempt) {
        sandbox->Network().CutNext(std::get<const char*>(answer));
      }
    }

    bool isOver = false;
    const auto end = [&] { isOver = true; };
    isResumption ? void(Shop().Resume()->Finally(end)) : void(BuyEventCoins()->Finally(end));
    // A store reply that is held leaves the purchase open, so there the write itself ends the
    // wait.
    Lumen::StepInTime(clock, [&] { return isOver || (reply && count > before); });
    Wait(0.5);
    EXPECT_GE(count, cut == Cut::Silenced ? before + 1 : before);
    // Dies without any cleaning up, as a cut-off app would. A run that should have been killed by
    // the listener, or one with failures, returns instead, and EXPECT_EXIT fails in the parent.
    if (cut != Cut::Killed && !HasFailure()) std::raise(SIGKILL);
  }
};

TEST_P(CutPurchaseTest, IsBookedOnce) {
  // In this style the child runs the test program anew up to the death statement, instead of going
  // on in a fork of a process with threads. It passes the constructor again and finds the shared
  // folders there.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  EXPECT_EXIT(BuyAndDie(), testing::KilledBySignal(SIGKILL), "");

  Start();
  const Found found = GetParam().Outcome();
  // Owed shows 100,000 coins, and Resume adds the rest and says false. Credited shows 250,000
  // already, so Resume says true and must add nothing.
  const bool isHeld = found == Owed || found == Credited;
  EXPECT_EQ(Balance(), found == Unpaid || found == Owed ? AtFirst : WithBought);
  EXPECT_EQ(Store::Orders().size(), found == Unpaid ? 0 : 1);
  EXPECT_EQ(Shop().IsResumptionRequired(), isHeld);
  if (isHeld) {
    EXPECT_THAT(Resume(), ElementsAre(found == Credited));
    EXPECT_EQ(Balance(), WithBought);
  }
  EXPECT_THAT(sandbox->Audit(), IsEmpty());

  StartAgain();
  EXPECT_FALSE(Shop().IsResumptionRequired());
  EXPECT_EQ(Balance(), found == Unpaid ? AtFirst : WithBought);

  // A ledger entry that has outlived its order goes in time.
  clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromDays(8));
  // After FinishKilled, for instance, the order is finished but its entry still lies in the
  // ledger. A purchase of something else, eight days later, has to clear it away.
  EXPECT_EQ(Await(Buy("coins_pocket", "general")), "done");
  EXPECT_FALSE(HasLedger());
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(EachStep, CutPurchaseTest, testing::ValuesIn(Cells()),
                         [](const auto& cell) { return cell.param.Name(); });

TEST_F(PurchaseTest, OneLostAnswerChangesNothing) {
  Start();
  for (const char* path : {IntentPath, PaymentPath}) sandbox->Network().CutNext(path);
  EXPECT_EQ(Await(BuyEventCoins()), "done");
  EXPECT_EQ(Balance(), WithBought);

  OweEventCoins();
  sandbox->Network().CutNext(ResumptionPath);
  // True, because the first request was carried out and only its answer was lost, so the repeated
  // one finds the coins credited. Two purchases of 150,000 on top of 100,000 make 400,000.
  EXPECT_THAT(Resume(), ElementsAre(true));
  EXPECT_EQ(Balance(), 2 * WithBought - AtFirst);
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
}

TEST_F(PurchaseTest, AmazonsReceiptIsInNoLog) {
  const Lumen::TestLog log;
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  Lumen::Facts::SetDeviceModel("Amazon Fire");
  Start();
  OweEventCoins();
  EXPECT_THAT(Resume(), ElementsAre(false));
  EXPECT_EQ(Balance(), WithBought);
  const std::string receipt = Store::Orders().at(0).Id;
  // Shows that the receipt was logged in masked form, so the next check can't pass merely for want
  // of log lines.
  EXPECT_THAT(log, Contains(HasSubstr("Payment verified ***")));
  EXPECT_THAT(log, Each(Not(HasSubstr(receipt.substr(receipt.rfind('/') + 1)))));  // its signature
}

TEST_F(PurchaseTest, AnOldOrderThatComesInBetweenIsHeld) {
  Lumen::Files::Write("sandbox-store.json",
                      R"({"orders":[{"id":"G1","sku":"com.veltro.coins_pocket","micros":990000,)"
                      R"("currency":"USD","finished":false}]})");
  Store::Hold(Store::Reply::Purchase);
  Start();
  const auto purchase = Buy("coins_large", "general");
  // The new order joins G1 while its reply is still held. After the release the purchase must
  // bring its own 1,000,000 coins, and the 40,000 for G1 have to wait for Resume.
  Lumen::StepInTime(clock, [] { return Store::Orders().size() == 2; });
  Store::Release();
  EXPECT_EQ(Await(purchase), "done");
  EXPECT_EQ(Balance(), AtFirst + 1'000'000);
  EXPECT_TRUE(Shop().IsResumptionRequired());
  EXPECT_THAT(Resume(), ElementsAre(false));
  EXPECT_EQ(Balance(), AtFirst + 1'040'000);
  EXPECT_THAT(sandbox->Audit(), IsEmpty());
}

}  // namespace
}  // namespace Veltro
