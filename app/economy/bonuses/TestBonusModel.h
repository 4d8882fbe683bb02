/*
 * Stands in for the bonus model in tests. A test fills Bonuses, readers see them through the
 * snapshot that Held makes, and each call of Collect is recorded together with a promise that
 * stays pending until the test settles it.
 */
#pragma once

#include "app/economy/IBonusModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct TestBonuses final : IBonusStoreReader {
  explicit TestBonuses(std::vector<Ref<IBonus>> all) : All(std::move(all)) {}

  std::vector<Ref<IBonus>> All;

 private:
  const std::vector<Ref<IBonus>>& Bonuses() const override { return All; }
};

// The bonuses that the test gives, and collections that end when it says so.
class TestBonusModel final : public Model, public virtual IBonusModel {
 public:
  std::vector<Ref<IBonus>> Bonuses;
  std::vector<std::vector<BonusType>> Collected;  // the types of each call
  std::vector<Ref<Promise<>>> Collections;
  std::int32_t Refreshes = 0;
  struct : RecordSource {
    RouterCollection& Routers() override { return All; }
    RouterCollection All;
  } NewBonuses;

  using IBonusModel::Collect;
  // The promise at index n belongs to the types at index n of Collected, so a test answers the
  // first call through Collections.at(0).
  Ref<Promise<>> Collect(const std::vector<BonusType>& types) override {
    Collected.push_back(types);
    return Collections.emplace_back(MakeRef<Promise<>>());
  }
  bool IsRefused(BonusType) const override { return false; }
  Ref<Promise<>> RefreshBonusStatus() override {
    ++Refreshes;
    return PromiseFactory::CreateFulfilledPromise();
  }

 private:
  // The list is copied for each call, so a reader fetched earlier doesn't see bonuses that are
  // assigned later.
  Ref<const IBonusStoreReader> Held() const override { return MakeRef<TestBonuses>(Bonuses); }
  RecordSource& Arrivals() override { return NewBonuses; }
};

}  // namespace Veltro
