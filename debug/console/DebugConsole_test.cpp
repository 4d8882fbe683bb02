/*
 * Tests the console on a scene object of its own, with a few commands that write down what they
 * were called with. Start builds the console and its command register. Most checks go through
 * DebugConsole::Run or the suggestions and compare both the answer and the calls made. The tests
 * of the saved log also open a small screen and step frames until the export has reported back.
 */
#include "debug/console/DebugConsole.h"

#include <gmock/gmock.h>

#include <thread>

#include "base/ProcessState.h"
#include "debug/console/DebugCommand.h"
#include "debug/console/DebugCommandRegister.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// What the commands below received, in order. All tests of the process share it, so the table test
// empties it before each line.
std::vector<std::string> calls;
const ProcessState noCalls([] { calls.clear(); });

class OrderCommands final : public DebugCommand {
 public:
  // An argument left out arrives without a value and is noted as "nothing", while a quoted empty
  // one arrives as an empty string. This tells "nothing/nothing" from "hot soup/".
  void TestOrder(const Text& dish, const Text& wish) {
    calls.push_back(dish.value_or("nothing") + "/" + wish.value_or("nothing"));
  }
  void TestPay(std::int32_t coins, std::int64_t tip, float share) {
    calls.push_back(Format("{0} {1} {2}", coins, tip, share));
  }
  void TestComplain() { throw InvalidOperationException("The soup is cold"); }
};
// No usage text is given here. The one expected in PayUsage follows from the parameter types of
// TestPay.
const CommandsOf<OrderCommands> orderCommands{
    {"TestOrder", DebugGroups::User, "Asks the kitchen", &OrderCommands::TestOrder},
    {"TestPay", DebugGroups::User, "", &OrderCommands::TestPay},
    {"TestComplain", DebugGroups::User, "", &OrderCommands::TestComplain}};

class DebugConsoleTest : public testing::Test {
 protected:
  // Members are initialized before this body runs, so the test folders and the log are in place
  // when the console is created.
  DebugConsoleTest() { Start(); }

  void Start() {
    const auto object = Lumen::Object::Make("Console");
    console = object->Add<DebugConsole>();
    object->Add<DebugCommandRegister>();
  }
  // Collects the usage, not the line that a press would write. For a recent line the usage is
  // expected to be the line itself.
  std::vector<std::string> Suggested(const std::string& typed) const {
    std::vector<std::string> lines;
    for (const auto& suggestion : console->SuggestionsFor(typed)) lines.push_back(suggestion.Usage);
    return lines;
  }

  const Lumen::TestFolders folders;
  Lumen::TestLog log;
  Lumen::Handle<DebugConsole> console;
};

struct TypedLine {
  const char* Line;
  const char* Call;
  const char* Answer = "";

  friend void PrintTo(const TypedLine& typed, std::ostream* out) { *out << typed.Line; }
};
constexpr const char* PayUsage = "TestPay <whole number> <whole number> <number>";

TEST_F(DebugConsoleTest, CallsWhatALineSaysAndNothingElse) {
  // Each entry has a line, the call it must cause and the answer. An empty call means that no
  // command may have run. The numbers sit at the limits: 2147483647 is the largest 32-bit integer
  // and one more is refused, 9000000000 needs the 64-bit parameter, and 1e39 is too large for a
  // float.
  for (const TypedLine& typed : std::initializer_list<TypedLine>{
           {"TestOrder soup salt", "soup/salt"},
           {"  testorder \"hot soup\"   \"\" ", "hot soup/"},
           {"TestOrder", "nothing/nothing"},
           {"TestOrder \"no end", "no end/nothing"},
           {"TestOrder a b c", "", "TestOrder <text> <text>"},
           {"TestPay 2147483647 9000000000 .5", "2147483647 9000000000 0.5"},
           {"TestPay 2147483648 1 1", "", PayUsage},
           {"TestPay 12x 1 1", "", PayUsage},
           {"TestPay 1 1 1e39", "", PayUsage},
           {"TestPay 12 1", "", PayUsage},
           {"TestComplain", "", "InvalidOperationException: The soup is cold"},
           {"TestOrde", "", "There is no command TestOrde. TestOrder <text> <text>?"},
           {"Q7", "", "There is no command Q7."},
           {"  ", ""}}) {
    calls.clear();
    EXPECT_EQ(DebugConsole::Run(typed.Line), typed.Answer) << typed.Line;
    EXPECT_EQ(Join(calls, " and "), typed.Call) << typed.Line;
  }
}

TEST_F(DebugConsoleTest, FindsACommandByLettersInTheirOrder) {
  EXPECT_THAT(Suggested("tor"), Contains("TestOrder <text> <text>"));
  // Words behind the name must not hide the command: nothing in TestOrder matches "more".
  EXPECT_EQ(Suggested("order more").front(), "TestOrder <text> <text>");
  // In TestOrder no d follows an e that comes after an r.
  EXPECT_THAT(Suggested("redro"), testing::Not(Contains("TestOrder <text> <text>")));
}

TEST_F(DebugConsoleTest, OffersRecentLinesAlsoAfterARestart) {
  DebugConsole::Run("TestOrder soup");
  DebugConsole::Run("TestOrder bread");
  DebugConsole::Run("TestPay");  // was never carried out
  DebugConsole::Run("TestOrder soup");
  // The paths are carried over the reset, so that the second console finds what the first one left
  // on the disk.
  const auto paths = Lumen::App::Paths();
  ResetForTests();
  Lumen::App::SetPaths(paths);
  Start();
  // A blank counts as nothing typed. The soup was ordered twice but is listed once, in front
  // because it came last; TestPay lacked its arguments and is left out.
  EXPECT_THAT(Suggested(" "), ElementsAre("TestOrder soup", "TestOrder bread"));
  console->ClearRecentCommands();
  EXPECT_THAT(Suggested(""), IsEmpty());
}

TEST_F(DebugConsoleTest, CommandsGoWithTheirRegister) {
  console->Owner().Get<DebugCommandRegister>()->Destroy();
  EXPECT_EQ(DebugConsole::Run("TestOrder"), "There is no command TestOrder.");
}

TEST_F(DebugConsoleTest, KeepsTheLastLinesOfAllThreads) {
  std::thread([] {
    // Of 1200 lines the first 200, "0" to "199", must have been dropped. The thread is joined
    // before the log is read, so all have arrived.
    for (int i = 0; i < 1200; ++i) Lumen::EngineLog::Information(std::to_string(i));
  }).join();
  const auto lines = console->Log().Lines();
  EXPECT_EQ(lines.size(), 1000);
  EXPECT_EQ(lines.front().Text, "200");
}

class SavedLogTest : public DebugConsoleTest {
 protected:
  SavedLogTest() { Lumen::Screen::Open(64, 36, false); }
  ~SavedLogTest() override { Lumen::Screen::Close(); }

  bool Save(bool withPicture) {
    std::optional<bool> saved;
    console->Export(file, withPicture, [&saved](bool done) { saved = done; });
    // The listener holds a reference to the local above, so this function must not return before
    // it has been called.
    Lumen::StepUntil([&] { return saved.has_value(); });
    return *saved;
  }

  const std::string file = folders.Root() / "evening-log.html";
};

TEST_F(SavedLogTest, IsAPageWithItsPictureInIt) {
  Lumen::EngineLog::Warning("<script>alert('&')</script>");
  EXPECT_TRUE(Save(true));
  const std::string page = Lumen::Files::Read(file);
  EXPECT_THAT(page, HasSubstr("<p class=\"warning\">&lt;script&gt;alert('&amp;')&lt;/script&gt;</p>"));
  EXPECT_THAT(page, HasSubstr("<img src=\"data:image/png;base64,iVBORw0KGgo"));
  // The picture is part of the page, so no file of its own may stay beside it.
  EXPECT_FALSE(std::filesystem::exists(file + ".png"));
}

TEST_F(SavedLogTest, CostsAWarningOnAFullDisk) {
  Lumen::TestFolders::FillDisk();
  EXPECT_FALSE(Save(false));
  Lumen::TestFolders::FreeDisk();
  // Exactly one log entry is expected, and no half-written page under the final name.
  EXPECT_THAT(log, ElementsAre(HasSubstr("The log can't be saved")));
  EXPECT_FALSE(std::filesystem::exists(file));
}

}  // namespace
}  // namespace Veltro
