#pragma once

#include "app/economy/ILevelModel.h"
#include "contracts/player/Player.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct InitData;

// Keeps the latest levels that the backend has sent, and asks for more before the player has reached them
// all. What isn't there throws a std::out_of_range.
class LevelModel final : public Model, public virtual ILevelModel {
 public:
  static constexpr std::int32_t LevelBuffer = 5;  // so many beyond the player's own must be known

  void Initialize() override;
  void Reset() override { hasSession_ = false; }

  std::vector<Ref<ILevel>> GetLevels(std::int64_t startLevelNumber,
                                     std::int64_t endLevelNumber) const override;
  Ref<ILevel> TryGetLevel(std::int64_t levelNumber) const override;
  bool HasLevel(std::int64_t levelNumber) const override;
  List<Ref<ILevel>> GetLevelsAsReadOnly() const override { return levels_; }

  Ref<ILevel> MinLevel() const { return levels_->at(0); }
  Ref<ILevel> MaxLevel() const { return levels_->at(levels_->size() - 1); }
  Ref<ILevel> GetLevel(std::int64_t levelNumber) const;
  bool HasLevelWithExperience(std::int64_t experience) const;
  void RequestLevels();

 private:
  void TakeLevels(const List<Ref<ILevel>>& levels);
  void OnExperience(const Ref<IPlayerExperience>& experience);
  void OnSession(const Ref<const InitData>&);

  List<Ref<ILevel>> levels_ = EmptyList();  // by number
  bool hasSession_ = false;                 // its start brings levels, and says where to ask for more
};

}  // namespace Veltro
