/*
 * Checks the rewards service and its manager together, with a test backend that records calls and
 * is answered by hand. Entries are built from JSON and published, sent as an answer or given to
 * the manager directly, and the ids still waiting are read back. The cases cover confirmed
 * collecting, syncing by type, entries without an item and a change of player.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/economy/rewards/RewardsService.h"
#include "backend/api/TestEbrix.h"
#include "backend/routing/TestUser.h"
#include "base/Format.h"

namespace Veltro {
namespace {

using testing::UnorderedElementsAre;

class RewardsTest : public testing::Test {
 protected:
  // The rest is further JSON fields as text; the doubled braces are how Format writes single ones.
  static Ref<IUncollectedReward> Entry(std::int64_t id, const std::string& rest) {
    return ToObject<UncollectedReward>(
        *KeptJson::Parse(Format(R"({{"uncollected_reward_id": {0}, {1}}})", id, rest)));
  }
  static Ref<IUncollectedReward> Drip(std::int64_t id, std::int32_t reward) {
    return Entry(
        id,
        Format(
            R"("source": "drip_package", "linked_id": "1", "item": {{"id": {0}, "type": "coins", "value": 5}})",
            reward));
  }
  static List<Ref<IUncollectedReward>> ListOf(std::vector<Ref<IUncollectedReward>> entries) {
    return MakeList(std::move(entries));
  }
  // No source matches everything. Each id is dereferenced, so the entries listed here must have
  // one.
  std::vector<std::int64_t> Waiting() const {
    std::vector<std::int64_t> ids;
    for (const auto& entry : rewards->GetUncollectedRewardsFromSource({})) {
      ids.push_back(*entry->UncollectedRewardId);
    }
    return ids;
  }
  void Answer(std::vector<Ref<IUncollectedReward>> entries) {
    const auto data = MakeRef<UncollectedRewardsData>();
    data->UncollectedRewards = ListOf(std::move(entries));
    ebrix->Reply(data);
  }

  const Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  const Ref<DataRouterService> router = MakeRef<DataRouterService>();
  const Ref<TestUser> user = MakeRef<TestUser>("a1");
  const Ref<RewardsManager> rewards = MakeRef<RewardsManager>();
  // Declared last, since it is built from the members above.
  const Ref<RewardsService> service = MakeRef<RewardsService>(rewards, ebrix, router, user);
};

TEST_F(RewardsTest, OnlyWhatTheBackendConfirmsIsCollected) {
  router->Publish<Sequence<IUncollectedReward>>(ListOf({Drip(1, 5), Drip(2, 6)}));
  EXPECT_THAT(Waiting(), UnorderedElementsAre(1, 2));

  // Without a linked id the source takes in both packages, so ids 1 and 2 are sent.
  const auto collecting = service->Collect(EmptyList(), RewardSource{{}, RewardSourceType::DripPackage});
  EXPECT_THAT(*ebrix->Calls.back().Argument<List<std::int64_t>>(), UnorderedElementsAre(1, 2));
  const auto collected = MakeRef<RewardsCollectedData>();
  const auto one = MakeRef<RewardCollectedData>();
  one->Id = 1;
  collected->CollectedRewards = MakeList<Ref<IRewardCollectedData>>({one});
  ebrix->Reply(collected);
  EXPECT_EQ(collecting->State(), PromiseState::Fulfilled);
  EXPECT_THAT(Waiting(), UnorderedElementsAre(2));

  // The empty answer is about missions only, so entry 2, a drip package, stays; the refresh
  // without types then removes it.
  service->Refresh({RewardSourceType::Mission});
  Answer({});
  EXPECT_THAT(Waiting(), UnorderedElementsAre(2));
  service->Refresh({});
  Answer({});
  EXPECT_THAT(Waiting(), UnorderedElementsAre());
}

TEST_F(RewardsTest, ARewardWithoutContentCanBeCollectedBySource) {
  List<Ref<IReward>> added;
  rewards->RewardsAdded.Add(service.Get(), [&](const List<Ref<IReward>>& touched) { added = touched; });
  rewards->Update(ListOf({Entry(3, R"("source": "mission", "linked_id": "m")"), Drip(4, 5)}));
  // Entry 3 has no item, so only the item of entry 4 is announced.
  EXPECT_EQ(added->size(), 1U);
  service->Collect(EmptyList(), RewardSource{"m", RewardSourceType::Mission});
  EXPECT_THAT(*ebrix->Calls.back().Argument<List<std::int64_t>>(), UnorderedElementsAre(3));
}

TEST_F(RewardsTest, AnAnswerAboutAnotherPlayerChangesNothing) {
  service->Refresh({});
  // The account changes before the old request is answered, so WhileSamePlayer drops the answer
  // and entry 1 isn't added.
  user->AccountId = "a2";
  user->UserChanged.Raise(nullptr);
  Answer({Drip(1, 5)});
  EXPECT_THAT(Waiting(), UnorderedElementsAre());
}

}  // namespace
}  // namespace Veltro
