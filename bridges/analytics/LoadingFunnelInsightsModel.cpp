#include "bridges/analytics/LoadingFunnelInsightsModel.h"

#include "core/log/Log.h"

namespace Veltro {
namespace {

constexpr const char* FunnelChannel = "LoadingFunnel";

}  // namespace

Ref<Promise<>> LoadingFunnelInsightsModel::TrackEvent(const Ref<Promise<>>& outcome,
                                                      const std::string& source) {
  return TrackEvent([&] { return outcome; }, source);
}

Ref<Promise<>> LoadingFunnelInsightsModel::TrackEvent(const PromiseStep& begin, const std::string& source) {
  Log::Info(FunnelChannel, "{0}: Beginning", source);
  const auto outcome = begin();
  // A promise that held itself would never go if it never ends.
  return outcome->Then([source] { Log::Info(FunnelChannel, "{0}: Success", source); })
      ->Fail([source, promise = outcome.Get()](const Failure& why) {
        Log::Info(FunnelChannel, "{0}: Failure at {1}: {2}", source, promise->CurrentProgress(),
                  why ? why->what() : "");
      });
}

}  // namespace Veltro
