/*
 * Looks into two LiveOps models: one holds the pending item, the other the end location. Most
 * commands only log, by flag or by class name; ClearPendingEndLocation is the one that changes
 * something. The name commands first make sure that there is an object, then let ClassOf name it.
 */
#include "app/liveops/ILiveOpsEndLocationModel.h"
#include "app/liveops/ILiveOpsModel.h"
#include "base/TypeName.h"
#include "debug/console/DebugCommand.h"

namespace Veltro {
namespace {

class LiveOpsModelDebugCommand final : public DebugCommand {
 public:
  void PrintHasPendingItem() {
    Log::Info(this, "HasPendingItem: {0}", Get<ILiveOpsModel>()->HasPendingItem());
  }
  void PrintPendingItemName() {
    const auto model = Get<ILiveOpsModel>();
    // Asked first because the item is dereferenced below to find its class.
    if (!model->HasPendingItem()) return Log::Warn(this, "There is no pending item");
    Log::Info(this, "Item Name: {0}", ClassOf(*model->GetPendingItem()));
  }
  void PrintHasEndLocation() { Log::Info(this, "HasEndLocation: {0}", EndLocations().HasEndLocation()); }
  void PrintHasReadyEndLocation() {
    Log::Info(this, "HasReadyEndLocation: {0}", EndLocations().HasReadyEndLocation());
  }
  void PrintEndLocationName() {
    // Fetched once and tested, so the object that is named is the one that was checked.
    const auto location = EndLocations().EndLocation();
    if (!location) return Log::Warn(this, "There is no pending end location");
    Log::Info(this, "End Location Name: {0}", ClassOf(*location));
  }
  void ClearPendingEndLocation() { EndLocations().Clear(); }

 private:
  ILiveOpsEndLocationModel& EndLocations() { return *Get<ILiveOpsEndLocationModel>(); }

  // Takes the object by reference: for a polymorphic type, typeid then yields the class of the
  // actual object, not that of the interface it was fetched through. Passing the pointer itself
  // would name the pointer type.
  template <class T>
  static std::string_view ClassOf(const T& object) {
    return SimpleTypeName(typeid(object));
  }
};

const CommandsOf<LiveOpsModelDebugCommand> liveOpsCommands{
    {"PrintHasPendingItem", DebugGroups::LiveOps, "Is there any pending LiveOps Item?",
     &LiveOpsModelDebugCommand::PrintHasPendingItem},
    {"PrintPendingItemName", DebugGroups::LiveOps, "The class name of the Pending LiveOps Item",
     &LiveOpsModelDebugCommand::PrintPendingItemName},
    {"PrintHasEndLocation", DebugGroups::LiveOps, "Is there any pending End Locations?",
     &LiveOpsModelDebugCommand::PrintHasEndLocation},
    {"PrintHasReadyEndLocation", DebugGroups::LiveOps, "Is there any ready pending End Locations?",
     &LiveOpsModelDebugCommand::PrintHasReadyEndLocation},
    {"PrintEndLocationName", DebugGroups::LiveOps, "The class name of the pending End Location",
     &LiveOpsModelDebugCommand::PrintEndLocationName},
    {"ClearPendingEndLocation", DebugGroups::LiveOps, "Clear any pending End Location",
     &LiveOpsModelDebugCommand::ClearPendingEndLocation}};

}  // namespace
}  // namespace Veltro
