#pragma once

#include "app/economy/IBalanceLevelModel.h"
#include "app/rest/ServiceClients.h"
#include "framework/app/ModelClient.h"

namespace Veltro {

struct Player;

class BalanceLevelModel final : public Model, public virtual IBalanceLevelModel {
 public:
  void Initialize() override;

  IBindableProperty<std::int32_t>& BalanceLevelIconId() override { return balanceLevelIconId_; }
  Ref<Promise<>> UpdateBalanceLevelList() override;
  void InitializeBalanceLevels() override;

 private:
  void CheckBalanceLevel(std::int64_t balance);
  void OnUserChanged(const Ref<const Player>&) { balance_.reset(); }

  ModelClient<BalanceLevelApi> balanceLevelApi_;
  List<Ref<ILevelDetail>> balanceLevels_;  // none until they are loaded
  bool isAwaited_ = false;                 // by a badge that shows already
  std::optional<std::int64_t> balance_;    // the player's at the last check
  MutableBindableProperty<std::int32_t> balanceLevelIconId_;
};

}  // namespace Veltro
