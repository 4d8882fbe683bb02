/*
 * Checks the manager together with its queue, banners and tiles: what is refused, what comes back
 * from the cache, and in which order items reach their listeners. The tests adjust the
 * configuration or fill the cache before Start, which configures the manager; Listen then collects
 * items in ready and removed. The cache and the logger show what the manager has kept and told.
 */
#include "app/liveops/campaigns/CrmManager.h"

#include <gmock/gmock.h>

#include "app/liveops/campaigns/TestCampaigns.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class CrmManagerTest : public CampaignsTest {
 protected:
  // members is raw JSON that follows the method, so it has to begin with a comma.
  void AddBanner(const std::string& offer, const std::string& members = "") {
    manager->Add(Crm(offer, Method("in_lobby_image_special_offer_banner"), members), false);
  }
  void AddTile(const std::string& offer, const std::string& members = "") {
    manager->Add(Crm(offer, Method("image_tile"), members), false);
  }
};

TEST_F(CrmManagerTest, NeedsATimerAndAQueue) {
  EXPECT_THROW(CrmManager(nullptr, cache), ArgumentException);
  EXPECT_THROW(CrmManager(MakeRef<Time>(), nullptr), ArgumentException);
  // Each case breaks one value of a copy: no deferred call, a limit below 1, an interval below 0.
  // A refused configuration must leave the manager unconfigured.
  for (const auto& spoil : std::vector<std::function<void(Campaigns::CrmConfiguration&)>>{
           [](auto& broken) { broken.DeferredCall = nullptr; }, [](auto& broken) { broken.QueueLimit = 0; },
           [](auto& broken) { broken.Interval = -1; }}) {
    auto broken = configuration;
    spoil(broken);
    EXPECT_THROW(manager->OnConfiguration(broken), ArgumentException);
    EXPECT_FALSE(manager->IsConfigured());
  }
  Start();
  EXPECT_TRUE(manager->IsConfigured());
}

TEST_F(CrmManagerTest, ABannerComesBackAfterARestartForTheRestOfItsTime) {
  const auto banner = [](const char* offer, const char* members) {
    return Crm(offer, Method("in_lobby_image_special_offer_banner"), members);
  };
  cache->Store(banner("over", R"(,"expiry_in_per_user":3600)"), clock.UtcNow() - TimeSpan::FromHours(2));
  cache->Store(banner("sale", R"(,"expiry_in_per_user":3600)"), clock.UtcNow() - TimeSpan::FromMinutes(20));
  Start();
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  EXPECT_THAT(Ready(), ElementsAre("sale"));
  EXPECT_EQ(ready.at(0)->TimeLeft(), TimeSpan::FromMinutes(40));
  // The full 3600 seconds don't start again: the cache knows that the player first had this offer
  // 20 minutes ago.
  AddBanner("sale", R"(,"expiry_in_per_user":3600)");
  EXPECT_EQ(ready.at(1)->TimeLeft(), TimeSpan::FromMinutes(40));

  AddBanner("new", R"(,"expiry_in_per_user":60)");
  EXPECT_TRUE(cache->Exists("new"));
  Pass(60);
  EXPECT_FALSE(cache->Exists("new"));
  EXPECT_THAT(removed, ElementsAre("new"));
}

TEST_F(CrmManagerTest, TheOrderOfArrivalSurvivesARestart) {
  const auto pictures = MakeRef<TestPictures>();
  configuration.AssetDownloader = pictures;
  Start();
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  for (const char* offer : {"older", "newer"}) AddBanner(offer, R"(,"expiry_in_per_user":60)");
  const auto none = MakeList<Ref<Lumen::Stream>>({});
  // The later download is answered first and a second passes before the other, yet the cached
  // times still follow arrival. Ready should hold 2 - 1 = 1 item, then 2 - 0 = 2.
  for (const std::size_t asked : {1, 0}) {
    pictures->Asked[asked]->Dispatch(none);
    Lumen::StepUntil([&] { return ready.size() == 2 - asked; });
    Pass(1);
  }
  EXPECT_THAT(Ready(), ElementsAre("newer", "older"));
  EXPECT_LT(cache->Get("older")->Item2(), cache->Get("newer")->Item2());
}

TEST_F(CrmManagerTest, WhatIsClearedGoesWithoutAWordAndMakesRoom) {
  manager->Clear();  // it needn't be configured
  Start();
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  Listen<ICrmImagePopupDeliveryMethod>();
  AddBanner("sale", R"(,"expiry_in_per_user":60)");
  AddPopup("shown");
  AddPopup("waits");
  // Neither the clearing, nor the late close, nor the end of the 60 seconds may add to this.
  const auto before = logger->Told;
  manager->Clear();
  ready.back()->Closed(CrmAction::Primary);  // by a screen that still has it
  Pass(60);
  EXPECT_EQ(logger->Told, before);
  // Removal is announced even for "waits", which was never ready.
  EXPECT_THAT(removed, testing::UnorderedElementsAre("sale", "shown", "waits"));
  EXPECT_THAT(cache->Entries, IsEmpty());
  EXPECT_THAT(Ready(), ElementsAre("sale", "shown"));
  AddPopup("next");
  EXPECT_EQ(Ready().back(), "next");
}

TEST_F(CrmManagerTest, OneBannerOfEachClassWaitsWhileTheyAreDisabled) {
  configuration.IsEnabled = false;
  Start();
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  Listen<ICrmImageTileDeliveryMethod>();
  AddBanner("older");
  AddBanner("newer");
  AddTile("one");
  AddTile("two");
  manager->SetIsEnabled(true);
  // While disabled, a newer banner takes the place of an older one of its class; tiles wait side
  // by side.
  EXPECT_THAT(Ready(), ElementsAre("newer", "one", "two"));

  manager->SetIsEnabled(false);
  AddTile("late");
  Pass(301);
  manager->SetIsEnabled(true);
  EXPECT_THAT(ToldOf("late"), ElementsAre("crm_received", "crm_removed", "expired"));
}

TEST_F(CrmManagerTest, ABannerThatWasLoadedFirstGoesBeforeLaterOnes) {
  Start();
  AddBanner("older");
  AddBanner("newer");
  manager->SetIsEnabled(false);
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  EXPECT_THAT(ready, IsEmpty());
  manager->SetIsEnabled(true);
  // These came while banners were enabled and lacked only a listener, so the older one keeps its
  // place, unlike in the test above.
  EXPECT_THAT(Ready(), ElementsAre("older"));
}

TEST_F(CrmManagerTest, ATileWaitsForItsTimeAndItsListeners) {
  Start();
  AddTile("early");
  AddTile("late", R"(,"delivery_delay":10)");
  // Would expire after 5 seconds but is due only after 10, so it is dropped on arrival.
  AddTile("never", R"(,"delivery_delay":10,"expiry_in":5)");
  EXPECT_THAT(ToldOf("never"), ElementsAre("crm_received", "crm_removed", "expired"));
  Listen<ICrmImageTileDeliveryMethod, ICrmUrlTarget>();
  int handedOver = 0;
  // Listeners for HandedOver, or for another target, don't make a tile ready; that takes one for
  // Ready of the same kind.
  manager->AddListener(CrmMoment::HandedOver, {typeid(ICrmImageTileDeliveryMethod), typeid(ICrmCoinsTarget)},
                       [&](const Ref<ICrmItem>&) { ++handedOver; });
  EXPECT_THAT(ready, IsEmpty());
  Listen<ICrmImageTileDeliveryMethod>();
  EXPECT_THAT(Ready(), ElementsAre("early"));
  Pass(10);
  EXPECT_THAT(Ready(), ElementsAre("early", "late"));
  EXPECT_EQ(handedOver, 2);
}

TEST_F(CrmManagerTest, AnOrderRemovesTheFirstTileOfThatName) {
  Start();
  Listen<ICrmImageTileDeliveryMethod>();
  for (const char* offer : {"other", "xabcx", "abc"}) AddTile(offer);
  const auto remove = [&](const char* id) {
    manager->Add(Crm("order", Format(R"({"type":"remove_tile_image","tile_action_id":"{0}"})", id)), false);
  };
  // Both "xabcx" and "abc" contain the name; the one that arrived first goes.
  remove("abc");
  EXPECT_THAT(removed, ElementsAre("xabcx"));
  remove("unknown");
  manager->Add(Crm("order", R"({"type":"remove_tile_image"})"), false);
  remove("abc");
  EXPECT_THAT(removed, ElementsAre("xabcx", "abc"));
}

TEST_F(CrmManagerTest, WhatItDoesNotKnowIsIgnored) {
  Start();
  // No campaign, a delivery method without a route, and an empty record: not even their receipt is
  // told.
  manager->Add(nullptr, false);
  manager->Add(Crm("frame", Method("iframe_popup")), false);
  manager->Add(Factory<ICrm>::Parse(*KeptJson::Parse("{}")), false);
  EXPECT_THAT(logger->Told, IsEmpty());
}

}  // namespace
}  // namespace Veltro
