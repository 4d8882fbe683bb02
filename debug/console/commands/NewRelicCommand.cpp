/*
 * Two commands that try out the New Relic reporting: one asks the service to crash the
 * application, the other records an exception and then throws it.
 */
#include "bridges/telemetry/INewRelicService.h"
#include "debug/console/DebugCommand.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

// Before the services stand, nothing happens.
class NewRelicCommand final : public DebugCommand {
 public:
  void TestNewRelicApplicationCrash() {
    if (const auto& context = Context()) context->NewRelic()->CrashNow("Crash caused by Debug Command");
  }
  void TestNewRelicException() {
    const auto& context = Context();
    if (!context) return;
    const Exception exception("Test new relic exception");
    // Recorded before the throw, which ends the method. The event and the exception that leaves
    // the command carry the same message.
    context->NewRelic()->RecordExceptionEvent(exception.Message(), {}, {}, {});
    throw exception;
  }

 private:
  // May return an empty reference, so both commands test it before they use the service.
  static const Ref<IVeltroContext>& Context() {
    return ApplicationConfigurationStorage::Instance().VeltroContext();
  }
};

const CommandsOf<NewRelicCommand> monitoringCommands{
    {"TestNewRelicApplicationCrash", DebugGroups::NewRelic, "Causes an application crash",
     &NewRelicCommand::TestNewRelicApplicationCrash},
    {"TestNewRelicException", DebugGroups::NewRelic, "Causes an unknown exception",
     &NewRelicCommand::TestNewRelicException}};

}  // namespace
}  // namespace Veltro
