/*
 * Runs tokens with strings for items through completion, failure, cancellation and misuse. Results
 * are read by listeners added after the end, which works because a settled promise calls them at
 * once.
 */
#include "games/assets/AsyncToken.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"

namespace Veltro {
namespace {

using enum AsyncTokenLifecyclePhase;
using testing::ElementsAre;
using testing::IsEmpty;

using Token = AsyncToken<std::string>;

Ref<Token> Loading(const Ref<std::string>& item) {
  auto token = MakeRef<Token>();
  token->SetItemBeingLoaded(item);
  return token;
}

TEST(AsyncTokenTest, CompletesWithItsLastItemAndHandsOverAll) {
  // Must exist before the tokens, since setting an item stamps the start time. It begins at
  // midnight, hence the 12 AM below.
  TestClock clock;
  const auto mine = MakeRef<std::string>("mine"), first = MakeRef<std::string>("first"),
             second = MakeRef<std::string>("second");
  const auto parent = Loading(mine), done = Loading(first), late = Loading(second);
  // Ends before it is appended, so the parent learns of it only when it locks its children.
  done->ReportItemLoadComplete();
  parent->Append(done);
  parent->Append(late);
  EXPECT_THROW(parent->Append(late), InvalidOperationException);
  parent->LockChildren();
  EXPECT_THROW(parent->Append(MakeRef<Token>()), InvalidOperationException);

  late->ReportItemLoadProgress(0.5f);
  // Own item 0, finished child 1, late child 0.5: 1.5 / 3 = 0.5.
  EXPECT_EQ(parent->State().Progress, 0.5f);
  clock.Advance(TimeSpan::FromHours(13));
  parent->ReportItemLoadComplete();
  // The parent's own item is done, but the late child keeps the token going.
  EXPECT_EQ(parent->State().Phase, InProgress);
  EXPECT_THAT(parent->ItemsInProgress(), ElementsAre(second));
  late->ReportItemLoadComplete();
  EXPECT_EQ(parent->State().Phase, Completed);
  EXPECT_EQ(parent->State().Progress, 1);
  EXPECT_EQ(parent->State().StartTime, "01/01/2020 12:00:00.000 AM");
  // Midnight plus 13 hours; the start time has stayed as it was.
  EXPECT_EQ(parent->State().EndTime, "01/01/2020 01:00:00.000 PM");

  Token::Items finished;
  parent->Promise()->Then([&](const Token::Items& items) { finished = items; });
  EXPECT_THAT(finished, ElementsAre(first, second, mine));
  // An ended token ignores a later failure.
  parent->Fail(MakeFailure<Exception>("Too late"));
  EXPECT_EQ(parent->State().Phase, Completed);
}

TEST(AsyncTokenTest, EndsAsTheFirstChildThatFails) {
  const auto item = MakeRef<std::string>("item");
  const auto broken = MakeFailure<Exception>("Broken");
  // Covers both ways a parent hears of an end: as it happens, or on subscribing to a child that
  // has already ended.
  for (const bool lockedBefore : {true, false}) {
    for (const auto phase : {Failed, Cancelled}) {
      const auto parent = MakeRef<Token>(), child = Loading(item);
      parent->Append(child);
      // This child never finishes, which shows that one failure is enough to end the parent.
      parent->Append(Loading(item));
      if (lockedBefore) parent->LockChildren();
      phase == Failed ? child->ReportItemLoadFailure(broken) : child->Cancel();
      if (!lockedBefore) parent->LockChildren();

      EXPECT_EQ(parent->State().Phase, phase);
      Failure failure;
      parent->Promise()->Fail([&](const Failure& why) { failure = why; });
      // A failure arrives as the same object, a cancellation as a new one.
      EXPECT_EQ(failure == broken, phase == Failed);
      EXPECT_EQ(dynamic_pointer_cast<const LoadingCancelledException>(failure) != nullptr,
                phase == Cancelled);
      // Cancelling marks no item as failed.
      EXPECT_EQ(parent->ItemsFailed().size(), phase == Failed ? 1 : 0);
      EXPECT_THAT(parent->ItemsFinished(), IsEmpty());
    }
  }
}

TEST(AsyncTokenTest, ReportsNeedAnItem) {
  const auto token = MakeRef<Token>();
  EXPECT_THROW(token->ReportItemLoadProgress(1), InvalidOperationException);
  // The missing item is noticed before the failure is used, so null does for it here.
  EXPECT_THROW(token->ReportItemLoadFailure(nullptr), InvalidOperationException);
  EXPECT_THROW(token->ReportItemLoadComplete(), InvalidOperationException);
  // An empty string is still an item; what counts is that the reference is set.
  token->SetItemBeingLoaded(MakeRef<std::string>());
  EXPECT_THROW(token->SetItemBeingLoaded(MakeRef<std::string>()), InvalidOperationException);
}

}  // namespace
}  // namespace Veltro
