/*
 * Drives a PurchasingClient against a TestPlugin and compares what is heard with an exact list.
 * Orders to the plug-in, log lines and callback results all go into the one list said, so the
 * tests also check the order among these three. The test plays the store itself: it calls
 * plugin->Answers with short texts that PlainTextFactory reads.
 */
#include "app/payments/store/PurchasingClient.h"

#include <gmock/gmock.h>

#include <thread>

#include "app/payments/store/TestPlugin.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class PurchasingClientTest : public testing::Test {
 protected:
  PurchasingClientTest() {
    plugin->WhenAsked = [this](const std::string& order) { said.push_back(order); };
    client.SetLogLevel(LogLevel::Warn);
    client.SetLogger([this](LogLevel, std::string_view line, std::span<const std::string> parameters) {
      said.push_back(FormatWith(line, parameters));
    });
  }

  void Fetch(const std::vector<std::string>& ids, bool forceUpdate = false) {
    client.Fetch(
        ids,
        [this](const List<Ref<IAppStoreProduct>>& products, const Ref<IAppStoreError>& error) {
          std::string line = "got";
          // The list is read even when there is an error, so it must not be null; what did arrive
          // is named first, as in "got a and Timeout".
          for (const auto& product : *products) line += " " + product->ProductId.value();
          said.push_back(error ? line + " and " + error->what() : line);
        },
        forceUpdate);
  }

  const Ref<TestPlugin> plugin = MakeRef<TestPlugin>();
  // Built from plugin and its Answers, so it must be declared after plugin.
  PurchasingClient client{plugin, plugin->Answers};
  std::vector<std::string> said;
};

TEST_F(PurchasingClientTest, FetchesOneListAtATimeAndWhatItKnowsNoMore) {
  plugin->Answers->InitComplete({});
  Fetch({"a", "b"});
  Fetch({"b", "c"});
  // The waiting second list is ordered before the first caller hears its answer, so "fetch b c"
  // stands ahead of "got a b".
  plugin->Answers->FetchComplete("a b", {});
  plugin->Answers->FetchComplete("b", {});
  EXPECT_THAT(said, ElementsAre("fetch a b", "fetch b c", "got a b",
                                "Requested Id c was not returned by app store", "got b"));
  said.clear();
  Fetch({"b", "a"});
  Fetch({"a", "c"});
  // Only c was ordered, as a is known. The failure still hands over a, together with the error.
  plugin->Answers->FetchComplete({}, "Timeout");
  Fetch({"a"}, true);
  EXPECT_THAT(said, ElementsAre("got b a", "fetch c", "Requested Id c was not returned by app store",
                                "got a and Timeout", "fetch a"));
}

TEST_F(PurchasingClientTest, RefusesOrdersUntilThePluginIsReady) {
  const auto say = [this](const Ref<IAppStoreError>& error) {
    said.push_back(error ? error->what() : "done");
  };
  client.OnPurchaseComplete.Add([&](const Ref<IAppStoreProduct>&, const Ref<IAppStoreTransaction>&,
                                    const Ref<IAppStoreError>& error) { say(error); });
  client.Purchase("a");
  client.Finish("G1", say);
  client.Init(say);
  plugin->Answers->InitComplete("Offline");
  client.Finish("G1", nullptr);
  client.Finish("G2", say);
  // Answers carry no transaction id and belong to the calls in their order: this one to G1, which
  // has no callback, and "Lost" to G2.
  plugin->Answers->FinishComplete({});
  plugin->Answers->FinishComplete("Lost");
  EXPECT_THAT(said, ElementsAre("Plugin is not initialised", "Plugin is not initialised", "init", "Offline",
                                "finish G1", "finish G2", "Lost"));
}

TEST_F(PurchasingClientTest, HearsOneAnswerAFrameAndErrorsFirst) {
  const auto& answers = plugin->Answers;
  answers->OnFetchComplete.Add(
      [this](const auto&, const Ref<IAppStoreError>& error) { said.push_back(error->what()); });
  answers->OnPurchaseComplete.Add(
      [this](const Ref<IAppStoreTransaction>& transaction, const Ref<IAppStoreError>& error) {
        said.push_back(transaction->TransactionId.value() + " " + error->what());
      });
  // The join makes sure that both answers are in before the first Step, which must then deliver
  // only one.
  std::thread([&] {
    answers->FetchComplete("{", "Timeout");
    answers->PurchaseComplete("G1 a", "{");
  }).join();
  Lumen::World::Step(0.02);
  EXPECT_THAT(said, ElementsAre("No callback was set for this fetch", "Timeout"));
  Lumen::World::Step(0.02);
  EXPECT_EQ(said.back(), "G1 Unable to parse json");
}

}  // namespace
}  // namespace Veltro
