/*
 * Checks which template the factory picks for each kind of jackpot. The fixture fills a library
 * with templates named after their slots, and each table row builds a jackpot, asks for its prefab
 * and compares the path with the expected name. A last check covers a factory without a library.
 */
#include "app/lobby/tiles/JackpotFactory.h"

#include "app/ingame/jackpots/JackpotStore.h"
#include "app/ingame/jackpots/TestJackpots.h"
#include "lumen/assets/Template.h"

namespace Veltro {
namespace {

// The name becomes the template's path, which is what the test compares.
Ref<Lumen::Template> Block(const std::string& name) {
  return MakeRef<Lumen::Template>(name, KeptJson::Parse("{}"));
}

class JackpotFactoryTest : public JackpotsTest {
 protected:
  JackpotFactoryTest() {
    blocks->Default = Block("Default");
    blocks->Single = Block("Single");
    blocks->Super = Block("Super");
    blocks->MultiTier = Block("MultiTier");
    blocks->SAP = Block("SAP");
    blocks->WAP = Block("WAP");
    // Fenmoor is left out on purpose of the table below: a supported link without an entry must
    // give no template.
    blocks->Links = {{LinkType::Tarnwick, Block("Tarnwick")}, {LinkType::None, Block("Unknown link")}};
    blocks->_uniqueIds = {"harbour"};
    blocks->_uniqueJackpots = {Block("Harbour")};
  }
  // None for a game without a jackpot.
  Ref<IJackpotGameDecorator> Jackpot(std::string_view type, std::string_view more) {
    // Lets a table row with an empty type stand for a game that has no jackpot.
    if (type.empty()) return nullptr;
    StartSession({JackpotFor(type, 1, 1, 9, {"grand"}, more)}, {game});
    // Emplacing replaces the store of the previous row, so each lookup sees only the session just
    // started.
    return store.emplace(jackpots).TryGetJackpotGame(*game);
  }

  const Ref<IGameConfiguration> game = GameWith(12, {1});
  const Ref<Types::Jackpot> blocks = MakeRef<Types::Jackpot>();
  std::optional<JackpotStore> store;
};

TEST_F(JackpotFactoryTest, TheKindOfAJackpotChoosesItsBlock) {
  const JackpotFactory factory(blocks);
  const std::string_view super = R"(, "display_type": "super_jackpot")";
  const std::string_view linked = R"(, "link_type": "Tarnwick")";
  const std::string_view linkedSuper = R"(, "link_type": "Tarnwick", "display_type": "super_jackpot")";
  // The link and isSupported go straight to the factory, apart from the link type in the jackpot's
  // own data. That lets a row pair a Tarnwick jackpot with Fenmoor, or give an unlinked wap a
  // Tarnwick link and still expect WAP. An empty block means that no template is expected.
  const struct {
    std::string_view type, more;
    LinkType link;
    bool isSupported;
    const char* name;
    std::string block;
  } cases[] = {{"", "", LinkType::None, true, "harbour", "Default"},
               {"single", "", LinkType::None, true, "orchard", "Single"},
               {"single", super, LinkType::None, true, "orchard", "Super"},
               {"single", super, LinkType::None, true, "harbour", "Harbour"},
               {"single", linkedSuper, LinkType::Tarnwick, true, "orchard", "Super"},
               {"multi_tier", "", LinkType::None, true, "", "MultiTier"},
               {"sap", "", LinkType::None, true, "", "SAP"},
               {"wap", "", LinkType::Tarnwick, true, "", "WAP"},
               {"wap", linked, LinkType::Tarnwick, true, "", "Tarnwick"},
               {"wap", linked, LinkType::Fenmoor, true, "", ""},
               {"wap", linked, LinkType::Tarnwick, false, "", "Unknown link"},
               {"fixed", "", LinkType::None, true, "", "Default"}};
  for (const auto& [type, more, link, isSupported, name, block] : cases) {
    // Names the failing row, since all rows share one expectation.
    SCOPED_TRACE(Format("{0}{1} of {2}", type, more, name));
    const auto chosen = factory.GetPrefab(Text(name), Jackpot(type, more), link, isSupported);
    // A null result is turned into an empty string, so it can be compared like any other row.
    EXPECT_EQ(chosen ? chosen->Path() : "", block);
  }
  // Even a name that has its own template gives null when there is no library.
  EXPECT_FALSE(JackpotFactory(nullptr).GetPrefab("harbour", nullptr, LinkType::None, true));
}

}  // namespace
}  // namespace Veltro
