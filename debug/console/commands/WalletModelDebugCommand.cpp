#include "app/economy/IWalletModel.h"
#include "debug/console/DebugCommand.h"

namespace Veltro {
namespace {

class WalletModelDebugCommand final : public DebugCommand {
 public:
  void PrintServerBalance() { Log::Info(this, "ServerBalance: {0}", Model().ServerBalance().Value()); }
  void PrintDisplayBalance() { Log::Info(this, "DisplayBalance: {0}", Model().DisplayBalance().Value()); }
  void PrintIsPurchasing() { Log::Info(this, "IsPurchasing: {0}", Model().IsPurchasing()); }
  void PrintIsResumptionRequired() {
    Log::Info(this, "IsResumptionRequired: {0}", Model().IsResumptionRequired());
  }
  void PrintResumptionHasBeenAttemptedRecently() {
    Log::Info(this, "ResumptionHasBeenAttemptedRecently: {0}", Model().ResumptionHasBeenAttemptedRecently());
  }
  void SynchronizeDisplayBalance() { Model().SynchronizeDisplayBalance(); }
  void DecrementDisplayBalance(std::int64_t amount) { Model().DecrementDisplayBalance(amount); }
  void IncrementDisplayBalance(std::int64_t amount) { Model().IncrementDisplayBalance(amount); }

 private:
  IWalletModel& Model() { return *Get<IWalletModel>(); }
};

const CommandsOf<WalletModelDebugCommand> walletCommands{
    {"PrintServerBalance", DebugGroups::User, "Logs the latest balance recieved from the server",
     &WalletModelDebugCommand::PrintServerBalance},
    {"PrintDisplayBalance", DebugGroups::User, "Logs the balance currently shown to the user",
     &WalletModelDebugCommand::PrintDisplayBalance},
    {"PrintIsPurchasing", DebugGroups::Payments, "Are we purchasing something",
     &WalletModelDebugCommand::PrintIsPurchasing},
    {"PrintIsResumptionRequired", DebugGroups::Payments, "Is payment resumption required",
     &WalletModelDebugCommand::PrintIsResumptionRequired},
    {"PrintResumptionHasBeenAttemptedRecently", DebugGroups::Payments,
     "Was payment resumption attempted recently",
     &WalletModelDebugCommand::PrintResumptionHasBeenAttemptedRecently},
    {"SynchronizeDisplayBalance", DebugGroups::Payments, "Set the display balance to the server balance",
     &WalletModelDebugCommand::SynchronizeDisplayBalance},
    {"DecrementDisplayBalance", DebugGroups::Payments, "Decrement the display balance, amount required",
     &WalletModelDebugCommand::DecrementDisplayBalance},
    {"IncrementDisplayBalance", DebugGroups::Payments, "Incement the display balance, amount required",
     &WalletModelDebugCommand::IncrementDisplayBalance}};

}  // namespace
}  // namespace Veltro
