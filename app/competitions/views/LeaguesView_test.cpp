/*
 * Builds a small ladder from a JSON template, shows it for a chosen division and tier, and reads
 * the result back as one line of text. Ladder stands in for the models and LadderTexts for the
 * translations, so the expected lines depend on nothing else. Show sets the model first and then
 * opens a new screen, while the points test changes the model under an open one.
 */
#include "app/competitions/views/LeaguesView.h"

#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "framework/ui/widgets/Swaps.h"
#include "games/locale/LocaleModel.h"
#include "lumen/ui/Image.h"

namespace Veltro {
namespace {

// Division and Tier are set by the test and returned as they are, even beyond what the template
// has.
class Ladder final : public Model, public TestClubsModel, public TestLeagues {
 public:
  std::int32_t Division = 0, Tier = 0;

  std::int32_t CurrentDivision() const override { return Division; }
  std::int32_t TierInCurrentDivision() const override { return Tier; }
  TranslationKeys GetCurrentLeagueColor() const override {
    // Cyan has no tiers and red has, so the two cover names with and without a number.
    return Division == 0 ? TranslationKeys::LEAGUE_COLOR_CYAN : TranslationKeys::LEAGUE_COLOR_RED;
  }
};

class LadderTexts final : public Norvik::LocaleModel {
  void Initialize() override {
    // Passes its argument through unchanged, so the test sees the bare number.
    locale_ = {{"NOT_LOCALISED", "{0}"},
               {"LEAGUE_COLOR_CYAN", "Cyan"},
               {"LEAGUE_COLOR_RED", "Red"},
               {"LEAGUE_NAME_ITEM", "League"},
               {"LEAGUE_NAME_WITH_COLOR", "{0} {1}"}};
  }
};

class LeaguesViewModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<Ladder>();
    AddModel<LadderTexts>();
  }
};

class LeaguesViewTest : public testing::Test {
 protected:
  // Two divisions of two tiers.
  static std::string Screen() {
    std::vector<std::string> parts{
        Each("Lumen.Button", "HomeButton ClubButton"),
        Each("Lumen.Label",
             "LeagueNameText LeaguesContrubutionPointsText LeaguesContrubutionHeaderText ClubButtonText"),
        Each("GradientImage", "TopHighlight BottomHighlight"), Each("Lumen.Image", "LogoShine")};
    // The order matters: "Divisions" below lists Low first, as the lowest.
    for (const char* division : {"Low", "High"}) {
      parts.push_back(Format(
          R"({{"name": "{0}", "components": [{{"class": "Lumen.Image"}}, {{"class": "ActiveSpriteSwap"}}],
          "children": [{{"name": "Highlight", "active": false}}, {1}, {2}]}})",
          division, Gem("First"), Gem("Second")));
    }
    // Doubled braces come out of Format as single ones. Paths such as "#Low/First" point at the
    // children built above.
    return Format(R"({{"name": "Leagues", "components": [{{"class": "Prefabs.Views.LeaguesProperties",
        "HighlightColors": ["#0000FF", "#FF0000"], "Divisions": [
          {{"Highlight": "#Low/Highlight", "SpriteSwitcher": "#Low", "Tiers": ["#Low/First", "#Low/Second"]}},
          {{"Highlight": "#High/Highlight", "SpriteSwitcher": "#High", "Tiers": ["#High/First", "#High/Second"]}}]}}],
        "children": [{0}]}})",
                  Join(parts, ", "));
  }
  static std::string Gem(std::string_view name) {
    return Format(
        R"({{"name": "{0}", "components": [{{"class": "Lumen.Image", "Kind": "Filled", "FillAmount": 0}}]}})",
        name);
  }

  // "+**" is a division that is lit and has both tiers, "!" marks the own one.
  std::string Show(std::int32_t division, std::int32_t tier) {
    // Must come before the screen is shown: the view reads both while it opens and doesn't follow
    // them afterwards.
    league->Division = division;
    league->Tier = tier;
    screen = ShowScreen(Screen());
    std::string ladder;
    for (const char* name : {"Low", "High"}) {
      const auto rung = screen->Find(name);
      ladder += rung->Get<ActiveSpriteSwap>()->IsActive() ? "+" : "-";
      // Tiers start with a fill of 0, so a star means that the view has filled this one.
      for (const char* gem : {"First", "Second"})
        ladder += rung->Find(gem)->Get<Lumen::Image>()->FillAmount() == 1 ? "*" : ".";
      ladder += rung->Find("Highlight")->Active() ? "! " : " ";
    }
    return ladder + TextOf(screen, "LeagueNameText") + " " +
           screen->Find("LogoShine")->Get<Lumen::Image>()->Color().Hex();
  }

  // Declared before the league, which is taken from it; members are initialized in this order.
  const Lumen::Handle<LeaguesViewModels> models = Lumen::Object::Make("Models")->Add<LeaguesViewModels>();
  const Lumen::Handle<Ladder> league = models->Get<Ladder>();
  Lumen::Handle<Lumen::Object> screen;
};

TEST_F(LeaguesViewTest, TheLadderIsLitUpToTheOwnLeague) {
  // The own division has its first tier only, and the one above stays dark.
  EXPECT_EQ(Show(0, 0), "+*.! -.. Cyan League 0000FF");
  // The lower division is filled up though the own tier is 0.
  EXPECT_EQ(Show(1, 0), "+** +*.! Red 1 League FF0000");
  EXPECT_EQ(Show(1, 1), "+** +**! Red 2 League FF0000");
  // The lights and the color are held at the last entry, 1 for both indexes. The name isn't
  // limited by the template, so tier 9 reads as 10.
  EXPECT_EQ(Show(7, 9), "+** +**! Red 10 League FF0000")
      << "The last one stands for those beyond the template";
}

TEST_F(LeaguesViewTest, PointsFollowTheClub) {
  Show(0, 0);
  EXPECT_EQ(TextOf(screen, "LeaguesContrubutionPointsText"), "0");
  // The screen is already open, so the new text can only come from the listener.
  league->LeaguePoints.Set(1'234'567);
  EXPECT_EQ(TextOf(screen, "LeaguesContrubutionPointsText"), "1,234,567");
}

}  // namespace
}  // namespace Veltro
