#pragma once

#include "app/competitions/missions/MissionCollection.h"

namespace Veltro::Domains::Missions {

// Missions that belong together and run in the same time.
class Quest final : public MissionCollection {
 public:
  Quest(const Ref<ITime>& time, const Ref<IDeferredCallFactory>& calls);

  using MissionCollection::Update;
  void Update(const Ref<DataContracts::Missions::IQuest>& record);
  void Dispose();

  Veltro::Missions::Lifecycle& Lifecycle() { return lifecycle_; }

 private:
  Ref<DataContracts::Missions::IQuest> record_;
  Veltro::Missions::Lifecycle lifecycle_;
};

}  // namespace Veltro::Domains::Missions
