#pragma once

#include "contracts/registry/Writing.h"

namespace Veltro {

// Where the pushes of the player's club come from.
struct Faye : IJsonReadable {
  Text SecureUrl;
  Text Channel;

  void Read(const JsonValue& json) override;
};
using IFaye = const Faye;

namespace ClubsClient {

enum class Affiliation : std::int32_t { PHOENIX, TIGER, DRAGON };

inline constexpr Converter AffiliationConverter(NamesOf<Affiliation>(
    {{Affiliation::PHOENIX, "phoenix"}, {Affiliation::TIGER, "tiger"}, {Affiliation::DRAGON, "dragon"}}));

struct Club : IJsonReadable {
  std::optional<std::int32_t> Id;
  std::optional<ClubsClient::Affiliation> Affiliation;
  std::optional<std::int32_t> MembersNumber;
  Text LogoMainId;
  Text LogoBackgroundId;
  Text LogoHex;  // the background's colour

  void Read(const JsonValue& json) override;
};
using IClub = const Club;

struct Clubs : IJsonReadable {
  List<Ref<IClub>> ClubsData;

  void Read(const JsonValue& json) override;
};
using IClubs = const Clubs;

}  // namespace ClubsClient
}  // namespace Veltro
