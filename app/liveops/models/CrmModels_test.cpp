/*
 * Runs the popup, tile and banner models together with the campaign service, the router and the
 * queue. The fixture publishes campaigns as messages, steps the world until they have got through,
 * and plays the player's part by calling Shown, Clicked and Closed. Results are read from the
 * queue, the models' events and ToldOf, the events reported for an offer. Downloads are faked, so
 * a test can decide that a picture is missing or late.
 */
#include <gmock/gmock.h>

#include "app/liveops/LiveOpsModel.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "app/liveops/campaigns/TestCampaigns.h"
#include "app/liveops/campaigns/service/CrmService.h"
#include "app/liveops/models/CrmBannerModel.h"
#include "app/liveops/models/CrmModel.h"
#include "app/liveops/models/CrmTileModel.h"
#include "backend/routing/TestUser.h"
#include "contracts/campaigns/PromotionCrm.h"
#include "contracts/session/InitData.h"
#include "framework/mvp/ModelLocator.h"
#include "games/catalogue/GameModel.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Object.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/facts/DeviceOwner.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Has a picture for every address but "none", and brings that of "late" when the test says so.
struct PicturesOnDisk final : ICrmAssetsDownloader {
  PicturesOnDisk() {
    const Lumen::TestFolders folders;
    // 3 by 2, because IsPicture turns down anything with a side of one pixel.
    Lumen::Texture(3, 2).SavePng(folders.Root() / "a.png");
    Picture = Lumen::Files::Read(folders.Root() / "a.png");
  }
  Ref<Promise<List<Ref<Lumen::Stream>>>> Download(
      const Ref<ICrmDownloadableDeliveryMethod>& method) override {
    const auto file = MakeRef<Lumen::MemoryStream>(method->Url == "none" ? "" : Picture);
    // The same picture twice: popups and banners read index 0, tiles index 1.
    const auto files = MakeList<Ref<Lumen::Stream>>({file, file});
    if (method->Url != "late") return PromiseFactory::CreateFulfilledPromise(files);
    const auto late = MakeRef<Promise<List<Ref<Lumen::Stream>>>>();
    // Holds the promise and its files until the test calls it. A second late download replaces the
    // first one's function.
    BringLate = [late, files] { late->Dispatch(files); };
    return late;
  }

  std::string Picture;
  std::function<void()> BringLate;
};

class CrmModelsTest : public CampaignsTest, public Tracked {
 protected:
  class Models final : public ModelLocator {
    void CreateModels() override {
      AddModel<CrmModel>();
      AddModel<CrmTileModel>();
      AddModel<CrmBannerModel>();
      AddModel<PallowLiveOpsModel>();
      AddModel<BrumFixed::GameModel>();
    }
  };

  CrmModelsTest() {
    // The services go into the context before the models receive it, and the session is published
    // last, when the queue and the models are in place.
    configuration.AssetDownloader = pictures;
    context->Register<IDataRouterService>(ServiceType::Public, router);
    context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
    context->Register<ICrmService>(ServiceType::Public,
                                   MakeRef<CrmService>(manager, router, configuration, nullptr));
    models->SetVeltroContext(context);
    queue = models->Get<ILiveOpsModel>();
    StartSession();
  }

  void StartSession() {
    router->Publish<IConfiguration>(SettingsWith(30));
    router->Publish<IInitData>(MakeRef<InitData>());
  }
  void Send(const std::string& offer, const std::string& method) {
    router->Publish<ICrm>(Crm(offer, method));
  }
  void StepUntilTold(const std::string& offer, const std::string& event) {
    Lumen::StepUntil([&] { return testing::Matches(testing::Contains(event))(ToldOf(offer)); });
  }
  void MakeRoomOn(const char* tileId, std::int32_t maxCrms) {
    const auto tile = MakeRef<CrmTileConfiguration>();
    tile->CrmTileId = tileId;
    tile->MaxCrms = maxCrms;
    const auto games = MakeRef<GamesConfiguration>();
    games->Games = EmptyList();
    games->GameCategories = {{GameCategory::Featured, MakeList<Ref<ITileConfiguration>>({tile})}};
    router->Publish<IGamesConfiguration>(games);
  }
  // Waits until an item is pending, takes it and triggers it. A test that expects an empty queue
  // has to ask HasPendingItem instead, as this would wait in vain.
  Ref<ILiveOpsItem> NextInQueue() {
    Lumen::StepUntil([&] { return queue->HasPendingItem(); });
    const auto item = queue->GetPendingItem();
    item->Triggered();
    return item;
  }
  static Text OfferOf(const Ref<ILiveOpsItem>& item) {
    // Named in full because plain Crm in this class is the helper that makes a message, as in
    // Send.
    return dynamic_pointer_cast<Veltro::Crm>(item)->OfferId();
  }

  const Ref<PicturesOnDisk> pictures = MakeRef<PicturesOnDisk>();
  const Ref<DataRouterService> router = MakeRef<DataRouterService>();
  const Ref<VeltroContext> context = MakeRef<VeltroContext>();
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  Lumen::Handle<ILiveOpsModel> queue;
};

// Four campaigns that can't be shown come before a good one. The upsale has no regular catalogue,
// so ShowImage throws and the load is reported as failed. The target of the letter isn't offered,
// so nothing follows its receipt. The page and the empty one are received and closed. The gift
// must then be the first out of the queue.
TEST_F(CrmModelsTest, WhatCanNotBeShownMakesWayForTheNextPopup) {
  Send("page", R"({"type":"dynamic_crm","url":"u","target":{"type":"blank"}})");
  Send("upsale", R"({"type":"image_popup","url":"u",
                     "target":{"type":"product_catalog","catalogs":[{"type":"upsale"}]}})");
  Send("empty", R"({"type":"image_popup","url":"u","target":{"type":"multiple","targets":[]}})");
  Send("letter", R"({"type":"image_popup","url":"u","target":{"type":"provided_email"}})");
  Send("gift", Method("image_popup"));
  // The letter isn't waited for, as it gets no second event.
  for (const char* over : {"page", "upsale", "empty"}) {
    Lumen::StepUntil([&] { return ToldOf(over).size() > 1; });
    Pass(1);
  }
  const auto gift = NextInQueue();
  const auto coins = dynamic_pointer_cast<ILiveOpsCoinsTargetAction>(gift->TargetAction());
  gift->Shown();
  gift->Clicked({});
  EXPECT_EQ(coins->Outcome()->State(), PromiseState::Fulfilled);
  EXPECT_THAT(ToldOf("page"), ElementsAre("crm_received", "closed"));
  EXPECT_THAT(ToldOf("upsale"), ElementsAre("crm_received", "crm_failed_to_load"));
  EXPECT_THAT(ToldOf("empty"), ElementsAre("crm_received", "closed"));
  EXPECT_THAT(ToldOf("letter"), ElementsAre("crm_received"));
  EXPECT_THAT(ToldOf("gift"), ElementsAre("crm_received", "shown", "clicked"));
}

// The popup is Shown when the models are reset, so CrmModel::Reset keeps it and Recover queues it
// again a frame later. Right after the reset the queue is therefore still empty.
TEST_F(CrmModelsTest, ARestartBringsBackThePopupThatWasOnTheScreen) {
  Send("gift", Method("image_popup"));
  const auto gift = NextInQueue();
  gift->Shown();
  models->ResetModels();
  EXPECT_FALSE(queue->HasPendingItem());
  Lumen::StepUntil([&] { return queue->HasPendingItem(); });
  // The recovered popup still counts as Shown, though nobody has taken it from the queue again, so
  // a second restart mustn't lose it.
  models->ResetModels();  // before the lobby could show it
  StartSession();
  StartSession();
  EXPECT_EQ(NextInQueue(), gift);
  gift->Closed(CrmAction::Secondary);

  // Now the popup is Closed, so Reset drops it and only the new letter gets into the queue.
  models->ResetModels();
  StartSession();
  Send("letter", Method("image_popup"));
  Pass(1);
  EXPECT_EQ(OfferOf(NextInQueue()), "letter");
  EXPECT_FALSE(queue->HasPendingItem());
}

// A change of the device's owner has to empty the queue, the banner and the list that CrmModel
// recovers from.
TEST_F(CrmModelsTest, AnotherPlayerSeesNoneOfThem) {
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  Send("sale", Method("in_lobby_image_special_offer_banner"));
  Send("gift", Method("image_popup"));
  Lumen::StepUntil([&] { return !ready.empty(); });
  NextInQueue()->Shown();
  models->ResetModels();
  Lumen::StepUntil([&] { return queue->HasPendingItem(); });
  DeviceOwner::Changed.Raise("21", "22");
  EXPECT_FALSE(queue->HasPendingItem());
  EXPECT_FALSE(models->Get<ICrmBannerModel>()->HasBanner());
  // This restart would bring back whatever openCrms_ still held. The step gives Recover the frame
  // it waits for.
  models->ResetModels();
  Lumen::World::Step(0.1);
  EXPECT_FALSE(queue->HasPendingItem());
}

// With room for two, 1 and 5 are added, then 6 pushes out 1, the oldest, whose removal is told
// before 6 is added. The repeated 1 adds nothing, 2 has no picture, and 3 is for a tile that
// wasn't configured.
TEST_F(CrmModelsTest, TheNewestMessagesLieOnATile) {
  MakeRoomOn("news", 2);
  const auto tiles = models->Get<ICrmTileModel>();
  std::string diary;
  const auto note = [&](const char* sign) {
    return [&diary, sign](const Text& tile, const Ref<ICrmTile>& crm) {
      diary += Format("{0}{1}{2} ", tile, sign, OfferOf(crm));
    };
  };
  tiles->CrmAdded.Add(this, note("+"));
  tiles->CrmRemoved.Add(this, note("-"));
  Listen<ICrmImageTileDeliveryMethod>();
  // Waits for ready to grow, so that each message is through before the next is sent, even if no
  // tile takes it.
  const auto send = [&](const char* offer, const char* tile, const char* url = "u") {
    const std::size_t before = ready.size();
    Send(offer, Format(R"({"type":"image_tile","url":"{0}","secondary_url":"s","tile_id_target":"{1}",
                           "target":{"type":"coins"} })",
                       url, tile));
    Lumen::StepUntil([&] { return ready.size() > before; });
  };
  send("1", "news");
  send("1", "news");
  send("2", "news", "none");
  send("3", "elsewhere");
  send("4", "");
  send("5", "news");
  send("6", "news");
  EXPECT_EQ(diary, "news+1 news+5 news-1 news+6 ");
  EXPECT_EQ(tiles->TryGetCrmsForTile("news").size(), 2);
  EXPECT_THAT(tiles->TryGetCrmsForTile("elsewhere"), IsEmpty());

  // Index 0 is the oldest that is left, offer 5.
  const auto tile = tiles->TryGetCrmsForTile("news").at(0);
  tile->ShowTile();
  tile->ClickTile();
  EXPECT_EQ(tile->State(), LiveOpsItemState::Clicked);
  EXPECT_THAT(ToldOf("5"), ElementsAre("crm_received", "tile_shown", "tile_clicked"));

  // 5 is still on the tile and goes. 1 was pushed out earlier, so the order for it changes
  // nothing.
  diary = "";
  Send("order", R"({"type":"remove_tile_image","tile_action_id":"5"})");
  Send("order", R"({"type":"remove_tile_image","tile_action_id":"1"})");
  EXPECT_EQ(diary, "news-5 ");
}

// Places go by when a message was sent, not by when its picture arrived. 1 is sent before 2 but
// comes later, and the tile still reads 12. Then 4 and 5 fill both places, and 3, older than both,
// finds none: 45.
TEST_F(CrmModelsTest, AMessageWhosePictureComesLateKeepsItsPlace) {
  MakeRoomOn("news", 2);
  Listen<ICrmImageTileDeliveryMethod>();
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  const auto sendLateAndThen = [&](const char* type, const std::string& late,
                                   const std::vector<std::string>& others) {
    const std::size_t before = ready.size();
    const auto send = [&](const std::string& offer, const char* url) {
      Send(offer, Format(R"({"type":"{0}","url":"{1}","secondary_url":"s","tile_id_target":"news",
                             "target":{"type":"coins"} })",
                         type, url));
    };
    send(late, "late");
    for (const std::string& other : others) {
      send(other, "u");
      Lumen::StepUntil([&] { return !ready.empty() && ready.back()->OfferId() == other; });
    }
    pictures->BringLate();
    // The one extra is the late message, which must be through before the result is read.
    Lumen::StepUntil([&] { return ready.size() == before + others.size() + 1; });
  };
  const auto onTile = [&] {
    std::string offers;
    for (const auto& tile : models->Get<ICrmTileModel>()->TryGetCrmsForTile("news")) offers += *OfferOf(tile);
    return offers;
  };
  sendLateAndThen("image_tile", "1", {"2"});
  EXPECT_EQ(onTile(), "12");
  sendLateAndThen("image_tile", "3", {"4", "5"});
  EXPECT_EQ(onTile(), "45");
  sendLateAndThen("in_lobby_image_special_offer_banner", "older", {"newer"});
  EXPECT_EQ(OfferOf(models->Get<ICrmBannerModel>()->Crm()), "newer");
}

// The third round sends the first offer again, and it must win over the one in between, both as
// the banner and on a tile with room for one.
TEST_F(CrmModelsTest, WhatALinkBringsAgainIsTheNewest) {
  MakeRoomOn("news", 1);
  Listen<ICrmImageTileDeliveryMethod>();
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  const auto send = [&](const std::string& offer, const std::string& type) {
    const std::size_t before = ready.size();
    const std::string method = Format(R"({"type":"{0}","url":"u","secondary_url":"s","tile_id_target":"news",
                                          "target":{"type":"coins"} })",
                                      type);
    router->Publish<IPromotionCrm>(MakeRef<IPromotionCrm>(Crm(offer, method, R"(,"expiry_in_per_user":60)")));
    Lumen::StepUntil([&] { return ready.size() > before; });
    Pass(1);
  };
  for (const char* offer : {"sale", "other", "sale"}) {
    send(offer, "in_lobby_image_special_offer_banner");
    EXPECT_EQ(OfferOf(models->Get<ICrmBannerModel>()->Crm()), offer);
    send(offer, "image_tile");
    EXPECT_EQ(OfferOf(models->Get<ICrmTileModel>()->TryGetCrmsForTile("news").back()), offer);
  }
}

// The listeners read the model inside the events, so the diary also checks the order of steps in
// CrmBannerModel: banner_ is set before ShowBanner is raised, and cleared before HideBanner.
TEST_F(CrmModelsTest, TheLatestBannerIsShownUntilOneIsRemoved) {
  const auto banners = models->Get<ICrmBannerModel>();
  std::string diary;
  banners->ShowBanner.Add(this, [&] { diary += "shown " + *OfferOf(banners->Crm()) + " "; });
  banners->HideBanner.Add(this, [&] { diary += banners->HasBanner() ? "still there " : "hidden "; });
  Listen<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod>();
  for (const char* offer : {"older", "newer"}) {
    Send(offer, Method("in_lobby_image_special_offer_banner"));
    Lumen::StepUntil([&] { return !ready.empty() && ready.back()->OfferId() == offer; });
  }
  const auto banner = banners->Crm();
  banner->ShowBanner();
  banner->ClickBanner();
  banner->Shown();
  // CrmBanner passes this on as Secondary, so only the popup closes. The diary gets its first
  // hidden from the order to remove the banner.
  banner->Closed(CrmAction::Primary);
  EXPECT_THAT(ToldOf("newer"),
              ElementsAre("crm_received", "banner_shown", "banner_clicked", "shown", "closed"));

  Send("order", R"({"type":"remove_banner","banner_type":"in_lobby_image_special_offer_banner"})");
  EXPECT_EQ(diary, "shown older shown newer hidden ");
}

}  // namespace
}  // namespace Veltro
