/*
 * Plays the app with both fakes: a purchase that never touches the store, and a player whom nobody
 * had to sign in.
 */
#include "startup/FakeModels.h"

#include "bridges/social/IFacebookModel.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

// As the first base of FakeModelsTest it is constructed before MachineTest, so the fakes are asked
// for before the app starts.
struct BothFakes {
  BothFakes() {
    EXPECT_TRUE(UseFakeModel("wallet") && UseFakeModel("facebook"));
    EXPECT_FALSE(UseFakeModel("store"));
  }
};

// The app plays with them as with its own models.
class FakeModelsTest : public BothFakes, public MachineTest {};

TEST_F(FakeModelsTest, TheShopSellsWithoutAStore) {
  Press("Screen/View_TopBar/Balance", "Buy");
  Buy("1,000,000", "");
  WaitFor("Alert/Popup_PaymentProcessingRegular");
  WaitFor("Alert/Popup_PaymentCompleteRegular");
  Wait(1.5);
  Picture("A fake purchase");
  EXPECT_TRUE(Store::Orders().empty());
  // The backend's balance is still the 100'000 that the player began with.
  EXPECT_EQ(Booked(), 100'000);
}

TEST_F(FakeModelsTest, SomebodyIsSignedInWithoutANetwork) {
  const auto network = Get<IFacebookModel>();
  // UserImage holds nothing until the picture has come.
  Lumen::StepUntil([&] { return network->UserImage().Value().operator bool(); });
  Press("Screen/View_LobbyTopBar/Buttons/LoyaltyButton", "Button");
  WaitFor("Popup/Popup_Loyalty");
  Wait(1.5);
  Picture("Signed in with the fake network");
  const auto name = FindBelow(Find("Popup/Popup_Loyalty"), "PlayerName")->Get<Lumen::Label>();
  EXPECT_NE(name->Text().find("Ann"), std::string::npos) << name->Text();
}

}  // namespace
}  // namespace Veltro
