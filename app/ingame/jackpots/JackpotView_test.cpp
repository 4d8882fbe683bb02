/*
 * Shows jackpots through a real store and view and reads back the text of the labels. Show builds
 * the places, starts a session with one template, and creates the view only after a first answer
 * has brought values. Later answers then travel through the store to the view. The tests compare
 * texts or count how often Removed is raised.
 */
#include "app/ingame/jackpots/JackpotView.h"

#include "app/ingame/jackpots/JackpotStore.h"
#include "app/ingame/jackpots/TestJackpots.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class JackpotViewTest : public JackpotsTest {
 protected:
  using Block = Prefabs::Components::Jackpots::JackpotProperties;

  // What the containers show. Hidden ones show nothing.
  std::vector<std::string> Texts() const {
    std::vector<std::string> texts;
    for (std::size_t i = 0; i < block->Tickers.size(); ++i) {
      // One index serves both lists, as Show adds a ticker and a container for each place.
      texts.push_back(block->TickerContainers[i]->Active() ? block->Tickers[i]->Target->Text() : "");
    }
    return texts;
  }
  void Show(const std::vector<std::string>& tiers, std::size_t places, JackpotView::TierNames eligible = {},
            std::string_view more = "") {
    for (std::size_t i = 0; i < places; ++i) {
      const auto place = Lumen::Object::Make("Place");
      place->Add<Lumen::Label>();
      block->TickerContainers.push_back(place);
      block->Tickers.push_back(place->Add<TextMeshValueTicker>());
    }
    StartSession({JackpotFor("wap", 1, 1, 9, tiers, more)}, {game});
    // Four values are sent whatever the number of tiers; a lone "grand" shows the first.
    Answer({}, {StatusOf(1, {4000, 3000, 2000, 1000})});
    view.Create(store.TryGetJackpotGame(*game), 10, *block, std::move(eligible));
  }

  const Lumen::Handle<Block> block = Lumen::Object::Make("Block")->Add<Block>();
  const Ref<GameConfiguration> game = GameWith(12, {1});
  JackpotStore store{jackpots};
  JackpotView view;
};

TEST_F(JackpotViewTest, PlacesWithoutATierAreHidden) {
  Show({"grand", "major", "minor", "mini"}, 5);
  EXPECT_THAT(Texts(), ElementsAre("4,000", "3,000", "2,000", "1,000", ""));
  Answer({}, {StatusOf(1, {4500, 3000, 2000, 1000})});
  EXPECT_EQ(Texts()[0], "4,500");
  view.Destroy();
  Answer({}, {StatusOf(1, {5000, 3000, 2000, 1000})});
  // The 5,000 came after Destroy, so the last text drawn has to stay.
  EXPECT_EQ(Texts()[0], "4,500");
}

TEST_F(JackpotViewTest, OnlyEligibleTiersTakeAPlace) {
  Show({"grand", "major", "minor", "mini"}, 3, {{"major", "maxi", "bonus"}});
  // Only "major" is both a tier and eligible, so it moves up to the first place and the other two
  // are hidden.
  EXPECT_THAT(Texts(), ElementsAre("3,000", "", ""));
}

TEST_F(JackpotViewTest, TellsWhenTheJackpotIsGoneAndMayEndThen) {
  Show({"grand"}, 1);
  int removed = 0;
  view.Removed.Add(this, [&] {
    ++removed;
    view.Destroy();
  });
  Answer({}, {});
  EXPECT_EQ(removed, 1);
}

TEST_F(JackpotViewTest, IsSilentOnceItIsDestroyedAlsoByAnotherListener) {
  Show({"grand"}, 1);
  JackpotView second;
  second.Create(store.TryGetJackpotGame(*game), 10, *block);
  int removed = 0;
  for (JackpotView* each : {&view, &second}) {
    each->Removed.Add(this, [&] {
      ++removed;
      view.Destroy();
      second.Destroy();
    });
  }
  Answer({}, {});
  // Whichever view hears of it first destroys both, so the other no longer has a jackpot and stays
  // silent.
  EXPECT_EQ(removed, 1);
}

TEST_F(JackpotViewTest, AScalableJackpotIsShownAsTheBetMakesIt) {
  game->GameJackpotTemplates = MakeList<Ref<IGameJackpotTemplate>>(
      {Read<GameJackpotTemplate>(R"({"id": 1, "scalable_multipliers": {"10": 5, "20": 7}})")});
  Show({"grand"}, 1, {}, R"(, "scalable": true)");
  // The line bet of 10 picks the multiplier 5, and 4,000 * 5 is 20,000.
  EXPECT_THAT(Texts(), ElementsAre("20,000"));
}

}  // namespace
}  // namespace Veltro
