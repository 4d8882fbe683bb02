/*
 * Loads the developers' scenes for textures, films, sounds and a whole game, and works them by
 * taps at fixed pixels of a screen of 1280 by 720. The fixture sets the paths, the Android host
 * and the screen, then starts the sandbox and offers the harness its address. Pictures, films and
 * sounds need a pack that is first downloaded and then loaded, which OpenWithPack does in that
 * order. Results are read from the log, the textures on named surfaces, the playing sources and
 * the requests that reached the sandbox.
 */
#include <gmock/gmock.h>

#include <set>

#include "games/engineclient/render/TovianObjects.h"
#include "lumen/drawing/MeshRenderer.h"
#include "lumen/sound/AudioSource.h"
#include "sandbox/server/Server.h"
#include "startup/AppTest.h"
#include "startup/TestHarness.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

// The using declaration makes Picture public here, so the tests below can call it without being an
// AppTest themselves.
struct Pictures : AppTest {
  using AppTest::Picture;
};

// The scenes in which developers try the client of web-hosted games, with the sandbox's servers.
class EngineScenesTest : public testing::Test {
 protected:
  EngineScenesTest() {
    Lumen::App::Folders paths = Lumen::App::Paths();
    paths.Packaged = packaged;
    Lumen::App::SetPaths(paths);
    Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
    Lumen::Screen::Open(1280, 720, false);
    Lumen::Screen::DrawOnlyCaptures();
    sandbox.emplace(ApplicationConfigurationStorage::Instance());
    OfferHarness(sandbox->Network().Url());
  }
  // The body runs before the members are destroyed, so the screen closes while the sandbox and the
  // log still exist.
  ~EngineScenesTest() override { Lumen::Screen::Close(); }

  void Open(const std::string& scene) {
    Lumen::World::Load(scene);
    for (int i = 0; i < 3; ++i) Lumen::World::Step(.02);
  }
  void OpenWithPack(const std::string& scene) {
    Open(scene);
    Press(200, 30);
    WaitForLine("Download Done");
    Press(400, 30);
    WaitForLine("Done material load");
  }
  // By pixels of the tools, from the top left.
  void Press(float x, float y) { finger.Tap({x, 720 - y}); }
  // Searches the log from its beginning, so a line written before the call counts as well. To wait
  // for a second line of the same text, clear the log first.
  void WaitForLine(const std::string& text) {
    Lumen::StepUntil([&] {
      return std::ranges::any_of(log, [&](const std::string& line) { return line.find(text) != line.npos; });
    });
  }
  // What the surface of that name shows.
  static Ref<Lumen::Texture> Shown(const std::string& surface) {
    // A surface that is not there gives null, which lets a test wait for it to appear.
    const auto object = Lumen::World::FindRoot(surface);
    return object ? object->Get<Lumen::MeshRenderer>()->Meshes.at(0).Picture : nullptr;
  }

  // Members are initialised in the order of their declaration, so this has to stay above folders
  // to be read before the test's folders are made. The constructor then puts it back into the
  // paths.
  const std::filesystem::path packaged = Lumen::App::Paths().Packaged;  // those of this build
  const Lumen::TestFolders folders;
  Lumen::TestLog log;
  Lumen::TestFinger finger;
  // Optional, so that it is made in the constructor's body, after paths, host and screen are set,
  // and not along with the other members.
  std::optional<Sandbox> sandbox;
};

TEST_F(EngineScenesTest, WithoutAPackNothingIsDone) {
  Open("EngineTextures");
  // The tap that loads the materials, without the download that has to precede it.
  Press(400, 30);
  EXPECT_THAT(log, Contains(HasSubstr("There is no pack")));
  EXPECT_THAT(log, Not(Contains(HasSubstr("Done"))));
}

TEST_F(EngineScenesTest, ShowsThePicturesOfAPack) {
  OpenWithPack("EngineTextures");
  for (int i = 1; i <= 4; ++i) {
    // Holding the old texture keeps it alive, so the next one can't have the same address and pass
    // for it.
    const auto before = Shown("BasicTextureTest");
    Press(85, 125);
    EXPECT_TRUE(Shown("BasicTextureTest"));
    EXPECT_NE(Shown("BasicTextureTest"), before);
    for (int frame = 0; frame < 20; ++frame) Lumen::World::Step(.02);  // large ones are still being read
    Pictures::Picture(Format("EngineTextures {0}", i));
  }
  Press(1230, 695);  // "Clear"
  // The surface still has a picture after the tap.
  EXPECT_TRUE(Shown("BasicTextureTest"));
}

TEST_F(EngineScenesTest, PlaysTheFilmsOfAPack) {
  OpenWithPack("EngineMovies");
  Press(25, 225);
  Lumen::StepUntil([] { return Shown("VideoTextureTest"); });
  // A set, so a sheet shown twice counts once, and three presses have to bring three different
  // ones.
  std::set<const Lumen::Texture*> sheets;
  for (int i = 1; i <= 3; ++i) {
    Press(35, 125);
    for (int frame = 0; frame < 20; ++frame) Lumen::World::Step(.04);
    sheets.insert(Shown("ImageSequenceTest").Get());
    Pictures::Picture(Format("EngineMovies {0}", i));
  }
  EXPECT_EQ(sheets.size(), 3);
}

TEST_F(EngineScenesTest, PlaysTheSoundsOfAPack) {
  OpenWithPack("EngineSounds");
  const auto playing = [] {
    return std::ranges::count_if(Lumen::World::FindAll<Lumen::AudioSource>(),
                                 [](const auto& source) { return source->Playing() && source->Clip; });
  };
  Press(50, 250);
  EXPECT_EQ(playing(), 1);
  // The second sound joins the first instead of replacing it, hence 2.
  Press(150, 250);
  EXPECT_EQ(playing(), 2);

  Press(75, 75);
  EXPECT_THAT(log, Contains(HasSubstr("File exists: True")));
  // The file is looked for on the disk too, not only in the log.
  EXPECT_TRUE(exists(folders.Root() / "persistent/android_unzipped/main.tovian"));

  // Emptied so that the count covers only the lines of the next tap.
  log.clear();
  Press(25, 25);
  EXPECT_EQ(log.size(), 1582);
  // 34.88 has no exact float, and its nearest one written with the digits of a double is
  // 34.880001068115234.
  EXPECT_THAT(log, Contains(HasSubstr(" end = 7852 value = 34.88 debugString: 34.880001068115234")));
  log.clear();
  Press(25, 75);
  EXPECT_THAT(log, Contains(HasSubstr("start = 24 end = 35 value = -1023354521")));
  Pictures::Picture("EngineSounds");
}

TEST_F(EngineScenesTest, AGameWithoutLobbyAndPlayer) {
  Open("TestGame");
  Press(50, 50);
  const auto spins = [this] {
    return sandbox->Network().Requests("/env-local/tools/test-harness/spin").size();
  };
  // Its button in the page lies at 1422, 934.
  const auto play = [&] {
    // The game may not take the first tap yet, so it is repeated until one more request than
    // before has arrived.
    const std::size_t before = spins();
    Lumen::StepUntil([&] {
      Press(1083, 632);
      return spins() > before;
    });
  };
  Lumen::StepUntil([] { return !TovianObjects::Instance()->Sprite2dObjects.empty(); });
  play();
  Pictures::Picture("TestGame");
  // A second spin shows that the game can be played on after the first.
  play();
}

}  // namespace
}  // namespace Veltro
