/*
 * Turns what a call has gathered into a request that carries its own address, method and headers.
 * A text body wins over the form parameters, which then aren't sent; query parameters go into the
 * address in both cases.
 */
#include "backend/transport/RestRequest.h"

#include <array>

namespace Veltro {
namespace {

// The connection's own address and method don't count. A method that nobody knows goes out as POST.
template <class Base>
class InnerRequest final : public Base {
 public:
  InnerRequest(std::string url, std::string method, Lumen::HeaderList headers)
      : url_(std::move(url)), method_(std::move(method)), headers_(std::move(headers)) {}

  using Base::Execute;
  Ref<Lumen::WebRequest> Execute(const std::string&, const std::string&, bool noCache) override {
    // The base gets only GET or POST, and these names are put on afterwards. A DELETE thus keeps
    // its form fields, which HttpFormDataRequest would drop if it saw that method.
    constexpr std::array<std::string_view, 5> OwnMethods{"CREATE", "DELETE", "PATCH", "PUT", "FETCH"};
    const auto request = Base::Execute(
        url_, std::string(method_ == HttpVerbs::Get ? HttpVerbs::Get : HttpVerbs::Post), noCache);
    // A JSON body with GET gives null, which has no method or headers to set.
    if (!request) return request;
    if (std::ranges::count(OwnMethods, method_) > 0) request->SetMethod(method_);
    for (const auto& [name, value] : headers_) request->SetHeader(name, value);
    return request;
  }

 private:
  const std::string url_;
  const std::string method_;
  const Lumen::HeaderList headers_;
};

}  // namespace

Ref<HttpRequest> BaseRestRequest::Build() const {
  const std::string url = queryParams_.AppendTo(url_);
  if (body_) {
    const auto request = MakeRef<InnerRequest<JsonTextRequest>>(url, method_, headers_);
    request->Body = *body_;
    return request;
  }
  const auto request = MakeRef<InnerRequest<HttpFormDataRequest>>(url, method_, headers_);
  for (const auto& [name, value] : formParams_.All()) request->FormData.Add(name, value);
  return request;
}

}  // namespace Veltro
