#pragma once

#include <set>

#include "app/competitions/missions/Mission.h"

namespace Veltro {

struct GamesConfiguration;

namespace Domains::Missions {

// Missions are for games, and each one stays as long as one of its games is on offer.
class MissionCollection : public Tracked {
 public:
  explicit MissionCollection(std::function<Ref<Mission>()> createMission);
  ~MissionCollection() override;

  Event<List<Ref<Mission>>> MissionsAdded, MissionsRemoved;
  Event<List<Ref<Objective>>> ObjectivesAdded, ObjectivesRemoved;
  Event<List<Ref<IReward>>> MissionCompleted;

  std::vector<Ref<Mission>> Items() const;

  // These are all that there are. An absent list changes nothing.
  void Update(const List<Ref<DataContracts::Missions::IMission>>& records,
              const Veltro::Missions::Lifecycle* parentQuest = nullptr);
  void Update(const Ref<const GamesConfiguration>& configuration);
  void Dispose();  // all missions go

 private:
  struct Entry {
    Ref<Missions::Mission> Mission;
    std::set<std::int32_t> Games;
  };

  // Gives the mission if it is a new one.
  Ref<Mission> Attach(const Ref<DataContracts::Missions::IMission>& record,
                      const Veltro::Missions::Lifecycle* parentQuest);
  std::set<std::int32_t> KnownGamesOf(DataContracts::Missions::IMission& record) const;
  void Release(const std::vector<Entry>& removed);

  const std::function<Ref<Mission>()> createMission_;
  OrderedMap<Text, Entry> missions_;
  std::set<std::int32_t> games_;

  // What is passed on from the missions.
  const Listener<List<Ref<Objective>>> objectivesAdded_{
      this, [this](const List<Ref<Objective>>& added) { ObjectivesAdded.Raise(added); }};
  const Listener<List<Ref<Objective>>> objectivesRemoved_{
      this, [this](const List<Ref<Objective>>& removed) { ObjectivesRemoved.Raise(removed); }};
  const Listener<List<Ref<IReward>>> missionCompleted_{
      this, [this](const List<Ref<IReward>>& rewards) { MissionCompleted.Raise(rewards); }};
};

}  // namespace Domains::Missions
}  // namespace Veltro
