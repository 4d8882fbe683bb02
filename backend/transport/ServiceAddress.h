#pragma once

#include "backend/transport/ApiException.h"
#include "backend/transport/RequestBuilder.h"
#include "base/Format.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/ToolkitPromise.h"

namespace Veltro {

// Where a small service answers. Each of its clients is one.
struct ServiceAddress {
  Text Host;              // absent until its owner knows it
  Text OverrideBasePath;  // in place of the service's own

 protected:
  std::string UrlOf(std::string_view path, std::string_view basePath = "/api") const {
    return Host.value_or("") + OverrideBasePath.value_or(std::string(basePath)).append(path);
  }
};

// What a call gives that lacks one of its arguments. Nothing is sent.
namespace Rest {

template <class... T>
Ref<Promise<T...>> WithoutParameter(std::string_view parameter, std::string_view operation) {
  return PromiseFactory::CreateFailedPromise<T...>(MakeFailure<ApiException>(
      400, Format("Missing required parameter '{0}' when calling {1}", parameter, operation)));
}

}  // namespace Rest

namespace Networking {

template <class T>
Ref<Oxbel::Types::Promises::Promise<T>> Without(std::string_view what, std::string_view operation) {
  const auto refused = MakeRef<Oxbel::Types::Promises::Promise<T>>();
  refused->ReportFail(
      MakeFailure<ApiException>(400, Format("Missing {0} when calling {1}", what, operation)));
  return refused;
}

}  // namespace Networking
}  // namespace Veltro
