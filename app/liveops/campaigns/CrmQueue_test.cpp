/*
 * Checks when and in what order campaigns reach the player, by running the queue through a
 * CrmManager. Each test starts the manager, listens for some kinds, adds campaigns and moves the
 * test clock. What is handed over gathers in ready, where the test acts on it as the player would,
 * and ToldOf gives the events told of one offer. A Pass of one second mostly stands for the pause
 * between two popups, so the number of passes matters.
 */
#include "app/liveops/campaigns/CrmQueue.h"

#include <gmock/gmock.h>

#include "app/liveops/campaigns/TestCampaigns.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class CrmQueueTest : public CampaignsTest {
 protected:
  void ClickLatest() {
    ready.back()->Shown(CrmAction::Primary);
    ready.back()->Clicked(nullptr, CrmAction::Primary);
  }
};

TEST_F(CrmQueueTest, TheMostUrgentComesNextAndOneFromALinkBeforeAllOthers) {
  Start();
  Listen<ICrmImagePopupDeliveryMethod>();
  AddPopup("on screen", R"(,"priority":7)");
  ready.back()->Shown(CrmAction::Primary);
  // A lower number is more urgent, and equal ones keep the order in which they were added, so
  // "one" goes before "same". "nine" has the highest number, but being added as top priority
  // outweighs it.
  AddPopup("five", R"(,"priority":5)");
  AddPopup("one", R"(,"priority":1)");
  AddPopup("same", R"(,"priority":1)");
  AddPopup("nine", R"(,"priority":9)", true);
  ready.back()->Clicked(nullptr, CrmAction::Primary);

  for (const char* next : {"nine", "one", "same", "five"}) {
    const auto before = ready.size();
    // The pause has to last its full second: after 0.9 ready is as it was, and the last 0.1 brings
    // the next.
    Pass(0.9);
    EXPECT_THAT(ready, SizeIs(before));
    Pass(0.1);
    ASSERT_EQ(Ready().back(), next);
    ClickLatest();
    EXPECT_THAT(ToldOf(next), ElementsAre("crm_received", "shown", "clicked"));
  }
}

TEST_F(CrmQueueTest, NothingStopsIt) {
  Start();
  Listen<ICrmImagePopupDeliveryMethod>();
  Listen<ICrmImagePopupDeliveryMethod, ICrmUserProvidedDetailTarget>();
  // Closes the campaign from inside the listener, before the handover has returned.
  const auto close = [](const Ref<ICrmItem>& item) { item->Closed(CrmAction::Primary); };
  manager->Subscribe<ICrmDynamicDeliveryMethod, ICrmCoinsTarget>(close);
  manager->Subscribe<ICrmImagePopupDeliveryMethod, ICrmCatalogTarget>(
      [](const Ref<ICrmItem>&) { throw Exception("There is nothing to sell"); });
  std::vector<std::string> errors;
  manager->InvocationError.Add([&](const Failure& why) { errors.push_back(why->what()); });

  manager->Add(Crm("no page", Method("dynamic_crm")), false);
  manager->Add(Crm("nothing to sell", Method("image_popup", "product")), false);
  manager->Add(Crm("a form", Method("image_popup", "user_provided_detail")), false);
  AddPopup("next");
  Pass(1);
  EXPECT_THAT(errors, ElementsAre("There is nothing to sell"));
  EXPECT_THAT(ToldOf("nothing to sell"), ElementsAre("crm_received", "crm_failed_to_load"));

  Pass(1);
  ASSERT_THAT(Ready(), ElementsAre("a form"));
  const auto form = ready.back();
  form->Shown(CrmAction::Primary);
  std::string refusal;
  // Refused details leave the form open, so the second that passes next brings nothing. The pause
  // begins when the form is closed.
  form->Clicked(TextMap::Of({{"phone", "-123456789"}}), CrmAction::Primary)->Fail([&](const Failure& why) {
    refusal = why->what();
  });
  EXPECT_EQ(refusal, "Invalid data provided: phone -> -123456789");
  Pass(1);
  EXPECT_THAT(Ready(), ElementsAre("a form"));
  form->Closed(CrmAction::Primary);
  Pass(1);
  EXPECT_THAT(Ready(), ElementsAre("a form", "next"));
}

TEST_F(CrmQueueTest, APictureThatCanNotBeHadCostsItsOwnPopupAlone) {
  const auto pictures = MakeRef<TestPictures>();
  configuration.AssetDownloader = pictures;
  Start();
  Listen<ICrmImagePopupDeliveryMethod>();
  AddPopup("missing");
  AddPopup("late");
  AddPopup("here");
  pictures->Asked.back()->ReportFail(MakeFailure<Exception>("404"));
  Pass(1);
  // "late" is loading during these 301 seconds, while "here" waits. So the first is told as failed
  // although its download does arrive, and the second as expired. The same download makes "new"
  // ready further down, so it is the time that fails "late".
  Pass(301);
  pictures->Bring("");
  Lumen::StepUntil([&] { return ToldOf("late").size() == 2; });
  EXPECT_THAT(ToldOf("late"), ElementsAre("crm_received", "crm_failed_to_load"));
  EXPECT_THAT(ToldOf("missing"), ElementsAre("crm_received", "crm_failed_to_load"));
  Pass(1);
  EXPECT_THAT(ToldOf("here"), ElementsAre("crm_received", "expired"));

  AddPopup("new");
  pictures->Bring("");
  Lumen::StepUntil([&] { return !ready.empty(); });
  EXPECT_THAT(Ready(), ElementsAre("new"));
}

TEST_F(CrmQueueTest, WhatLosesItsListenersWhileItLoadsComesBackToThem) {
  struct Adverts final : ICrmAdsLoader {
    std::vector<Ref<Promise<>>> Asked;
    Ref<Promise<>> LoadInterstitial() override { return Asked.emplace_back(MakeRef<Promise<>>()); }
  };
  const auto adverts = MakeRef<Adverts>();
  configuration.AdsLoader = adverts;
  Start();
  const CrmListener listener = [this](const Ref<ICrmItem>& item) { ready.push_back(item); };
  manager->Subscribe<ICrmDisplayInterstitialAdDeliveryMethod, ICrmCoinsTarget>(listener);
  manager->Add(Crm("advert", Method("display_interstitial_ad")), false);
  manager->Unsubscribe<ICrmDisplayInterstitialAdDeliveryMethod, ICrmCoinsTarget>(listener);
  // Loading ends while nobody listens, so the advert gives up its turn and "meanwhile" is ready at
  // once. Later the advert comes back without being loaded again.
  adverts->Asked.at(0)->Dispatch();
  Listen<ICrmImagePopupDeliveryMethod>();
  AddPopup("meanwhile");
  ready.at(0)->Closed(CrmAction::Primary);
  manager->Subscribe<ICrmDisplayInterstitialAdDeliveryMethod, ICrmCoinsTarget>(listener);
  Pass(1);
  EXPECT_THAT(Ready(), ElementsAre("meanwhile", "advert"));
  EXPECT_THAT(adverts->Asked, SizeIs(1));
}

TEST_F(CrmQueueTest, ShowsWhatIsDueAndHasAListener) {
  Start();
  manager->Add(Crm("unheard", Method("image_popup", "url")), false);
  AddPopup("in a minute", R"(,"delivery_delay":60)");
  AddPopup("now", R"(,"priority":4)");
  Listen<ICrmImagePopupDeliveryMethod>();
  EXPECT_THAT(Ready(), ElementsAre("now"));
  ready.back()->Closed(CrmAction::Primary);
  // 1 + 58 seconds make 59, one short of the delay of 60, so only the next second brings it.
  Pass(1);
  Pass(58);
  EXPECT_THAT(Ready(), ElementsAre("now"));
  Pass(1);
  EXPECT_THAT(Ready(), ElementsAre("now", "in a minute"));
  ready.back()->Closed(CrmAction::Primary);
  Listen<ICrmImagePopupDeliveryMethod, ICrmUrlTarget>();
  EXPECT_THAT(ready, SizeIs(2));
  Pass(1);
  EXPECT_THAT(Ready(), ElementsAre("now", "in a minute", "unheard"));
}

TEST_F(CrmQueueTest, WhatWaitsTooLongExpiresButNeverTheOneOnTheScreen) {
  configuration.QueueLimit = 2;
  configuration.AvailableFor = 100;
  Start();
  Listen<ICrmImagePopupDeliveryMethod>();
  AddPopup("on screen");
  AddPopup("old");
  // Both popups are now past the 100 seconds allowed, but only the waiting one expires. The one on
  // the screen can still be clicked.
  Pass(101);
  // These priorities are the two ends of the 32-bit range, where comparing by subtraction would
  // overflow.
  AddPopup("urgent", R"(,"priority":-2147483648)");
  AddPopup("forgotten", R"(,"priority":2147483647)");
  EXPECT_THAT(ToldOf("old"), ElementsAre("crm_received", "expired"));
  bool isClicked = false;
  ready.back()->Clicked(nullptr, CrmAction::Primary)->Then([&] { isClicked = true; });
  EXPECT_TRUE(isClicked);
  Pass(1);
  ready.back()->Closed(CrmAction::Primary);
  Pass(1);
  EXPECT_THAT(Ready(), ElementsAre("on screen", "urgent"));
  // What falls off a full queue isn't told as expired.
  EXPECT_THAT(ToldOf("forgotten"), ElementsAre("crm_received"));
}

TEST_F(CrmQueueTest, ADisabledOneKeepsWhatItHas) {
  configuration.IsEnabled = false;
  Start();
  Listen<ICrmImagePopupDeliveryMethod>();
  AddPopup("gift");
  Pass(10);
  EXPECT_THAT(ready, IsEmpty());
  // Enabling hands over what waits at once, without a further step of the clock.
  manager->SetIsEnabled(true);
  EXPECT_THAT(Ready(), ElementsAre("gift"));
}

}  // namespace
}  // namespace Veltro
