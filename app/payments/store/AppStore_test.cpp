/*
 * Checks AppStore with a small script language. A story is a list of steps for the player, the
 * plug-in and the backend; Till carries them out one by one against an AppStore over a
 * PurchasingClient, while the plug-in and the verifier report what they are asked through
 * WhenAsked. These orders, the store's events and the outcomes of promises go through Say into one
 * list, which is compared with the expected text. Reactions run a step inside the call being
 * reported, to try early answers, exceptions and the loss of the store.
 */
#include "app/payments/store/AppStore.h"

#include <gmock/gmock.h>

#include <map>

#include "app/payments/store/PurchasingClient.h"
#include "app/payments/store/TestPlugin.h"
#include "core/log/Logger.h"

namespace Veltro {
namespace {

using testing::HasSubstr;
using testing::Not;

// Has the test decide what the backend credits.
class TestVerifier final : public IReceiptVerifier, public Tracked {
 public:
  std::function<void(const std::string& asked)> WhenAsked = [](const std::string&) {};
  Ref<Promise<Ref<IPaymentCreatedData>>> Purchase;
  Ref<Promise<Ref<IPaymentsConsumedData>>> Resumed;

  Ref<Promise<Ref<IPaymentCreatedData>>> VerifyTransaction(const Ref<IAppStoreProduct>& product,
                                                           const Ref<IAppStoreTransaction>& transaction,
                                                           const Ref<IProductMetadata>&) override {
    // The local reference keeps the promise for the return, because a reaction inside WhenAsked
    // may credit at once, which empties Purchase.
    const auto outcome = Purchase = MakeRef<Promise<Ref<IPaymentCreatedData>>>();
    WhenAsked("verify " + Name(product, transaction));
    return outcome;
  }
  Ref<Promise<Ref<IPaymentsConsumedData>>> VerifyResumedTransaction(
      const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
      const Ref<IProductMetadata>&) override {
    const auto outcome = Resumed = MakeRef<Promise<Ref<IPaymentsConsumedData>>>();
    WhenAsked("verify again " + Name(product, transaction));
    return outcome;
  }

  // Without ids it is the purchase that is credited.
  void Credit(const std::vector<std::string>& ids) {
    // The member is emptied before the promise is settled, because listeners may act inside
    // Dispatch and lead to a new verification, whose promise must not be lost. An open purchase
    // goes first and ignores the ids; otherwise a resumed verification has to be open.
    if (Purchase) return std::exchange(Purchase, nullptr)->Dispatch(MakeRef<IPaymentCreatedData>());
    std::vector<Ref<IPaymentTransaction>> payments;
    for (const auto& id : ids) {
      const auto payment = MakeRef<DataContracts::PaymentTransaction>();
      payment->TransactionId = id;
      // G1 gives product-G1, the id that shows up later in recovered product-G1.
      payment->ProductId = "product-" + id;
      payments.push_back(payment);
    }
    const auto answer = MakeRef<PaymentsConsumedData>();
    answer->Payments = MakeList(std::move(payments));
    std::exchange(Resumed, nullptr)->Dispatch(answer);
  }
  void Refuse() {
    const auto why = MakeFailure<Exception>("refused");
    if (Purchase) return std::exchange(Purchase, nullptr)->ReportFail(why);
    std::exchange(Resumed, nullptr)->ReportFail(why);
  }

 private:
  static std::string Name(const Ref<IAppStoreProduct>& product,
                          const Ref<IAppStoreTransaction>& transaction) {
    return transaction->TransactionId.value() + (product ? "" : " without product");
  }
};

// Gathers log lines, events and exceptions in one text, so a single search covers them all.
struct Diagnostics final : IAppStoreLogger, ILogTarget {
  std::string Told;

  void Log(const std::string& line, LogLevel, const Lumen::Handle<const Tracked>&, DateTime) override {
    Told += line + "\n";
  }
  void RecordEvent(const std::string& name, const TextMap& payload) override {
    Told += name;
    for (const auto& [key, value] : payload) Told += " " + key + "=" + value.value_or("");
    Told += "\n";
  }
  void RecordException(const Failure& exception) override { Told += FullText(exception) + "\n"; }
};

// Plays a story, step by step, and writes down what the store orders and tells. A reaction is a step that
// follows such a line at once, inside the call that it comes from.
class Till final : public Tracked {
 public:
  using Reactions = std::map<std::string, std::string>;

  explicit Till(Reactions reactions = {}) : reactions_(std::move(reactions)) {
    // Set before the store is made, since its constructor already orders init.
    plugin_->WhenAsked = verifier_.WhenAsked = [this](const std::string& asked) { Say(asked); };
    const auto client = MakeRef<PurchasingClient>(plugin_, plugin_->Answers);
    client->SetLogger(
        [told = Told](LogLevel, std::string_view line, std::span<const std::string> parameters) {
          told->Told += FormatWith(line, parameters) + "\n";
        });
    // A reaction to init runs before store_ is assigned, so it can't use the store yet, but it may
    // answer for the plug-in or throw.
    store_ = MakeRef<AppStore>(client, &verifier_, Told);

    const auto sayId = [this](const char* what) {
      return [this, what](const Text& id) { Say(Format("{0} {1}", what, id)); };
    };
    store_->PaymentStarted.Add(this, sayId("started"));
    store_->PaymentComplete.Add(this, sayId("complete"));
    store_->PaymentDeferred.Add(this, sayId("deferred"));
    store_->PaymentCancelled.Add(this, sayId("cancelled"));
    store_->PaymentFailed.Add(this, sayId("failed"));
    const auto sayNumbers = [this](const char* what) {
      return [this, what](int open, int closed, int left) {
        Say(Format("{0} {1} {2} {3}", what, open, closed, left));
      };
    };
    store_->ResumptionCompleted.Add(this, sayNumbers("completed"));
    store_->ResumptionFailed.Add(this, sayNumbers("incomplete"));
    store_->PaymentRecovered.Add(this, [this](const List<Text>& ids) {
      std::string line = "recovered";
      for (const auto& id : *ids) line += " " + id.value();
      Say(line);
    });
    store_->DeferredPurchasesChanged.Add(this, [this](bool) {
      if (store_) React(store_->HasPendingPurchases() ? "holds" : "begins");
    });
  }

  std::string Play(std::string_view story) {
    for (const auto step : Split(story, ';')) Do(Trim(step));
    if (store_ && store_->HasPendingPurchases()) said_.emplace_back("held");
    return Join(said_, "; ");
  }

  const Ref<Diagnostics> Told = MakeRef<Diagnostics>();

 private:
  void Do(std::string_view step) {
    // For paid G1 a the space is at 4, which gives the verb paid and the text G1 a. For finished
    // there is no space, so the position is cut to the length 8 and the text is empty; substr
    // would throw on the uncut value.
    const auto space = std::min(step.find(' '), step.size());
    const std::string words(Trim(step.substr(space)));
    const auto& answers = plugin_->Answers;
    // The lambdas refer to words and are called before Do returns, so the references hold. After
    // paid, G1 a names order and product, G1 just the order, no text is an empty answer, and {
    // can't be parsed. A throw belongs among the reactions: as a step of its own it would escape
    // from Play.
    const std::map<std::string_view, std::function<void()>> verbs = {
        {"throw", [] { throw Exception("Thrown"); }},
        {"drop", [&] { store_ = nullptr; }},
        // the player
        {"buy", [&] { Follow(words, store_->BuyProduct(words, {}), [](const auto&) { return "bought"; }); }},
        {"want",
         [&] {
           Follow(words, store_->RequestProducts(WordsOf(words)),
                  [](const auto& found) { return Format("{0} found", found->size()); });
         }},
        {"resume",
         [&] {
           Follow("resumption", store_->Resume(), [](const Ref<IResumeResult>& result) {
             return Format("{0} delivered, {1} not", result->DeliveredReceipts()->size(),
                           result->NumberOfClosedUndeliveredReceipts());
           });
         }},
        // the platform's store
        {"ready", [&] { answers->InitComplete({}); }},
        {"unready", [&] { answers->InitComplete(words); }},
        {"fetched", [&] { answers->FetchComplete(words, {}); }},
        {"unfetched", [&] { answers->FetchComplete({}, words); }},
        {"paid", [&] { answers->PurchaseComplete(words, {}); }},
        {"cancelled", [&] { answers->PurchaseComplete("- " + words, "UserCancelled"); }},
        {"unpaid", [&] { answers->PurchaseComplete({}, words); }},
        {"finished", [&] { answers->FinishComplete({}); }},
        {"unfinished", [&] { answers->FinishComplete(words); }},
        // the backend
        {"credit", [&] { verifier_.Credit(WordsOf(words)); }},
        {"refuse", [&] { verifier_.Refuse(); }},
    };
    // A misspelt verb makes at throw instead of being skipped.
    verbs.at(step.substr(0, space))();
  }

  template <class Answer, class Describe>
  void Follow(const std::string& what, const Ref<Promise<Answer>>& outcome, Describe describe) {
    // The name is copied, because the answer may come many steps later. The promise is followed
    // once the store's call has returned: if everything is answered inside BuyProduct, complete a
    // is therefore written before a: bought, and otherwise after it.
    outcome->Then(this, [=, this](const Answer& answer) { Say(what + ": " + describe(answer)); })
        ->Fail(this, [=, this](const Failure& why) { Say(what + ": " + why->what()); });
  }

  void Say(const std::string& line) {
    // Written before the reaction runs, so the lines of a nested step follow the line that set it
    // off.
    said_.push_back(line);
    React(line);
  }
  void React(const std::string& line) {
    // The reaction is taken out before it runs, so it happens once. With a: bought leading to buy
    // a, the second bought would otherwise order a third purchase.
    if (const auto reaction = reactions_.extract(line)) Do(reaction.mapped());
  }

  static std::vector<std::string> WordsOf(std::string_view text) {
    const auto words = Split(text, ' ');
    return {words.begin(), words.end()};
  }

  Reactions reactions_;
  std::vector<std::string> said_;
  TestVerifier verifier_;
  const Ref<TestPlugin> plugin_ = MakeRef<TestPlugin>();
  // The last member, so it is destroyed first, before the verifier whose address it was given.
  Ref<AppStore> store_;
};

struct Story {
  std::string Steps;
  std::string Said;
  Till::Reactions Reactions = {};
};

void ExpectAll(const std::vector<Story>& stories) {
  for (const auto& [steps, said, reactions] : stories) EXPECT_EQ(Till(reactions).Play(steps), said) << steps;
}

TEST(AppStoreTest, FinishesAPurchaseOnceItIsCredited) {
  // In the first story the last want a is met without another fetch a, because the product is
  // already known. In the third, G1 is told three times but verified once, and the errors that
  // arrive during verification don't end the purchase. In the fourth, the late cancelled a leaves
  // the purchase of b alone. A payment told after its purchase has failed is held instead of
  // verified.
  ExpectAll({
      {"ready; buy a; fetched a; paid G1 a; credit; finished; want a",
       "init; fetch a; started a; purchase a; verify G1; finish G1; a: bought; complete a; a: 1 found"},
      // All answers come before the calls return.
      {"buy a",
       "init; fetch a; started a; purchase a; verify G1; finish G1; complete a; a: bought",
       {{"init", "ready"},
        {"fetch a", "fetched a"},
        {"purchase a", "paid G1 a"},
        {"verify G1", "credit"},
        {"finish G1", "finished"}}},
      // Told twice, told without its product, and an error while it is verified.
      {"ready; buy a; fetched a; paid G1; paid G1 a; unpaid Timeout; cancelled a; credit; paid G1 a; "
       "finished",
       "init; fetch a; started a; purchase a; verify G1 without product; finish G1; a: bought; complete a"},
      // Cancelled twice, the second time during the next purchase.
      {"ready; buy a; fetched a; cancelled a; buy b; fetched b; cancelled a; paid G1 b; credit",
       "init; fetch a; started a; purchase a; a: UserCancelled; cancelled a; "
       "fetch b; started b; purchase b; verify G1; finish G1; b: bought; complete b"},
      // Failed, and paid all the same.
      {"ready; buy a; fetched a; unpaid Timeout; paid G1 a",
       "init; fetch a; started a; purchase a; a: Timeout; deferred a; held"},
      // An empty answer.
      {"ready; buy a; fetched a; paid",
       "init; fetch a; started a; purchase a; a: The purchase has no transaction"},
  });
}

TEST(AppStoreTest, HoldsWhatIsPaidAndNotCredited) {
  // G0 is told during the purchase of large and doesn't disturb it: large is completed, and then
  // the held G0 bars the next purchase until resume delivers it. A refusal and an exception from
  // the verifier both end in held. Orders told before the store is ready, during a fetch or during
  // a delivery are announced as deferred and wait.
  ExpectAll({
      // An old order is told while another product is bought.
      {"ready; buy large; fetched large; paid G0 pocket; fetched pocket; paid G1 large; credit; finished; "
       "buy large; resume; credit G0; finished",
       "init; fetch large; started large; purchase large; fetch pocket; deferred pocket; "
       "verify G1; finish G1; large: bought; complete large; "
       "large: Cannot transition to Purchasing state from: Deferred; verify again G0; finish G0; "
       "completed 1 1 0; resumption: 1 delivered, 0 not; recovered product-G0"},
      // The backend refuses the purchase.
      {"ready; buy a; fetched a; paid G1 a; refuse; paid G1 a; buy a",
       "init; fetch a; started a; purchase a; verify G1; deferred a; a: refused; "
       "a: Cannot transition to Purchasing state from: Deferred; held"},
      {"ready; buy a; fetched a; paid G1 a",
       "init; fetch a; started a; purchase a; verify G1; deferred a; a: Thrown; held",
       {{"verify G1", "throw"}}},
      // An order is told before the store is ready, while it fetches, and while it delivers.
      {"paid G0 a; ready", "init; deferred a; held"},
      {"ready; want a; paid G0 b; unfetched Timeout; fetched b; resume",
       "init; fetch a; deferred b; fetch b; a: Timeout; verify again G0"},
      {"ready; buy a; fetched a; paid G1 a; paid G2 a; credit",
       "init; fetch a; started a; purchase a; verify G1; deferred a; finish G1; a: bought; complete a; held"},
  });
}

TEST(AppStoreTest, ResumesOneAfterTheOther) {
  const std::string three = "ready; paid G1 a; fetched a; paid G2 a; paid G3 a; resume";
  const std::string begun = "init; fetch a; deferred a; deferred a; deferred a; verify again G1; ";
  // The numbers are orders open, closed and left. With G2 refused, completed 3 2 1 means that G1
  // and G3 are closed and G2 is still held. Finishing starts after the last verification, and a
  // finish that fails still counts as closed. In the second story the answer for G1 also names G2,
  // so G2 isn't asked about. In the last one G2 arrives after the resumption has begun: it is left
  // out of 1 1 0 and stays held.
  ExpectAll({
      {three + "; credit G1; refuse; credit G3; finished; finished",
       begun + "verify again G2; verify again G3; finish G1; finish G3; completed 3 2 1; incomplete 3 2 1; "
               "resumption: 2 delivered, 1 not; recovered product-G1 product-G3; held"},
      // One answer tells of another order too, the next one of none.
      {three + "; credit G2 G1; credit; unfinished Timeout; finished",
       begun + "verify again G3; finish G1; finish G2; completed 3 2 1; incomplete 3 2 1; "
               "resumption: 2 delivered, 1 not; recovered product-G1 product-G2; held"},
      // All answers come before the calls return.
      {three,
       begun + "verify again G2; verify again G3; finish G2; completed 3 1 2; incomplete 3 1 2; "
               "recovered product-G2; resumption: 1 delivered, 2 not; held",
       {{"verify again G1", "refuse"},
        {"verify again G2", "credit G2"},
        {"verify again G3", "throw"},
        {"finish G2", "finished"}}},
      // New and old orders are told meanwhile, and others want something.
      {"ready; paid G1 a; fetched a; resume; paid G2 a; paid G1 a; resume; buy a; want b; credit G1; paid G1 "
       "a; "
       "finished; fetched b",
       "init; fetch a; deferred a; verify again G1; deferred a; "
       "resumption: Cannot transition to Resume state from: Resuming; "
       "a: Cannot transition to Purchasing state from: Resuming; finish G1; completed 1 1 0; "
       "resumption: 1 delivered, 0 not; recovered product-G1; fetch b; b: 1 found; held"},
  });
}

TEST(AppStoreTest, LetsOthersWaitForTheirTurn) {
  // Requests for products queue up and are fetched one at a time, also behind a purchase, whereas
  // a purchase is refused while the store initialises or fetches. After unready Offline both
  // waiting requests fail; the next buy a then starts init itself and goes on once ready comes.
  ExpectAll({
      {"want a; want b; buy c; ready; fetched a; fetched b",
       "init; c: Cannot transition to Purchasing state from: Initializing; "
       "fetch a; a: 1 found; fetch b; b: 1 found"},
      {"ready; buy a; want b; want c; buy d; fetched a; cancelled a; unfetched Timeout; fetched c",
       "init; fetch a; d: Cannot transition to Purchasing state from: Fetching; started a; purchase a; "
       "a: UserCancelled; cancelled a; fetch b; b: Timeout; fetch c; c: 1 found"},
      {"ready; buy a; want b; unfetched Timeout; fetched b",
       "init; fetch a; a: Timeout; fetch b; b: 1 found"},
      // It is initialised anew when somebody needs it, and a second answer to that changes nothing.
      {"want a; want b; unready Offline; buy a; want b; ready; fetched a; ready; unready Offline; cancelled "
       "a; "
       "fetched b",
       "init; a: Offline; b: Offline; init; fetch a; started a; purchase a; a: UserCancelled; cancelled a; "
       "fetch b; b: 1 found"},
  });
}

TEST(AppStoreTest, SurvivesAPluginThatThrowsOrCantBeUnderstood) {
  // Each throw happens once, so repeating the operation shows that the store has recovered. An
  // exception from finish G1 doesn't take the credited purchase back: complete a still follows,
  // and a new purchase can start.
  ExpectAll({
      {"want a; ready; fetched a", "init; init; fetch a; a: 1 found", {{"init", "throw"}}},
      {"ready; want a; want a; fetched {; want a; fetched a",
       "init; fetch a; a: Thrown; fetch a; a: Unable to parse json; fetch a; a: 1 found",
       {{"fetch a", "throw"}}},
      {"ready; buy a; fetched a; buy a; paid {; buy a; paid G1 a; credit; buy a",
       "init; fetch a; started a; purchase a; a: Thrown; started a; purchase a; a: Unable to parse json; "
       "started a; purchase a; verify G1; finish G1; a: bought; complete a; started a; purchase a",
       {{"purchase a", "throw"}, {"finish G1", "throw"}}},
  });
}

TEST(AppStoreTest, SurvivesItsListeners) {
  const char* purchase = "ready; buy a; want b; fetched a; paid G1 a; credit; fetched b";
  const char* sold =
      "init; fetch a; started a; purchase a; verify G1; finish G1; a: bought; complete a; fetch b; b: 1 "
      "found";
  // A throwing listener changes none of the lines in sold. Where a listener buys again on hearing
  // the outcome, the store is already free, so the new started a comes before the complete a or
  // cancelled a of the first purchase. After a drop, what is already settled is still told:
  // dropped at finish G1, the buyer gets a: bought and complete a, whereas a drop at verify G1
  // ends the story there. No held follows, as there is no store to ask.
  ExpectAll({
      {purchase, sold, {{"started a", "throw"}, {"complete a", "throw"}}},
      {purchase, sold, {{"a: bought", "throw"}}},
      {"ready; paid G0 a; fetched a; want a",
       "init; fetch a; deferred a; a: 1 found; held",
       {{"holds", "throw"}, {"begins", "throw"}}},
      // The next purchase begins where the outcome of the first one is told.
      {"ready; buy a; fetched a; paid G1 a; credit; paid G2 a; credit",
       "init; fetch a; started a; purchase a; verify G1; finish G1; a: bought; started a; purchase a; "
       "complete a; "
       "verify G2; finish G2; a: bought; complete a",
       {{"a: bought", "buy a"}}},
      {"ready; buy a; fetched a; cancelled a; paid G1 a; credit",
       "init; fetch a; started a; purchase a; a: UserCancelled; started a; purchase a; cancelled a; "
       "verify G1; finish G1; a: bought; complete a",
       {{"a: UserCancelled", "buy a"}}},
      // They let go of the store.
      {"ready; buy a; fetched a; paid G1 a", "init; fetch a; started a; purchase a", {{"started a", "drop"}}},
      {"ready; buy a; fetched a; paid G1 a",
       "init; fetch a; started a; purchase a; verify G1",
       {{"verify G1", "drop"}}},
      {"ready; buy a; fetched a; paid G1 a; credit",
       "init; fetch a; started a; purchase a; verify G1; finish G1; a: bought; complete a",
       {{"finish G1", "drop"}}},
      {"ready; buy a; fetched a; paid G1 a; credit; paid G2 a",
       "init; fetch a; started a; purchase a; verify G1; finish G1; a: bought; complete a",
       {{"a: bought", "drop"}}},
      {"ready; paid G1 a", "init; fetch a; deferred a", {{"holds", "drop"}}},
      {"ready; paid G1 a; fetched a; want b; fetched b",
       "init; fetch a; deferred a; fetch b",
       {{"begins", "drop"}}},
      {"ready; paid G1 a; fetched a; resume; credit G1",
       "init; fetch a; deferred a; verify again G1",
       {{"begins", "drop"}}},
      {"ready; paid G1 a; fetched a; resume; credit G1",
       "init; fetch a; deferred a; verify again G1",
       {{"verify again G1", "drop"}}},
      {"ready; paid G1 a; fetched a; resume; credit G1; finished",
       "init; fetch a; deferred a; verify again G1; finish G1; completed 1 1 0; "
       "resumption: 1 delivered, 0 not; recovered product-G1",
       {{"completed 1 1 0", "drop"}}},
  });
}

TEST(AppStoreTest, TellsNobodyOfReceipts) {
  Till till;
  // Adds what goes through the global logger to the text that already receives the client's lines
  // and the store's events.
  Logger::Instance().AddLogTarget(till.Told);
  // The word secret is put into an unreadable product list, an unreadable payment and a finish
  // error, three places where outside text could slip into a message.
  till.Play(
      "ready; want a; fetched {secret; buy a; fetched a; paid {secret; buy a; paid G1 a; refuse; resume; "
      "credit G1; unfinished {secret");
  // Proves that something was recorded at all; on an empty text the search for absent words would
  // pass without meaning anything.
  EXPECT_THAT(till.Told->Told, AllOf(HasSubstr("G1"), HasSubstr("Unable to parse json")));
  EXPECT_THAT(till.Told->Told, AllOf(Not(HasSubstr("secret")), Not(HasSubstr("receipt"))));
}

}  // namespace
}  // namespace Veltro
