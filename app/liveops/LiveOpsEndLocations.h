/*
 * Describes the places an item can lead to, each usable once. A location starts out ready, and
 * Execute moves it to executed, from where there is no way back. To go to the same place again,
 * Clone makes a new object with the same target and a fresh state.
 */
#pragma once

#include "base/Exception.h"
#include "base/Text.h"
#include "contracts/games/GameTypes.h"

namespace Veltro {

struct Catalog;
using ICatalog = const Catalog;
struct GameConfiguration;
using IGameConfiguration = const GameConfiguration;
struct Product;
using IProduct = const Product;

enum class LiveOpsEndLocationState : std::int32_t { Ready, Executed };

// A place that the app goes to once.
class LiveOpsEndLocation {
 public:
  virtual ~LiveOpsEndLocation() = default;

  bool IsReady() const { return state_ == LiveOpsEndLocationState::Ready; }
  bool HasExecuted() const { return state_ == LiveOpsEndLocationState::Executed; }
  // Marks the location as used and does no navigation itself. A second call throws, so check
  // IsReady first.
  void Execute() {
    if (HasExecuted()) {
      throw InvalidOperationException("EndLocation was already Executed, Execute can only be called once!");
    }
    state_ = LiveOpsEndLocationState::Executed;
  }
  // Implementations construct a new object instead of copying this one, so the state begins at
  // Ready even if this one has been executed.
  virtual Ref<LiveOpsEndLocation> Clone() const = 0;  // which is ready again

 private:
  LiveOpsEndLocationState state_ = LiveOpsEndLocationState::Ready;
};
using ILiveOpsEndLocation = LiveOpsEndLocation;

class LiveOpsGameEndLocation final : public LiveOpsEndLocation {
 public:
  explicit LiveOpsGameEndLocation(Ref<IGameConfiguration> game) : Game(std::move(game)) {}
  Ref<ILiveOpsEndLocation> Clone() const override { return MakeRef<LiveOpsGameEndLocation>(Game); }

  const Ref<IGameConfiguration> Game;
};
using ILiveOpsGameEndLocation = LiveOpsGameEndLocation;

class LiveOpsCategoryEndLocation final : public LiveOpsEndLocation {
 public:
  explicit LiveOpsCategoryEndLocation(GameCategory category) : Category(category) {}
  Ref<ILiveOpsEndLocation> Clone() const override { return MakeRef<LiveOpsCategoryEndLocation>(Category); }

  const GameCategory Category;
};
using ILiveOpsCategoryEndLocation = LiveOpsCategoryEndLocation;

// The shop, with a product of the campaign's own catalogue.
class LiveOpsProductEndLocation final : public LiveOpsEndLocation {
 public:
  LiveOpsProductEndLocation(Ref<ICatalog> crmCatalog, Ref<ICatalog> upsaleCatalog, Text offerId)
      : CrmCatalog(std::move(crmCatalog)),
        UpsaleCatalog(std::move(upsaleCatalog)),
        OfferId(std::move(offerId)) {}
  Ref<ILiveOpsEndLocation> Clone() const override {
    const auto clone = MakeRef<LiveOpsProductEndLocation>(CrmCatalog, UpsaleCatalog, OfferId);
    // Product is not a constructor argument, so it has to be carried over by hand. Without this
    // line the clone would forget what the player chose.
    clone->Product = Product;
    return clone;
  }

  // Not const like its neighbours, because the choice comes after construction.
  Ref<IProduct> Product;  // none until the player has chosen one
  const Ref<ICatalog> CrmCatalog;
  const Ref<ICatalog> UpsaleCatalog;
  const Text OfferId;
};
using ILiveOpsProductEndLocation = LiveOpsProductEndLocation;

}  // namespace Veltro
