/*
 * Keeps one address for each type of response and sends requests there on the given scheduler.
 */
#pragma once

#include <unordered_map>

#include "backend/transport/IRestConnectionFactory.h"
#include "core/threads/IScheduler.h"

namespace Veltro {

class RestConnectionFactory final : public IRestConnectionFactory {
 public:
  explicit RestConnectionFactory(Ref<IScheduler> scheduler) : scheduler_(std::move(scheduler)) {}

 protected:
  void Keep(std::type_index type, UrlInfo endpoint) override;
  Ref<Promise<Ref<HttpResponse>>> Send(const ResponseType& type, const char* method,
                                       const Ref<HttpRequest>& request) override;

 private:
  const Ref<IScheduler> scheduler_;
  // Keyed by the exact type that Cache was called with; a class derived from it needs an entry of
  // its own.
  std::unordered_map<std::type_index, UrlInfo> endpoints_;
};

}  // namespace Veltro
