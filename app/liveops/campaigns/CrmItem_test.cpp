/*
 * Takes campaign items through their life with a real manager: the tests add campaigns as JSON,
 * collect the items that listeners get in ready and removed, and act on them as a screen would.
 * What the backend is told is read from the logger, in the order of the events. Start has to come
 * before a campaign is added, and Pass moves the time on.
 */
#include "app/liveops/campaigns/CrmItem.h"

#include <gmock/gmock.h>

#include "app/liveops/campaigns/CrmOfferConsumerExtension.h"
#include "app/liveops/campaigns/TestCampaigns.h"
#include "contracts/player/Player.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class CrmItemTest : public CampaignsTest {
 protected:
  // A pending promise fails the test by itself, so false means that the action was refused, not
  // that its answer is still to come.
  static bool Succeeds(const Ref<Promise<>>& action) {
    EXPECT_NE(action->State(), PromiseState::Pending);
    return action->State() == PromiseState::Fulfilled;
  }
};

TEST_F(CrmItemTest, WhoeverGetsItGetsItsDecodedPictures) {
  const Lumen::TestFolders folders;
  Lumen::Texture(3, 2).SavePng(folders.Root() / "gift.png");
  const auto pictures = MakeRef<TestPictures>();
  configuration.AssetDownloaderFileStream = pictures;
  Start();
  Listen<ICrmImageTileDeliveryMethod>();
  const auto look = [&](const Ref<ICrmItem>& item) {
    const auto assets = item->Assets();
    EXPECT_EQ(assets->Picture(0)->Width(), 3);
    EXPECT_EQ(assets->Picture(1)->Width(), 1);
    EXPECT_EQ(assets->Picture(2)->Width(), 1);
    EXPECT_EQ(assets->TryGetBytes(0)->Data, Lumen::Files::Read(folders.Root() / "gift.png"));
    EXPECT_FALSE(assets->TryGetBytes(2));
  };
  manager->Subscribe<ICrmImageTileDeliveryMethod, ICrmCoinsTarget>(look);
  manager->Add(Crm("tile", Method("image_tile")), false);
  const auto file = MakeRef<Lumen::FileStream>(folders.Root() / "gift.png");
  // The position must not matter: the bytes that the listener sees are those of the whole file.
  file->Seek(5);
  // The second stream can't be decoded and a third isn't sent; both give a picture of width 1
  // instead of an error.
  pictures->Asked.back()->Dispatch(
      MakeList<Ref<Lumen::Stream>>({file, MakeRef<Lumen::MemoryStream>("no picture")}));
  EXPECT_THAT(ready, IsEmpty());
  Lumen::StepUntil([&] { return !ready.empty(); });
  // Once the listeners have returned, the item no longer has the picture, so whoever needs it must
  // take it during the call.
  EXPECT_EQ(ready.back()->Assets()->Picture(0)->Width(), 1) << "It can last for weeks";
}

TEST_F(CrmItemTest, ABannerStaysInTheLobbyUntilItIsRemoved) {
  Start();
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod, ICrmUrlTarget>();
  manager->Add(Crm("sale", Method("in_lobby_image_special_offer_banner", "url")), false);
  const auto banner = ready.at(0);
  EXPECT_TRUE(Succeeds(banner->Shown(CrmAction::Primary)));
  EXPECT_FALSE(Succeeds(banner->Shown(CrmAction::Primary)));
  for (int press = 0; press < 2; ++press) {
    EXPECT_TRUE(Succeeds(banner->Clicked(nullptr, CrmAction::Primary)));
  }
  // Closing the banner itself neither removes it nor tells the backend: in the list below, the
  // second banner_clicked is followed by shown, from the popup.
  EXPECT_TRUE(Succeeds(banner->Closed(CrmAction::Primary)));

  // The popup behind it.
  banner->Shown(CrmAction::Secondary);
  const auto details = TextMap::Of({{"target_id", "3"}});
  banner->Clicked(details, CrmAction::Secondary);
  EXPECT_EQ(logger->Details, details);
  EXPECT_EQ(logger->Token, "t");
  banner->Closed(CrmAction::Secondary);

  manager->Add(
      Crm("order", R"({"type":"remove_banner","banner_type":"in_lobby_image_special_offer_banner"})"), false);
  EXPECT_THAT(removed, ElementsAre("sale"));
  EXPECT_THAT(ToldOf("sale"), ElementsAre("crm_received", "banner_shown", "banner_clicked", "banner_clicked",
                                          "shown", "clicked", "closed", "crm_removed", "closed"));
  EXPECT_FALSE(Succeeds(banner->Clicked(nullptr, CrmAction::Primary)));
}

TEST_F(CrmItemTest, ATileThatPaysStaysUntilItHasPaid) {
  Start();
  Listen<ICrmImageTileDeliveryMethod>();
  Listen<ICrmImageTileDeliveryMethod, ICrmMultipleTarget>();
  Listen<ICrmImageTileDeliveryMethod, ICrmUrlTarget>();
  manager->Add(Crm("gift", Method("image_tile")), false);
  manager->Add(Crm("gifts", R"({"type":"image_tile","url":"u","target":{"type":"multiple","targets":[
                                 {"type":"blank"},{"type":"loyalty_points","points":5}]}})"),
               false);
  manager->Add(Crm("news", Method("image_tile", "url")), false);
  ASSERT_THAT(Ready(), ElementsAre("gift", "gifts", "news"));
  // Each press sets a new answer for all three tiles and checks that the previous one has removed
  // nothing: first a failure, then an answer without a User.
  const auto press = [&] {
    logger->Answer = MakeRef<Promise<Ref<ICrmActionLoggedData>>>();
    for (const auto& tile : ready) tile->Clicked(nullptr, CrmAction::Secondary);
    EXPECT_THAT(removed, IsEmpty());
  };
  press();
  logger->Answer->ReportFail(MakeFailure<Exception>("busy"));
  press();
  const auto answer = MakeRef<CrmActionLoggedData>();
  logger->Answer->Dispatch(answer);
  press();
  // Only an answer with a User counts as paid. One paying part is enough for gifts, while news,
  // whose target is a URL, stays.
  answer->User = MakeRef<IPlayer>();
  logger->Answer->Dispatch(answer);
  EXPECT_THAT(removed, ElementsAre("gift", "gifts"));
}

TEST_F(CrmItemTest, DetailsThatCanNotBeRightAreRefused) {
  Start();
  Listen<ICrmImagePopupDeliveryMethod, ICrmUserProvidedDetailTarget>();
  const auto accepts = [&](const char* name, const std::string& value) {
    manager->Add(Crm("form", Method("image_popup", "user_provided_detail")), false);
    const auto form = ready.back();
    const bool isAccepted = Succeeds(form->Clicked(TextMap::Of({{name, value}}), CrmAction::Primary));
    // The queue shows one popup at a time and pauses after it, so the form is closed and time
    // passes before the next one is added.
    form->Closed(CrmAction::Primary);
    Pass(1);
    return isAccepted;
  };
  for (const char* number : {"+44 20 7946 0000", "0044 (0) 20 7946 0000", "123456"}) {
    EXPECT_TRUE(accepts("phone", number)) << number;
  }
  for (const std::string& number : {std::string("12"), std::string("-123456789"), std::string(),
                                    std::string("123456 or so"), std::string(1 << 20, '1')}) {
    EXPECT_FALSE(accepts("phone", number)) << number.substr(0, 20);
  }
  // The check is for phone numbers: an email needn't look like one, and a name may be empty.
  EXPECT_TRUE(accepts("email", "no address"));
  EXPECT_TRUE(accepts("name", ""));
}

TEST_F(CrmItemTest, OneThatHasExpiredIsTakenOutOfTheLobby) {
  Start();
  Listen<ICrmImageTileDeliveryMethod>();
  manager->Add(Crm("hour", Method("image_tile"), R"(,"expiry_in":3600)"), false);
  // The time per user comes before expiry_in, and 0 there means no end, so the 3600 seconds don't
  // apply.
  manager->Add(Crm("always", Method("image_tile"), R"(,"expiry_in":3600,"expiry_in_per_user":0)"), false);
  EXPECT_EQ(ready.at(0)->TimeLeft(), TimeSpan::FromHours(1));
  EXPECT_EQ(ready.at(1)->TimeLeft(), ICrmItem::Forever);
  Pass(3599);
  EXPECT_THAT(removed, IsEmpty());
  Pass(1);
  EXPECT_THAT(removed, ElementsAre("hour"));
  EXPECT_THAT(ToldOf("hour"), ElementsAre("crm_received", "expired"));
  EXPECT_EQ(ready.at(0)->TimeLeft(), TimeSpan());
}

TEST_F(CrmItemTest, AnOfferEndsWithAPurchase) {
  Start();
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  CrmOfferConsumerExtension consumer;
  const auto wait = [&](const char* offer) {
    manager->Add(Crm(offer, Method("in_lobby_image_special_offer_banner"), R"(,"expiry_in_per_user":60)"),
                 false);
    consumer.WaitForConsumption(ready.back());
  };
  // Runs while ConsumeOffer is still closing the first banner. The second is closed all the same,
  // because both were taken off the waiting list beforehand.
  manager->SubscribeToRemoving<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod, ICrmCoinsTarget>(
      [&](const Ref<ICrmItem>& item) { consumer.CancelWaiting(item->DeliveryMethod()->Type); });

  EXPECT_FALSE(consumer.ConsumeOffer(CrmDeliveryType::InLobbyImageSpecialOfferBanner));
  wait("sale");
  wait("other sale");
  EXPECT_EQ(cache->Entries.size(), 2);
  // An empty offer ID is not waited for, so this banner isn't among those closed below.
  wait("");
  EXPECT_FALSE(consumer.ConsumeOffer(CrmDeliveryType::ImageTile));
  EXPECT_TRUE(Succeeds(consumer.ConsumeOffer(CrmDeliveryType::InLobbyImageSpecialOfferBanner)));
  EXPECT_THAT(removed, ElementsAre("sale", "other sale"));
  EXPECT_FALSE(cache->Exists("sale"));
  EXPECT_FALSE(consumer.ConsumeOffer(CrmDeliveryType::InLobbyImageSpecialOfferBanner));
}

TEST_F(CrmItemTest, OutlivesItsManager) {
  Start();
  Listen<ICrmImagePopupDeliveryMethod>();
  AddPopup("gift", R"(,"expiry_in":60)");
  // The item doesn't keep the manager alive. Without it, closing fails and no time is left, though
  // none of the 60 seconds has passed.
  manager = nullptr;
  EXPECT_FALSE(Succeeds(ready.at(0)->Closed(CrmAction::Primary)));
  EXPECT_EQ(ready.at(0)->TimeLeft(), TimeSpan());
  const Lumen::TestLog log;
  Pass(60);
  EXPECT_THAT(log, IsEmpty());
}

}  // namespace
}  // namespace Veltro
