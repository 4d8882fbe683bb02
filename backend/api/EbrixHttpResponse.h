#pragma once

#include "backend/transport/HttpResponse.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

struct VersionControl;

// An answer of the backend. An error stands in its headers, whatever the status; the body of this one isn't
// read.
class EbrixHttpResponse : public HttpResponse {
 public:
  void Validate() override;
  void Read(const Text&) override { IsValid = true; }
};

// One for each request whose answer has nothing to say.
template <class TRequest>
class EmptyEbrixHttpResponseOf final : public EbrixHttpResponse {};

// An answer with a record. Any of them can ask for a newer version of the app.
class EbrixRecordResponse : public EbrixHttpResponse {
 public:
  Ref<const VersionControl> Versioning;

  void Read(const Text& rawData) override;

 protected:
  virtual void ValidateJson(const JsonValue& json);
  // Tells whether there is a record.
  virtual bool Take(const JsonValue& json, Ref<const ParseException>& exception) = 0;
};

template <class T>
class EbrixHttpResponseOf : public EbrixRecordResponse {
 public:
  Ref<const T> Data;

 protected:
  bool Take(const JsonValue& json, Ref<const ParseException>& exception) final {
    Data = Factory<const T>::Parse(json, exception);
    return static_cast<bool>(Data);
  }
};

// Without a body it is a record that has only its defaults.
template <class T>
class EmptyStringHttpResponseOf final : public EbrixHttpResponseOf<T> {
 public:
  void Read(const Text& rawData) override {
    const bool isBlank = Trim(rawData.value_or("")).empty();
    EbrixHttpResponseOf<T>::Read(isBlank ? "{}" : rawData);
  }
};

// Tells of refused payments within a good answer.
void ValidatePayments(const Ref<const HttpResponse>& response, const JsonValue& json);

template <class T>
class PaymentEbrixHttpResponseOf final : public EbrixHttpResponseOf<T> {
 protected:
  void ValidateJson(const JsonValue& json) override {
    EbrixHttpResponseOf<T>::ValidateJson(json);
    ValidatePayments(this->shared_from_this(), json);
  }
};

}  // namespace Veltro
