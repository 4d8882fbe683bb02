/*
 * Keeps a group of missions and their shared lifecycle in step with the latest quest record, whose
 * start and end the lifecycle reads through callbacks.
 */
#include "app/competitions/missions/Quest.h"

namespace Veltro::Domains::Missions {

Quest::Quest(const Ref<ITime>& time, const Ref<IDeferredCallFactory>& calls)
    : MissionCollection([time, calls] { return MakeRef<Mission>(time, calls); }),
      lifecycle_(
          time, calls, [this] { return record_ ? record_->StartTime : DateTime(); },
          [this] { return record_ ? record_->EndTime : DateTime(); }) {}

void Quest::Update(const Ref<DataContracts::Missions::IQuest>& record) {
  if (!record || record == record_) return;
  // Stored first, since the lifecycle's callbacks take the times from it.
  record_ = record;
  Update(record->Missions, &lifecycle_);
  lifecycle_.ScheduleStateChangeEvents();
  lifecycle_.RefreshState(Veltro::Missions::StateFactory.Create(record->Status));
}

void Quest::Dispose() {
  lifecycle_.TeardownStateEvents();
  MissionCollection::Dispose();
}

}  // namespace Veltro::Domains::Missions
