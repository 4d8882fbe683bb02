#pragma once

#include <functional>
#include <span>
#include <typeindex>

#include "app/liveops/LiveOpsFactories.h"
#include "app/liveops/campaigns/ICrmItem.h"
#include "contracts/campaigns/CrmTarget.h"
#include "contracts/games/GameConfiguration.h"

namespace Veltro {

// They translate a campaign into what the live operations know: how it is shown, what it does, and where the
// player goes next.

using GameById = std::function<Ref<IGameConfiguration>(std::int32_t gameId)>;

// One of the targets that campaigns can have. A campaign reaches nobody if its own isn't offered.
struct CrmTargetKind {
  std::type_index Record;
  bool IsOffered;
  Ref<ILiveOpsTargetAction> (*Action)(ICrmTarget& target, const GameById& getGameById);
};
std::span<const CrmTargetKind> CrmTargetKinds();

Ref<Lumen::Texture> PictureOf(const ICrmItem& item, std::size_t index);  // one pixel where there is none
bool IsPicture(const Lumen::Texture& texture);                           // not that pixel

// None where nothing can be shown.
class CrmDisplayActionFactory final : public ILiveOpsDisplayActionFactory<ICrmItem> {
 public:
  Ref<ILiveOpsDisplayAction> Create(const ICrmItem& item) override;
};

class CrmTargetActionFactory final : public ILiveOpsTargetActionFactory<ICrmTarget>,
                                     public ILiveOpsMultiTargetActionFactory<ICrmItem> {
 public:
  explicit CrmTargetActionFactory(GameById getGameById) : getGameById_(std::move(getGameById)) {}

  Ref<ILiveOpsTargetAction> Create(ICrmTarget& target) override;
  std::vector<Ref<ILiveOpsTargetAction>> CreateMany(const ICrmItem& item) override;  // one for each target

 private:
  const GameById getGameById_;
};

class CrmEndLocationFactory final : public ILiveOpsMultiEndLocationFactory<ICrmItem> {
 public:
  explicit CrmEndLocationFactory(GameById getGameById) : getGameById_(std::move(getGameById)) {}

  // One for each target, be it none.
  std::vector<Ref<ILiveOpsEndLocation>> CreateMany(const ICrmItem& item) override;

 private:
  const GameById getGameById_;
};

}  // namespace Veltro
