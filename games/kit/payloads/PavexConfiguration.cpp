/*
 * Builds what a game needs to start, reads the data that it kept from earlier, and checks the
 * parts for mistakes. Building and checking are separate steps: the constructor accepts missing
 * parts, and Validate later returns the first mistake as text, or an empty string. Whether the
 * web-hosted part is present decides which other parts are checked. A clone reads the kept files
 * again, so it can hold newer data than its source.
 */
#include "games/kit/payloads/PavexConfiguration.h"

#include "base/Format.h"
#include "core/log/Log.h"
#include "lumen/device/Files.h"

namespace Veltro {
namespace {

// A missing text and an empty one count as the same.
bool IsEmpty(const Text& text) { return !text || text->empty(); }

// Names come from the backend, and must not lead out of the folder.
std::string FileName(std::string name) { return Replace(Replace(std::move(name), "/", "_"), "\\", "_"); }

// A file that doesn't exist gives an empty string without a warning. A file system error is logged
// and then gives the same, so it doesn't stop the configuration from being built.
std::string ReadKept(const std::filesystem::path& file) {
  try {
    return exists(file) ? Lumen::Files::Read(file) : "";
  } catch (const std::filesystem::filesystem_error& error) {
    Log::Warn("PavexConfiguration", "The game starts without what it kept: {0}", error);
    return "";
  }
}

// The whole list is built before the first mistake is picked, so later checks run even if an
// earlier one failed. None of them may rely on another having passed.
std::string FirstOf(std::initializer_list<std::string> mistakes) {
  for (const std::string& mistake : mistakes) {
    if (!mistake.empty()) return mistake;
  }
  return {};
}

// A null part is a mistake in itself, and is reported under the given name instead of being asked
// to validate itself.
template <class T>
std::string MistakeIn(const Ref<T>& part, std::string_view name) {
  return part ? part->Validate() : Format("PavexConfiguration: {0} property cannot be Null.", name);
}

}  // namespace

// ---- The parts

std::string PavexSessionConfiguration::Validate() const {
  if (IsEmpty(PlayerId)) {
    return "PavexConfiguration: PavexSessionConfiguration -> PlayerId cannot be Null or be empty.";
  }
  if (IsEmpty(SessionId)) {
    return "PavexConfiguration: PavexSessionConfiguration -> SessionId cannot be Null or be empty.";
  }
  if (Balance < 0) {
    return Format("PavexConfiguration: PavexSessionConfiguration -> Balance: {0}, must be positive or zero.",
                  Balance);
  }
  if (RoundToken < 0) {
    return Format(
        "PavexConfiguration: PavexSessionConfiguration -> RoundToken: {0}, must be positive or zero.",
        RoundToken);
  }
  if (RecoveryRetries < -1) {
    return Format(
        "PavexConfiguration: PavexSessionConfiguration -> RecoveryRetries: {0}, must be greater than -1.",
        RecoveryRetries);
  }
  return {};
}

std::string PavexSoundConfiguration::Validate() const {
  // Asks for what is right rather than for what is wrong, so that NaN, which fails both
  // comparisons, is reported too.
  if (Volume >= 0 && Volume <= 1) return {};
  return Format(
      "PavexConfiguration: PavexSoundConfiguration -> Volume: {0}, must be within the range (0 - 1)", Volume);
}

std::string PavexBetConfiguration::Validate() const {
  // Has to come first: with an empty list, the size minus 1 in the message below would wrap around
  // to a huge number.
  if (!AvailableBetLevels || AvailableBetLevels->empty()) {
    return "PavexConfiguration: PavexBetConfiguration -> AvailableBetLevels cannot be Null or be empty.";
  }
  const std::pair<const char*, std::uint32_t> places[] = {
      {"BetLevelIndex", BetLevelIndex}, {"MinBetLevel", MinBetLevel}, {"MaxBetLevel", MaxBetLevel}};
  for (const auto& [name, place] : places) {
    // With 5 bets the places 0 to 4 pass, and 5 is reported with the range (0 - 4).
    if (place < AvailableBetLevels->size()) continue;
    return Format(
        "PavexConfiguration: PavexBetConfiguration -> {0} {1}, "
        "must be within the range of AvailableBetLevels (0 - {2}).",
        name, place, AvailableBetLevels->size() - 1);
  }
  return {};
}

std::string PavexJackpotConfiguration::Validate() const {
  if (!JackpotLevels || JackpotLevels->empty()) {
    return "PavexConfiguration: PavexJackpotConfiguration -> JackpotLevels cannot be Null or be empty.";
  }
  if (JackpotUpdateInterval < 0) {
    return "PavexConfiguration: PavexJackpotConfiguration -> JackpotUpdateInterval cannot be a negative "
           "number.";
  }
  return {};
}

std::string HaldenConfiguration::Validate() const {
  if (IsEmpty(HaldenUrl)) {
    return "PavexConfiguration: HaldenConfiguration -> HaldenUrl cannot be Null or be empty.";
  }
  if (IsEmpty(GameSessionId)) {
    return "PavexConfiguration: HaldenConfiguration -> GameSessionId cannot be Null or be empty.";
  }
  // The id is unsigned, so 0 is the one value to refuse.
  if (PlayerId == 0) return "PavexConfiguration: HaldenConfiguration -> PlayerId must be a positive value.";
  if (IsEmpty(ServiceUrl)) {
    return "PavexConfiguration: HaldenConfiguration -> ServiceUrl cannot be Null or Empty.";
  }
  return {};
}

// ---- The whole

namespace Configuration {

PavexConfiguration::PavexConfiguration(Text name, Text recoveryPath, const Text& locale,
                                       std::int32_t deviceWidth, std::int32_t deviceHeight,
                                       const PavexRect& gameCanvas, Ref<IPavexAssetConfiguration> asset,
                                       Ref<IPavexSessionConfiguration> session,
                                       Ref<IPavexBetConfiguration> bet, Ref<IPavexSoundConfiguration> sound,
                                       Ref<IHaldenConfiguration> halden,
                                       Ref<IPavexJackpotConfiguration> jackpot)
    : Name(std::move(name)),
      RecoveryPath(std::move(recoveryPath)),
      Locale(IsEmpty(locale) ? "EN-US" : *locale),
      GameCanvas(gameCanvas),
      DeviceWidth(deviceWidth),
      DeviceHeight(deviceHeight),
      AssetConfiguration(std::move(asset)),
      SessionConfiguration(std::move(session)),
      SoundConfiguration(std::move(sound)),
      BetConfiguration(std::move(bet)),
      JackpotConfiguration(std::move(jackpot)),
      HaldenConfiguration(std::move(halden)) {
  // Runs in the body, when the members it reads are set. The parameters have been moved from by
  // now.
  LoadPersistentData();
}

void PavexConfiguration::LoadPersistentData() {
  // Both file names contain the player's id, so without a session they can't be formed. The two
  // data strings then stay as they were.
  if (IsEmpty(RecoveryPath) || !SessionConfiguration) return;
  const std::filesystem::path folder = *RecoveryPath;
  GlobalPersistentData = ReadKept(folder / GlobalDataFileName());
  GamePersistentData = ReadKept(folder / GameDataFileName());
}

// The copy shares the parts, which are const, but has its own strings. Kept data is copied first
// and then replaced by what the files hold now.
Ref<PavexConfiguration> PavexConfiguration::Clone() const {
  const auto clone = MakeRef<PavexConfiguration>(*this);
  clone->LoadPersistentData();
  return clone;
}

// Needs a session, which it uses without a check. The name "A/B" and the player "42" give
// "A_B_42_persistent_data.dat", so the slash doesn't start a folder.
std::string PavexConfiguration::GameDataFileName() const {
  return FileName(Format("{0}_{1}_persistent_data.dat", Name, SessionConfiguration->PlayerId));
}

// Leaves out the game's name, so the games of one player share the file while each player has
// another. It needs a session as well.
std::string PavexConfiguration::GlobalDataFileName() const {
  return FileName(Format("{0}_global_persistent_data.dat", SessionConfiguration->PlayerId));
}

std::string PavexConfiguration::Validate() const {
  if (IsEmpty(Name)) return "PavexConfiguration: Name property cannot be Null or Empty!";
  // A web-hosted game is done here: its recovery path, assets, session and sound aren't checked,
  // so they may be absent.
  if (HaldenConfiguration) {
    return FirstOf({MistakeIn(BetConfiguration, "BetConfiguration"), HaldenConfiguration->Validate()});
  }
  if (IsEmpty(RecoveryPath)) return "PavexConfiguration: RecoveryPath property cannot be Null or Empty";
  // Mistakes are reported in this order. The jackpot part is optional, so null passes there, while
  // for the other four it is a mistake.
  return FirstOf({MistakeIn(AssetConfiguration, "AssetConfiguration"),
                  MistakeIn(SessionConfiguration, "SessionConfiguration"),
                  MistakeIn(BetConfiguration, "BetConfiguration"),
                  MistakeIn(SoundConfiguration, "SoundConfiguration"),
                  JackpotConfiguration ? JackpotConfiguration->Validate() : ""});
}

}  // namespace Configuration
}  // namespace Veltro
