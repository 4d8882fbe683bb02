/*
 * Checks how a multi-tier jackpot win is played out on the wheel: where it lands and in what
 * order, what that adds up to, and when the win is collected. Win() makes the record, StartMtj()
 * lays out the wheel from it, and Play() rewards one win after another until none is left. The
 * fixture puts the services of JackpotsTest into a context, from which the models under test are
 * served.
 */
#include "app/ingame/jackpots/MtjModel.h"

#include "app/ingame/jackpots/JackpotsModel.h"
#include "app/ingame/jackpots/TestJackpots.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/scene/Object.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class MtjModelTest : public JackpotsTest {
 protected:
  class Models final : public ModelLocator {
    void CreateModels() override {
      AddModel<JackpotsModel>();
      AddModel<MtjModel>();
    }
  };

  MtjModelTest() {
    // The services are registered before the context goes to the models and before the model is
    // asked for, so that they are there whenever a model looks them up.
    context->Register<IEbrixService>(ServiceType::Public, ebrix);
    context->Register<IDataRouterService>(ServiceType::Public, router);
    context->Register<IJackpotsService>(ServiceType::Public, jackpots);
    models->SetVeltroContext(context);
    model = models->Get<IMtjModel>();
  }

  // The coin prizes are 500, 1000, 1500 and so on.
  static Ref<JackpotMultiTierWin> Win(std::vector<MultiTierType> possibleTiers, int possibleCoins,
                                      std::vector<MultiTierType> tiers, std::vector<std::int32_t> coins,
                                      std::int32_t plays) {
    // The coins are indexes into the fixed prizes, counted from 0, so a 3 stands for the prize of
    // 500 * 4 = 2000.
    const auto win = MakeRef<JackpotMultiTierWin>();
    win->Id = 7;
    win->MaxNumberOfWins = plays;
    std::vector<Ref<IPossibleTierWin>> tierWins;
    for (const MultiTierType type : possibleTiers) {
      const auto tier = MakeRef<PossibleTierWin>();
      tier->MultiTierType = type;
      tier->Value = 100'000 * static_cast<int>(type);
      tierWins.push_back(tier);
    }
    std::vector<Ref<IPossibleFixedWin>> fixedWins;
    for (int i = 1; i <= possibleCoins; ++i) {
      const auto prize = MakeRef<PossibleFixedWin>();
      prize->Value = 500 * i;
      fixedWins.push_back(prize);
    }
    win->PossibleTierWins = MakeList(std::move(tierWins));
    win->PossibleFixedWins = MakeList(std::move(fixedWins));
    win->TierWins = MakeList(std::move(tiers));
    win->FixedWins = MakeList(std::move(coins));
    return win;
  }

  // Gives the positions on which it lands.
  std::vector<std::int32_t> Play() {
    std::vector<std::int32_t> positions;
    // Ends only because rewarding a win moves the model on to the next one. The rewarded win must
    // be the one that was current.
    while (const auto next = model->TryGetCurrentWin()) {
      positions.push_back(next->WheelPosition);
      EXPECT_EQ(model->RewardCurrentWin(), next);
    }
    return positions;
  }

  const Ref<VeltroContext> context = MakeRef<VeltroContext>();
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  Lumen::Handle<IMtjModel> model;
};

TEST_F(MtjModelTest, PaysCoinsFirstAndOneTierAtTheEnd) {
  using enum MultiTierType;
  // In the first case the coins 3, 0, 3 are paid as 500, 2000 and 2000, smallest first, and Grand
  // adds 300,000, which makes 304,500. In the last one both plays go to coins, so Grand is not
  // reached.
  const struct {
    std::vector<MultiTierType> Tiers;
    std::vector<std::int32_t> Coins;
    std::int32_t Plays;
    std::vector<std::int32_t> Positions;
    std::int64_t Total;
  } cases[] = {{{Grand}, {3, 0, 3}, 4, {1, 5, 5, 0}, 304'500},
               {{Mini}, {11}, 2, {15, 12}, 106'000},
               {{Mega, Grand}, {}, 2, {8}, 200'000},
               {{Grand}, {0, 1, 2}, 2, {1, 2}, 1500}};
  for (const auto& [tiers, coins, plays, positions, total] : cases) {
    model->StartMtj(Win({Mini, Mega, Grand}, 12, tiers, coins, plays), {});
    EXPECT_EQ(Play(), positions);
    EXPECT_EQ(model->TotalWinnings(), total);
    // The same model serves all the cases, so each wheel ends before the next one starts.
    model->EndMtj();
  }
}

TEST_F(MtjModelTest, ATornRecordStillMakesAWheelAndIsCollected) {
  const auto win = Win({MultiTierType::Mini}, 3, {}, {2, 2}, 4);
  // The manager must know of the win too, as the test later checks that collecting it removes it
  // from the user's wins.
  manager->Update(MakeList<Ref<IJackpotWin>>({win}));
  model->StartMtj(win, {"packs/reel.png"});
  // An assertion, not an expectation, since the lines below index into the segments.
  ASSERT_EQ(model->Segments().size(), 16);
  for (std::int32_t i = 0; i < 16; ++i) EXPECT_EQ(model->Segments()[i]->WheelPosition, i);
  const auto grand = dynamic_pointer_cast<const MtjTierSegment>(model->Segments().front());
  EXPECT_EQ(grand->TierWin->MultiTierType, MultiTierType::Grand);
  EXPECT_EQ(grand->Value, 0);
  // Position 5 belongs to the fourth coin prize, and the record has only three.
  EXPECT_EQ(model->Segments()[5]->Value, 0);

  EXPECT_THAT(Play(), ElementsAre(3, 3));
  EXPECT_FALSE(model->RewardCurrentWin());
  EXPECT_EQ(model->TotalWinnings(), 3000);
  EXPECT_EQ(ebrix->Calls.at(0).Argument<std::int32_t>(), 7);
  ebrix->Reply(MakeRef<JackpotWinCollectedData>());
  EXPECT_EQ(model->CollectedPromise()->State(), PromiseState::Fulfilled);
  EXPECT_FALSE(jackpots->UserWins()->HasJackpotWins<IJackpotMultiTierWin>());

  // The reply alone doesn't make the balance update pending. Ending the wheel does, and resetting
  // the models clears it.
  EXPECT_FALSE(model->PendingBalanceUpdate());
  model->EndMtj();
  EXPECT_TRUE(model->PendingBalanceUpdate());
  EXPECT_TRUE(model->Segments().empty());
  models->ResetModels();
  EXPECT_FALSE(model->PendingBalanceUpdate());
}

}  // namespace
}  // namespace Veltro
