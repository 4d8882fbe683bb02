/*
 * Tests the jackpot screens with the actual jackpot models on top of test services: the single
 * jackpot popup and the balance screen after it, the jackpot bar of a running game, and the wheel
 * with several tiers. Each fixture builds its prefab from JSON, feeds jackpots in through the
 * services, and then opens presenter and view. The tests tap, step the world's clock and answer or
 * refuse backend calls by hand, so the order of events is in their hands. They mainly compare
 * label texts and count how often Completed fires.
 */
#include "app/ingame/jackpots/JackpotsModel.h"
#include "app/ingame/jackpots/MtjModel.h"
#include "app/ingame/jackpots/TestJackpots.h"
#include "app/ingame/notifications/GameNotifications.h"
#include "app/ingame/notifications/NotificationsModel.h"
#include "app/ingame/wins/InGameJackpots.h"
#include "app/ingame/wins/JackpotBalanceScreen.h"
#include "app/ingame/wins/MtjWheelScreen.h"
#include "app/ingame/wins/SingleJackpotWinScreen.h"
#include "framework/app/ILinkModel.h"
#include "framework/app/TestModels.h"
#include "framework/errors/GameError.h"
#include "framework/errors/TestErrors.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/TextMeshMaterialOverrider.h"
#include "games/catalogue/BetConfiguration.h"
#include "games/catalogue/TestGameSession.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/locale/LocaleModel.h"
#include "lumen/drawing/Material.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Lets a test choose the bet. Bet is null until set, and setting it tells nobody:
// CurrentBetChanged has to be raised as well.
class BettingHost final : public TestPavexModel {
 public:
  Ref<IBetConfiguration> Bet;

  Ref<IBetConfiguration> CurrentBet() const override { return Bet; }
};

class WinTexts final : public Norvik::LocaleModel {
  // Fills the table by hand, without the base's Initialize(). The formatted number replaces {0},
  // so 3500 becomes "3,500 won".
  void Initialize() override {
    locale_ = {{"POPUP_BONUS_TAP_ANYWHERE_TO_COLLECT", "Tap"},
               {"POPUP_BONUS_COLLECTING_BUTTON", "Wait"},
               {"POPUP_JACKPOT_WIN_BALANCE_CHANGED_WIN_AMOUNT", "{0} won"},
               {"POPUP_JACKPOT_WIN_BALANCE_CHANGED_NEW_BALANCE_AMOUNT", "{0} coins"},
               {"POPUP_MULTI_TIER_CHANCES_LEFT", "{0} chances"},
               {"POPUP_MULTI_TIER_CHANCE_LEFT", "{0} chance"}};
  }
};

class NoLinks final : public Model, public virtual ILinkModel {
  bool IsLinkTypeSupported(LinkType) const override { return false; }
};

class WinModels final : public TestModels {
 public:
  // Must be set before the models are created: CreateModels() calls it, and an empty std::function
  // throws.
  std::function<void()> RegisterJackpots;

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    // The services go in before the jackpot models are added, so they are in place when those
    // models start.
    RegisterJackpots();
    AddModel<BettingHost>();
    AddModel<WinTexts>();
    AddModel<NoLinks>();
    AddModel<NotificationsModel>();
    AddModel<JackpotsModel>();
    AddModel<MtjModel>();
  }
};

class WinScreensTest : public JackpotsTest {
 protected:
  WinScreensTest() {
    // The services belong to the fixture and are looked up only when CreateModels() runs this, so
    // it is assigned before the first Get() below.
    models->RegisterJackpots = [this] {
      models->Context->Register<IEbrixService>(ServiceType::Public, ebrix);
      models->Context->Register<IDataRouterService>(ServiceType::Public, router);
      models->Context->Register<IJackpotsService>(ServiceType::Public, jackpots);
      models->Context->Register<IGameUpdateService>(ServiceType::Public, updates);
    };
    wallet = models->Get<TestWallet>();
  }

  // Brings the wins in as published data, so JackpotsModel takes them over by itself. Call it
  // before opening a screen, as the single jackpot presenter reads its total in Initialize().
  void Win(std::vector<Ref<IJackpotWin>> wins) {
    jackpots->SetCurrentGame(GameWith(12, {}));
    const auto won = MakeRef<JackpotsWinData>();
    won->JackpotWins = MakeList(std::move(wins));
    router->Publish<IJackpotsWinData>(won);
  }
  // A screen of that template, before it is initialised.
  static Lumen::Handle<Lumen::Object> Make(std::string_view json) {
    return PrefabObject::Instantiate(MakeRef<Lumen::Template>("screen.prefab", KeptJson::Parse(json)), {},
                                     false, false, false);
  }
  // The presenter goes first in both steps because a view reads from it while initialising, as
  // with BonusAmount. Callers add their Completed listener to the returned presenter, so a
  // Completed fired during opening would go unheard.
  template <class Presenter, class View>
  Lumen::Handle<Presenter> Open(const Lumen::Handle<Lumen::Object>& screen) {
    const auto presenter = screen->Get<Presenter>();
    presenter->InitializeState();
    screen->Get<View>()->InitializeState();
    presenter->EnterState();
    screen->Get<View>()->EnterState();
    return presenter;
  }
  static std::string TextOf(const Lumen::Handle<Lumen::Object>& screen, std::string_view path) {
    return screen->Find(path)->Get<Lumen::Label>()->Text();
  }

  const Lumen::Handle<WinModels> models = Lumen::Object::Make("Models")->Add<WinModels>();
  Lumen::Handle<TestWallet> wallet;
};

// ---- A jackpot of one tier

class SingleJackpotWinTest : public WinScreensTest {
 protected:
  SingleJackpotWinTest() {
    std::vector<Ref<IJackpotWin>> wins;
    for (const std::int64_t value : {1000, 2500}) {
      const auto win = MakeRef<JackpotSingleWin>();
      // The id equals the value, so the argument of a backend call tells which win it was for.
      win->Id = static_cast<std::int32_t>(value);
      win->Value = value;
      wins.push_back(win);
    }
    Win(wins);
    Open<Norvik::SingleJackpotWinPresenter, SingleJackpotWinView>(screen)->Completed.Add(
        this, [this] { ++completed; });
  }

  void Tap() const {
    // Raise() goes straight to the listeners; the check is what makes a disabled button ignore the
    // tap.
    if (button->TakesInput()) button->Clicked.Raise();
  }
  void AnimationEnds() const {
    // Reports the end by hand, without the clock. The same event serves the in and the out
    // animation, so its effect depends on the listener added at that moment.
    screen->GetBelow<SingleJackpotWonAnimation>()->AnimationComplete(
        SingleJackpotWonAnimationState::Completed);
  }

  // The delay of 0.5 is written out because the first test steps to either side of it. This member
  // must stay above button, which is looked up in it.
  const Lumen::Handle<Lumen::Object> screen = Make(R"({"name": "Win",
      "components": [{"class": "Prefabs.Popups.SingleJackpotWinProperties", "closeDelay": 0.5}], "children": [
        {"name": "YouWonText", "components": [{"class": "Lumen.Label"}]},
        {"name": "ButtonText", "components": [{"class": "Lumen.Label"}]},
        {"name": "JackpotImage", "components": [{"class": "Lumen.Image"}]},
        {"name": "Ticker", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]},
        {"name": "Button", "components": [{"class": "Lumen.Button"}]},
        {"name": "Animation", "components": [{"class": "SingleJackpotWonAnimation"}], "children": [
          {"name": "Animator", "components": [{"class": "Lumen.Animator", "Graph": {
            "States": [{"Name": "In"}, {"Name": "Out"}],
            "Changes": [{"Trigger": "SingleJackpotOut", "To": "Out"}]}}]}]}]})");
  const Lumen::Handle<Lumen::Button> button = screen->Find("Button")->Get<Lumen::Button>();
  int completed = 0;
};

TEST_F(SingleJackpotWinTest, TwoWinsAreShownAsOneAmountAndAddedOnce) {
  Tap();  // the screen still moves in
  AnimationEnds();
  Lumen::World::Step(.5);
  // Half of 1,000 + 2,500: the ticker is caught halfway after half a second.
  EXPECT_EQ(TextOf(screen, "Ticker"), "1,750");
  // Each win has a backend call of its own, and the second is sent only after the first is
  // answered, so it takes two replies.
  ebrix->Reply(MakeRef<JackpotWinCollectedData>());
  ebrix->Reply(MakeRef<JackpotWinCollectedData>());
  EXPECT_EQ(ebrix->Calls[0].Argument<std::int32_t>(), 1000);
  EXPECT_EQ(ebrix->Calls[1].Argument<std::int32_t>(), 2500);

  // The money is in, so this tap jumps to the full sum and starts the closing delay. The next tap
  // finds the button off; otherwise a second delay would run.
  Tap();
  EXPECT_EQ(TextOf(screen, "Ticker"), "3,500");
  Tap();
  // After .4 of the .5 seconds the out animation hasn't begun, so an animation's end has no
  // listener. Another .2 makes .6: the first end then completes the screen, and the second finds
  // the listener gone.
  Lumen::World::Step(.4);
  AnimationEnds();
  EXPECT_EQ(completed, 0);
  Lumen::World::Step(.2);
  AnimationEnds();
  AnimationEnds();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(wallet->Calls, "synchronise ");

  const auto balance = Make(R"({"name": "Balance",
      "components": [{"class": "Prefabs.Popups.JackpotBalanceChangedProperties"}], "children": [
        {"name": "Heading", "components": [{"class": "Lumen.Label"}]},
        {"name": "Subheading", "components": [{"class": "Lumen.Label"}]},
        {"name": "CoinsPurchasedTitle", "components": [{"class": "Lumen.Label"}]},
        {"name": "CoinsPurchasedAmount", "components": [{"class": "Lumen.Label"}]},
        {"name": "NewBalanceTitle", "components": [{"class": "Lumen.Label"}]},
        {"name": "NewBalanceAmount", "components": [{"class": "Lumen.Label"}]},
        {"name": "ButtonText", "components": [{"class": "Lumen.Label"}]},
        {"name": "Button", "components": [{"class": "Lumen.Button"}]}]})");
  // The new balance is what the wallet displays. The wins are still held at this point and are let
  // go by the button of this second screen.
  wallet->Display.SetValue(13'500);
  Open<JackpotWinBalanceChangedPresenter, JackpotWinBalanceChangedView>(balance)->Completed.Add(
      this, [this] { ++completed; });
  EXPECT_EQ(TextOf(balance, "CoinsPurchasedAmount"), "3,500 won");
  EXPECT_EQ(TextOf(balance, "NewBalanceAmount"), "13,500 coins");
  EXPECT_TRUE(models->Get<IJackpotsModel>()->HasJackpotWins<IJackpotSingleWin>());
  balance->Find("Button")->Get<Lumen::Button>()->Clicked.Raise();
  EXPECT_FALSE(models->Get<IJackpotsModel>()->HasJackpotWins<IJackpotSingleWin>());
  EXPECT_EQ(completed, 2);
}

TEST_F(SingleJackpotWinTest, WhoTapsFirstLeavesAsSoonAsTheBackendHasPaid) {
  AnimationEnds();
  Tap();
  EXPECT_EQ(TextOf(screen, "ButtonText"), "Wait");
  EXPECT_EQ(TextOf(screen, "Ticker"), "3,500") << "The screen may close at any moment";
  ebrix->Reply(MakeRef<JackpotWinCollectedData>());
  // One of two wins is paid, so the popup isn't closing yet and this end has no effect.
  AnimationEnds();
  EXPECT_EQ(completed, 0);
  ebrix->Reply(MakeRef<JackpotWinCollectedData>());
  // The clock isn't stepped here: with the tap already made, the last reply starts the out
  // animation without the closing delay.
  AnimationEnds();
  EXPECT_EQ(completed, 1);
}

TEST_F(SingleJackpotWinTest, AFailedCollectionLeadsBackToTheGame) {
  int refusals = 0;
  screen->Get<Norvik::SingleJackpotWinPresenter>()->Refused.Add([&] { ++refusals; });
  // Refuses the call for the first win. The call for the second isn't sent, and both wins leave
  // the model.
  ebrix->Refuse("Not today");
  EXPECT_EQ(ebrix->Calls.size(), 1u);
  EXPECT_FALSE(models->Get<IJackpotsModel>()->HasJackpotWins<IJackpotSingleWin>());
  EXPECT_EQ(refusals, 0);
  // Stands for the player closing the message, which is what sets off Refused.
  EXPECT_THAT(DismissErrors(*models), ElementsAre(GameError::CollectJackpotFailed->Description));
  EXPECT_EQ(refusals, 1);
  EXPECT_EQ(completed, 0);
  EXPECT_EQ(wallet->Display.Value(), 0);
}

// ---- The bar of a running game

class InGameJackpotsTest : public WinScreensTest {
 protected:
  using Bar = Prefabs::Components::TopBar::InGameJackpotProperties;

  InGameJackpotsTest() {
    host->Session = SessionOf(game);
    const auto library = MakeRef<Types::Jackpot>();
    // Three tickers, but only A and B have a tier entry with an icon and a material. C has none,
    // and the tests expect its number to stay empty.
    library->MultiTier = MakeRef<Lumen::Template>("block.prefab", KeptJson::Parse(R"({"name": "Block",
        "components": [
          {"class": "Prefabs.Components.Jackpots.JackpotProperties", "Tickers": ["#A", "#B", "#C"]},
          {"class": "Prefabs.Components.Jackpots.QualifyableJackpotProperties",
           "Tiers": [{"Icon": "#A", "Material": "#A"}, {"Icon": "#B", "Material": "#B"}]}], "children": [
          {"name": "A", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"},
            {"class": "TextMeshMaterialOverrider", "Target": "#A"},
            {"class": "Lumen.Image"}, {"class": "ImageOverrider", "TargetGraphic": "#A"}]},
          {"name": "B", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"},
            {"class": "TextMeshMaterialOverrider", "Target": "#B"},
            {"class": "Lumen.Image"}, {"class": "ImageOverrider", "TargetGraphic": "#B"}]},
          {"name": "C", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]}]})"));
    // Set on the template itself before the bar opens, so the block made from it carries this very
    // object and Shown() can recognise it.
    for (const auto& tier :
         library->MultiTier->Original()->GetAllBelow<TextMeshMaterialOverrider>(Lumen::Object::Search::All)) {
      tier->Material = grey;
    }
    bar->Get<Bar>()->JackpotLibrary = library;

    std::vector<Ref<ICoinDenomination>> lineBets;
    // With the multiplier of 10 these line bets make totals of 10, 100 and 10,000.
    for (const int amount : {1, 10, 1000}) {
      const auto lineBet = MakeRef<CoinDenomination>();
      lineBet->Amount = amount;
      lineBet->BetMultiplier = 10;
      lineBets.push_back(lineBet);
    }
    game->CoinDenominations = MakeList(std::move(lineBets));
    Bet(1);
    // The keys are line bets, not totals: a line bet of 1 has a total of 10 and yet isn't tripled,
    // while a line bet of 10 is. 1000 has no entry, and the amounts then stay as they are.
    game->GameJackpotTemplates = MakeList<Ref<IGameJackpotTemplate>>(
        {Read<GameJackpotTemplate>(R"({"id": 1, "scalable_multipliers": {"1": 1, "10": 3}})")});
    // These limits go by the total bet. A line bet of 10 makes 100, enough for the grand's 50; a
    // line bet of 1000 makes 10,000, above max_wager.
    StartSession({JackpotTemplatesFactory::Create(*KeptJson::Parse(R"({
        "jackpot_template_type": "multi_tier", "id": 1, "min_wager": 1, "max_wager": 1000, "scalable": true,
        "multitiers": [{"tier_position": 0, "multitiered_type": "mini"},
                       {"tier_position": 1, "multitiered_type": "mega"},
                       {"tier_position": 2, "multitiered_type": "grand", "qualifying_bet": 50}]})"))},
                 {game});
    // By tier position: mini 20, mega 700, grand 5000. They arrive before the bar opens, so it
    // shows them from the start.
    Answer({}, {StatusOf(1, {20, 700, 5000})});
    Open<InGameJackpotsPresenter, InGameJackpotsView>(bar);
  }

  void Bet(std::int64_t lineBet) {
    // The bet must be in place before the event, which carries no bet itself; listeners have to
    // ask CurrentBet().
    host->Bet = MakeRef<BetConfiguration>(game, 1, lineBet * 10);
    host->CurrentBetChanged.Raise(nullptr);
  }
  // The numbers of the bar, and which of them are grey.
  std::string Shown() const {
    // An empty label still adds its comma. Grey is judged by the identity of the material, not by
    // its colour.
    std::string shown;
    for (const auto& label : bar->GetAllBelow<Lumen::Label>()) {
      shown += label->Text() + (label->Material() == grey ? " grey, " : ", ");
    }
    return shown;
  }

  const Ref<Lumen::Material> grey = MakeRef<Lumen::Material>();
  const Ref<GameConfiguration> game = GameWith(12, {1});
  const Lumen::Handle<BettingHost> host = models->Get<BettingHost>();
  const Lumen::Handle<Lumen::Object> bar = Make(R"({"name": "Bar",
      "components": [{"class": "Prefabs.Components.TopBar.InGameJackpotProperties"}],
      "children": [{"name": "JackpotContainer"}]})");
};

TEST_F(InGameJackpotsTest, TheBetMultipliesTheJackpotsAndDecidesWhichAreGrey) {
  // The highest tier comes first: A is the grand, B the mega. The total of 10 falls short of 50,
  // so only the grand is grey.
  EXPECT_EQ(Shown(), "5,000 grey, 700, , ") << "A number that can't turn grey isn't counted";
  Bet(10);
  // Tripled: 5,000 becomes 15,000 and 700 becomes 2,100.
  EXPECT_EQ(Shown(), "15,000, 2,100, , ");
  Bet(1000);
  EXPECT_EQ(Shown(), "5,000 grey, 700 grey, , ");
  // The new amount arrives while both are grey. The 35 seconds give the ticker time to get from
  // 5,000 to 6,000.
  Answer({}, {StatusOf(1, {20, 700, 6000})});
  Lumen::World::Step(35);
  EXPECT_EQ(Shown(), "6,000 grey, 700 grey, , ") << "It still counts";
}

TEST_F(InGameJackpotsTest, AJackpotThatEndsTakesTheBarAlong) {
  std::string told;
  const auto notifications = models->Get<INotificationsModel>();
  notifications->SetIsEnabled(true);
  notifications->Subscribe<JackpotDisabledNotification>(
      {this, [&](const JackpotDisabledNotification&) { told += "gone "; }});
  // An answer without the jackpot's status ends it. The block goes with its labels, so the text is
  // empty rather than a row of commas.
  Answer({}, {});
  EXPECT_EQ(Shown(), "");
  // Neither a later bet nor disposing of the screen may send a second notification.
  Bet(10);
  bar->Get<InGameJackpotsPresenter>()->Dispose();  // as the state does in the end
  bar->Get<InGameJackpotsView>()->Dispose();
  EXPECT_EQ(told, "gone ");
}

// ---- The wheel

class MtjWheelTest : public WinScreensTest {
 protected:
  MtjWheelTest() {
    const auto win = MakeRef<JackpotMultiTierWin>();
    // The entries of fixed_wins are positions in possible_fixed_wins, counted from 0, so each 2
    // means 1,500. With the mini's 5,000, three spins bring 1,500 + 1,500 + 5,000 = 8,000.
    win->Read(
        *KeptJson::Parse(R"({"win_id": 12, "type": "multi", "max_number_of_wins": 4, "fixed_wins": [2, 2],
        "tier_wins": ["mini"],
        "possible_tier_wins": [{"multitiered_type": "mini", "value": 5000, "qualified": true}],
        "possible_fixed_wins": [{"value": 500}, {"value": 1000}, {"value": 1500}]})"));
    Win({win});
    const auto wedge = [](const char* name) {
      return MakeRef<Lumen::Template>(name, KeptJson::Parse(R"({"name": "Wedge",
          "components": [{"class": "Prefabs.Components.WheelSegmentProperties"}],
          "children": [{"name": "AmountText", "components": [{"class": "Lumen.Label"}]},
                       {"name": "GlowImage", "components": [{"class": "Lumen.Image"}]}]})"));
    };
    const auto library = MakeRef<MultiTierWheelSegmentLibrary>();
    // The order is grand, mega, mini. Both lists get the same templates, so these tests don't tell
    // the two kinds apart.
    library->QualifyingJackpotSegments =
        library->NonQualifyingJackpotSegments = {wedge("grand"), wedge("mega"), wedge("mini")};
    library->CoinsSegments = {wedge("red"), wedge("blue")};
    screen->Get<Prefabs::MultiTier::Variant::MultiTierVariantProperties>()->Library = library;
    const auto names = MakeRef<MultiTierJackpotWinLibrary>();
    names->MiniJackpot = mini;
    const auto jackpot = screen->Find("Total/Container/Jackpot");
    jackpot->Get<Prefabs::MultiTier::Variant::MultiTierVariantJackpotWinProperties>()->Library = names;
    // Has to come before Open(), which initialises the presenter straight away. It is the same
    // object that was published to the model.
    screen->Get<MtjWheelPresenter>()->SetPayload(win);
    Open<MtjWheelPresenter, MtjWheelView>(screen)->Completed.Add(this, [this] { ++completed; });
  }

  void Spin() {
    screen->Find("Tap/TouchToSpinButton")->Get<Lumen::Button>()->Clicked.Raise();
    EXPECT_FALSE(screen->Find("Tap/Container")->Active());
    // 12.5 seconds in all, enough for the turn and the counting after it. Small steps let stages
    // that wait for one another start in turn.
    for (int i = 0; i < 50; ++i) Lumen::World::Step(.25);
  }
  void Collect() const {
    screen->Find("Total/Container/CollectButton")->Get<Lumen::Button>()->Clicked.Raise();
  }

  // Tap and Total each have a child called Container, so those handles spell out the path. The
  // total and the jackpot inside it start inactive, and the view has to show them. A jackpot
  // duration of 1 instead of 5 shortens the footer's count.
  const Lumen::Handle<Lumen::Object> screen = Make(R"({"name": "Screen",
      "components": [{"class": "Prefabs.MultiTier.Variant.MultiTierVariantProperties"}], "children": [
        {"name": "Wheel", "components": [{"class": "UIWheel"}], "children": [{"name": "ContainerSegments"}]},
        {"name": "Footer", "components": [{"class": "Prefabs.Components.MtjFooterProperties",
            "JackpotWinTextAnimationDuration": 1}], "children": [
          {"name": "TotalWinningValue", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]}]},
        {"name": "Tap", "components": [{"class": "Prefabs.MultiTier.Variant.MultiTierVariantTapToSpinProperties",
            "Container": "#Tap/Container"}], "children": [
          {"name": "Container"},
          {"name": "TouchToSpinButton", "components": [{"class": "Lumen.Button"}]},
          {"name": "ChancesLeftText", "components": [{"class": "Lumen.Label"}]},
          {"name": "ToWinJackpotText", "components": [{"class": "Lumen.Label"}]}]},
        {"name": "Total", "components": [{"class": "Prefabs.MultiTier.Variant.MultiTierVariantTotalWinProperties",
            "Container": "#Total/Container"}], "children": [{"name": "Container", "active": false, "children": [
          {"name": "Jackpot", "active": false, "components": [
            {"class": "Prefabs.MultiTier.Variant.MultiTierVariantJackpotWinProperties",
             "Container": "#Total/Container/Jackpot", "JackpotTypeImage": "#Total/Container/Jackpot"},
            {"class": "Lumen.Image"}]},
          {"name": "TotalWinningsTitle", "components": [{"class": "Lumen.Label"}]},
          {"name": "CollectText", "components": [{"class": "Lumen.Label"}]},
          {"name": "TotalWinningsValue", "components": [{"class": "Lumen.Label"}, {"class": "TextMeshValueTicker"}]},
          {"name": "CollectButton", "components": [{"class": "Lumen.Button"}]}]}]}]})");
  const Ref<Lumen::Sprite> mini = MakeRef<Lumen::Sprite>();
  int completed = 0;
};

TEST_F(MtjWheelTest, EachTapSpinsToAWinUntilTheSumIsCollected) {
  const auto segments = screen->Find("Wheel/ContainerSegments");
  std::string amounts;
  for (const auto& segment : segments->Children()) amounts += TextOf(segment, "AmountText") + " ";
  // Sixteen segments: the fixed wins stand at positions 1 to 3, and the mini's 5,000 at 4 and
  // again at 12, half a turn away. The others read 0.
  EXPECT_EQ(amounts, "0 500 1,000 1,500 5,000 0 0 0 0 0 0 0 5,000 0 0 0 ");
  EXPECT_EQ(TextOf(screen, "Tap/ChancesLeftText"), "4 chances");

  for (const std::string sum : {"1,500", "3,000"}) {
    EXPECT_FALSE(screen->Find("Total/Container")->Active());
    Spin();
    // Both wins are the 1,500 at position 3. At 22.5 degrees a segment that is 67.5; the integer
    // division gives 67, and the tolerance of 1 covers the rest.
    EXPECT_NEAR(segments->Transform().LocalAngle(), 3 * 360 / 16, 1);
    EXPECT_EQ(TextOf(screen, "Footer/TotalWinningValue"), sum);
  }
  EXPECT_FALSE(screen->Find("Total/Container/Jackpot")->Active());
  Spin();
  // ActiveInHierarchy() depends on the parents as well, so this also shows that the total's
  // container is open.
  EXPECT_TRUE(screen->Find("Total/Container/Jackpot")->ActiveInHierarchy());
  EXPECT_EQ(screen->Find("Total/Container/Jackpot")->Get<Lumen::Image>()->Sprite(), mini);
  EXPECT_EQ(TextOf(screen, "Total/Container/TotalWinningsValue"), "8,000");

  // The player asks before the backend has answered, so the screen waits, and the single reply
  // completes it.
  Collect();
  EXPECT_EQ(completed, 0);
  ebrix->Reply(MakeRef<JackpotWinCollectedData>());
  EXPECT_EQ(completed, 1);
  // The new balance is still to be shown, yet the win is already gone from the model. Single
  // jackpots are held until the balance screen closes.
  EXPECT_TRUE(models->Get<IMtjModel>()->PendingBalanceUpdate());
  EXPECT_FALSE(models->Get<IJackpotsModel>()->HasJackpotWins<IJackpotMultiTierWin>());
}

TEST_F(MtjWheelTest, AFailedCollectionIsToldWhenThePlayerWantsTheSum) {
  // The request is open from the moment the screen opens, so it can be refused before the first
  // spin. All three spins still run, and no error appears during them.
  ebrix->Refuse("Not today");
  for (int i = 0; i < 3; ++i) Spin();
  EXPECT_THAT(DismissErrors(*models), IsEmpty());
  Collect();
  EXPECT_EQ(completed, 0);
  EXPECT_THAT(DismissErrors(*models), ElementsAre(GameError::CollectJackpotFailed->Description));
  // A failure completes this screen once the error is dismissed, whereas the single jackpot popup
  // fires Refused and doesn't complete.
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(models->Get<IJackpotsModel>()->HasJackpotWins<IJackpotMultiTierWin>());
}

}  // namespace
}  // namespace Veltro
