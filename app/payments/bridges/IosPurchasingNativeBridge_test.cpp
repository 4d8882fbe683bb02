/*
 * Checks that answers go to the callbacks of the bridge made last, whichever bridge gave the
 * order. A fake plug-in answers inside each call, so the test needs no waiting. The plug-in and
 * the callbacks write to one shared log, whose order shows both what was passed down and who was
 * told of it.
 */
#include "app/payments/bridges/IosPurchasingNativeBridge.h"

#include <gmock/gmock.h>

#include "base/Format.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

std::vector<std::string> said;  // by plug-in and app

// Answers each order at once.
const IosPlugin Plugin = [] {
  // Static, because functions without captures are all that fits the plug-in's pointers. The
  // handlers from one Init() thus serve later bridges too.
  static IosPlugin::NativeResultHandler fetched, purchased, resynced;
  static IosPlugin::NativeEmptyResultHandler finished;
  return IosPlugin{
      .Init =
          [](auto initComplete, auto fetchComplete, auto purchaseComplete, auto finishComplete,
             auto resyncComplete) {
            fetched = fetchComplete, purchased = purchaseComplete, finished = finishComplete;
            resynced = resyncComplete;
            initComplete(nullptr);
          },
      .Fetch =
          [](const char* const* ids, std::int32_t count) {
            // The ids are logged before the answer, so they stand ahead of the "fetch" line.
            for (int i = 0; i < count; ++i) said.push_back(ids[i]);
            fetched("products", nullptr);
          },
      .Purchase = [](const char* id) { purchased(id, "refused"); },
      .Finish = [](const char* id) { finished(id); },
      .Resync = [] { resynced(nullptr, nullptr); },
      .SetNativeLogLevel = [](std::int32_t level) { said.push_back(std::to_string(level)); },
  };
}();

class Callbacks final : public IAppStoreNativeCallbacks {
 public:
  explicit Callbacks(std::string name) : name_(std::move(name)) {}

  void InitComplete(const Text& error) override { Say("init", "", error); }
  void FetchComplete(const Text& products, const Text& error) override { Say("fetch", products, error); }
  void PurchaseComplete(const Text& payment, const Text& error) override { Say("purchase", payment, error); }
  void FinishComplete(const Text& error) override { Say("finish", "", error); }
  void ResyncComplete(const Text& payments, const Text& error) override { Say("resync", payments, error); }

 private:
  // "-" marks an absent text, while an empty one leaves nothing between the spaces. Init has an
  // empty result and no error, hence "init  -" with two spaces.
  void Say(const char* what, const Text& result, const Text& error) const {
    said.push_back(Format("{0}: {1} {2} {3}", name_, what, result.value_or("-"), error.value_or("-")));
  }

  const std::string name_;
};

TEST(IosPurchasingNativeBridgeTest, TheLatestCallbacksGetAllAnswers) {
  // The log is global and may hold lines from elsewhere.
  said.clear();
  IosPurchasingNativeBridge first(Plugin, MakeRef<Callbacks>("first"));
  first.Init();
  first.Fetch({"a", "b"});
  // From here on "second" gets the answers, though its own Init() is never called: the plug-in
  // still has the handlers from the first one.
  IosPurchasingNativeBridge second(Plugin, MakeRef<Callbacks>("second"));
  // Ordered through the first bridge, yet expected below as "second: purchase a refused".
  first.Purchase("a");
  second.Finish("T1");
  // Both result and error are null here, which must arrive as two absent texts: "- -".
  second.Resync();
  second.SetLogLevel(LogLevel::Warn);
  EXPECT_THAT(said,
              ElementsAre("first: init  -", "a", "b", "first: fetch products -", "second: purchase a refused",
                          "second: finish  T1", "second: resync - -", "2"));
  EXPECT_EQ(second.LogLevel(), LogLevel::Warn);
}

}  // namespace
}  // namespace Veltro
