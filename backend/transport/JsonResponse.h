#pragma once

#include <functional>
#include <optional>

#include "backend/transport/HttpResponse.h"
#include "base/Json.h"

namespace Veltro {

// An answer in JSON.
class JsonResponse : public HttpResponse {
 public:
  // A body that is no JSON, or not the one that was expected.
  class Exception : public Veltro::Exception {
   public:
    Exception(const char* message, Text rawData, Failure inner);

    const Text RawData;  // never to be logged
  };

  // A chance to refuse the answer before it is parsed, by throwing.
  virtual void ValidateJson(const JsonValue&) {}

  // Without a value for a blank body. Tells whether the function made anything of it.
  using Take = std::function<bool(const std::optional<JsonValue>& json)>;
  static bool ReadJson(const Text& rawData, const std::function<void(const JsonValue&)>& validate,
                       const Take& take);
};

template <class TContent>
class JsonResponseOf : public HttpResponseOf<TContent> {
 public:
  // Whoever derives from it says how. Nothing of the value may outlive the call.
  std::function<TContent(const std::optional<JsonValue>& json)> Parser;

  virtual void ValidateJson(const JsonValue&) {}

  void Read(const Text& rawData) override {
    this->IsValid = JsonResponse::ReadJson(
        rawData, [this](const JsonValue& json) { ValidateJson(json); },
        [this](const std::optional<JsonValue>& json) {
          this->Data = Parser(json);
          return static_cast<bool>(this->Data);
        });
  }
};

}  // namespace Veltro
