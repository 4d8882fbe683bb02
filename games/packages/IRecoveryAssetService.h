#pragma once

#include <string>

#include "base/Text.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

struct GameConfiguration;

// Where a game keeps the round that it has to finish, and how often it has tried. The legacy names are those
// of older versions, and have no folder.
struct RecoveryAssetConfiguration {
  static constexpr const char* RecoveryFileExtension = ".json";
  static constexpr const char* RetriesFileExtension = ".json.retries";

  RecoveryAssetConfiguration(const std::string& legacyName, const std::string& name, bool recoveryLogEnabled)
      : LegacyRecoveryFilename(legacyName + RecoveryFileExtension),
        LegacyRetriesFilename(legacyName + RetriesFileExtension),
        RecoveryFilename(name + RecoveryFileExtension),
        RetriesFilename(name + RetriesFileExtension),
        RecoveryLogEnabled(recoveryLogEnabled) {}

  std::string LegacyRecoveryFilename;
  std::string LegacyRetriesFilename;
  std::string RecoveryFilename;
  std::string RetriesFilename;
  bool RecoveryLogEnabled;
};
using IRecoveryAssetConfiguration = const RecoveryAssetConfiguration;

// What happens to a game's recovery files when it can't recover.
class IRecoveryAssetService : public virtual IModel {
 public:
  // The persistent data stay.
  virtual void ClearRecoveryData(const IRecoveryAssetConfiguration& files,
                                 const Text& persistentDataFilename) = 0;
  // Takes the contents at once, so the files may be cleared right behind. Only the log tells how it ends.
  virtual void SendRecoveryDataToServer(const Ref<const GameConfiguration>& game,
                                        const IRecoveryAssetConfiguration& files) = 0;
};

}  // namespace Veltro
