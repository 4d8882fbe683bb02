/*
 * Holds the settings for collecting level-up bonuses and for gifts between friends, both filled by
 * Read.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

struct BonusConfiguration : IJsonReadable {
  bool LevelUpCollectEnabled = false;
  std::optional<std::int32_t> LevelUpToastThreshold;

  void Read(const JsonValue& json) override;
};
using IBonusConfiguration = const BonusConfiguration;

// How friends give each other coins.
struct Gift : IJsonReadable {
  // The type needs its full name in this struct, because the member Text would hide it.
  Veltro::Text Title;
  Veltro::Text Text;
  std::int64_t Amount = 0;
  Veltro::Text StatusUrl;
  Veltro::Text SendUrl;
  Veltro::Text CollectUrl;
  Veltro::Text Action;
  Veltro::Text ObjectId;
  bool GiftsForNotPlayingFriends = false;
  std::int32_t GiftCappingPerFriend = 0;
  bool SelectAll = false;

  void Read(const JsonValue& json) override;
};
using IGift = const Gift;

}  // namespace Veltro
