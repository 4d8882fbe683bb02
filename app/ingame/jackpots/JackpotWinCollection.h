#pragma once

#include "app/ingame/jackpots/IJackpotWinCollection.h"

namespace Veltro {

class JackpotWinCollection final : public IJackpotWinCollection {
 public:
  using IJackpotWins::GetJackpotWins;
  // Of the kinds Single, MultiTier and InGameProgressive. Others throw a KeyNotFoundException.
  std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info& type) const override;

  void Add(const std::vector<Ref<IJackpotWin>>& wins);
  void ConsumeWin(const Ref<IJackpotWin>& win) override;
  void Clear() { wins_.clear(); }

 private:
  // By kind, in the order in which the first ones came.
  std::vector<std::pair<JackpotWinType, std::vector<Ref<IJackpotWin>>>> wins_;
};

}  // namespace Veltro
