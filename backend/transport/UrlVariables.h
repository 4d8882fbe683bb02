#pragma once

#include <functional>
#include <variant>

#include "backend/transport/HttpRequest.h"
#include "base/Bytes.h"
#include "base/TextMap.h"

namespace Veltro {

class IWWWFormBuilder;

// The named values of a request, in the order of adding. Adding a name again replaces its value in place. An
// absent value keeps its place too, but isn't sent.
//
//   FormData.Add("game_id", 7).Add("tags[]", tags).Add("sound", true);
class UrlVariables {
 public:
  // A list is sent as one field for each of its items, a map as one for each entry: name[key].
  using Value = std::variant<Text, bool, std::int32_t, std::int64_t, float, List<std::string>,
                             List<std::int64_t>, Ref<TextMap>, Bytes>;

  UrlVariables& Add(std::string name, Value value);

  // The type's empty value when there is no such name. A value of another type throws.
  template <class T>
  T Get(std::string_view name) const {
    const Value* value = Find(name);
    if (!value) return T{};
    if (const T* found = std::get_if<T>(value)) return *found;
    ThrowOtherType(name);
  }
  bool Has(std::string_view name) const { return Find(name) != nullptr; }

  // Names and texts of the fields that a value is sent as.
  using TakeField = std::function<void(const std::string& name, const std::string& text)>;
  static void EachField(const std::string& name, const Value& value, const TakeField& take);

  std::string ToString() const;  // a query without its "?"
  Lumen::WebForm ToWWWForm(IWWWFormBuilder* formBuilder) const;

 private:
  const Value* Find(std::string_view name) const;
  [[noreturn]] static void ThrowOtherType(std::string_view name);

  std::vector<std::pair<std::string, Value>> values_;
};

// A request whose variables travel as a form, or in the query where the method has no body.
class HttpFormDataRequest : public HttpRequest {
 public:
  UrlVariables FormData;

  using HttpRequest::Execute;
  Ref<Lumen::WebRequest> Execute(const std::string& url, const std::string& method, bool noCache) override;
};

// A request with a JSON body, which GET can't carry.
class HttpJsonRequest : public HttpRequest {
 public:
  using HttpRequest::Execute;
  Ref<Lumen::WebRequest> Execute(const std::string& url, const std::string& method, bool noCache) override;

  virtual std::string GetData() = 0;
};

// One whose body is known beforehand.
class JsonTextRequest : public HttpJsonRequest {
 public:
  std::string Body;

  std::string GetData() override { return Body; }
};

}  // namespace Veltro
