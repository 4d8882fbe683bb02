/*
 * Gives campaign tests a real CrmManager whose surroundings they control: a logger that writes
 * down events, a cache in memory, and downloads that stay open until they are answered. A test
 * changes configuration first, because Start hands it to the manager, and then listens and adds
 * campaigns made from JSON. Listeners collect what is handed over in ready and the ids of what has
 * to go in removed, and Pass moves the time on.
 */
#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>
#include <vector>

#include "app/liveops/campaigns/CrmManager.h"
#include "backend/api/TestAnalyticsEvents.h"
#include "base/Format.h"
#include "contracts/campaigns/CrmTarget.h"
#include "contracts/registry/Registry.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"

namespace Veltro {

// Writes down what is told of campaigns, as "offer event".
class TestActionLogger final : public ICrmActionLogger {
 public:
  std::vector<std::string> Told;
  Ref<TextMap> Details;  // of the latest action
  Text Token;
  Ref<Promise<Ref<ICrmActionLoggedData>>> Answer =
      PromiseFactory::CreateFulfilledPromise(LoggedForPlayer());  // to each action

  // Goes through LogEvent so that actions and plain events stand in Told in one sequence. Each
  // action gets the same Answer, which a test can replace to let the backend fail.
  Ref<Promise<Ref<ICrmActionLoggedData>>> Log(const Text& eventName, const Text& offerId,
                                              const Ref<TextMap>& details, const Text& token) override {
    Details = details;
    Token = token;
    LogEvent(eventName, offerId);
    return Answer;
  }
  Ref<Promise<>> LogEvent(const Text& eventName, const Text& offerId) override {
    Told.push_back(offerId.value_or("") + " " + eventName.value_or(""));
    return PromiseUtil::CreateSuccessfulPromise();
  }
};

class TestCrmCache final : public ICrmCache {
 public:
  std::map<Text, Entry> Entries;

  void Store(const Ref<ICrm>& crm, DateTime shownTime) override {
    Entries[crm->OfferId] = Tuple::Create(crm, shownTime);
  }
  bool Exists(const Text& offerId) const override { return Entries.contains(offerId); }
  Entry Get(const Text& offerId) const override { return Entries.at(offerId); }
  void Remove(const Ref<ICrm>& crm) override { Entries.erase(crm->OfferId); }
  void Clear() override { Entries.clear(); }
  std::vector<Entry> Crms() const override {
    std::vector<Entry> all;
    for (const auto& [offerId, entry] : Entries) all.push_back(entry);
    return all;
  }
};

// Downloads that end when the test says so.
class TestPictures final : public ICrmAssetsDownloader {
 public:
  using Outcome = Promise<List<Ref<Lumen::Stream>>>;

  std::vector<Ref<Outcome>> Asked;

  Ref<Outcome> Download(const Ref<ICrmDownloadableDeliveryMethod>&) override {
    return Asked.emplace_back(MakeRef<Outcome>());
  }
  // Answers the latest request alone, with a single file. There has to be one, as back() on an
  // empty vector is undefined; earlier requests stay within reach in Asked.
  void Bring(const std::string& file) {
    Asked.back()->Dispatch(MakeList<Ref<Lumen::Stream>>({MakeRef<Lumen::MemoryStream>(file)}));
  }
};

// What the backend says of campaigns when a session starts.
inline Ref<ServerConfiguration> SettingsWith(std::int32_t queueLimit) {
  // This is the backend's record, not Campaigns::CrmConfiguration, into which CrmService copies
  // its limits.
  const auto limits = MakeRef<CrmConfiguration>();
  limits->IntervalTime = 1;
  limits->MaxCrmQueue = queueLimit;
  const auto settings = MakeRef<ServerConfiguration>();
  settings->Crm = limits;
  return settings;
}

// The campaigns of a player. Without a downloader their pictures are left out.
class CampaignsTest : public testing::Test {
 protected:
  CampaignsTest() {
    Scheduler::Instance();
    configuration.ActionLogger = logger;
    configuration.DeferredCall = MakeRef<DeferredCallFactory>();
  }

  void Start() { manager->OnConfiguration(configuration); }
  void Pass(double seconds) {
    // Moving the clock runs nothing by itself; the step after it does. Each Pass is one step, so
    // Pass(1) and Pass(301) differ from Pass(302): the first can start a download that the second
    // then leaves waiting.
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0);
  }

  static Ref<ICrm> Crm(const std::string& offer, const std::string& method, const std::string& members = "") {
    // The members follow the delivery method directly, so they have to bring their own comma:
    // ,"priority":5 ends up as a third member after offer_id and delivery_method.
    return Factory<ICrm>::Parse(
        *KeptJson::Parse(Format(R"({"offer_id":"{0}","delivery_method":{1}{2}})", offer, method, members)));
  }
  static std::string Method(const std::string& type, const std::string& target = "coins") {
    // The space between the last braces keeps Format from reading them as a doubled brace, which
    // stands for a single one.
    return Format(R"({"type":"{0}","url":"u","target":{"type":"{1}","token":"t"} })", type, target);
  }
  void AddPopup(const std::string& offer, const std::string& members = "", bool isTopPriority = false) {
    manager->Add(Crm(offer, Method("image_popup"), members), isTopPriority);
  }

  template <class TDeliveryMethod, class TTarget = ICrmCoinsTarget>
  void Listen() {
    manager->Subscribe<TDeliveryMethod, TTarget>(
        [this](const Ref<ICrmItem>& item) { ready.push_back(item); });
    manager->SubscribeToRemoving<TDeliveryMethod, TTarget>(
        [this](const Ref<ICrmItem>& item) { removed.push_back(*item->OfferId()); });
  }
  std::vector<std::string> Ready() const {
    std::vector<std::string> offers;
    for (const auto& item : ready) offers.push_back(*item->OfferId());
    return offers;
  }
  std::vector<std::string> ToldOf(const std::string& offer) const {
    std::vector<std::string> events;
    for (const std::string& line : logger->Told) {
      // The space keeps an offer from matching a longer one that begins alike. For "late", the
      // line "late crm_received" is cut after 4 + 1 characters and gives "crm_received".
      if (line.starts_with(offer + " ")) events.push_back(line.substr(offer.size() + 1));
    }
    return events;
  }

  TestClock clock;
  const Ref<TestActionLogger> logger = MakeRef<TestActionLogger>();
  const Ref<TestCrmCache> cache = MakeRef<TestCrmCache>();
  Campaigns::CrmConfiguration configuration;
  // Has to be declared after cache, since members are initialised in the order of their
  // declaration.
  Ref<CrmManager> manager = MakeRef<CrmManager>(MakeRef<Time>(), cache);
  std::vector<Ref<ICrmItem>> ready;
  std::vector<std::string> removed;
};

}  // namespace Veltro
