/*
 * Checks how records find their subscribers and what becomes of an exception on the way. Several
 * tests publish through one router object and subscribe through it or another, which works because
 * the instances share a collection. Strings and lists gather the calls, so that order and
 * omissions show as well.
 */
#include "backend/routing/DataRouterService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/routing/BaseService.h"

namespace Veltro {
namespace {

struct Score {
  virtual ~Score() = default;
  int Points = 0;
};
struct HighScore : Score {};
using IScore = const Score;

class Board : public Tracked {
 public:
  // A null record is delivered like any other and shows here as -1.
  void Show(const Ref<IScore>& score) { shown.push_back(score ? score->Points : -1); }
  std::vector<int> shown;
};

TEST(DataRouterServiceTest, BringsRecordsToTheSubscribersOfExactlyTheirType) {
  DataRouterService publisher;
  DataRouterService subscriber;
  Board board;
  subscriber.Subscribe<IScore>(&board, &Board::Show);

  auto score = MakeRef<HighScore>();
  score->Points = 7;
  publisher.Publish<Score>(score);
  publisher.Publish<IScore>(nullptr);
  // Nobody subscribed to HighScore, so this reaches no one, although the object is a Score too.
  // The two calls before it arrive because const doesn't make another type.
  publisher.Publish<HighScore>(score);
  EXPECT_THAT(board.shown, testing::ElementsAre(7, -1));

  EXPECT_TRUE(publisher.TryPublish<IScore>(Ref<Score>(score)));
  // The cast fails here for the wrong class and below for null, so neither publishes. Only the
  // call above adds the last 7.
  EXPECT_FALSE(publisher.TryPublish<HighScore>(MakeRef<Score>()));
  EXPECT_FALSE(publisher.TryPublish<IScore>(Ref<Score>()));
  subscriber.Unsubscribe<IScore>(&board, &Board::Show);
  publisher.Publish<IScore>(score);
  EXPECT_THAT(board.shown, testing::ElementsAre(7, -1, 7));
}

TEST(DataRouterServiceTest, PublishesWhatASubscriberThrows) {
  DataRouterService router;
  std::string calls;
  router.Subscribe<IScore>([&](const Ref<IScore>&) { calls += "a"; });
  router.Subscribe<IScore>([&](const Ref<IScore>&) {
    calls += "b";
    throw Exception("no board");
  });
  router.Subscribe<IScore>([&](const Ref<IScore>&) { calls += "c"; });
  router.Publish<IScore>(nullptr);  // nobody wants to know of the failure

  std::string told;
  router.Subscribe<DataRouterException>(
      [&](const Ref<const DataRouterException>& failure) { told = FullText(*failure); });
  EXPECT_TRUE(router.TryPublish<IScore>(MakeRef<Score>()));
  // Both publications run a, then b, whose exception keeps c from being called: "ab" twice.
  EXPECT_EQ(calls, "abab");
  EXPECT_THAT(told, testing::HasSubstr("Uncaught error routing data of type"));
  EXPECT_THAT(told, testing::HasSubstr("IScore"));
  EXPECT_THAT(told, testing::HasSubstr("no board"));

  router.Subscribe<DataRouterException>(
      [](const Ref<const DataRouterException>&) { throw Exception("worse"); });
  // A failure while DataRouterException itself is published isn't caught again, or it could go
  // round forever. It reaches the publisher.
  EXPECT_THROW(router.Publish<IScore>(nullptr), Exception);
}

TEST(DataRouterServiceTest, ASequenceIsATypeOfItsOwn) {
  DataRouterService router;
  std::size_t count = 0;
  std::string told;
  Board board;
  router.Subscribe<IScore>(&board, &Board::Show);
  router.Subscribe<Sequence<IScore>>([&](const List<Ref<IScore>>& scores) {
    count = scores->size();
    throw Exception("too many");
  });
  router.Subscribe<DataRouterException>(
      [&](const Ref<const DataRouterException>& failure) { told = failure->what(); });
  // The list goes out whole: the count is 2, while the subscriber of single scores hears of
  // neither element.
  router.Publish<Sequence<IScore>>(MakeList<Ref<IScore>>({nullptr, nullptr}));
  EXPECT_EQ(count, 2);
  EXPECT_TRUE(board.shown.empty());
  EXPECT_THAT(told, testing::HasSubstr("Sequence<"));
}

class Scores final : public BaseServiceOf<Board> {
 public:
  Scores() : BaseServiceOf(MakeRef<Board>(), nullptr, MakeRef<DataRouterService>()) {}
};

TEST(BaseServiceTest, IsDisposedOfOnce) {
  Scores scores;
  scores.Dispose();
  EXPECT_THROW(scores.Dispose(), InvalidOperationException);
}

}  // namespace
}  // namespace Veltro
