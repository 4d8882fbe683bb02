/*
 * Holds the bet of one game at one player level. The getters return results stored by the last
 * change, except BetIndex, which searches the list at each call.
 */
#pragma once

#include "contracts/games/GameConfiguration.h"
#include "games/catalogue/IBetConfiguration.h"

namespace Veltro {

class BetConfiguration final : public IBetConfiguration {
 public:
  static constexpr std::uint32_t NoIndex = UINT32_MAX;  // of a line bet that the game doesn't have

  // The game has at least one denomination.
  BetConfiguration(Ref<IGameConfiguration> game, std::int32_t level, std::int64_t totalBet);

  List<std::int64_t> AvailableBets() const override { return availableBets_; }
  std::uint32_t MaxBetLevel() const override { return maxBetLevel_; }
  std::uint32_t MinBetLevel() const override { return minBetLevel_; }
  std::int64_t TotalBet() const override { return totalBet_; }
  std::int64_t LineBet() const override { return lineBet_; }
  std::int64_t BetMultiplier() const override { return betMultiplier_; }
  // Gives NoIndex while the line bet is not among the available ones, so check before using it as
  // a position.
  std::uint32_t BetIndex() const override { return IndexOf(lineBet_); }

  void ChangeLevel(std::int32_t level) override;
  void ChangeTotalBet(std::int64_t totalBet) override;

 private:
  std::uint32_t IndexOf(std::int64_t amount) const;
  void FindLevels();

  const Ref<IGameConfiguration> game_;
  // Filled from game_ when constructed, so it must stay declared after it.
  const List<std::int64_t> availableBets_;
  std::int32_t level_;
  // Both levels are positions in availableBets_, not amounts or player levels.
  std::uint32_t maxBetLevel_ = 0;
  std::uint32_t minBetLevel_ = 0;
  std::int64_t totalBet_ = 0;
  std::int64_t lineBet_ = 0;
  std::int64_t betMultiplier_ = 0;
};

}  // namespace Veltro
