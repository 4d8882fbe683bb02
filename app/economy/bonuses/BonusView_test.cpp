/*
 * Checks how a bonus popup ends when the backend's answer comes within the call to Collect, before
 * the view listens or as a refusal.
 */
#include "app/economy/bonuses/BonusView.h"

#include <gtest/gtest.h>

#include "app/economy/bonuses/CoinPopups.h"
#include "framework/app/TestModels.h"
#include "framework/errors/TestErrors.h"

namespace Veltro {
namespace {

// Its collection ends within the call.
class QuickBonus final : public CoinsRewardPresenter {
 public:
  Failure Refusal;

  void Initialize() override { Collect(); }
  void Collect() override {
    // Unset, as by default, it means that the collection succeeds.
    if (Refusal) {
      OnCollectionFailed(Refusal);
    } else {
      OnCollectionSuccess();
    }
  }
  void Consume() override { TriggerCompleted(); }
};

class QuickBonusView final : public BonusView<QuickBonus, Prefabs::Popups::ManualBonusProperties> {};

class BonusViewTest : public testing::Test {
 protected:
  const Lumen::Handle<TestModels> models = Lumen::Object::Make("Models")->Add<TestModels>();
  const Lumen::Handle<Lumen::Object> popup = Lumen::Object::Make("Popup");
  // Presenter and view sit on the same object.
  const Lumen::Handle<QuickBonus> bonus = popup->Add<QuickBonus>();
  const Lumen::Handle<QuickBonusView> view = popup->Add<QuickBonusView>();
};

TEST_F(BonusViewTest, KnowsOfACollectionThatEndedBeforeIt) {
  // The presenter must go first: the view then misses CollectionComplete and can learn of it only
  // from the presenter's IsCollected.
  bonus->Initialize();
  view->Initialize();
  EXPECT_TRUE(view->IsCollected);
}

TEST_F(BonusViewTest, ABonusThatCantBeCollectedLeavesOnceThePlayerHasReadIt) {
  int completed = 0;
  bonus->Completed.Add([&] { ++completed; });
  bonus->Refusal = MakeFailure<Exception>("Taken");
  bonus->Initialize();
  // The failure alone completes nothing; dismissing the error does.
  EXPECT_EQ(completed, 0);
  EXPECT_EQ(DismissError(*models), Error::InvalidBonus->Description);
  EXPECT_EQ(completed, 1);
}

}  // namespace
}  // namespace Veltro
