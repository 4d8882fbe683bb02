/*
 * Checks the order of handing out, the search and removal by value, a reversed order and the
 * refusal when empty.
 */
#include "framework/mvp/PriorityQueue.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Takes the queue by value, so the caller's own queue stays full.
std::vector<int> Drain(auto queue) {
  std::vector<int> priorities;
  while (!queue.IsEmpty()) priorities.push_back(queue.Dequeue().first);
  return priorities;
}

TEST(PriorityQueueTest, HandsOutTheSmallestPriorityFirst) {
  const auto red = MakeRef<std::string>("red");
  const auto blue = MakeRef<std::string>("blue");
  PriorityQueue<int, Ref<std::string>> queue;
  for (const int priority : {5, 1, 7, 3, 1, 9, 4}) queue.Enqueue(priority, priority == 4 ? blue : red);
  queue.Enqueue(2, blue);
  EXPECT_THAT(Drain(queue.Clone()), ElementsAre(1, 1, 2, 3, 4, 5, 7, 9));
  // Both entries of priority 1 are red, so it doesn't matter which of them is in front.
  EXPECT_EQ(queue.PeekValue(), red);

  // Refs are compared by the object they point to, so another "red" isn't found.
  EXPECT_FALSE(queue.Contains(MakeRef<std::string>("red")));
  queue.Remove(red);
  EXPECT_FALSE(queue.Contains(red));
  // Only the two blue entries are left, those of priorities 2 and 4.
  EXPECT_THAT(Drain(queue), ElementsAre(2, 4));
}

TEST(PriorityQueueTest, GoesByTheGivenOrderAndRefusesWhenItIsEmpty) {
  PriorityQueue<int, char, std::greater<>> queue;
  queue.Enqueue(1, 'a');
  queue.Enqueue(2, 'b');
  EXPECT_EQ(queue.DequeueValue(), 'b');
  EXPECT_EQ(queue.DequeueValue(), 'a');
  EXPECT_THROW(queue.Peek(), InvalidOperationException);
  EXPECT_THROW(queue.Dequeue(), InvalidOperationException);
  EXPECT_THAT(Drain(queue), IsEmpty());
}

}  // namespace
}  // namespace Veltro
