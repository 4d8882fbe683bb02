/*
 * Tests what listeners are told when lists change, alone, in batches, bound to each other or kept
 * in step by a synchronizer. A listener joins the names it is told into one string and appends
 * that to a record shared through the fixture. Take hands the record over and empties it, so an
 * expectation covers just what was told since the Take before. The last test is apart from this
 * and checks lookup by class in a TypedContainer.
 */
#include "framework/mvp/BindableList.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/mvp/BindableListSynchronizer.h"
#include "framework/mvp/TypedContainer.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Names = std::vector<std::string>;

class BindableListTest : public testing::Test {
 protected:
  // The listener writes to the fixture, which outlives the lists local to a test. Joined without a
  // separator, {"a", "c"} is noted as "ac" and an empty list as "".
  void NoteChanges(Event<Names>& changes) {
    changes.Add([this](const Names& names) { seen.push_back(Join(names, "")); });
  }
  Names Take() { return std::exchange(seen, {}); }

  Names seen;
};

TEST_F(BindableListTest, EachRealChangeIsTold) {
  const auto items = MakeRef<Names>(Names{"a"});
  MutableList<std::string> list(items);
  NoteChanges(list.OnChange);
  list.Add("c");
  list.Insert(1, "b");
  // The item is "a" already, so this call tells nothing: five calls, four entries.
  list.Set(0, "a");
  list.Set(0, "A");
  list.RemoveAt(2);
  EXPECT_THAT(Take(), ElementsAre("ac", "abc", "Abc", "Ab"));
  EXPECT_THAT(*items, ElementsAre("A", "b"));
  // "a" became "A" above, so nothing is found and nothing is told.
  EXPECT_FALSE(list.Remove("a"));
  EXPECT_TRUE(list.Remove("A"));
  EXPECT_THAT(Take(), ElementsAre("b"));
  // Only "b" is left: 2 lies past the end even for an insertion, and 1 names no item to set or
  // remove. The failed calls leave no entry either.
  EXPECT_THROW(list.Insert(2, "d"), ArgumentException);
  EXPECT_THROW(list.Set(1, "d"), ArgumentException);
  EXPECT_THROW(list.RemoveAt(1), ArgumentException);
  list.Clear();
  // The list is empty by now, so only the first Clear is told, as "".
  list.Clear();
  EXPECT_THAT(Take(), ElementsAre(""));
}

TEST_F(BindableListTest, ABatchIsToldOnceEvenIfItFails) {
  MutableList<std::string> list;
  NoteChanges(list.OnChange);
  list.SetItems({"a", "b"});
  EXPECT_THAT(Take(), ElementsAre("ab"));
  list.BatchUpdate([&](auto& outer) {
    outer.Add("c");
    outer.BatchUpdate([](auto& inner) { inner.Add("d"); });
    // The end of the inner batch tells nothing while the outer one is still open.
    EXPECT_THAT(seen, IsEmpty());
  });
  EXPECT_THAT(Take(), ElementsAre("abcd"));

  const auto failing = [](auto& all) {
    all.Clear();
    throw Exception("no more");
  };
  // The exception passes through, yet the Clear before it stays and is told as "". The "e" told at
  // once afterwards shows that the batch was closed.
  EXPECT_THROW(list.BatchUpdate(failing), Exception);
  list.Add("e");
  EXPECT_THAT(Take(), ElementsAre("", "e"));
}

TEST_F(BindableListTest, AModelsListTellsOfItsEditsAndFollowsAnother) {
  MutableBindableList<std::string> friends(MakeRef<Names>(Names{"Ann"}));
  BindableList<std::string> shown;
  NoteChanges(shown.OnChange);
  shown.BindTo(friends);
  friends.Value().Add("Bob");
  // The contents are the same as after Add, but publishing tells them regardless, hence "AnnBob"
  // twice.
  friends.PublishChange();
  friends.Set({"Cid"});
  shown.UnbindFrom(friends);
  // No longer followed, so shown keeps "Cid".
  friends.Set({});
  EXPECT_THAT(Take(), ElementsAre("Ann", "AnnBob", "AnnBob", "Cid"));
  EXPECT_THAT(shown.Value(), ElementsAre("Cid"));
  EXPECT_EQ(shown.ToString(), "Type: System.String Bound by: 1 Value: [Cid]");
}

TEST_F(BindableListTest, RowsStayInStepWithTheirItems) {
  MutableBindableList<std::string> items(MakeRef<Names>(Names{"a", "b"}));
  MutableList<std::string> rows(MakeRef<Names>(Names{"[b]"}));
  NoteChanges(rows.OnChange);
  // "[b]" fits the second item and is kept, "[a]" is made in front of it. Both are reported with
  // their index before the rows tell their one change.
  BindableListSynchronizer<std::string, std::string> synchronizer(
      items, rows, [](const std::string& item) { return "[" + item + "]"; },
      [](const std::string& row, const std::string& item) { return row == "[" + item + "]"; },
      [this](const std::string& row) { seen.push_back("delete " + row); },
      [this](std::size_t index, const std::string& row) { seen.push_back(row + " at " + ToText(index)); });
  EXPECT_THAT(Take(), ElementsAre("[a] at 0", "[b] at 1", "[a][b]"));
  items.Set({"b", "c"});
  // The row of "b" moves to 0, and "[a]" goes only after the others have their places.
  EXPECT_THAT(Take(), ElementsAre("[b] at 0", "[c] at 1", "delete [a]", "[b][c]"));
  synchronizer.Unwatch();
  items.Set({});
  EXPECT_THAT(Take(), IsEmpty());
}

TEST(TypedContainerTest, FindsAnEntryByExactlyItsClass) {
  struct Animal {
    virtual ~Animal() = default;
  };
  struct Cat : Animal {};
  struct Lion : Cat {};
  TypedContainer<Animal> animals({MakeRef<Lion>()});
  EXPECT_TRUE(animals.Get<Lion>());
  // A Lion is a Cat, but an entry answers only to its own class.
  EXPECT_THROW(animals.Get<Cat>(), KeyNotFoundException);
  animals.AddEntry(MakeRef<Cat>());
  EXPECT_TRUE(animals.Get<Cat>());
  // A second entry of the same class is refused.
  EXPECT_THROW(animals.AddEntry(MakeRef<Lion>()), ArgumentException);
}

}  // namespace
}  // namespace Veltro
