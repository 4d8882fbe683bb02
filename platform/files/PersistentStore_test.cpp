/*
 * Checks a store by committing through one object and reading back through a second one of the
 * same name, or straight from the text in the preferences. Some tests also damage the document or
 * the key, or fill the disk, and then look at what survives. The later ones go through
 * FileManagerFactory, which hands out one shared store per name. Time, pauses and quitting are
 * driven by hand, so that repeated attempts happen at known moments.
 */
#include "platform/files/PersistentStore.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <limits>

#include "base/Clock.h"
#include "base/Exception.h"
#include "base/Format.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/StoreCipher.h"

namespace Veltro {
namespace {

using FileManagement::FileManagerFactory;
using Lumen::Preferences;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

// The exact text of a document without entries. Tests compare it character by character, so the
// order of its keys and the lack of spaces count too.
constexpr const char* Empty = R"({"Version":"1.0","Data":{"Strings":[],"Numbers":[],"Reals":[]}})";

class PersistentStoreTest : public testing::Test {
 protected:
  // The test framework builds the fixture anew for each test, so this lasts for one test.
  const Lumen::TestFolders folders;
};

TEST_F(PersistentStoreTest, OnlyWhatWasCommittedComesBack) {
  const auto store = PersistentStore::Create("facts");
  EXPECT_EQ(Preferences::GetText("facts"), Empty);
  // The byte ff can't stand in UTF-8. It comes back as the replacement character, ef bf bd, while
  // the rest of the text is kept. An absent text must come back absent.
  store->Strings = {{"a", "Zoë\n\xff"}, {"none", {}}};
  // The lowest 64-bit number has no positive counterpart, so reading its digits first and negating
  // them afterwards would overflow.
  store->Numbers["a"] = std::numeric_limits<std::int64_t>::min();
  // 0.1 has no exact binary form. The comparison below is exact, so enough digits must be written
  // to get the same double back.
  store->Reals["a"] = 0.1;
  store->Commit();
  // Set after the Commit, so the second store must not see it.
  store->Numbers["b"] = 2;

  const auto again = PersistentStore::Create("facts");
  EXPECT_THAT(again->Strings, ElementsAre(Pair("a", "Zoë\n\xef\xbf\xbd"), Pair("none", Text())));
  EXPECT_THAT(again->Numbers, ElementsAre(Pair("a", std::numeric_limits<std::int64_t>::min())));
  EXPECT_THAT(again->Reals, ElementsAre(Pair("a", 0.1)));
  // The store without a name has a document of its own and sees nothing of "facts".
  EXPECT_THAT(PersistentStore::Create()->Numbers, IsEmpty());
}

TEST_F(PersistentStoreTest, WhatCantBeReadStartsAnewAndIsReported) {
  Lumen::TestLog errors;
  const std::string other = R"({"Version":"2.0","Data":7})";
  struct Case {
    std::string text;
    std::string after;
  };
  // In order: a text that breaks off, a key that stands twice, and a document of another version.
  // The first two are replaced by an empty document, the third is left as it stands, though the
  // store starts empty in each case.
  const Case cases[] = {
      {"{\"Version", Empty},
      {R"({"Version":"1.0","Data":{"Strings":[{"Key":"a","Value":"x"},{"Key":"a","Value":"y"}],)"
       R"("Numbers":[],"Reals":[]}})",
       Empty},
      {other, other},
  };
  for (const auto& [text, after] : cases) {
    Preferences::SetText("facts", text);
    const auto store = PersistentStore::Create("facts");
    EXPECT_THAT(store->Strings, IsEmpty());
    EXPECT_EQ(Preferences::GetText("facts"), after);
  }
  // Three cases but exactly two entries: the document of another version adds none to this log.
  EXPECT_THAT(errors, ElementsAre(HasSubstr("facts"), HasSubstr("The key a stands there twice")));
}

TEST_F(PersistentStoreTest, ARealThatIsNoNumberCostsNothingElse) {
  const auto store = PersistentStore::Create("facts");
  store->Reals = {{"good", 1.5}, {"bad", std::nan("")}, {"worse", std::numeric_limits<double>::infinity()}};
  store->Numbers["a"] = 1;
  try {
    // The throw comes after the rest has been stored, as the second store shows. Both bad reals
    // are named in one message.
    store->Commit();
    ADD_FAILURE();
  } catch (const ArgumentException& exception) {
    EXPECT_THAT(exception.what(), HasSubstr("bad, worse"));
  }
  const auto again = PersistentStore::Create("facts");
  EXPECT_THAT(again->Reals, ElementsAre(Pair("good", 1.5)));
  EXPECT_THAT(again->Numbers, ElementsAre(Pair("a", 1)));
  // An exception here would fail the test, so the same reals must not be complained of again.
  store->Commit();
}

TEST_F(PersistentStoreTest, ACipherTakesOverPlainDocuments) {
  const auto cipher = MakeRef<const StoreCipher>(folders.Root() / "key");
  const auto plain = PersistentStore::Create("facts");
  plain->Strings["token"] = "secret";
  plain->Commit();
  const auto store = PersistentStore::Create("facts", cipher);
  EXPECT_EQ(store->Strings["token"], "secret");
  // Opening with a cipher only reads: the document stays plain until the next Commit, which
  // encrypts it although no entry has changed.
  EXPECT_THAT(*Preferences::GetText("facts"), HasSubstr("secret"));
  store->Commit();
  const std::string encrypted = *Preferences::GetText("facts");
  EXPECT_THAT(encrypted, Not(HasSubstr("secret")));
  EXPECT_EQ(PersistentStore::Create("facts", cipher)->Strings["token"], "secret");

  remove(folders.Root() / "key");
  create_directory(folders.Root() / "key");  // opens, but can't be read
  const auto closed = PersistentStore::Create("facts", cipher);
  EXPECT_THAT(closed->Strings, IsEmpty());
  // With the directory gone, Encrypt could make a new key and write over the old document. The
  // store must refuse all the same, because it never got to read what stands there.
  remove(folders.Root() / "key");
  EXPECT_THROW(closed->Commit(), std::filesystem::filesystem_error);
  EXPECT_EQ(Preferences::GetText("facts"), encrypted);

  // An empty key file is readable but not whole. Decrypt then answers with an absent text instead
  // of throwing, so the store may start empty and commit under a new key.
  Lumen::Files::Write(folders.Root() / "key", "");
  const auto anew = PersistentStore::Create("facts", cipher);
  EXPECT_THAT(anew->Strings, IsEmpty());
  anew->Strings["token"] = "new";
  anew->Commit();
  EXPECT_EQ(PersistentStore::Create("facts", cipher)->Strings["token"], "new");
}

TEST_F(PersistentStoreTest, WhatAFullDiskRefusesIsStoredOnceThereIsRoom) {
  TestClock clock;
  Scheduler::Instance();
  const auto cipher = MakeRef<const StoreCipher>(folders.Root() / "key");
  const auto file = Lumen::App::Paths().Persistent / "preferences.json";
  // Moves the clock on and then runs one step of the world, in which calls that have become due
  // can happen.
  const auto wait = [&] {
    clock.Advance(TimeSpan::FromSeconds(10));
    Lumen::World::Step(0.02);
  };
  Lumen::TestFolders::FillDisk();
  // Creating the store must work on a full disk too; only Commit throws.
  const auto store = PersistentStore::Create("facts", cipher);
  store->Strings["token"] = "secret";
  EXPECT_THROW(store->Commit(), std::filesystem::filesystem_error);
  // This attempt still meets the full disk, so it has to fail and leave another one planned.
  wait();
  Lumen::TestFolders::FreeDisk();
  // Room alone writes nothing; the file appears with the next attempt.
  EXPECT_FALSE(exists(file));
  wait();
  EXPECT_THAT(Lumen::Files::Read(file), HasSubstr("facts"));
  EXPECT_EQ(PersistentStore::Create("facts", cipher)->Strings["token"], "secret");
}

TEST_F(PersistentStoreTest, LeavingTheAppStoresWhatTheDiskHasRefused) {
  // Each round has a name of its own, so the second can't pass on what the first has stored.
  for (const bool quits : {false, true}) {
    const std::string name = quits ? "quit" : "paused";
    Lumen::TestFolders::FillDisk();
    FileManagerFactory::OpenSettingStore(name);
    const auto store = FileManagerFactory::CreatePersistentStore(name);
    store->Strings["token"] = "secret";
    // Must not throw here, although the disk is full. The pause or the quitting below has to get
    // the text stored.
    FileManagerFactory::CommitSoon(*store);
    Lumen::TestFolders::FreeDisk();
    quits ? Lumen::App::Quitting.Raise() : Lumen::App::SetPaused(true);
    EXPECT_EQ(PersistentStore::Create(name)->Strings["token"], "secret") << name;
  }
}

TEST_F(PersistentStoreTest, WhatAFullDiskRefusedIsStoredBeforeTheAppGoes) {
  const auto store = PersistentStore::Create("facts");
  // The order matters: the app can only come back in the second round because the first has paused
  // it.
  const std::function<void()> moments[] = {
      [] { Lumen::App::SetPaused(true); },
      [] { Lumen::App::SetPaused(false); },
      [] { Lumen::App::Quitting.Raise(); },
  };
  for (const auto& moment : moments) {
    // Counts 1, 2, 3, so each moment has to store its own value and can't pass on an older one.
    const std::int64_t count = ++store->Numbers["count"];
    Lumen::TestFolders::FillDisk();
    EXPECT_THROW(store->Commit(), std::filesystem::filesystem_error);
    Lumen::TestFolders::FreeDisk();
    moment();
    // Looks into the file itself. The document stands there as a string within JSON, hence the
    // escaped quotes: the first round looks for \"Value\":1.
    EXPECT_THAT(Lumen::Files::Read(Lumen::App::Paths().Persistent / "preferences.json"),
                HasSubstr(Format(R"(\"Value\":{0})", count)));
  }
  store->Numbers["other"] = 1;  // nobody has asked for this
  Lumen::App::Quitting.Raise();
  // The count of 3 is from the last refused Commit. "other" was never committed, so quitting must
  // not store it.
  EXPECT_THAT(PersistentStore::Create("facts")->Numbers, ElementsAre(Pair("count", 3)));
}

TEST_F(PersistentStoreTest, TheRegistryOpensEachStoreOnceAndWipesThemAll) {
  EXPECT_THROW(FileManagerFactory::CreatePersistentStore("facts"), KeyNotFoundException);
  for (const Text& name : {Text(), Text("facts"), Text("loyalty")}) {
    FileManagerFactory::OpenSettingStore(name);
    const auto store = FileManagerFactory::CreatePersistentStore(name);
    store->Strings["name"] = name;
    // Opening a name again must keep the store that is there, along with its uncommitted entry.
    FileManagerFactory::OpenSettingStore(name);
    EXPECT_EQ(FileManagerFactory::CreatePersistentStore(name), store);
  }
  EXPECT_EQ(FileManagerFactory::CreatePersistentStore("facts")->Strings["name"], "facts");
  FileManagerFactory::CreatePersistentStore("facts")->Commit();
  FileManagerFactory::WipeAllPersistentData();
  // Wiping leaves an empty document in the preferences, and it empties the stores that are already
  // open as well.
  EXPECT_EQ(Preferences::GetText("facts"), Empty);
  EXPECT_THAT(FileManagerFactory::CreatePersistentStore()->Strings, IsEmpty());
}

}  // namespace
}  // namespace Veltro
