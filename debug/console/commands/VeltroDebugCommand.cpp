#include "core/routines/DiskUtility.h"
#include "debug/console/DebugCommand.h"
#include "framework/ui/text/GroupedText.h"

namespace Veltro {
namespace {

class VeltroDebugCommand final : public DebugCommand {
 public:
  void PrintDiskUsage() {
    const IDiskUtility& disk = DiskUtility::Instance();
    Log::Info(this, "Out of Space? {0}", disk.IsOutOfSpace());
    Log::Info(this, "Free Space: {0}mb", GroupedText(disk.FreeSpace()));
    Log::Info(this, "Usable Space: {0}mb", GroupedText(disk.UsableSpace()));
    Log::Info(this, "Used Space: {0}mb", GroupedText(disk.UsedSpace()));
    Log::Info(this, "Total Space: {0}mb", GroupedText(disk.TotalSpace()));
  }
};

const CommandsOf<VeltroDebugCommand> diskCommands{{"PrintDiskUsage", DebugGroups::Settings,
                                                   "Logs disk usage statistics",
                                                   &VeltroDebugCommand::PrintDiskUsage}};

}  // namespace
}  // namespace Veltro
