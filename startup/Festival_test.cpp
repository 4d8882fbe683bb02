#include "sandbox/services/world/Festival.h"

#include <gtest/gtest.h>

#include "app/liveops/campaigns/ICrmTileModel.h"
#include "lumen/ui/RawImage.h"
#include "sandbox/device/TestPanel.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

// A player whom one spin separates from the festival's reward.
class HarbourFestivalTest : public MachineTest {
 protected:
  HarbourFestivalTest() {
    sandbox->Backend().Change([](BackendWorld& world) {
      world.Keep<CampaignRules>().AreOff = false;
      world.Accounts[0].Keep<FestivalCorner>() = {.Id = FestivalCorner::Current(), .Spins = 19};
    });
    StartAgain();
    Press("Popup/Popup_LiveOpsDisplay", "CloseButton");  // the gift
    Lumen::StepUntil([] { return IsInLobby() && News().size() == 2; });
  }

  static std::vector<Ref<ICrmTile>> News() { return Get<ICrmTileModel>()->TryGetCrmsForTile("lobby_news"); }
  // As soon as the tile shows that of the festival.
  void PressNews() {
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
  static void WaitForPage(const std::string& button) {
    Lumen::StepUntil([&] {
      const auto found = FindOnPanels(button);
      return found && found->Get<Lumen::Button>()->Interactable();
    });
  }
  static std::string OnPage(const std::string& label) {
    return FindOnPanels(label)->Get<Lumen::Label>()->Text();
  }
  void ClosePage() {
    finger.Tap(FindOnPanels("Close"));
    Lumen::StepUntil([] { return !FindOnPanels("Close"); });
    EXPECT_TRUE(IsInLobby());
  }
};

TEST_F(HarbourFestivalTest, TheTwentiethSpinIsPaidOnThePage) {
  Play("Harbour Lights", "100");
  SetNextNumbers("[0,1,0]");
  PressSpin();
  Lumen::StepUntil([] { return Shown() == 99'900; });
  GoHome();
  PressNews();
  WaitForPage("Collect");
  Wait(1);
  Picture("The festival");
  finger.Tap(FindOnPanels("Collect"));
  Lumen::StepUntil([] { return OnPage("RewardNote") == "are yours. Thank you!"; });
  Wait(.5);
  Picture("Its reward");
  PressBack();  // which is for the page alone
  ClosePage();
  Lumen::StepUntil([] { return Shown() == 104'900; });
}

TEST_F(HarbourFestivalTest, WhatIsBoughtOnThePageMayComeWhenItHasGone) {
  PressNews();
  WaitForPage("Buy");
  for (int i = 0; i < 3; ++i) sandbox->Network().AnswerNext("/api/create_payment", {.Status = 503});
  finger.Tap(FindOnPanels("Buy"));
  Lumen::StepUntil([this] { return Calls("/api/create_payment") > 0; });
  ClosePage();
  EXPECT_EQ(Shown(), 100'000);
  Lumen::StepUntil([] { return Shown() == 250'000; });
}

TEST_F(HarbourFestivalTest, APageThatCannotBeLoadedLeadsBack) {
  sandbox->Network().CutNext("/liveops/page", 5);
  PressNews();
  WaitForEvent("liveops_show_failed");
  EXPECT_TRUE(IsInLobby());
  EXPECT_FALSE(FindOnPanels("Close"));
  PressNews();
  WaitForPage("Buy");
}

TEST_F(HarbourFestivalTest, WithoutItsServerEverythingElseWorks) {
  for (const char* path : {"/liveops/events/current", "/liveops/page"}) {
    sandbox->Network().Serve(path, [](const ServerRequest&) { return ServerAnswer{.Status = 503}; });
  }
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();
  Lumen::StepUntil([this] { return !entered.empty() && IsInLobby(); });
  PressNews();
  WaitForPage("Close");
  Wait(1);
  Picture("The festival without its server");
  ClosePage();
  Play("Harbour Lights", "100");
  GoHome();
}

}  // namespace
}  // namespace Veltro
