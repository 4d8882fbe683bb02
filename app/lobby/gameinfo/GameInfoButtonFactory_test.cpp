/*
 * Checks which template the factory picks for a bet of 100, first by the kind of jackpot, then by
 * experiment and position. The fixture fills the library with templates that differ by name.
 * Choose builds a session with one jackpot, wraps the bet in a decorator and hands back the path
 * of the chosen template. Both tests are tables run through Choose, so a new rule needs a new row
 * rather than new setup.
 */
#include "app/lobby/gameinfo/GameInfoButtonFactory.h"

#include "app/ingame/jackpots/JackpotStore.h"
#include "app/ingame/jackpots/TestJackpots.h"
#include "lumen/assets/Template.h"

namespace Veltro {
namespace {

// The template has no content, since the tests compare nothing but its path.
Ref<Lumen::Template> ButtonNamed(const std::string& name) {
  return MakeRef<Lumen::Template>(name, KeptJson::Parse("{}"));
}

class GameInfoButtonFactoryTest : public JackpotsTest {
 protected:
  GameInfoButtonFactoryTest() {
    // Entries of a list carry their index in the name, so an answer tells which one was taken. The
    // lists of bets and of single jackpots end at index 2, which leaves position 3 without an
    // entry.
    library->Default = ButtonNamed("default");
    library->DefaultBetButtons = {ButtonNamed("bet 0"), ButtonNamed("bet 1"), ButtonNamed("bet 2")};
    library->SingleJackpot = ButtonNamed("single");
    library->SingleJackpotButtons = {ButtonNamed("jackpot 0"), ButtonNamed("jackpot 1"),
                                     ButtonNamed("jackpot 2")};
    library->SuperJackpot = ButtonNamed("super");
    library->MultiTierJackpot = {ButtonNamed("tier 0"), ButtonNamed("tier 1")};
    library->SAPJackpot = ButtonNamed("sap");
    library->WAPJackpot = ButtonNamed("wap");
    library->LinkJackpots = {{LinkType::Tarnwick, {ButtonNamed("link 0"), ButtonNamed("link 1")}}};
  }

  // The button of a bet of 100 in a game with that jackpot.
  std::string Choose(std::string_view jackpot, std::string_view more, BetLevelsAbTest test,
                     std::size_t position, LinkType link = LinkType::None) {
    const auto game = GameWith(12, {1});
    StartSession({JackpotFor(jackpot, 1, 50, 1000, {"grand", "major"}, more)}, {game});
    JackpotStore store(jackpots);
    const GameInfoButtonDecorator bet{nullptr, 100, true, store.TryGetJackpotGame(*game)};
    const GameInfoButtonFactory factory(
        library, [](LinkType type) { return type == LinkType::Tarnwick; }, test);
    const auto chosen = factory.GetPrefab(bet, link, position);
    // An empty text means no template and matches none of the expected names.
    return chosen ? chosen->Path() : "";
  }

  const Ref<GameInfoButtonLibrary> library = MakeRef<GameInfoButtonLibrary>();
};

TEST_F(GameInfoButtonFactoryTest, TheJackpotThatABetCanWinChoosesItsButton) {
  const std::string_view linked = R"(, "link_type": "Tarnwick")";
  // The multi-tier row gives "tier 1" at position 0, so that list isn't indexed by the place on
  // the page. Fenmoor falls to the default because the factory is told to support Tarnwick alone,
  // and a min_wager of 500 keeps the bet of 100 from qualifying.
  const struct {
    std::string_view jackpot, more;
    LinkType link;
    std::string button;
  } cases[] = {{"single", "", LinkType::None, "single"},
               {"single", R"(, "display_type": "super_jackpot")", LinkType::None, "super"},
               {"multi_tier", "", LinkType::None, "tier 1"},
               {"sap", "", LinkType::None, "sap"},
               {"wap", "", LinkType::None, "wap"},
               {"wap", linked, LinkType::Tarnwick, "link 0"},
               {"wap", linked, LinkType::Fenmoor, "default"},
               {"fixed", "", LinkType::None, "default"},
               {"wap", R"(, "min_wager": 500)", LinkType::None, "default"}};
  for (const auto& [jackpot, more, link, button] : cases) {
    EXPECT_EQ(Choose(jackpot, more, BetLevelsAbTest::None, 0, link), button) << jackpot << more;
  }
}

TEST_F(GameInfoButtonFactoryTest, AnExperimentGivesEachPositionAButtonOfItsOwn) {
  using enum BetLevelsAbTest;
  // Variant4 differs from Variant3 in one place: at position 2 a single jackpot gets "bet 2"
  // instead of "jackpot 2".
  const struct {
    BetLevelsAbTest test;
    std::vector<std::string> ofJackpot, ofMultiTier;  // by position
  } cases[] = {
      {Variant1, {"single", "single", "single", "single"}, {"tier 1", "tier 1", "tier 1", "tier 1"}},
      {Variant2, {"single", "single", "default", "default"}, {"default", "default", "default", "default"}},
      {Variant3, {"jackpot 0", "jackpot 1", "jackpot 2", "default"}, {"bet 0", "bet 1", "bet 2", "default"}},
      {Variant4, {"jackpot 0", "jackpot 1", "bet 2", "default"}, {"bet 0", "bet 1", "bet 2", "default"}}};
  for (const auto& [test, ofJackpot, ofMultiTier] : cases) {
    for (std::size_t i = 0; i < ofJackpot.size(); ++i) {
      SCOPED_TRACE(Format("Variant {0}, position {1}", static_cast<int>(test), i));
      EXPECT_EQ(Choose("single", "", test, i), ofJackpot[i]);
      EXPECT_EQ(Choose("multi_tier", "", test, i), ofMultiTier[i]);
    }
  }
}

}  // namespace
}  // namespace Veltro
