/*
 * Checks the app's state and events, the opening of addresses and the handling of folders, along
 * with the locale, Java and device facts beside them. Many tests let components and listeners
 * write into one shared diary and compare its order. Where something happens over time, frames are
 * driven by World::Run, World::Step or StepUntil. The tests of folders and openers work with real
 * files below a TestFolders root and start real programs.
 */
#include "lumen/device/App.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include "base/Clock.h"
#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Files.h"
#include "lumen/device/Java.h"
#include "lumen/device/Screen.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

using testing::ElementsAre;

// Shared by components and event listeners, so that their order among each other shows. It
// outlives a test, hence the clearing in the fixture's constructor.
std::vector<std::string> diary;

// Its notes bear the owner's name, also the one on destruction, so the owner must still be there
// at that moment.
class Writer : public Component {
 protected:
  void Note(const std::string& what) { diary.push_back(Owner().Name() + " " + what); }
  void WhenPaused(bool paused) override { Note(paused ? "paused" : "resumed"); }
  void WhenFocused(bool focused) override { Note(focused ? "focused" : "unfocused"); }
  void WhenQuitting() override { Note("quitting"); }
  void WhenDestroyed() override { Note("destroyed"); }
};

class AppTest : public testing::Test {
 protected:
  AppTest() { diary.clear(); }

  Veltro::TestClock clock_;
};

TEST_F(AppTest, TellsRealChangesOnly) {
  Object::Make("A")->Add<Writer>();
  App::Paused.Add([](bool paused) { diary.push_back(paused ? "event paused" : "event resumed"); });
  // These two repeat the initial state and must leave no trace. The focus change below shows up
  // once, from the component, as no listener for the focus event was added.
  App::SetPaused(false);
  App::SetFocused(true);
  App::SetFocused(false);
  App::SetPaused(true);
  App::SetPaused(true);
  App::SetPaused(false);
  EXPECT_THAT(diary, ElementsAre("A unfocused", "A paused", "event paused", "A resumed", "event resumed"));
}

TEST_F(AppTest, HasNoFramesInTheBackgroundWhileTimersGoOn) {
  struct Frames : Component {
    void EachFrame() override {
      ++count;
      // Pauses in its own first frame, so the count stays at 1 although the loop goes on until the
      // timer quits it an hour later.
      App::SetPaused(true);
    }
    int count = 0;
  };
  const auto frames = Object::Make("A")->Add<Frames>();
  int counted = 0;
  // Read while quitting, since the component is gone once Run returns. A count of -1 would mean
  // that it was destroyed too early.
  App::Quitting.Add([&] { counted = frames ? frames->count : -1; });
  clock_.StartTimer(Veltro::TimeSpan::FromHours(1), [] { App::Quit(); });
  World::Run();
  EXPECT_EQ(counted, 1);
  EXPECT_GE(clock_.Steady(), Veltro::TimeSpan::FromHours(1));
}

TEST_F(AppTest, PersistentObjectsEndLast) {
  // Made first, so ending the objects in the order of their making would destroy it before the
  // scene.
  const auto kept = Object::Make("Kept");
  kept->Add<Writer>();
  kept->Persist();
  Object::Make("Scene")->Add<Writer>();
  App::Quit();
  World::Run();
  EXPECT_THAT(diary, ElementsAre("Kept quitting", "Scene quitting", "Scene destroyed", "Kept destroyed"));
}

TEST_F(AppTest, HandsAddressesToTheOpenerAsOneArgument) {
  const TestFolders folders;
  const auto opener = folders.Root() / "opener";
  const auto answer = folders.Root() / "answer";
  // The script answers with the number of its arguments and then each one, all followed by a bar.
  // Split at its blank, the first address would give an answer starting with "2|".
  Files::Write(opener, "#!/bin/sh\nprintf '%s|' \"$#\" \"$@\" > " + answer.native());
  permissions(opener, std::filesystem::perms::owner_all);
  App::SetOpener(opener);
  for (const std::string address :
       {"https://example.com/?a=1&b='$(id)'; ls", "HTTP://example.com", "market://details?id=com.example"}) {
    // A plain file could be read before the script has written it; a pipe makes the reader wait.
    // In later rounds it exists already and the call changes nothing.
    mkfifo(answer.c_str(), 0600);
    App::OpenUrl(address);
    EXPECT_EQ(Files::Read(answer), "1|" + address + "|");  // waits for the opener
  }
}

TEST_F(AppTest, IsPausedWhileThePlayerReadsAPage) {
  App::SetOpener("true");
  App::Paused.Add([](bool paused) { diary.push_back(paused ? "paused" : "resumed"); });
  App::UrlOpened.Add([](const std::string& address) {
    diary.push_back(address);
    // The pause must follow even though this listener throws.
    throw Veltro::Exception("That listener is broken");
  });
  App::OpenUrl("https://example.com/");
  // Refused, so it adds neither an address nor a second pause to the diary.
  App::OpenUrl("file:///etc/passwd");
  EXPECT_THAT(diary, ElementsAre("https://example.com/", "paused"));
  // There is no window here, so the input phase of this step ends the pause.
  World::Step(0);
  EXPECT_THAT(diary, ElementsAre("https://example.com/", "paused", "resumed"));
}

TEST_F(AppTest, TellsWhetherAnAddressCouldBeOpened) {
  const auto open = [](const char* opener, const char* address = "https://example.com/") {
    // Empty until the listener is called, which tells "no answer yet" from "it failed". It is
    // captured by reference, so the steps below must go on until the answer is there.
    std::optional<bool> worked;
    App::SetOpener(opener);
    App::OpenUrl(address, [&](bool did) { worked = did; });
    StepUntil([&] { return worked.has_value(); });
    return *worked;
  };
  EXPECT_TRUE(open("true"));
  // This opener starts and then reports failure by its exit code, whereas the next one can't start
  // at all and the last address is refused beforehand. The latter two answer before OpenUrl
  // returns.
  EXPECT_FALSE(open("false"));
  EXPECT_FALSE(open("/nowhere/opener"));
  EXPECT_FALSE(open("true", "file:///etc/passwd"));
}

TEST_F(AppTest, WithAWindowItIsPausedUntilThatHasTheFocusAgain) {
  // SDL's dummy driver gives a window without needing a display.
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  Screen::Open(40, 20, true);
  ASSERT_TRUE(Screen::HasWindow());
  World::Step(0);
  App::SetFocused(true);
  App::SetOpener("true");
  App::OpenUrl("https://example.com/");
  // Gives the input phase a chance to end the page too early, which it must not do while there is
  // a window. The focus is still here, so nothing is paused yet.
  World::Step(0);
  EXPECT_FALSE(App::InBackground());
  App::SetFocused(false);
  World::Step(0);
  EXPECT_TRUE(App::InBackground());
  App::SetFocused(true);
  EXPECT_FALSE(App::InBackground());
  // The returning focus has cleared the mark of the page, so this loss is an ordinary one.
  App::SetFocused(false);  // for another reason
  EXPECT_FALSE(App::InBackground());
}

TEST_F(AppTest, RefusesOtherAddressesWithoutRepeatingThem) {
  std::vector<std::string> warnings;
  EngineLog::Received.Add([&](const std::string& text, const std::string&, LogKind kind) {
    EXPECT_EQ(kind, LogKind::Warning);
    warnings.push_back(text);
  });
  // An address that slipped through would fail to start this opener and so leave a different
  // warning.
  App::SetOpener("/nowhere/opener");
  // Among them are a missing slash, a line break after a good start, a store address that isn't a
  // details page, and a leading blank.
  const std::string refused[] = {
      "",         "file:///etc/passwd",           "--version",           "javascript:alert(1)",
      "https:/x", "https://example.com/\n--help", "market://search?q=x", " https://example.com"};
  for (const std::string& address : refused) App::OpenUrl(address);
  EXPECT_THAT(warnings, testing::AllOf(testing::SizeIs(std::size(refused)),
                                       testing::Each("Only http, https and store addresses are opened")));
  warnings.clear();
  // The warning names the opener and the system's reason but leaves out the address, whose query
  // may hold a secret.
  App::OpenUrl("https://example.com/?token=abc");
  EXPECT_THAT(warnings, ElementsAre("/nowhere/opener can't open an address: No such file or directory"));
}

TEST_F(AppTest, KnowsTheLanguageOfALocale) {
  // Chinese depends on the region, and without one stays general. "fil" must not be taken for
  // "fi", which is Finnish.
  const std::pair<const char*, std::string> cases[] = {
      {"de_AT.UTF-8", "German"},      {"en", "English"},      {"zh_TW.UTF-8", "ChineseTraditional"},
      {"zh_CN", "ChineseSimplified"}, {"zh", "Chinese"},      {"sr_RS@latin", "SerboCroatian"},
      {"nb_NO.UTF-8", "Norwegian"},   {"C.UTF-8", "Unknown"}, {"", "Unknown"},
      {"fil_PH", "Unknown"},
  };
  for (const auto& [locale, language] : cases)
    EXPECT_EQ(Veltro::ToText(LanguageOfLocale(locale)), language) << locale;
}

TEST_F(AppTest, ThePersistentFolderIsTheWorkingFolder) {
  const auto before = std::filesystem::current_path();
  {
    const TestFolders folders;
    // The system reports the working folder with links resolved, so the expected path has to be
    // resolved as well.
    EXPECT_EQ(std::filesystem::current_path(), std::filesystem::canonical(folders.Root() / "persistent"));
    EXPECT_TRUE(is_directory(App::Paths().Cache));
  }
  EXPECT_EQ(std::filesystem::current_path(), before);
}

TEST_F(AppTest, NobodyElseMayLookIntoItsFolders) {
  const TestFolders folders;
  const App::Folders paths = App::Paths();
  permissions(paths.Persistent, std::filesystem::perms(0755));  // it may be for others, too
  // Gone, so SetPaths makes it anew and closes it to others, while the persistent one keeps the
  // permissions it had.
  remove(paths.Cache);
  App::SetPaths(paths);
  EXPECT_EQ(status(paths.Persistent).permissions(), std::filesystem::perms(0755));
  EXPECT_EQ(status(paths.Cache).permissions(), std::filesystem::perms(0700));
}

TEST_F(AppTest, RefusesAFolderOfSomebodyElse) {
  const TestFolders folders;
  App::Folders paths = App::Paths();
  const bool isRoot = geteuid() == 0;
  // Root owns "/" itself and so has to give a folder away; -1 leaves the group as it is. Some
  // environments forbid that, and then the test is skipped. Any other user can take "/", which
  // belongs to root.
  if (isRoot && chown(paths.Persistent.c_str(), 1, -1) != 0) GTEST_SKIP() << "Nobody else is known here";
  if (!isRoot) paths.Persistent = "/";
  EXPECT_THROW(App::SetPaths(paths), Veltro::Exception);
}

TEST_F(AppTest, StartsWithoutAFolderThatCantBeMade) {
  const TestFolders folders;
  Files::Write(folders.Root() / "file", "");
  App::Folders paths = App::Paths();
  // Nothing can be made below a plain file. SetPaths warns, yet keeps the paths.
  paths.Persistent = paths.Cache = folders.Root() / "file" / "below";
  App::SetPaths(paths);
  EXPECT_EQ(App::Paths().Cache, paths.Cache);
}

TEST_F(AppTest, HasNoJavaWithoutAHost) {
  EXPECT_THROW(Java::CallStatic("android.util.Log", "w", "Veltro", "text"), JavaException);
}

TEST_F(AppTest, TheOperatingSystemNamesItsVersion) {  // which the backend looks for
  EXPECT_THAT(Facts::OperatingSystem(), testing::ContainsRegex("[0-9]+\\.[0-9]+"));
}

TEST_F(AppTest, DevelopersAskForFactsByTheirLabels) {
  // These values are set to something unusual, so that the texts below must come from them. The
  // battery level also shows that a float is written briefly, as 0.05.
  Facts::SetBattery(.05f, BatteryStatus::Discharging);
  Screen::SetAllowed(ScreenOrientation::Portrait, false);
  const std::pair<const char*, std::string> facts[] = {
      {"Battery Level", "0.05"},
      {"Battery State", "Discharging"},
      {"Supported Texture Formats", "RGBA32: True; ETC_RGB4: True; PVRTC_RGB4: False; PVRTC_RGBA4: False; "},
      {"Autorotate to Portrait", "False"},
      {"Resolutions", "1280 x 720 @ 60Hz, "},
      {"Safe Area", "(0, 0, 1280, 720)"},
      {"Graphics Device ID", "-1"},
      {"Installer Name", ""},
      {"Platform", "Android"}};
  for (const auto& [label, text] : facts) EXPECT_EQ(Facts::Find(label), text) << label;
  EXPECT_THROW(Facts::Find("Colour of the Case"), Veltro::ArgumentException);
}

}  // namespace
}  // namespace Lumen
