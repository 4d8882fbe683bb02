#pragma once

#include "contracts/games/GameTypes.h"
#include "contracts/registry/Reading.h"

namespace Veltro {

namespace Configuration {

// What runs a game of the catalogue.
struct Provider : IJsonReadable {
  ProviderType Type = ProviderType::Unknown;

  void Read(const JsonValue& json) override;
};
using IProvider = const Provider;

}  // namespace Configuration

namespace DataContracts {

// The provider of a game that starts, and where it is reached.
struct Provider : IJsonReadable {
  Text Name;
  Text CallEndpoint;
  Text PartnerId;
  Text ClientAuthorizationUrl;

  void Read(const JsonValue& json) override;
};
using IProvider = const Provider;

}  // namespace DataContracts
}  // namespace Veltro
