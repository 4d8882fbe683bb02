#include "app/economy/topbar/TopBarButtons.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/liveops/LiveOpsModel.h"
#include "app/liveops/campaigns/ICrmBannerModel.h"
#include "app/lobby/TestScreens.h"
#include "bridges/ads/TestAdverts.h"
#include "contracts/store/Product.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Writes showings and clicks into one string in the order they come, so a test can compare count
// and sequence at once. The other methods leave no trace.
class TestCampaign final : public ICrmBanner {
 public:
  std::string Diary;

  void ShowBanner() override { Diary += "banner shown "; }
  void ClickBanner() override { Diary += "banner clicked "; }
  Ref<ILiveOpsDisplayAction> DisplayAction() const override { return {}; }
  Ref<ILiveOpsTargetAction> TargetAction() const override { return {}; }
  Ref<ILiveOpsEndLocation> EndLocation() const override { return {}; }
  LiveOpsItemState State() const override { return {}; }
  void Shown() override {}
  void Clicked(const Ref<TextMap>&) override {}
  void Closed(CrmAction) override {}
  void Triggered() override {}
};

class TestCampaigns final : public Model, public virtual ICrmBannerModel {
 public:
  Ref<TestCampaign> Current;

  Ref<ICrmBanner> Crm() const override { return Current; }
  void Begin() {
    // Set before the event, because the views call BannerShown while it is raised, and that asks
    // Crm() for the campaign.
    Current = MakeRef<TestCampaign>();
    ShowBanner.Raise();
  }
  void End() {
    // Cleared first, so that whoever hears the event no longer gets the old campaign from Crm().
    Current = nullptr;
    HideBanner.Raise();
  }
};

class ButtonTexts final : public Norvik::LocaleModel {
  void Initialize() override {}  // there are none
};

class ButtonModels final : public TestModels {
 public:
  const Ref<TestAdverts> Adverts = MakeRef<TestAdverts>();

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    // Goes into the context and not among the models, since WatchAdButtonPresenter takes its
    // advert service from there.
    Context->Register<IIronSourceService>(ServiceType::Public, Adverts);
    AddModel<ButtonTexts>();
    AddModel<TestCampaigns>();
    AddModel<LiveOpsModel>();
  }
};

class TopBarButtonsTest : public testing::Test {
 protected:
  // A bar with the buttons of that holder.
  static Lumen::Handle<Lumen::Object> Show(const std::string& holder, const std::vector<std::string>& buttons,
                                           const std::vector<std::string>& texts = {}) {
    // Each bar gets these three children, whether its holder uses them or not. This text doesn't
    // pass through Format as a pattern, so its braces are single. Below they are doubled, and
    // Format makes them single: "Button" becomes {"name": "Button", "components": [{"class":
    // "Lumen.Button"}]}.
    std::string children = R"({"name": "Animator", "components": [{"class": "Lumen.Animator"}]},
      {"name": "BuyButtonGroup"}, {"name": "SaleButtonGroup"})";
    for (const auto& name : buttons)
      children += Format(R"(, {{"name": "{0}", "components": [{{"class": "Lumen.Button"}}]}})", name);
    for (const auto& name : texts)
      children += Format(R"(, {{"name": "{0}", "components": [{{"class": "Lumen.Label"}}]}})", name);
    return ShowScreen(Format(R"({{"name": "Bar", "components": [{{"class": "Prefabs.Components.{0}"}}],
                                  "children": [{1}]}})",
                             holder, children));
  }
  static Lumen::Handle<Lumen::Object> ShowBuyButton() {
    return Show("TopBar.BuyButtonProperties", {"BuyButton", "SaleBuyButton", "SaleButton"},
                {"BuyButtonText", "SaleBuyButtonText", "SaleButtonText"});
  }
  static Lumen::Handle<Lumen::Object> ShowSpecialOffer() {
    return Show("TopBar.SpecialOfferButtonProperties", {"Button"});
  }

  // Has to stand before campaigns: members are initialized in the order of their declaration, and
  // the next one reads this one.
  Lumen::Handle<ButtonModels> models = Lumen::Object::Make("Models")->Add<ButtonModels>();
  Lumen::Handle<TestCampaigns> campaigns = models->Get<TestCampaigns>();
};

TEST_F(TopBarButtonsTest, ACampaignBringsASaleAndItsOwnButton) {
  const auto buy = ShowBuyButton();
  const auto offer = ShowSpecialOffer();
  int shops = 0;
  buy->Get<BuyButtonPresenter>()->OpenShop.Add([&] { ++shops; });
  // Checks at each call that just one of the two buy groups is active and that the special offer
  // agrees with the sale group, then returns that shared state. Each use therefore tests both
  // buttons.
  const auto isSale = [&] {
    EXPECT_NE(buy->Find("SaleButtonGroup")->Active(), buy->Find("BuyButtonGroup")->Active());
    EXPECT_EQ(buy->Find("SaleButtonGroup")->Active(), offer->Active());
    return offer->Active();
  };
  EXPECT_FALSE(isSale());
  campaigns->Begin();
  EXPECT_TRUE(isSale());
  EXPECT_EQ(campaigns->Current->Diary, "banner shown banner shown ") << "Once by each";
  // The sale is visible by now, but the app's buttons are still disabled. The view hears of
  // EnableUI through UIEnabled.
  EXPECT_FALSE(buy->Find("SaleButton")->Get<Lumen::Button>()->Interactable());
  models->Get<IApplicationModel>()->EnableUI();
  EXPECT_TRUE(buy->Find("SaleButton")->Get<Lumen::Button>()->Interactable());

  Press(buy, "BuyButton");
  Press(buy, "SaleBuyButton");
  EXPECT_EQ(shops, 2);
  const auto queue = models->Get<ILiveOpsModel>();
  // The two presses before this led to the shop, so they must not have queued the campaign.
  EXPECT_FALSE(queue->HasPendingItem());
  Press(buy, "SaleButton");
  EXPECT_EQ(queue->GetPendingItem(), campaigns->Current);
  Press(offer, "Button");
  EXPECT_EQ(campaigns->Current->Diary, "banner shown banner shown banner clicked banner clicked ");

  campaigns->End();
  EXPECT_FALSE(isSale());
  // BannerClicked finds no campaign now and has to return without using one.
  Press(offer, "Button");  // a finger that was already on it
}

TEST_F(TopBarButtonsTest, TellsOnceThatTheLobbysIconsWork) {
  const auto& reports = models->Get<TestTelemetry>()->Sent;
  // This presenter was waiting for the connection when it was destroyed. The connection that
  // follows must not make it report.
  ShowSpecialOffer()->Destroy();
  models->Get<IFayeModel>()->StartFaye();
  EXPECT_THAT(reports, ElementsAre());
  // Disconnected again, so that both of the next buttons have to wait for the connection.
  models->Get<IFayeModel>()->StopFaye();

  ShowBuyButton();
  ShowSpecialOffer();
  EXPECT_THAT(reports, ElementsAre());
  // Two presenters are waiting and the connection is started twice, yet a single report may come
  // out.
  models->Get<IFayeModel>()->StartFaye();
  models->Get<IFayeModel>()->StartFaye();
  EXPECT_THAT(reports, ElementsAre("icon special_offer"));
}

TEST_F(TopBarButtonsTest, AdvertsAreOfferedOnceTheirPayIsKnown) {
  const auto button = Show("WatchAdButtonProperties", {"Button"}, {"FreeCoinsText", "WatchVideoText"});
  std::vector<Ref<Promise<bool>>> watched;
  // The request goes out while the button initializes. Argument 1, counted from 0, is the
  // catalog's type.
  EXPECT_EQ(models->Ebrix->Calls.back().Argument<Text>(1), "displayad");
  button->Get<WatchAdButtonPresenter>()->ShowVideo.Add(
      [&](const Ref<Promise<bool>>& video) { watched.push_back(video); });
  // A video without a catalog: the button stays hidden, and the press must not reach the listener.
  // The check that watched is empty comes after the next press and covers both.
  models->Adverts->Available = true;
  Press(button, "Button");
  EXPECT_FALSE(button->Find("Animator")->Active());

  const auto catalog = MakeRef<Catalog>();
  // One blank product will do, since the presenter only asks whether the list has entries.
  catalog->Products = MakeList<Ref<IProduct>>({MakeRef<Product>()});
  const auto answer = MakeRef<CatalogData>();
  answer->Catalog = catalog;
  models->Ebrix->Reply(answer);
  EXPECT_TRUE(button->Find("Animator")->Active());
  // Now the other way round, a catalog without a video.
  models->Adverts->Available = false;
  Press(button, "Button");
  EXPECT_TRUE(watched.empty());
  models->Adverts->Available = true;
  Press(button, "Button");
  // The listener must get the very promise that the advert service made, and only the last of the
  // three presses may have led to one.
  EXPECT_EQ(watched, models->Adverts->Shown);
  EXPECT_EQ(watched.size(), 1);
}

TEST_F(TopBarButtonsTest, FeedbackIsAskedForOnlyWhereTheBackendWantsIt) {
  EXPECT_FALSE(Show("TopBar.FeedbackButtonProperties", {"Button"})->Active());
  const auto settings = MakeRef<ServerConfiguration>();
  settings->DisplayFeedbackButton = true;
  const auto session = MakeRef<InitData>();
  session->Settings = settings;
  // Published before the second button is made, because the view reads the setting just once, in
  // Initialize.
  models->Context->Router()->Publish<IInitData>(session);
  const auto button = Show("TopBar.FeedbackButtonProperties", {"Button"});
  EXPECT_TRUE(button->Active());
  bool isOpen = false;
  button->Get<FeedbackButtonPresenter>()->OpenFeedback.Add([&] { isOpen = true; });
  Press(button, "Button");
  EXPECT_TRUE(isOpen);
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("feedback from lobby_feedback_button"));
}

}  // namespace
}  // namespace Veltro
