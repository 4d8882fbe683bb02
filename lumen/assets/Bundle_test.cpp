/*
 * Packs small bundles, in memory or in test folders, and checks how assets are found in them, how
 * data assets refer to each other and what damaged bytes lead to. Later answers arrive while
 * World::Step runs, so the tests that wait for one step the frames themselves. The last test loads
 * scenes from a packaged bundle, by number and by name.
 */
#include "lumen/assets/Bundle.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "base/Classes.h"
#include "lumen/assets/SceneList.h"
#include "lumen/assets/TextFile.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class BookShelf : public Asset {
 public:
  std::string Label;
  Veltro::Ref<BookShelf> Beside;
  std::vector<Veltro::Ref<TextFile>> Books;
  // Not described below, so no file can fill it. It keeps the number of books there were when
  // WhenLoaded ran.
  std::size_t loadedWith = 0;

  void WhenLoaded() override { loadedWith = Books.size(); }
};
DESCRIBE(BookShelf, (Asset), (Label, Beside, Books))

std::string ShelfText(std::string fields) {
  return R"({"class": ")" + Veltro::TypeName<BookShelf>() + "\", " + fields + "}";
}

TEST(BundleTest, AnAssetIsFoundByPathFileNameOrBareNameAndShared) {
  const auto bundle = Bundle::FromBytes(Bundle::Pack(
      {{"Assets/Shop/Book.txt", "Once"}, {"Assets/Shop/Shelf.asset", ShelfText(R"("Label": "new")")}}));
  EXPECT_THAT(bundle->Paths(), ElementsAre("assets/shop/book.txt", "assets/shop/shelf.asset"));
  const auto book = bundle->Load<TextFile>("Assets/Shop/Book.txt");
  EXPECT_EQ(book->Content(), "Once");
  // The bare name keeps the capital of the packed path, though Paths gives that in lower case.
  EXPECT_EQ(ToText(*book), "Book (Lumen.TextFile)");
  for (const char* name : {"assets/shop/book.txt", "Book.txt", "book"}) {
    EXPECT_TRUE(bundle->Contains(name));
    EXPECT_EQ(bundle->Load<TextFile>(name), book) << name;
  }
  // The end of a path is no name: it takes the whole path, the file name or the bare name.
  EXPECT_FALSE(bundle->Contains("Shop/Book.txt"));
  EXPECT_FALSE(bundle->Load<TextFile>("Books"));
  // The file is there but becomes another type, which gives none rather than an exception.
  EXPECT_FALSE(bundle->Load<BookShelf>("Book"));
  EXPECT_FALSE(bundle->Load<TextFile>("Shelf"));
  EXPECT_EQ(bundle->Load<BookShelf>("Shelf")->Label, "new");
}

TEST(BundleTest, DataAssetsReferToEachOtherAndAreToldOnceTheyAreFilled) {
  const auto bundle = Bundle::FromBytes(Bundle::Pack({
      {"Left.asset", ShelfText(R"("Beside": "Right.asset", "Books": ["Book.txt"])")},
      {"Right.asset",
       ShelfText(R"("name": "The right one", "Beside": "Left.asset", "Books": ["Left.asset"])")},
      {"Book.txt", ""},
  }));
  TestLog log;
  const auto left = bundle->Load<BookShelf>("Left");
  // Right is read while Left is being filled. Its Books[0] leads back to Left, which is a shelf
  // and no text, so that one entry is warned about. Left already has its name by then.
  EXPECT_THAT(log, testing::ElementsAre("right.asset: The right one, Lumen.BookShelf.Books[0]: Left "
                                        "(Lumen.BookShelf) is no Lumen.TextFile"));
  // 1 and not 0: the books were in place before WhenLoaded was called.
  EXPECT_EQ(left->loadedWith, 1);
  EXPECT_EQ(left->Beside->Name(), "The right one");
  // The way back ends at the same shelf, not at a second one read from the same file.
  EXPECT_EQ(left->Beside->Beside, left);
}

TEST(BundleTest, OneThatIsCutShortIsRefused) {
  const std::string whole = Bundle::Pack({{"a.txt", "12345"}, {"b.txt", "67890"}});
  // Tries each length from 0 to one byte short of the whole, so the cut falls in the first line,
  // the index and the contents in turn.
  for (std::size_t length = 0; length < whole.size(); ++length) {
    EXPECT_THROW(Bundle::FromBytes(whole.substr(0, length)), Veltro::Exception) << length;
  }
  const auto open = [](const std::string& place) {
    Bundle::FromBytes(
        "lumen bundle 1\n[{\"path\": \"a.txt\", \"name\": \"a\", \"kind\": \"txt\", " + place + "}]\n12345",
        "shop");
  };
  // The contents are the five bytes 12345. Offset 5 is their very end, where an empty file may
  // still stand.
  EXPECT_NO_THROW(open(R"("offset": 5, "length": 0)"));
  // 4 + 2 = 6 reaches past the five bytes, and offset 6 lies outside even with nothing to read. 3
  // + 18446744073709551615 wraps round to 2 in 64 bits, so a check of the bare sum would let it
  // pass. The last place has no length at all.
  for (const char* place :
       {R"("offset": 4, "length": 2)", R"("offset": 6, "length": 0)", R"("offset": -1, "length": 1)",
        R"("offset": 3, "length": 18446744073709551615)", R"("offset": 3)"}) {
    EXPECT_THROW(open(place), Veltro::Exception) << place;
  }
  try {
    open(R"("offset": 0, "length": 6)");
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), HasSubstr("The bundle shop is cut short"));
  }
}

TEST(BundleTest, AFileIsOpenedInALaterFrame) {
  const TestFolders folders;
  Files::Write(folders.Root() / "shop", Bundle::Pack({{"a.txt", "text"}}));
  std::vector<Veltro::Ref<Bundle>> opened;
  for (const char* name : {"shop", "missing"}) {
    Bundle::OpenLater(folders.Root() / name,
                      [&](const Veltro::Ref<Bundle>& bundle) { opened.push_back(bundle); });
    // The call itself must not answer: there are still 0 answers for the shop, and for the missing
    // file just the shop's.
    EXPECT_THAT(opened, testing::SizeIs(name == std::string("shop") ? 0 : 1));
    // Steps until one more answer has come, since the number of frames that takes isn't fixed.
    for (const auto before = opened.size(); opened.size() == before; std::this_thread::yield())
      World::Step(0);
  }
  EXPECT_EQ(opened[0]->Name(), "shop");
  EXPECT_FALSE(opened[1]);

  Veltro::Ref<TextFile> text;
  opened[0]->LoadLater<TextFile>("a", [&](const Veltro::Ref<TextFile>& loaded) { text = loaded; });
  EXPECT_FALSE(text);
  World::Step(0);
  EXPECT_EQ(text->Content(), "text");
}

TEST(SceneListTest, ScenesAreLoadedByTheirNumber) {
  const TestFolders folders;
  create_directories(App::Paths().Packaged);
  // Stands where Resources::Load opens its bundle, with the paths under Resources/ that it puts
  // before each name.
  Files::Write(
      App::Paths().Packaged / "resources",
      Bundle::Pack({
          {"Resources/Scenes.asset", R"({"class": "Lumen.SceneList", "Scenes": ["Startup", "Main"]})"},
          {"Resources/Scenes/Startup.prefab", R"({"name": "Startup", "children": [{"name": "First"}]})"},
          {"Resources/Scenes/Main.prefab", R"({"name": "Main", "children": [{"name": "Second"}]})"},
      }));
  World::Load(0);
  World::Step(0);
  EXPECT_TRUE(World::FindRoot("First"));
  World::Load(1);
  // Load only asks for the change. The old scene stays until the next step.
  EXPECT_TRUE(World::FindRoot("First"));
  World::Step(0);
  EXPECT_FALSE(World::FindRoot("First"));
  EXPECT_TRUE(World::FindRoot("Second"));
  // With two scenes the numbers are 0 and 1, so 2 is the first that is refused, and at once rather
  // than in the next step.
  EXPECT_THROW(World::Load(2), Veltro::ArgumentException);

  World::LoadBeside("Startup");
  World::Step(0);
  EXPECT_TRUE(World::FindRoot("First"));
  EXPECT_TRUE(World::FindRoot("Second"));
  // Takes away what came with Startup and leaves the objects of Main.
  World::Unload("Startup");
  World::Step(0);
  EXPECT_FALSE(World::FindRoot("First"));
  EXPECT_TRUE(World::FindRoot("Second"));
}

}  // namespace
}  // namespace Lumen
