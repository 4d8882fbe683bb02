#pragma once

#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro::ClubsClient {

// Why a field was refused: codes such as "too_short", some with an argument, as in "greater_than:3".
struct ValidationErrorContent {
  std::string Field;
  List<std::string> Messages;
};
using IValidationErrorContent = const ValidationErrorContent;

}  // namespace Veltro::ClubsClient
