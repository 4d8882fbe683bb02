/*
 * Times the steps of loading and logs an insight when each begins and when it succeeds or fails.
 * Both TrackEvent overloads call StartTracking first and leave StopTracking to the promise's
 * callbacks. Start times are kept by source.
 */
#include "bridges/analytics/LoadingFunnelInsightsModel.h"

#include "base/Clock.h"
#include "bridges/analytics/Insights.h"

namespace Veltro {

Ref<Promise<>> LoadingFunnelInsightsModel::TrackEvent(const Ref<Promise<>>& outcome,
                                                      const std::string& source) {
  // Capturing by reference is fine because the step runs before this call returns.
  return TrackEvent([&] { return outcome; }, source);
}

Ref<Promise<>> LoadingFunnelInsightsModel::TrackEvent(const PromiseStep& begin, const std::string& source) {
  // Comes before begin, so that work done inside begin counts as time taken.
  StartTracking(source);
  const auto outcome = begin();
  // A promise that held itself would never go if it never ends.
  return outcome
      ->Then(&*start_,
             [this, source] { StopTracking(source, true, {}, LoadingFunnelInsight::NoProgressReported); })
      ->Fail(&*start_, [this, source, promise = outcome.Get()](const Failure& why) {
        StopTracking(source, false, why ? Text(why->what()) : Text(), promise->CurrentProgress());
      });
}

void LoadingFunnelInsightsModel::StartTracking(const std::string& source) {
  // A source that begins again overwrites its earlier time.
  start_->Begun[source] = Clock::Current().Steady();
  Get<IInsightsModel>()->LogInsight(LoadingFunnelInsight(source, LoadingFunnelStatus::Beginning));
}

void LoadingFunnelInsightsModel::StopTracking(const std::string& source, bool success, const Text& message,
                                              float progress) {
  const auto begun = start_->Begun.find(source);
  const TimeSpan taken =
      begun == start_->Begun.end() ? TimeSpan() : Clock::Current().Steady() - begun->second;
  const auto status = success ? LoadingFunnelStatus::Success : LoadingFunnelStatus::Failure;
  Get<IInsightsModel>()->LogInsight(LoadingFunnelInsight(source, status, message, progress,
                                                         static_cast<std::int64_t>(taken.TotalSeconds())));
}

}  // namespace Veltro
