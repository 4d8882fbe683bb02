/*
 * Declares the service for recovery files. It adds no fields of its own, so successive calls
 * affect each other only through the files on disk.
 */
#pragma once

#include "framework/mvp/Model.h"
#include "games/packages/IRecoveryAssetService.h"

namespace Veltro {

struct PavexRecoveryLogResponse;

class RecoveryAssetService final : public Model, public virtual IRecoveryAssetService {
 public:
  void ClearRecoveryData(const IRecoveryAssetConfiguration& files,
                         const Text& persistentDataFilename) override;
  void SendRecoveryDataToServer(const Ref<const GameConfiguration>& game,
                                const IRecoveryAssetConfiguration& files) override;

 private:
  // True if the recovery file was there and has been removed; the retries file has no say.
  bool DeleteRecoveryFiles(const std::string& recoveryFilename, const std::string& retriesFilename);
  void RecoveryFileSent(const Ref<const PavexRecoveryLogResponse>& log);
  void FailedToSendRecoveryFile(const Failure& why);
};

}  // namespace Veltro
