#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// Where the pushes of the player's club come from.
struct Faye : IJsonReadable {
  Text SecureUrl;
  Text Channel;

  void Read(const JsonValue& json) override;
};
using IFaye = const Faye;

namespace ClubsClient {

struct Club : IJsonReadable {
  std::optional<std::int32_t> Id;
  std::optional<std::int32_t> MembersNumber;

  void Read(const JsonValue& json) override;
};
using IClub = const Club;

}  // namespace ClubsClient
}  // namespace Veltro
