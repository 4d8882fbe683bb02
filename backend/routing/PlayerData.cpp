/*
 * Merges records of the player into one lasting object, property by property. TryUpdate walks the
 * table of properties and the array of versions side by side and takes a value only if its rule
 * and its version allow it. A record that names another account first clears what was gathered,
 * except for the token.
 */
#include "backend/routing/PlayerData.h"

#include <algorithm>
#include <tuple>

namespace Veltro {
namespace {

enum class Taken {
  Always,
  WhenFilled,
  WhenRenewed,  // filled, too; a new value needs no higher version
};

template <class T>
struct Property {
  T Player::*Field;
  Veltro::Taken Taken;
};

using enum Taken;

// The position of a row is also its index in versions_. Always takes empty values too, so a
// balance can be overwritten by an empty one, while WhenFilled keeps the old value then.
constexpr std::tuple Properties{Property{&Player::ApiToken, WhenRenewed},
                                Property{&Player::AllocatedXpMultiplier, WhenFilled},
                                Property{&Player::Balance, Always},
                                Property{&Player::CashbackBalance, WhenFilled},
                                Property{&Player::EmailAddress, WhenFilled},
                                Property{&Player::Experience, WhenFilled},
                                Property{&Player::Corrim, WhenFilled},
                                Property{&Player::Language, WhenFilled},
                                Property{&Player::GameAccountId, WhenFilled},
                                Property{&Player::LoginType, WhenFilled},
                                Property{&Player::PlatformAccountId, WhenFilled},
                                Property{&Player::PreferredCurrency, WhenFilled},
                                Property{&Player::RewardMultiplierInfo, WhenFilled},
                                Property{&Player::LoyaltyPoints, Always},
                                Property{&Player::LoyaltyLevelPosition, Always},
                                Property{&Player::RunningBetAverage, WhenFilled},
                                Property{&Player::VaultBalance, Always},
                                Property{&Player::Tutorial, Always},
                                Property{&Player::Currencies, Always},
                                Property{&Player::Name, Always}};

// As many names as a player has members, or this doesn't compile. Whoever adds one is sent to the table.
#define MEMBERS a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u
constexpr auto BindAll = [](const Player& player) {
  // A structured binding must name every member: 21 names stand for the 20 rows and UpdateVersion.
  const auto& [MEMBERS] = player;
  return std::tie(MEMBERS);
};
#undef MEMBERS
static_assert(std::tuple_size_v<std::invoke_result_t<decltype(BindAll), const Player&>> ==
                  std::tuple_size_v<decltype(Properties)> + 1,
              "a member has no row in the table; only the record's own version needs none");

template <class T>
bool IsFilled(const T& value) {
  return static_cast<bool>(value);
}
bool IsFilled(const Text& text) { return text && !text->empty(); }

}  // namespace

bool PlayerData::TryUpdate(const Ref<IPlayer>& record) {
  if (!record) return false;
  if (IsFilled(record->GameAccountId) && record->GameAccountId != player_->GameAccountId) ForgetAllButToken();

  const Version offered = record->UpdateVersion;
  bool isNew = false;
  const auto take = [&](const auto& property, Version& version) {
    const auto& value = *record.*property.Field;
    auto& current = *player_.*property.Field;
    if (property.Taken != Always && !IsFilled(value)) return;
    const bool isOther = property.Taken == WhenRenewed && value != current;
    const bool isRenewed = isOther && !replacedTokens_.contains(record->ApiToken);
    // An empty version ranks below any number, so a property never set takes whatever is offered.
    // With token A at version 5, token B at 5 is taken and A is remembered as replaced; A coming
    // again at 5 is then refused.
    if (offered && (isRenewed ? version > offered : version >= offered)) return;
    if (isOther) replacedTokens_.insert(player_->ApiToken);
    current = value;
    // A record without a version is taken but keeps the version that stood. A first value gets -1,
    // so a later record of version 0 still replaces it.
    version = offered ? offered : version.value_or(-1);
    isNew = true;
  };
  static_assert(std::tuple_size_v<decltype(Properties)> == std::tuple_size_v<decltype(versions_)>);
  std::apply([&, version = versions_.begin()](const auto&... each) mutable { (take(each, *version++), ...); },
             Properties);
  player_->UpdateVersion = std::max(player_->UpdateVersion, offered);
  return isNew;
}

// The record is overwritten in place because Player hands out this same object. Clearing the
// versions lets the new player's version 1 count even after the old one's 50. The token stays
// until a filled one comes.
void PlayerData::ForgetAllButToken() {
  Veltro::Player next;
  next.ApiToken = player_->ApiToken;
  *player_ = next;
  versions_.fill({});  // the other player's count for nothing
}

}  // namespace Veltro
