/*
 * Deletes a game's recovery files, or hands the contents of its recovery file to the backend. The
 * two are separate calls that share only the files, so sending has to come before clearing, or
 * there is nothing left to send. A request ends in one of two handlers, and both do no more than
 * log.
 */
#include "games/packages/RecoveryAssetService.h"

#include "backend/api/IEbrixService.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/games/SelectedGame.h"
#include "core/log/Log.h"
#include "lumen/device/Files.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

namespace fs = std::filesystem;

void RecoveryAssetService::ClearRecoveryData(const IRecoveryAssetConfiguration& files, const Text&) {
  // The backend has a part in these names, and none leads to another folder.
  if (!fs::path(files.LegacyRecoveryFilename).has_parent_path()) {
    // The constructor of the configuration builds both names from one legacy name, so checking the
    // first covers the second. "reels_v2.json" has no parent path and is deleted, while
    // "recovery/reels_8.json" has the parent "recovery" and is left alone.
    DeleteRecoveryFiles(files.LegacyRecoveryFilename, files.LegacyRetriesFilename);
  }
  if (!DeleteRecoveryFiles(files.RecoveryFilename, files.RetriesFilename)) {
    Log::Info(this, "Recovery: Failed to find recovery file matching ({0})", files.RecoveryFilename);
  }
}

bool RecoveryAssetService::DeleteRecoveryFiles(const std::string& recoveryFilename,
                                               const std::string& retriesFilename) {
  const auto deleteIfThere = [this](std::string_view message, const std::string& file) {
    if (!fs::exists(file)) return false;
    Log::Info(this, message, file);
    return fs::remove(file);
  };
  // Only the recovery file decides the result. The retries file is deleted even if the recovery
  // file was missing, so no count of old attempts stays behind.
  const bool existed = deleteIfThere("Recovery: Deleting Recovery File ({0})", recoveryFilename);
  deleteIfThere("Recovery: Deleting Retries File ({0})", retriesFilename);
  return existed;
}

void RecoveryAssetService::SendRecoveryDataToServer(const Ref<IGameConfiguration>& game,
                                                    const IRecoveryAssetConfiguration& files) {
  const std::string& file = files.RecoveryFilename;
  if (!fs::exists(file)) {
    return Log::Warn(this, "Recovery: Could not find recovery file matching ({0}) to send to server.", file);
  }
  // Read in full before the request starts, because the file may be gone by the time the backend
  // answers.
  Bytes contents{Lumen::Files::Read(file)};
  Log::Info(this, "Recovery: Trying to send recovery file {0} to the server.", file);
  VeltroContext()
      ->Ebrix()
      ->SendPavexRecoveryLog(std::move(contents), game)
      ->Then(this, &RecoveryAssetService::RecoveryFileSent)
      ->Fail(this, &RecoveryAssetService::FailedToSendRecoveryFile);
}

void RecoveryAssetService::RecoveryFileSent(const Ref<IPavexRecoveryLogResponse>& log) {
  Log::Info(this,
            "Recovery: File sent to server - details: ClientId {0}, CreatedAt {1}, GameAccountId {2}, "
            "GameName {3}, LogFilePath {4}, PlatformAccountId {5}, VersionId {6}",
            log->ClientId, log->CreatedAt.GeneralText(), log->GameAccountId, log->GameName, log->LogFilePath,
            log->PlatformAccountId, log->VersionId);
}

// There is no second attempt from here, and the file may have been cleared by now.
void RecoveryAssetService::FailedToSendRecoveryFile(const Failure& why) {
  Log::Warn(this, "Recovery: Failed to send recovery file to server: {0}", why->what());
}

}  // namespace Veltro
