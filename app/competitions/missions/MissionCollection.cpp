#include "app/competitions/missions/MissionCollection.h"

#include "contracts/games/GameConfiguration.h"

namespace Veltro::Domains::Missions {

MissionCollection::MissionCollection(std::function<Ref<Mission>()> createMission)
    : createMission_(std::move(createMission)) {
  if (!createMission_) throw ArgumentException("Missing: createMission");
}

// Others may still hold the missions.
MissionCollection::~MissionCollection() {
  for (const auto& mission : Items()) mission->Dispose();
}

std::vector<Ref<Mission>> MissionCollection::Items() const {
  std::vector<Ref<Mission>> missions;
  for (const auto& [id, entry] : missions_) missions.push_back(entry.Mission);
  return missions;
}

void MissionCollection::Update(const List<Ref<DataContracts::Missions::IMission>>& records,
                               const Veltro::Missions::Lifecycle* parentQuest) {
  if (!records) return;
  std::vector<Ref<Mission>> added;
  std::set<Text> named;
  for (const auto& record : *records) {
    if (!record) continue;
    named.insert(record->InstanceId);
    if (const auto mission = Attach(record, parentQuest)) added.push_back(mission);
  }
  if (!added.empty()) MissionsAdded.Raise(MakeList(std::move(added)));
  const auto removed = missions_.KeepOnly(named);
  if (!removed.empty()) Release(removed);
}

Ref<Mission> MissionCollection::Attach(const Ref<DataContracts::Missions::IMission>& record,
                                       const Veltro::Missions::Lifecycle* parentQuest) {
  auto games = KnownGamesOf(*record);
  if (games.empty()) return nullptr;
  Entry& entry = missions_[record->InstanceId];
  entry.Games.merge(games);
  const bool isNew = !entry.Mission;
  if (isNew) {
    entry.Mission = createMission_();
    entry.Mission->ObjectivesAdded.Add(objectivesAdded_);
    entry.Mission->ObjectivesRemoved.Add(objectivesRemoved_);
    entry.Mission->Completed.Add(missionCompleted_);
  }
  const Ref<Mission> mission = entry.Mission;  // whatever its listeners do
  mission->Update(record);
  if (missions_.Find(record->InstanceId)) mission->SetParentQuest(parentQuest);
  return isNew ? mission : nullptr;
}

std::set<std::int32_t> MissionCollection::KnownGamesOf(DataContracts::Missions::IMission& record) const {
  if (record.GameAssignment == GameAssignmentType::All) return games_;
  std::set<std::int32_t> known;
  for (const std::int32_t id : GameIdsOf(record)) {
    if (games_.contains(id)) known.insert(id);
  }
  return known;
}

void MissionCollection::Update(const Ref<const GamesConfiguration>& configuration) {
  if (!configuration) return;
  games_.clear();
  if (configuration->Games) {
    for (const auto& game : *configuration->Games) games_.insert(game->GameId);
  }
  std::set<Text> offered;
  for (auto& [id, entry] : missions_) {
    std::erase_if(entry.Games, [this](std::int32_t game) { return !games_.contains(game); });
    if (!entry.Games.empty()) offered.insert(id);
  }
  const auto removed = missions_.KeepOnly(offered);
  if (!removed.empty()) Release(removed);
}

void MissionCollection::Dispose() { Release(missions_.KeepOnly(std::set<Text>())); }

void MissionCollection::Release(const std::vector<Entry>& removed) {
  std::vector<Ref<Mission>> missions;
  std::vector<Ref<Objective>> objectives;
  for (const auto& [mission, games] : removed) {
    mission->ObjectivesAdded.Remove(objectivesAdded_);
    mission->ObjectivesRemoved.Remove(objectivesRemoved_);
    mission->Completed.Remove(missionCompleted_);
    mission->Dispose();
    missions.push_back(mission);
    for (const auto& objective : mission->Items()) objectives.push_back(objective);
  }
  ObjectivesRemoved.Raise(MakeList(std::move(objectives)));
  MissionsRemoved.Raise(MakeList(std::move(missions)));
}

}  // namespace Veltro::Domains::Missions
