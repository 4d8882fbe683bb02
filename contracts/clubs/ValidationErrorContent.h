#pragma once

#include "contracts/registry/Writing.h"

namespace Veltro {

namespace ClubsClient {

// Why a field was refused: codes such as "too_short", some with an argument, as in "greater_than:3".
struct ValidationErrorContent : WritableRecord {
  std::string Field;
  List<std::string> Messages;

  ValidationErrorContent() = default;
  ValidationErrorContent(std::string field, List<std::string> messages)
      : Field(std::move(field)), Messages(std::move(messages)) {}

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IValidationErrorContent = const ValidationErrorContent;

}  // namespace ClubsClient

// What the clubs service answers to input that it refuses.
struct ValidationError : WritableRecord {
  List<Ref<ClubsClient::IValidationErrorContent>> Errors;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

}  // namespace Veltro
