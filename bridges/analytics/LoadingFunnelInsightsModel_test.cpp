#include "bridges/analytics/LoadingFunnelInsightsModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/log/LogTargets.h"
#include "core/promises/PromiseFactory.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::EndsWith;

TEST(LoadingFunnelInsightsModelTest, TellsOfEachStepBeforeItBeginsAndHowItEnds) {
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  Lumen::TestLog log;
  LoadingFunnelInsightsModel funnel;
  const auto clubs = MakeRef<Promise<>>();
  const auto begin = [&] {
    log.emplace_back("(begins)");
    return clubs;
  };
  EXPECT_EQ(funnel.TrackEvent(begin, "Clubs"), clubs);
  funnel.TrackEvent(PromiseUtil::CreateSuccessfulPromise(), "Texts");
  clubs->ReportProgress(.5f);
  clubs->ReportFail(MakeFailure<Exception>("Nobody answers"));
  EXPECT_THAT(log,
              ElementsAre(EndsWith("Clubs: Beginning"), "(begins)", EndsWith("Texts: Beginning"),
                          EndsWith("Texts: Success"), EndsWith("Clubs: Failure at 0.5: Nobody answers")));
}

}  // namespace
}  // namespace Veltro
