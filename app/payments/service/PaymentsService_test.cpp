/*
 * Runs the payments service against a local HTTP server and a scripted plug-in, mostly through the
 * wallet model, as a screen would. The server's handlers, the plug-in's orders and the analytics
 * all write lines into one list, so a test can check what happened and in which order. StartApp
 * builds a run and clears that list; Buy or another call then returns a promise, and Outcome steps
 * the main loop until it settles. The files and the server belong to the fixture, so a second
 * StartApp finds the ledger that the first one left.
 */
#include "app/payments/service/PaymentsService.h"

#include <gmock/gmock.h>

#include "app/economy/WalletModel.h"
#include "app/payments/service/PaymentsServiceFactory.h"
#include "app/payments/store/AppStore.h"
#include "app/payments/store/AppStoreFake.h"
#include "app/payments/store/PurchasingClient.h"
#include "app/payments/store/TestPlugin.h"
#include "backend/api/TestAnalyticsEvents.h"
#include "backend/api/TestEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/configuration/AbTest.h"
#include "core/threads/VeltroSingleton.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/device/TestFolders.h"
#include "platform/context/TestSession.h"
#include "platform/files/FileManager.h"
#include "sandbox/services/BackendServer.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Bought = Ref<IPaymentTransaction>;

// Made absolute while the program starts, so that a later change of the working directory doesn't
// matter.
const auto PaymentAnswers = std::filesystem::absolute("sandbox/content/backend");

// One run of the app after the other, with a backend and a plug-in that write down what they are asked.
class PaymentsServiceTest : public testing::Test, public Tracked {
 protected:
  class Models final : public ModelLocator {
    void CreateModels() override { AddModel<WalletModel>(); }
  };

  // Puts the real AppStore and PurchasingClient on top of the test's plug-in, whatever the
  // platform, so that only the plug-in itself is replaced.
  struct Stores final : IAppStoreFactory {
    explicit Stores(const Ref<TestPlugin>& plugin) : Plugin(plugin) {}
    const Ref<TestPlugin> Plugin;
    Ref<IAppStore> Create(Platform, Lumen::Handle<IReceiptVerifier> verifier,
                          Ref<IAppStoreLogger> logger) const override {
      return MakeRef<AppStore>(MakeRef<PurchasingClient>(Plugin, Plugin->Answers), verifier, logger);
    }
  };

  PaymentsServiceTest() {
    server.Serve("/api/payments_catalogs", [](const ServerRequest&) {
      return ServerAnswer{200, R"({"catalog": {"catalog_id": "general", "type": "general", "products": [
          {"product_id": "coins_small", "store_product_id": "com.veltro.coins_small"},
          {"product_id": "coins_large", "store_product_id": "com.veltro.coins_large"}]}})"};
    });
    // Both kinds of intent draw on one counter, so the ids i1, i2 and so on follow the order of
    // the POST requests. A withdrawal is written down too, but uses up no number.
    for (const char* path : {"/api/purchase_intent", "/api/purchase_intent/upsale"}) {
      server.Serve(path, [this](const ServerRequest& request) {
        Tell(request.Method + " " + request.Target + " " + request.Body);
        if (request.Method != "POST") return ServerAnswer();
        return ServerAnswer{200, Format(R"({{"intent_id":"i{0}"}})", ++intents)};
      });
    }
    server.Serve("/api/create_payment", [this](const ServerRequest& request) {
      // Reads the ledger's file at the moment the backend is asked to credit, which is when the
      // purchase must already be in it. Ledger() is the fixture's method here, not the class.
      ledger = Ledger();
      Tell(Format("create_payment {0} of {1}", request.Field("transaction_id"), request.Field("product_id")));
      return ServerAnswer{200, payment};
    });
    server.Serve("/api/process_unconsumed_payments", [this](const ServerRequest& request) {
      Tell(Format("process {0} of {1}, {2}, {3}", request.Field("transaction_id"),
                  request.Field("product_id"), request.Field("catalog_id"), request.Field("intent_id")));
      const Text id = request.Field("transaction_id");
      // An empty list of payments is how the backend says that it hasn't credited this
      // transaction, although the request itself succeeds.
      if (id == uncredited) return ServerAnswer{200, R"({"payments": []})"};
      // The product id is made from the transaction's, "product of G1" for G1, so that a test can
      // tell that the id came from this answer and not from the ledger.
      return ServerAnswer{
          200,
          Format(R"({{"payments": [{{"transaction_id": "{0}", "product_id": "product of {0}"}}]}})", id)};
    });
  }

  // Can be called again within a test to act out the next start: the context, plug-in, service and
  // wallet are new, while the files, the server, the scripted answers and the counters carry on.
  void StartApp() {
    const auto context = MakeRef<VeltroContext>();
    context->Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
    context->Register<IFileManager>(ServiceType::Public, files);
    context->Register<INewRelicService>(ServiceType::Public, monitoring);
    const auto analytics = MakeRef<TestAnalyticsEvents>();
    analytics->Arrived.Add(this, &PaymentsServiceTest::Tell);
    context->Register<IAnalyticsEventService>(ServiceType::Public, analytics);
    context->Register<IApplicationContext>(ServiceType::Public, MakeRef<ApplicationContext>());
    OpenSession(*context, server, clock);
    // A fixed time, because the ledger writes it into its entries.
    clock.SetUtcNow(DateTime::Of(2024, 5, 1, 13, 45, 9));

    plugin = MakeRef<TestPlugin>();
    // Set before the service is made, so that no order to the plug-in goes unanswered.
    plugin->WhenAsked = [this](const std::string& order) { Answer(order); };
    const auto requests = MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance()));
    service = PaymentsServiceFactory::Create(*context, MakeRef<IntentsApi>(requests), Stores(plugin));
    context->Register<IPaymentsService>(ServiceType::Public, service);
    // Raised by hand, since this is how the intents get the address of the local server. The token
    // "T" reaches the service in the same way and shows up in the expected request lines.
    context->Ebrix()->HostChanged.Raise(server.Url());
    context->User()->ApiTokenRefreshed.Raise("T");

    const auto models = Lumen::Object::Make("Models")->Add<Models>();
    models->SetVeltroContext(context);
    wallet = models->Get<IWalletModel>();
    EXPECT_EQ(Outcome(wallet->InitializeWallet()), "done");
    // Drops the lines of the start, so that a test sees only what it causes itself.
    Told();
  }

  // The plug-in sells whatever it is asked for, unless the test has another answer.
  void Answer(const std::string& order) {
    Tell(order);
    // Finds where the order's argument begins. "finish G1" gives "G1"; for "init", which has no
    // space, the position is cut to the last character, 3, and substr(4) is an empty text instead
    // of the whole order.
    const auto space = std::min(order.find(' '), order.size() - 1);
    const std::string words = order.substr(space + 1);
    // The answer is taken out of the map before it is called, so it serves once, the next order of
    // the same wording gets the usual answer, and an empty map means that everything scripted has
    // been used.
    if (const auto scripted = answers.extract(order)) return scripted.mapped()();
    if (order == "init") plugin->Answers->InitComplete({});
    if (order.starts_with("fetch")) plugin->Answers->FetchComplete(words, {});
    if (order.starts_with("purchase")) {
      // The first sale of coins_small is answered with "G1 com.veltro.coins_small": the
      // transaction's id, a space and the store's product id. An empty second argument means that
      // there was no error.
      plugin->Answers->PurchaseComplete(Format("G{0} {1}", ++orders, words), {});
    }
    if (order.starts_with("finish")) plugin->Answers->FinishComplete({});
  }

  Ref<Promise<Bought>> Buy(const std::string& id) const {
    Ref<IStoreProduct> product;
    EXPECT_TRUE(wallet->TryGetProduct("com.veltro." + id, "general", product));
    return wallet->Purchase(product);
  }
  // Gives "done" or the failure's message. A failure with an empty message would not end the wait,
  // as an empty outcome counts as still pending. Tests in which the backend loses or refuses an
  // answer pass true, so that the test clock moves on as well.
  template <class... T>
  std::string Outcome(const Ref<Promise<T...>>& promise, bool isTimePassing = false) {
    std::string outcome;
    promise->Then([&](const auto&...) { outcome = "done"; })->Fail([&](const Failure& why) {
      outcome = why->what();
    });
    const auto isOver = [&] { return !outcome.empty(); };
    isTimePassing ? Lumen::StepInTime(clock, isOver) : Lumen::StepUntil(isOver);
    return outcome;
  }

  void WaitForWithdrawal(int intent, const char* reason) {
    // The line ends in a space because the handler puts one before the body, and a withdrawal has
    // none.
    const std::string line =
        Format("DELETE /api/purchase_intent?api_token=T&intent_id=i{0}&reason={1} ", intent, reason);
    // The withdrawal may arrive after the purchase's promise has settled, so it is waited for.
    // Exactly one such line must be there, and the lock is needed because the server's handlers
    // write to the list.
    Lumen::StepUntil([&] {
      const std::scoped_lock lock(mutex);
      return std::ranges::count(told, line) == 1;
    });
  }

  // No file and an empty file both give an empty text, so a test can expect "" once nothing is
  // owed.
  std::string Ledger() const {
    return files->Exists("PaymentsLedger", true) ? files->Read("PaymentsLedger", true) : "";
  }
  // From any thread.
  void Tell(const std::string& line) {
    const std::scoped_lock lock(mutex);
    told.push_back(line);
  }

  // Since the last time.
  std::vector<std::string> Told() {
    // Hands over the lines and leaves an empty list in one step under the lock, so that no line
    // told in between is lost.
    const std::scoped_lock lock(mutex);
    return std::exchange(told, {});
  }

  // The order of the members matters. The folders come before the files and the backend that use
  // them, and the lock and the list come before the server, so that they are destroyed after it.
  const Lumen::TestFolders folders;
  TestClock clock;
  std::mutex mutex;
  std::vector<std::string> told;
  int intents = 0, orders = 0;
  // What create_payment answers. It names G1, the first transaction of a test, and a test may put
  // another answer in its place.
  std::string payment = R"({"payment": {"transaction_id": "G1", "product_id": "coins_small"}})";
  // The transaction that the backend won't credit on resumption; null until a test names one.
  Text uncredited;
  std::string ledger;  // while the latest payment was made
  const Ref<TestMonitoring> monitoring = MakeRef<TestMonitoring>();
  const Ref<IFileManager> files = MakeRef<FileManager>();
  Server server;
  BackendServer backend{server, PaymentAnswers, folders.Root() / "players.json"};
  Ref<TestPlugin> plugin;
  std::map<std::string, std::function<void()>> answers;
  Ref<PaymentsService> service;
  Lumen::Handle<IWalletModel> wallet;
};

TEST_F(PaymentsServiceTest, APurchaseIsInTheLedgerUntilItIsCredited) {
  StartApp();
  EXPECT_EQ(Outcome(Buy("coins_small")), "done");
  // The order is the point: the intent comes before the store is asked, and the plug-in is told to
  // finish only after the backend has credited the payment. Finishing earlier would leave nothing
  // to resume if the credit failed.
  EXPECT_THAT(told,
              ElementsAre(R"(POST /api/purchase_intent?api_token=T {"store_product_id":)"
                          R"("com.veltro.coins_small","product_id":"coins_small","catalog_id":"general"})",
                          "payment_started product com.veltro.coins_small", "purchase com.veltro.coins_small",
                          "create_payment G1 of coins_small", "finish G1",
                          "payment_completed product com.veltro.coins_small"));
  // The time is in ticks of 100 nanoseconds since the start of year 1: 13:45:09 on 1 May 2024 is
  // 63850167909 seconds, hence 638501679090000000.
  EXPECT_EQ(ledger, R"({"entries":[{"product_id":"coins_small","store_product_id":"com.veltro.coins_small",)"
                    R"("transaction_id":"G1","intent_id":"i1","offer_id":null,"catalog_id":"general",)"
                    R"("updated_at":638501679090000000}],"revision":1})");
  EXPECT_EQ(Ledger(), "");
}

TEST_F(PaymentsServiceTest, TheBackendHearsOfTheCurrencyOnceFromEachPlayer) {
  const auto ebrix = MakeRef<TestEbrix>();
  const auto router = MakeRef<DataRouterService>();
  // Made without the factory, and with null for the intents and the verifier, since nothing is
  // bought here.
  service = MakeRef<PaymentsService>(ebrix, router, MakeRef<TestAnalyticsEvents>(), files, nullptr, nullptr,
                                     [&](const auto&) { return MakeRef<AppStoreFake>(router); });
  const auto startSession = [&](const char* account) {
    const auto player = MakeRef<Player>();
    player->GameAccountId = account;
    const auto session = MakeRef<InitData>();
    session->User = player;
    router->Publish<IInitData>(session);
  };
  startSession("1");
  EXPECT_THAT(ebrix->Calls, IsEmpty());  // the store hasn't answered yet
  // Now both the player and the currency are known, and player 1 is reported.
  dynamic_pointer_cast<ProductStore>(service->StoreReader())->SetCurrencyCode("EUR");
  EXPECT_EQ(ebrix->Calls.size(), 1u);
  // Player 1 again adds no call, player 2 adds one, and player 2 again adds none, which makes two
  // in all.
  for (const char* account : {"1", "2", "2"}) startSession(account);
  ASSERT_EQ(ebrix->Calls.size(), 2u);
  EXPECT_EQ(*ebrix->Calls.back().Argument<Ref<TextMap>>(), TextMap({{"currency", "EUR"}}));
}

TEST_F(PaymentsServiceTest, OneLostAnswerChangesNothing) {
  StartApp();
  // Each request loses one answer on the way, and the purchase must still end well with nothing
  // left in the ledger.
  server.CutNext("/api/purchase_intent");
  server.CutNext("/api/create_payment");
  EXPECT_EQ(Outcome(Buy("coins_small"), true), "done");
  EXPECT_EQ(Ledger(), "");
}

TEST_F(PaymentsServiceTest, WhatIsPaidCanBeCreditedAfterTheNextStart) {
  StartApp();
  // The backend fails every time, so the sale is paid but not credited: the promise fails, the
  // plug-in isn't told to finish, and the entry has to stay.
  server.Serve("/api/create_payment", [](const ServerRequest&) { return ServerAnswer{500}; });
  const auto purchase = Buy("coins_small");
  EXPECT_NE(Outcome(purchase, true), "done");
  EXPECT_THAT(Told(), Not(Contains("finish G1")));
  EXPECT_TRUE(wallet->IsResumptionRequired());
  {
    // Two more entries are written straight into the same file. The class needs its namespace here
    // because the fixture's method Ledger hides it. G2 has neither catalogue nor intent and G3
    // only a catalogue, to see that missing fields are sent as blanks.
    Veltro::Ledger others(files, "PaymentsLedger", TimeSpan::FromDays(7));
    others.Create({.ProductId = "coins_large", .TransactionId = "G2"});
    others.Create({.ProductId = "coins_large", .TransactionId = "G3", .CatalogId = "event"});
  }

  // Set before the next start, which is what asks for "init". The plug-in then delivers three
  // unfinished purchases straight after it has answered.
  answers["init"] = [this] {
    plugin->Answers->InitComplete({});
    for (const char* order :
         {"G1 com.veltro.coins_small", "G2 com.veltro.coins_large", "G3 com.veltro.coins_large"})
      plugin->Answers->PurchaseComplete(order, {});
  };
  uncredited = "G2";
  StartApp();
  std::vector<Text> recovered;
  service->PurchaseRecovered.Add([&](const Text& id) { recovered.push_back(id); });
  EXPECT_EQ(Outcome(wallet->Resume()), "done");
  const std::string numbers = R"(payment_resumption { "numOpen" : 3, "numClose" : 2, "invalidCount" : 1 })";
  // Three are open, two get credited and one is left, so both the completed and the failed event
  // are raised, with the same numbers. Only G1 and G3 are finished with the plug-in; G2 must
  // remain for a later attempt.
  EXPECT_THAT(Told(), ElementsAre("process G1 of coins_small, general, i1", "process G2 of coins_large, , ",
                                  "process G3 of coins_large, event, ", "finish G1", "finish G3",
                                  "resumption_completed " + numbers, "resumption_failed " + numbers,
                                  "payment_recovered product [product of G1, product of G3]"));
  EXPECT_THAT(recovered, ElementsAre("product of G1", "product of G3"));
  EXPECT_TRUE(wallet->IsResumptionRequired());
  EXPECT_THAT(Ledger(), AllOf(HasSubstr("G2"), Not(HasSubstr("G1")), Not(HasSubstr("G3"))));

  // Nothing else can be bought, and the backend hears of no intent that it could take for the older order's.
  Told();
  // G2 is still waiting, so the purchase is refused before an intent is registered, as the empty
  // list below shows.
  EXPECT_EQ(Outcome(Buy("coins_large")), "Cannot transition to Purchasing state from: Deferred");
  EXPECT_THAT(Told(), IsEmpty());
}

TEST_F(PaymentsServiceTest, WhatTheStoreRefusesIsWithdrawn) {
  StartApp();
  // The fetch is never answered, which holds the store in its Fetching state.
  answers["fetch com.veltro.gems"] = [] {};
  const auto item = MakeRef<Product>();
  item->StoreProductId = "com.veltro.gems";
  const auto catalog = MakeRef<Catalog>();
  catalog->Products = MakeList<Ref<IProduct>>({item});
  wallet->Purchase(item, catalog, nullptr, {});
  // Here the refusal comes from the store, after the intent has been registered, so intent i1 must
  // be withdrawn as failed.
  EXPECT_EQ(Outcome(Buy("coins_large")), "Cannot transition to Purchasing state from: Fetching");
  WaitForWithdrawal(1, "FAILED");
}

TEST_F(PaymentsServiceTest, ThePlayerIsToldOfAPurchaseThatCantBeRegistered) {
  StartApp();
  server.Serve("/api/purchase_intent", [](const ServerRequest&) { return ServerAnswer{422}; });
  const auto purchase = Buy("coins_small");
  Failure why;
  // A handler of its own keeps the failure, because Outcome gives back only the message and the
  // type is what counts here.
  purchase->Fail([&](const Failure& failure) { why = failure; });
  Outcome(purchase, true);
  EXPECT_TRUE(dynamic_pointer_cast<const PaymentException>(why));
}

TEST_F(PaymentsServiceTest, OnePurchaseAtATimeKeepsItsOwnIntent) {
  StartApp();
  const auto first = Buy("coins_small");
  const char* refusal = "Cannot transition to Purchasing state from: Purchasing";
  EXPECT_EQ(Outcome(Buy("coins_large")), refusal);
  // A campaign's purchase goes by another overload and must be refused in the same way. Empty
  // objects will do, since the refusal doesn't depend on what is in them.
  const auto ofCampaign = wallet->Purchase(MakeRef<Product>(), MakeRef<Catalog>(), nullptr, {});
  // Neither refusal may settle or replace the purchase that is under way.
  EXPECT_EQ(first->State(), PromiseState::Pending);
  EXPECT_EQ(Outcome(ofCampaign), refusal);
  EXPECT_EQ(Outcome(first), "done");

  // The next one is begun by whoever hears that the player has cancelled, inside the call or later.
  const auto cancel = [&] { plugin->Answers->PurchaseComplete("- com.veltro.coins_small", "UserCancelled"); };
  // In the first pass the plug-in cancels while it is being asked, in the second only after that
  // call has returned. Both ways the next purchase begins inside the failure handler of the
  // cancelled one.
  for (const bool isLate : {false, true}) {
    // With one intent given out so far, the cancelled purchase gets i2 and the next one i3; the
    // second pass uses i4 and i5. Mixing them up would withdraw the intent of the purchase that
    // succeeds.
    const int cancelled = intents + 1;
    // The explicit std::function gives both branches a common type, as two different lambdas have
    // none.
    answers["purchase com.veltro.coins_small"] = isLate ? [] {} : std::function<void()>(cancel);
    Told();
    Ref<Promise<Bought>> next;
    Buy("coins_small")->Fail([&](const Failure&) { next = Buy("coins_large"); });
    // An empty map shows that the plug-in has been asked; a late cancellation before that would
    // have no purchase to end.
    Lumen::StepUntil([&] { return answers.empty(); });
    if (isLate) cancel();
    EXPECT_EQ(Outcome(next), "done");
    EXPECT_THAT(ledger, HasSubstr(Format(R"("intent_id":"i{0}")", cancelled + 1)));
    WaitForWithdrawal(cancelled, "CANCELLED");
  }
}

TEST_F(PaymentsServiceTest, EachPurchaseThatIsCancelledLosesItsOwnIntent) {
  StartApp();
  for (const char* id : {"com.veltro.coins_small", "com.veltro.coins_large"}) {
    // The id is captured by value, since the answer is called after the loop's variable is gone.
    // Both purchases cancel inside the call, the second one within the failure handler of the
    // first.
    answers[Format("purchase {0}", id)] = [this, id] {
      plugin->Answers->PurchaseComplete(Format("- {0}", id), "UserCancelled");
    };
  }
  Buy("coins_small")->Fail([&](const Failure&) { Buy("coins_large"); });
  for (const int intent : {1, 2}) WaitForWithdrawal(intent, "CANCELLED");
}

TEST_F(PaymentsServiceTest, WhoeverListensHearsOfEachPurchase) {
  StartApp();
  // The payment stands under "upsale_payment" and "payment" is absent. The pack's id is larger
  // than 32 bits can hold, so it shows whether the number keeps its full width on the way back to
  // the backend.
  payment = R"({"upsale_payment": {"transaction_id": "G1", "product_id": "coins_small"},
                "upsale_offers": [{"product_id": "double", "upsale_set_pack_id": 5000000000}]})";
  std::vector<std::string> heard;
  Ref<IPaymentResult> result;
  service->OnPurchasedProduct.Add([&](const Ref<IPaymentResult>& bought) {
    result = bought;
    // A listener that throws must stop neither the other listener nor the purchase, which still
    // has to end with an empty ledger.
    throw Exception("A screen has closed");
  });
  service->Purchased.Add(
      [&](const Text& id, const Text& offer) { heard.push_back(Format("{0} {1}", id, offer)); });

  Ref<IStoreProduct> product;
  wallet->TryGetProduct("com.veltro.coins_small", "general", product);
  product->SetOfferId("spring");
  // Begins as an object, so that the null found below must have come from the promise: the answer
  // had no "payment".
  Bought answer = MakeRef<IPaymentTransaction>();
  EXPECT_EQ(Outcome(wallet->Purchase(product)->Then([&](const Bought& bought) { answer = bought; })), "done");
  EXPECT_FALSE(answer);
  EXPECT_THAT(heard, ElementsAre("coins_small spring"));
  EXPECT_FALSE(result->Awards);
  EXPECT_EQ(Ledger(), "");

  const auto offer = result->UpsaleOffers->at(0);
  // The offer can be bought only once its product is available, so the test waits for that, then
  // drops the lines told so far to have the intent come first.
  Lumen::StepUntil([&] { return offer->IsProductAvailable(); });
  Told();
  EXPECT_EQ(Outcome(wallet->Purchase(offer)), "done");
  EXPECT_EQ(Told()[0], R"(POST /api/purchase_intent/upsale?api_token=T )"
                       R"({"store_product_id":"double","upsale_set_pack_id":5000000000})");
}

TEST_F(PaymentsServiceTest, ACampaignSellsWhatIsInNoCatalogueYet) {
  StartApp();
  const auto item = MakeRef<Product>();
  item->ProductId = "event_coins";
  // The store knows this id from the general catalogue, but the product and catalogue ids are the
  // campaign's own, and it is those that the ledger must keep.
  item->StoreProductId = "com.veltro.coins_small";
  const auto catalog = MakeRef<Catalog>();
  catalog->CatalogId = "event";
  catalog->Type = CatalogType::LiveOps;
  catalog->Products = MakeList<Ref<IProduct>>({item});
  EXPECT_EQ(Outcome(wallet->Purchase(item, catalog, nullptr, "spring")), "done");
  EXPECT_THAT(ledger, HasSubstr(R"("offer_id":"spring","catalog_id":"event")"));

  Told();
  item->StoreProductId = "com.veltro.nothing";
  // The fetch succeeds with nothing in it, which means that the store doesn't sell the product.
  // The purchase fails before any intent is registered, so there is none to withdraw.
  answers["fetch com.veltro.nothing"] = [this] { plugin->Answers->FetchComplete("", {}); };
  EXPECT_EQ(Outcome(wallet->Purchase(item, catalog, nullptr, {})), "Missing product");
  EXPECT_THAT(Told(), ElementsAre("fetch com.veltro.nothing", "payment_failed product com.veltro.nothing"));
}

TEST_F(PaymentsServiceTest, AFailedStartIsTriedAgain) {
  StartApp();
  // A start that is under way or done is shared: both calls return the same promise.
  EXPECT_EQ(service->Initialize(), service->Initialize());
  EXPECT_EQ(Outcome(wallet->ReloadCatalog(CatalogType::General)), "done");
  EXPECT_THAT(Told(), IsEmpty());  // the platform's store has told its prices

  // Scripted for one fetch only, so the first attempt fails and the repeated start gets the
  // plug-in's usual answer.
  answers["fetch com.veltro.gems"] = [this] { plugin->Answers->FetchComplete({}, "Offline"); };
  server.Serve("/api/payments_catalogs", [](const ServerRequest&) {
    return ServerAnswer{200, R"({"catalog": {"catalog_id": "vip", "type": "vip", "products": [
        {"product_id": "gems", "store_product_id": "com.veltro.gems"}]}})"};
  });
  EXPECT_EQ(Outcome(wallet->ReloadCatalog(CatalogType::Vip)), "Offline");
  // After a failure Initialize makes a new attempt instead of returning the failed promise, and
  // while that is pending it is shared again.
  const auto again = service->Initialize();
  EXPECT_TRUE(wallet->IsInitializing());
  EXPECT_EQ(service->Initialize(), again);
  EXPECT_EQ(Outcome(again), "done");
  EXPECT_THAT(Told(),
              ElementsAre("fetch com.veltro.gems", "catalogue_open_failed_store error_message Offline",
                          "fetch com.veltro.gems"));

  Told();
  // This time the catalogue itself can't be had, which is reported under another event name, and
  // the plug-in isn't asked for anything.
  server.Serve("/api/payments_catalogs", [](const ServerRequest&) { return ServerAnswer{404}; });
  EXPECT_NE(Outcome(wallet->ReloadCatalog(CatalogType::Vip), true), "done");
  EXPECT_THAT(Told(), ElementsAre(HasSubstr("catalogue_open_failed_kvn error_message")));
}

TEST_F(PaymentsServiceTest, AnExperimentTellsOfUnfinishedTransactions) {
  StartApp();
  const auto test = MakeRef<AbTest>();
  test->ExperimentName = "lumen_iap_experiment";
  const auto raise = [&](const char* value, const char* transactions) {
    test->Value = value;
    // Published through a router of its own, so the test relies on routers sharing their
    // subscribers.
    MakeRef<DataRouterService>()->Publish<Sequence<IAbTest>>(MakeList<Ref<IAbTest>>({test}));
    VeltroSingleton::GetMonoBehaviourSingletonObject<TransactionReporter>(true)->UnfinishedTransactions.Raise(
        transactions);
  };
  // "1" and "4" are raised while the experiment is off and must not be recorded. "ON" counts as on
  // whatever its case, and the second "on" must not add a second listener, or "3" would be
  // recorded twice and the result would be "233".
  raise("off", "1");
  raise("ON", "2");
  raise("on", "3");
  raise("off", "4");
  std::string unfinished;
  for (const auto& [name, attributes] : monitoring->Events) {
    if (name == "lumen_iap_experiment")
      unfinished += *std::get<Text>(attributes.Get("unfinished_transactions"));
  }
  EXPECT_EQ(unfinished, "23");
}

}  // namespace
}  // namespace Veltro
