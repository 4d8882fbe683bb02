#pragma once

#include "backend/transport/HttpConnection.h"

namespace Veltro {

// Fetches text, and gives up at once when there is no network: the ping finds that out for all others.
class WebConnection final : public HttpConnection {
 public:
  using Answer = Ref<Promise<Ref<TextResponse>>>;

  WebConnection() : HttpConnection("WebConnection", LogLevel::Info) {}

  static Answer Get(const Ref<HttpRequest>& request, const std::string& url, bool noCache,
                    const Ref<IScheduler>& scheduler);
  static Answer Post(const Ref<HttpRequest>& request, const std::string& url, bool noCache,
                     const Ref<IScheduler>& scheduler);

 protected:
  bool ShouldWaitForNetwork() const override { return false; }
};

}  // namespace Veltro
