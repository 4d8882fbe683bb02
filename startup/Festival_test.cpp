/*
 * Opens the festival's web page from its tile in the lobby and follows it through reward,
 * purchase, failure and restart, against the sandbox's backend and network. The fixture prepares
 * the player and starts the app again; PressNews taps the tile, OpenFestival also waits for the
 * page, and CloseFestival leaves by the page's own button. Most failures are followed by another
 * opening, which shows that they leave nothing behind to block it.
 */
#include "sandbox/services/world/Festival.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <csignal>

#include "app/liveops/campaigns/ICrmTileModel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/web/BrowserSettings.h"
#include "platform/device/facts/DeviceOwner.h"
#include "startup/PageTest.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

// A player whom one spin separates from the festival's reward.
class HarbourFestivalTest : public PageTest {
 protected:
  HarbourFestivalTest() {
    sandbox->Backend().Change([](BackendWorld& world) {
      world.Keep<CampaignRules>().AreOff = false;
      world.Accounts[0].Keep<FestivalCorner>() = {.Id = FestivalCorner::Current(), .Spins = 19};
    });
    // The app was already running when the world changed, so it is started again to meet the new
    // one. The tests need a lobby without a popup and with both news loaded.
    StartAgain();
    Press("Popup/Popup_LiveOpsDisplay", "CloseButton");  // the gift
    Lumen::StepUntil([] { return IsInLobby() && News().size() == 2; });
  }

  static std::vector<Ref<ICrmTile>> News() { return Get<ICrmTileModel>()->TryGetCrmsForTile("lobby_news"); }
  // As soon as the tile shows that of the festival.
  void PressNews() {
    // The tile changes what it shows. Its texture is compared with the TileImage of each piece of
    // news, and the tap waits until the one shown has no EndLocation, which marks the festival. A
    // tap at another moment would open the other news.
    const auto news = FindBelow(Strip(), "LeftImage");
    Find("Screen/View_GameScroller/Scroller")->Get<Lumen::ScrollView>()->SetHorizontalPosition(1);
    Lumen::World::Step(0.02);
    Lumen::StepUntil([&] {
      if (!news->GetAbove<Lumen::Button>()->Interactable()) return false;
      for (const auto& crm : News()) {
        if (news->Get<Lumen::RawImage>()->Texture() == crm->TileImage()) return !crm->EndLocation();
      }
      return false;
    });
    finger.Tap(news);
  }
  void OpenFestival() {
    PressNews();
    // The page starts with a disabled buy button, so an enabled one tells that its data have
    // arrived.
    WaitForPage("!find('buy').disabled");
  }
  void CloseFestival() {
    PressOnPage("#close");
    Lumen::StepUntil([] { return !View(); });
    EXPECT_TRUE(IsInLobby());
  }
};

TEST_F(HarbourFestivalTest, TheTwentiethSpinIsPaidOnThePage) {
  Play("Harbour Lights", "100");
  SetNextNumbers("[0,1,0]");
  PressSpin();
  // The bet of 100 is taken from 100'000. The page is opened only after this spin, as it is the
  // one that completes the twenty.
  Lumen::StepUntil([] { return Shown() == 99'900; });
  GoHome();
  OpenFestival();
  OnEachScreen([](const std::string& size) { PictureOfPage("The festival, " + size); });
  PressOnPage("#collect");
  WaitForPage("find('rewardNote').textContent === 'are yours. Thank you!'");
  // An animation's currentTime is in milliseconds: the picture is taken once a coin has been
  // moving for more than half a second.
  WaitForPage("document.getAnimations().some((coin) => coin.currentTime > 500)");
  Picture("Its reward");
  PressBack();  // which is for the page alone
  // This presses a button on the page, so it also proves that the page has outlived the back
  // press.
  CloseFestival();
  // The reward brings 5'000 to the 99'900 left after the spin. It is awaited only when the page
  // has closed.
  Lumen::StepUntil([] { return Shown() == 104'900; });
}

TEST_F(HarbourFestivalTest, WhatIsBoughtOnThePageMayComeWhenItHasGone) {
  Lumen::Screen::SetResolution(720, 1280);
  OpenFestival();
  PictureOfPage("The festival, upright");
  // The choice has to be set before the page asks for the purchase. Afterwards the page must say
  // that nothing was bought and let the player try again.
  Store::PressNext("Cancel");
  PressOnPage("#buy");
  WaitForPage("find('note').textContent === words.notBought && !find('buy').disabled");

  const Lumen::TestLog said;
  // Three refusals keep the payment unbooked while the page is closed. The balance is therefore
  // still 100'000 in the lobby, and a later attempt brings the 150'000 that make it 250'000.
  for (int i = 0; i < 3; ++i) sandbox->Network().AnswerNext("/api/create_payment", {.Status = 503});
  PressOnPage("#buy");
  Lumen::StepUntil([this] { return Calls("/api/create_payment") > 0; });
  // The same words must be missing from the log in AStrangerBuysNothing; finding them here shows
  // that a real purchase does write them.
  EXPECT_THAT(said, Contains(HasSubstr("path:purchase")));
  CloseFestival();
  EXPECT_EQ(Shown(), 100'000);
  Lumen::StepUntil([] { return Shown() == 250'000; });
}

TEST_F(HarbourFestivalTest, APageThatCannotBeLoadedLeadsBack) {
  sandbox->Network().CutNext("/files/pages/festival.html", 5);
  PressNews();
  WaitForEvent("liveops_show_failed");
  EXPECT_TRUE(IsInLobby());
  EXPECT_FALSE(View());
  // Only the next answer was cut, so this opening gets the whole page.
  OpenFestival();
}

TEST_F(HarbourFestivalTest, WhateverItsServerRefusesLeadsBack) {
  sandbox->Network().AnswerNext("/files/pages/festival.html", {.Status = 503, .Body = "Later"});
  PressNews();
  WaitForEvent("liveops_show_failed");
  EXPECT_TRUE(IsInLobby());
  EXPECT_FALSE(View());
  OpenFestival();
  // The second way to be refused: the page is already open and moves to an address that its server
  // doesn't have.
  Run("location = '/missing'");
  Lumen::StepUntil([] { return !View(); });
  EXPECT_TRUE(IsInLobby());
}

TEST_F(HarbourFestivalTest, WithoutItsServerEverythingElseWorks) {
  for (const char* path : {"/liveops/events/current", "/liveops/page"}) {
    // Serve stays in force, unlike AnswerNext, so the restart below meets the same refusals.
    sandbox->Network().Serve(path, [](const ServerRequest&) { return ServerAnswer{.Status = 503}; });
  }
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();
  // The old lobby is still there just after the restart is asked for. Waiting for a newly entered
  // state as well keeps this from ending at once.
  Lumen::StepUntil([this] { return !entered.empty() && IsInLobby(); });
  PressNews();
  WaitForPage("find('progress').textContent === 'closed for now'");
  PictureOfPage("The festival without its server");
  // The page is told of a payment while it has no festival to show. That must not enable the buy
  // button.
  Run("paymentSuccess()");  // for what was bought on an earlier visit
  EXPECT_EQ(Run("find('buy').disabled"), "true");
  CloseFestival();
  Play("Harbour Lights", "100");
  GoHome();
}

TEST_F(HarbourFestivalTest, WhateverHappensToTheBrowserThePlayerIsBackInTheLobby) {
  auto& settings = Lumen::BrowserSettings::Current();
  const Lumen::BrowserSettings usual = settings;
  // The first leaves a browser that runs but no longer answers; the second leaves none at all.
  const std::function<void()> troubles[]{[] { View()->Page()->Run("while (1);"); },
                                         [] { ::kill(Lumen::FindBrowser(), SIGKILL); }};
  for (const auto& trouble : troubles) {
    OpenFestival();
    // Shortened only after the page has opened, so that the loading itself still has the usual
    // time. Each round puts the usual settings back before the next opening.
    settings.LongestSilence = TimeSpan::FromSeconds(3);
    trouble();
    Lumen::StepUntil([] { return !View(); });
    EXPECT_TRUE(IsInLobby());
    settings = usual;
  }
  // Now the browser can't even start, so the failure comes before there is a page to close.
  settings.Program = "/nowhere/browser";
  PressNews();
  WaitForEvent("liveops_show_failed");
  EXPECT_TRUE(IsInLobby());
  settings = usual;
  OpenFestival();
  CloseFestival();
  Play("Harbour Lights", "100");
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
}

TEST_F(HarbourFestivalTest, APageGoesWithItsScreensAndWithItsPlayer) {
  OpenFestival();
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();
  Lumen::StepUntil([this] { return !entered.empty() && IsInLobby(); });
  EXPECT_FALSE(View());
  OpenFestival();
  // No step lies between the change of owner and the check: the page must be gone by the time
  // Raise returns.
  DeviceOwner::Changed.Raise("21", "22");
  EXPECT_FALSE(View());
}

TEST_F(HarbourFestivalTest, ASlowPageDoesNotFollowThePlayer) {
  sandbox->Network().Hold("/files/pages/festival.html");
  PressNews();
  // The page has been asked for but its answer is held, so the player can go on to the settings.
  // When the answer comes, it must not open over them.
  Lumen::StepUntil([this] { return Calls("/files/pages/festival.html") > 0 && IsInLobby(); });
  OpenSettings();
  sandbox->Network().Release("/files/pages/festival.html");
  WaitForEvent("liveops_show_failed");
  EXPECT_FALSE(View());
  Press("Popup/Popup_Settings", "CloseButton");
  Lumen::StepUntil(&IsInLobby);
  OpenFestival();
}

TEST_F(HarbourFestivalTest, AStrangerBuysNothing) {
  OpenFestival();
  const Lumen::TestLog said;
  // Run gives its result as JSON, so the encoded offer is parsed out of its quotes. With the
  // page's real offer in the link, a malformed product can't be the reason that nothing is bought.
  const KeptJson product = KeptJson::Parse(Run("encodeURIComponent(JSON.stringify(offered))"));
  sandbox->Network().Serve("/stranger", [product](const ServerRequest&) {
    // The script first follows the purchase link and fetches /tried 100 milliseconds later. A call
    // to /tried thus tells that the link has had its turn.
    const std::string script = Format(
        "location = 'liveops://purchase?product={0}'; setTimeout(fetch, 100, '/tried')", product->AsString());
    return ServerAnswer{.Body = "<script>" + script + "</script>",
                        .Headers = {{"Content-Type", "text/html"}}};
  });
  const std::string stranger = sandbox->Network().Url("/stranger");
  Run(Format("void document.body.append(Object.assign(document.createElement('iframe'), {{src: '{0}'}}))",
             stranger));
  Lumen::StepUntil([this] { return Calls("/tried") == 1; });
  Run("location = 'file:///etc/passwd'");
  // The page hasn't moved to the file. The inner quotes are there because the result is JSON.
  EXPECT_EQ(Run("location.protocol"), "\"https:\"");

  // This time the page itself goes to the stranger, not a frame within it, and that closes it.
  Run(Format("location = '{0}'", stranger));
  Lumen::StepUntil([] { return !View(); });
  EXPECT_TRUE(IsInLobby());
  // One call came from the frame and one from the page's own move.
  EXPECT_EQ(Calls("/stranger"), 2);
  EXPECT_THAT(said, Not(Contains(HasSubstr("path:purchase"))));
}

}  // namespace
}  // namespace Veltro
