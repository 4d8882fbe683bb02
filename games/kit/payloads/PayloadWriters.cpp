/*
 * Turns the kit's records into the JSON text that goes out as the parameters of calls. The Add
 * overloads write only members, without braces, into a JsonWriter that is passed along; ObjectOf
 * supplies the braces. That is why WriteConfiguration can put the session, sound, bets and
 * jackpots flat into one object, while WriteSession and its like use the same overloads to write
 * one part alone. Differences between versions are settled inside the overloads by comparing the
 * PavexVersion. Jackpot updates and wins don't use ObjectOf, since they can be arrays.
 */
#include "games/kit/payloads/PayloadWriters.h"

#include "base/Json.h"
#include "games/kit/native/PavexConstants.h"
#include "lumen/device/Screen.h"

namespace Veltro {
namespace {

// An absent list has no items.
template <class T>
void AddItems(JsonWriter& json, const List<T>& items) {
  // The brackets are written for a null list as well, so a key written just before it doesn't stay
  // without a value.
  json.BeginArray();
  if (items) {
    for (const T& item : *items) json.Value(item);
  }
  json.EndArray();
}

// An absent list isn't written.
template <class T>
void AddList(JsonWriter& json, std::string_view key, const List<T>& items) {
  // Key and array are written together or not at all. A list that exists but is empty still gives
  // its key and an empty array.
  if (items) AddItems(json.Key(key), items);
}

void Add(JsonWriter& json, IPavexAssetConfiguration& assets) {
  // The paths have no names of their own: their place in the array tells them apart, so the order
  // game, provider games, provider common must stay.
  json.Key("paths").BeginArray();
  json.Value(assets.GamePath).Value(assets.ProviderGamesPath).Value(assets.ProviderCommonPath).EndArray();
  if (assets.TextureFormat) json.Key("textureFormat").Value(assets.TextureFormat);
}

void Add(JsonWriter& json, IPavexSessionConfiguration& session) {
  json.Key("playerId").Value(session.PlayerId);
  json.Key("balance").Value(session.Balance);
  json.Key("sessionId").Value(session.SessionId);
  json.Key("initialRoundToken").Value(session.RoundToken);
  json.Key("clearRecoveryData").Value(session.ClearRecoveryData);
  json.Key("recoveryRetries").Value(session.RecoveryRetries);
  // An absent variant and an empty one are treated alike, and in both cases the key is left out.
  if (!session.RtpVariant.value_or("").empty()) json.Key("variation").Value(session.RtpVariant);
}

void Add(JsonWriter& json, IPavexSoundConfiguration& sound) {
  json.Key("muted").Value(sound.IsMuted);
  json.Key("volume").Value(sound.Volume);
}

void Add(JsonWriter& json, IPavexBetConfiguration& bets) {
  json.Key("betIndex").Value(bets.BetLevelIndex);
  // AddList alone would write an empty array for an empty list; this check leaves the key out in
  // that case too. The index and the limits are written regardless.
  if (bets.AvailableBetLevels && !bets.AvailableBetLevels->empty()) {
    AddList(json, "bets", bets.AvailableBetLevels);
  }
  json.Key("minBetLevel").Value(bets.MinBetLevel);
  json.Key("maxBetLevel").Value(bets.MaxBetLevel);
}

void Add(JsonWriter& json, IPavexJackpotConfiguration& jackpots, PavexVersion version) {
  json.Key("jackpotUpdateInterval").Value(jackpots.JackpotUpdateInterval);
  AddList(json, "jackpotLevels", jackpots.JackpotLevels);
  if (version != PavexVersion::Pavex10) AddList(json, "jackpotTypes", jackpots.JackpotLevelTypes);
  // Halden gets the tickers and no pending wins, the other versions the reverse. Pending wins that
  // are null leave the key out, whereas an empty list gives an empty array.
  if (version == PavexVersion::Halden) {
    AddList(json, "jackpotTickerLevels", jackpots.JackpotTickerLevels);
    AddList(json, "jackpotTickingIntervals", jackpots.JackpotTickingIntervals);
  } else if (jackpots.PendingJackpotWins) {
    json.Key("uncollectedJackpotWins").BeginArray();
    for (IPendingJackpotWin& win : *jackpots.PendingJackpotWins) {
      json.BeginObject().Key("sessionId").Value(win.SessionId).Key("winId").Value(win.WinId);
      json.Key("level").Value(win.Level).Key("winAmount").Value(win.WinAmount).EndObject();
    }
    json.EndArray();
  }
}

void Add(JsonWriter& json, IHaldenConfiguration& halden) {
  json.Key("halden-url").Value(halden.HaldenUrl);
  json.Key("game-id").Value(halden.GameId);
  json.Key("game-session-id").Value(halden.GameSessionId);
  json.Key("player-id").Value(halden.PlayerId);
  json.Key("service-url").Value(halden.ServiceUrl);
  json.Key("enable-game-cache").Value(halden.EnableClientCache);
  json.Key("clear-game-cache").Value(halden.ClearClientCache);
  // The two cache paths come from PavexConstants and not from the configuration, so setting up the
  // record doesn't change them.
  json.Key("player-cache-path").Value(PavexConstants::PlayerCachePath());
  json.Key("game-cache-path").Value(PavexConstants::GameCachePath());
  json.Key("client").Value(HaldenClientTypeFactory.Text(halden.Client));
  json.Key("engine-type").Value(HaldenEngineTypeFactory.Text(halden.EngineType));
  json.Key("debug").Value(halden.Debug);
  json.Key("pause").Value(halden.Pause);
}

void Add(JsonWriter& json, Configuration::IPavexConfiguration& game, PavexVersion version) {
  json.Key("gameName").Value(game.Name);
  // The asset configuration may be missing only for Halden, which doesn't look at it. Session,
  // sound and bets are dereferenced unchecked for every version, so they must be set; jackpots and
  // the Halden part may be null.
  if (version != PavexVersion::Halden) Add(json, *game.AssetConfiguration);
  json.Key("recoveryFileLocation").Value(game.RecoveryPath);
  json.Key("locale").Value(game.Locale);
  // This value and optionalAssetsAvailable below are fixed, whatever the configuration holds.
  json.Key("localServer").Value(true);
  json.Key("deviceWidth").Value(game.DeviceWidth);
  json.Key("deviceHeight").Value(game.DeviceHeight);
  json.Key("gameWidth").Value(game.GameCanvas.Width);
  json.Key("gameHeight").Value(game.GameCanvas.Height);
  json.Key("gameX").Value(game.GameCanvas.X);
  json.Key("gameY").Value(game.GameCanvas.Y);
  Add(json, *game.SessionConfiguration);
  Add(json, *game.SoundConfiguration);
  Add(json, *game.BetConfiguration);
  if (game.JackpotConfiguration) Add(json, *game.JackpotConfiguration, version);
  if (version == PavexVersion::Halden && game.HaldenConfiguration) Add(json, *game.HaldenConfiguration);
  json.Key("optionalAssetsAvailable").Value(false);
  // Pavex10 gets neither key of persistent data.
  if (version != PavexVersion::Pavex10) {
    json.Key("persistentGameData").Value(game.GamePersistentData);
    json.Key("persistentGlobalData").Value(game.GlobalPersistentData);
  }
}

void Add(JsonWriter& json, IPavexTouch& touch, PavexVersion version) {
  // The touch record counts Y from the bottom and Halden from the top. On a screen 1080 high, a
  // touch at 100 goes to Halden as 980 and to the others as 100.
  const bool fromTop = version == PavexVersion::Halden;
  json.Key("id").Value(touch.Id);
  json.Key("x").Value(touch.X);
  json.Key("y").Value(fromTop ? static_cast<float>(Lumen::Screen::Height()) - touch.Y : touch.Y);
}

// The arguments choose the Add overload: pass the version only for records whose overload takes
// one.
template <class... Arguments>
std::string ObjectOf(const Arguments&... arguments) {
  JsonWriter json;
  json.BeginObject();
  Add(json, arguments...);
  return json.EndObject().Text();
}

}  // namespace

std::string WriteConfiguration(Configuration::IPavexConfiguration& configuration, PavexVersion version) {
  return ObjectOf(configuration, version);
}
std::string WriteAssets(IPavexAssetConfiguration& assets) { return ObjectOf(assets); }
std::string WriteSession(IPavexSessionConfiguration& session) { return ObjectOf(session); }
std::string WriteSound(IPavexSoundConfiguration& sound) { return ObjectOf(sound); }
std::string WriteBets(IPavexBetConfiguration& bets) { return ObjectOf(bets); }
std::string WriteJackpots(IPavexJackpotConfiguration& jackpots, PavexVersion version) {
  return ObjectOf(jackpots, version);
}
std::string WriteJackpotUpdate(IJackpotUpdatePayload& update, PavexVersion version) {
  JsonWriter json;
  if (version == PavexVersion::Halden) {
    // All three keys are written even if their lists are null, because AddItems gives an empty
    // array where AddList would drop the key.
    AddItems(json.BeginObject().Key("jackpotLevels"), update.Values);
    AddItems(json.Key("tickerLevels"), update.TickerValues);
    AddItems(json.Key("tickingIntervals"), update.TickingIntervals);
    return json.EndObject().Text();
  }
  if (version != PavexVersion::Pavex10) {
    AddItems(json, update.Values);
    return json.Text();
  }
  // Pavex10 takes the list as a single item of an outer array, so 100 and 200 become [[100,200]]
  // and not [100,200].
  AddItems(json.BeginArray(), update.Values);
  return json.EndArray().Text();
}

std::string WriteJackpotWin(IJackpotWinPayload& win) {
  JsonWriter json;
  // The three values are told apart by position. Records count tiers from 0 and the engine from 1,
  // so win 9 of 5000 in tier 0 becomes [9,1,5000].
  json.BeginArray().Value(win.WinId).Value(win.TierPosition + 1).Value(win.WinAmount);
  return json.EndArray().Text();
}

std::string WriteTouch(IPavexTouch& touch, PavexVersion version) { return ObjectOf(touch, version); }

}  // namespace Veltro
