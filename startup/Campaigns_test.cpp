/*
 * Follows a player through the house's own campaigns, then through single targets sent by push.
 * The first fixture switches the campaigns on in the backend and starts again, so that the
 * greeting gift appears; the second builds a campaign around a given target type and clicks on it.
 * The balance is the main witness: it is compared to the coin after gifts, purchases and rounds.
 * Held or cut answers and new starts show whether a gift is paid a second time.
 */
#include <gmock/gmock.h>

#include "app/economy/ILoyaltyModel.h"
#include "app/liveops/campaigns/ICrmTileModel.h"
#include "bridges/ads/TestAdverts.h"
#include "platform/context/VeltroContext.h"
#include "sandbox/device/SignIn.h"
#include "sandbox/device/Store.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

// A new player whom the house's campaigns greet.
class CampaignsTest : public MachineTest {
 protected:
  CampaignsTest() {
    // The switch comes before the new start, as the greeting belongs to a start with the campaigns
    // on.
    sandbox->Backend().Change([](BackendWorld& world) { world.Keep<CampaignRules>().AreOff = false; });
    StartAgain();
  }
};

// The balance runs through the whole test: 100'000, with the gift 102'500, with the offer 702'500,
// after three rounds 703'160, and with the thanks for the letter 704'160. A change to one amount
// moves all that follow.
TEST_F(CampaignsTest, AnEvening) {
  WaitFor("Popup/Popup_LiveOpsDisplay");
  Wait(1);
  Picture("A gift of the house");
  Press("Popup/Popup_LiveOpsDisplay", "Face");
  Wait(1);
  Picture("Its coins");
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 102'500; });
  Wait(2);
  Picture("The lobby with campaigns");

  Press("Screen/View_LobbyTopBar/Buttons/SpecialOfferButton", "Button");
  WaitFor("Popup/Popup_LiveOpsCatalogDisplay");
  Wait(1);
  Picture("A sale");
  // The answer to the store's dialog is settled before the tap that opens it.
  Store::PressNext("Buy");
  const auto offers = FindBelow(Find("Popup/Popup_LiveOpsCatalogDisplay"), "LayoutGroup");
  finger.Tap(&offers->GetAllBelow<Lumen::Button>()[1]->Owner());
  WaitFor("Alert/Popup_PaymentCompleteCrm");
  Wait(1.5);
  Picture("An offer was bought");
  Press("Alert/Popup_PaymentCompleteCrm", "Button");
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 702'500; });
  EXPECT_FALSE(Find("Screen/View_LobbyTopBar/Buttons/SpecialOfferButton/Button")->ActiveInHierarchy());
  Picture("After the sale");

  Play("Harbour Lights", "100");
  for (int round = 1; round <= 3; ++round) {
    // Fixed numbers make every round end alike, with 220 more than before: 702'720, 702'940,
    // 703'160. Waiting for each sum keeps the next spin from coming too early.
    SetNextNumbers("[0,0,0]");
    PressSpin();
    Lumen::StepUntil([&] { return Shown() == 702'500 + round * 220; });
  }
  WaitFor("Popup/Popup_LiveOpsFormDisplay");
  Wait(1);
  Picture("A letter of the house");
  finger.Tap(FindBelow(Find("Popup/Popup_LiveOpsFormDisplay"), "Field"));
  // The text comes as an input event and isn't set on the field, so the tap before it is needed to
  // give the field the focus.
  Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Text, .Text = "ann@harbour"});
  Wait(.2);
  Picture("A letter is answered");
  Press("Popup/Popup_LiveOpsFormDisplay", "SubmitButton");
  WaitFor("Popup/Popup_LiveOpsFormSentTarget");
  Wait(1);
  Picture("An answer was sent");
  Press("Popup/Popup_LiveOpsFormSentTarget", "Button");
  WaitFor("Popup/Popup_LiveOpsDisplay");
  Wait(1);
  Picture("The house thanks");
  // Read before the click, since the click is what adds the 50 points.
  const std::int64_t points = Get<ILoyaltyModel>()->CurrentPoints();
  Press("Popup/Popup_LiveOpsDisplay", "Face");
  Lumen::StepUntil([] { return Shown() == 704'160 && Get<IApplicationModel>()->UIEnabled().Value(); });
  EXPECT_EQ(Get<ILoyaltyModel>()->CurrentPoints(), points + 50);

  // A new start must neither pay anything again nor bring back the sale that was used up.
  StartAgain();
  Wait(3);
  EXPECT_TRUE(IsInLobby());
  EXPECT_EQ(Shown(), 704'160);
  EXPECT_FALSE(Find("Screen/View_LobbyTopBar/Buttons/SpecialOfferButton/Button")->ActiveInHierarchy());
  Lumen::StepUntil([] { return Get<ICrmTileModel>()->TryGetCrmsForTile("lobby_news").size() == 2; });
  EXPECT_THAT(sandbox->Audit(), testing::IsEmpty());
}

TEST_F(CampaignsTest, AGiftIsPaidOnceWhateverHappensToTheAnswer) {
  // The first answer is lost on its way, so the application can't know whether it was heard. A
  // second payment would show as 105'000.
  sandbox->Network().CutNext("/api/crm_action", 1);
  Press("Popup/Popup_LiveOpsDisplay", "Face");
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 102'500; });
  EXPECT_EQ(Booked(), 102'500);
}

TEST_F(CampaignsTest, AGiftThatWasPaidBeforeTheEndDoesntComeBack) {
  WaitFor("Popup/Popup_LiveOpsDisplay");
  Lumen::StepUntil([&] { return Calls("/api/crm_action") > 0; });  // it is on the screen
  // Held back after the popup's first call has gone out, so that it is the click whose answer
  // stays away.
  sandbox->Network().Hold("/api/crm_action");
  Press("Popup/Popup_LiveOpsDisplay", "Face");
  // The backend has paid although the application hasn't heard of it. The restart falls into just
  // this gap.
  Lumen::StepUntil([&] { return Booked() == 102'500; });
  StartAgain();
  Wait(3);
  EXPECT_TRUE(IsInLobby());
  EXPECT_EQ(Shown(), 102'500);
}

// What campaigns can lead to although the house has none like that.
class CampaignTargetsTest : public MachineTest {
 protected:
  CampaignTargetsTest() { Lumen::StepUntil(&IsReachedByPushes); }

  void Follow(const std::string& target) {
    sandbox->Backend().Change([&](BackendWorld& world) {
      world.Tell(world.Accounts[0], "show_crm", [&](JsonWriter& json) {
        // The target consists of its type alone, without an amount or an id, so "coins" arrives
        // without saying how many. The doubled braces are again Format's single ones.
        json.Members(*KeptJson::Parse(Format(
            R"({{"offer_id":"301","priority":1,"expiry_in":0,"delivery_delay":0,"delivery_method":{{
                 "type":"image_popup","url":"{0}/files/campaigns/news.png","popup_size":"large",
                 "show_close_button":true,"show_frame":true,"target":{{"type":"{1}"}}}}}})",
            world.Address, target)));
      });
    });
    WaitFor("Popup/Popup_LiveOpsDisplay");
    Wait(1);
    Press("Popup/Popup_LiveOpsDisplay", "Face");
  }
};

TEST_F(CampaignTargetsTest, WhoConnectsInAGameMayFindAnotherAccount) {
  Play("Harbour Lights", "100");
  // The account is chosen beforehand, because the click in Follow opens the sign-in.
  SignIn::PressNext("Ben Pier");
  Follow("facebook_connect");
  WaitFor("Popup/Popup_AccountConflict");
  Wait(1);
  finger.Tap(&Find("Popup/Popup_AccountConflict")->GetAllBelow<Lumen::Button>().back()->Owner());
  // The balance is that of the other account, which proves that the player was moved over and not
  // merely connected.
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 750'000; });
}

TEST_F(CampaignTargetsTest, CoinsThatWereNotBookedAreNotAnnounced) {
  Follow("coins");  // of which the backend knows nothing
  Lumen::StepUntil(&IsErrorShown);
}

TEST_F(CampaignTargetsTest, AVideoPaysAndLeadsBack) {
  const auto adverts = MakeRef<TestAdverts>();
  adverts->Available = true;
  dynamic_pointer_cast<VeltroContext>(Lumen::World::Find<IModelLocator>()->GetVeltroContext())
      ->Register<IIronSourceService>(ServiceType::Public, adverts);
  Follow("display_ad");
  WaitFor("Popup/Popup_WatchAd");
  Wait(.1);
  // The reward is raised first, with no transactions in it, and then the advert is reported as
  // finished. Shown must hold an advert by then, which is why a moment passes after the popup.
  adverts->CompletedAdReward.Raise(MakeList<Ref<IPaymentTransaction>>({}));
  adverts->Shown.back()->Dispatch(true);
  WaitFor("Popup/Popup_RewardedAdvert");
  Wait(1);
  Press("Popup/Popup_RewardedAdvert", "Button");
  Lumen::StepUntil(&IsInLobby);
  EXPECT_FALSE(Find("Popup/Popup_RewardedAdvert"));
}

}  // namespace
}  // namespace Veltro
