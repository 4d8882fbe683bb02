#pragma once

#include "contracts/clubs/Club.h"

// What the app sends to the clubs service.
namespace Veltro {

struct ClubInput : WritableRecord {
  Text Name;
  Text Description;
  std::optional<ClubsClient::Countries> Country;
  std::optional<Veltro::Affiliation> Affiliation;
  std::optional<std::int32_t> LogoMainId;  // a number here, and a text in the club
  std::optional<std::int32_t> LogoBackgroundId;
  Text LogoHex;
  std::optional<bool> Restricted;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

struct MemberInput : WritableRecord {
  std::optional<Roles> Role;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

struct RemoveMemberBody : WritableRecord {
  List<std::int32_t> MemberIds;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

}  // namespace Veltro
