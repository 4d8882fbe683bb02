/*
 * Checks that rows run by number, not by order of definition, and that a number used twice throws.
 */
#include "base/Rows.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(RowsTest, AreAddedByTheirNumbersOfWhichNoTwoAreEqual) {
  struct Shelf {
    std::string Books;
  };
  // Static, because the list keeps pointers to its rows and never unlinks them.
  static const Row<Shelf> second(2, [](Shelf& shelf) { shelf.Books += 'b'; });
  static const Row<Shelf> first(1, [](Shelf& shelf) { shelf.Books += 'a'; });
  Shelf shelf;
  Row<Shelf>::AddAll(shelf);
  EXPECT_EQ(shelf.Books, "ab");
  static const Row<Shelf> alsoSecond(2, [](Shelf&) {});
  EXPECT_THROW(Row<Shelf>::AddAll(shelf), InvalidOperationException);
}

}  // namespace
}  // namespace Veltro
