/*
 * Tests the cards that the factories build and the areas that show them. The first group calls a
 * factory directly and compares the texts of the card it returns. The second opens a view from a
 * small JSON template, queues notifications through the model and reads the columns. Fake models
 * turn texts into their keys and pictures into numbered widths, so an expectation tells which key
 * or picture was asked for. The fixture's game, libraries and store are shared by the helpers:
 * Jackpot and WinOf start a new session at each call, and a change to a library reaches factories
 * that exist already.
 */
#include "app/ingame/notifications/NotificationViews.h"

#include "app/clubs/rows/ClubLogo.h"
#include "app/ingame/jackpots/JackpotStore.h"
#include "app/ingame/jackpots/TestJackpots.h"
#include "app/ingame/notifications/NotificationProperties.h"
#include "app/ingame/notifications/NotificationsModel.h"
#include "contracts/clubs/Club.h"
#include "core/log/LogTargets.h"
#include "framework/app/TestModels.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/widgets/Swaps.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/LocaleModel.h"
#include "lumen/device/TestLog.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RawImage.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
namespace Cards = Prefabs::Components::Notifications;

// Every text is its key with what belongs into it. Pictures of other languages are blue.
class KeysAsTexts final : public Norvik::LocaleModel {
 public:
  using ITranslator::Translate;
  // Keeps the base model's own start-up out of the tests.
  void Initialize() override {}
  // The colour is a mark: tests compare an image with blue to see that it went through
  // translation.
  void Translate(Lumen::Image& image, bool) override { image.SetColor({0, 0, 1}); }

 private:
  std::string TranslateKey(const Text& key, std::span<const std::string> arguments) const override {
    // Passes names and the like through unchanged. Such a text needs at least one argument.
    if (key == "NOT_LOCALISED") return arguments[0];
    // Acts as a key without a translation. The win test uses it to reach the fallback to the
    // game's DisplayName.
    if (key == "GAME_UNKNOWN") return "[GAME_UNKNOWN]";
    // POPUP_LEVEL_UP_BONUS_HEADER with the argument 7 becomes "POPUP_LEVEL_UP_BONUS_HEADER 7";
    // several arguments are separated by commas.
    return arguments.empty() ? *key : *key + " " + Join(arguments, ", ");
  }
};

// Pictures of a width that is in their path.
class NumberedPictures final : public Model, public virtual Norvik::IAssetsModel {
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    // The path "3" gives a sprite that is 3 wide, so a test can tell by the width which picture
    // was loaded. A path that doesn't begin with a number makes stoi throw.
    return Lumen::Sprite::FromTexture(MakeRef<Lumen::Texture>(std::stoi(std::string(path)), 1));
  }
};

// Texts and pictures are fakes, but NotificationsModel is the real one, so the area tests go
// through its actual queueing and switching.
class NotificationViewsModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<KeysAsTexts>();
    AddModel<NumberedPictures>();
    AddModel<NotificationsModel>();
  }
};

// A card with everything that any of them shows. The members fill lists of its holder.
Ref<Lumen::Template> Card(std::string_view holder, std::string_view members = "") {
  // The order of the names below is also the order of the texts in the expectations, because
  // TextsOf reads the labels from top to bottom. Moving Amount before Title, for example, would
  // break the scalable card's text.
  std::string children;
  for (const char* label : {"Congratulations", "Heading", "Tier", "Subheading", "Title", "Message", "Amount",
                            "Win", "ButtonText"}) {
    // The comma at the end is needed, as more children follow where this string is inserted.
    // Format replaces numbered placeholders and leaves other braces alone, so the JSON needs no
    // escaping.
    children += Format(R"({"name": "{0}", "components": [{"class": "Lumen.PlainLabel"}]},)", label);
  }
  for (const char* image : {"JackpotLabel", "Grand", "Mega", "Mini"}) {
    // A name after "#" refers to an object of the template. Here the overrider points to the image
    // on its own object.
    children += Format(R"({"name": "{0}", "components": [{"class": "Lumen.Image"},
                           {"class": "ImageOverrider", "TargetGraphic": "#{0}"}]},)",
                       image);
  }
  // The members are inserted right behind the class name, so they have to begin with a comma. An
  // empty string leaves a holder with the class alone.
  return MakeRef<Lumen::Template>("Card.prefab", KeptJson::Parse(Format(R"({"name": "{0}", "components": [
      {"class": "Prefabs.Components.Notifications.{0}NotificationProperties"{1}}], "children": [{2}
      {"name": "PlayerImage", "components": [{"class": "Lumen.RawImage"}]},
      {"name": "Scalable",
       "components": [{"class": "Prefabs.Components.Notifications.ScalableQualifyingNotificationProperties"}],
       "children": [{"name": "Container", "children": [
         {"name": "Amount", "components": [{"class": "Lumen.Label"}]},
         {"name": "Title", "components": [{"class": "Lumen.Label"}]},
         {"name": "Subtitle", "components": [{"class": "Lumen.Label"}]}]}]},
      {"name": "ClubLogoProperties", "components": [{"class": "Prefabs.Views.ClubLogoProperties"}],
       "children": [{"name": "TopLayerImage", "components": [{"class": "Lumen.Image"}]},
                    {"name": "BottomLayerImage", "components": [{"class": "Lumen.Image"}]},
                    {"name": "AffiliationBorder", "components": [{"class": "Lumen.Image"}]},
                    {"name": "GemDivision", "components": [{"class": "Lumen.Image"}]}]}]})",
                                                                        holder, members, children)));
}

class NotificationViewsTest : public JackpotsTest {
 protected:
  NotificationViewsTest() {
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    // Position 0 is Grand, 1 is Mega and 2 is Mini, matching the tier names that Jackpot passes.
    constexpr std::string_view tiers = R"(, "Tiers": ["#Grand", "#Mega", "#Mini"])";
    // Both kinds share a template, yet their texts differ, since the keys depend on the kind of
    // jackpot and not on the template.
    wins->Single = wins->Super = Card("Win");
    wins->MultiTier = Card("MultiTierWin", tiers);
    wins->SAP = wins->WAP = Card("WapWin", tiers);
    // A game's link takes precedence over the jackpot's type: the win test pairs a single jackpot
    // with this link and expects the texts of the linked card.
    wins->Links = {{LinkType::Tarnwick, Card("TarnwickWin", tiers)}};
    qualifying->Single = qualifying->Super = Card("Qualifying");
    qualifying->MultiTier =
        Card("MultiTierQualifying", R"(, "TierIcons": ["#Grand", "#Mega", "#Mini"], "TierLabels": [])");
    nonQualifying->Single = nonQualifying->Super = Card("NonQualifying");
    const std::pair<const char*, const char*> cards[] = {
        {"scalablejackpot", "Scalable"},
        {"jackpotdisabled", "JackpotDisabled"},
        {"coinsawarded", "CoinsAwarded"},
        {"loyaltypointsawarded", "LoyaltyPointsAwarded"},
        {"levelup", "LevelUp"},
        {"clubmemberovertake", "ClubMemberOvertake"},
        {"clubovertake", "ClubOvertake"},
        {"missionreward", "MissionReward"},
        {"initialleaguepointsrecieved", "InitialLeaguePoints"}};
    for (const auto& [id, holder] : cards) {
      // The two lists run in parallel: a template belongs to the id at the same index, so both
      // have to grow together. The ids are in lower case although the club test asks for one in
      // mixed case, and their spelling has to match what is asked for.
      misc->_notificationIds.emplace_back(id);
      misc->_notificationGameObjects.push_back(Card(holder));
    }
    // The areas show nothing while this is off.
    notifications->SetIsEnabled(true);
  }

  // An entered area with two empty columns.
  template <class View>
  Lumen::Handle<View> Open(std::string_view name) {
    // The two child objects are named like the holder's members PriorityQueue and RegularQueue,
    // which is how the view finds its columns.
    const auto area = PrefabObject::Instantiate(
        MakeRef<Lumen::Template>("Area.prefab", KeptJson::Parse(Format(R"({"name": "Area", "components": [
            {"class": "Prefabs.Components.Notifications.Views.{0}NotificationsProperties"}],
            "children": [{"name": "PriorityQueue"}, {"name": "RegularQueue"}]})",
                                                                       name))),
        {}, false, false, false);
    // The libraries have to be set before InitializeState, because Initialize makes the factories
    // from them and the callbacks keep copies of those.
    auto& holder = *area->Get<typename View::PrefabType>();
    // Areas have different libraries, so the checks at compile time leave out the members that a
    // holder lacks. For GameRight just MiscLibrary is set.
    if constexpr (requires { holder.WinLibrary; }) holder.WinLibrary = wins;
    if constexpr (requires { holder.MiscLibrary; }) holder.MiscLibrary = misc;
    if constexpr (requires { holder.QualifyingLibrary; }) {
      holder.QualifyingLibrary = qualifying;
      holder.NonQualifyingLibrary = nonQualifying;
    }
    // Initializing comes first, since entering runs the subscriptions that Initialize recorded.
    // Entering in turn comes before the start, so that pending notifications find somebody
    // listening when they are dispatched.
    for (const auto& component : area->GetAll<IStateComponent>()) component->InitializeState();
    for (const auto& component : area->GetAll<IStateComponent>()) component->EnterState();
    // The lobby and the game's centre have a start state. The areas at the left and right don't,
    // and skip this step.
    if (const auto starting = area->Get<IStateComponentWithStartState>()) starting->OnStartState();
    return area->Get<View>();
  }

  // What can be read on a card, or on all cards of a column.
  static std::string TextsOf(const Lumen::Handle<Lumen::Object>& card) {
    std::vector<std::string> texts;
    for (const auto& label : card->GetAllBelow<Lumen::Label>()) {
      // Labels that a card doesn't use stay empty and are left out, so an expectation names just
      // the texts that were set.
      if (!label->Text().empty()) texts.push_back(label->Text());
    }
    return Join(texts, " | ");
  }
  template <class View>
  static std::string Priority(const Lumen::Handle<View>& area) {
    return TextsOf(&area->Prefab()->PriorityQueue->Owner());
  }
  template <class View>
  static std::string Regular(const Lumen::Handle<View>& area) {
    return TextsOf(&area->Prefab()->RegularQueue->Owner());
  }
  template <class T, class... Arguments>
  void Queue(Arguments&&... arguments) {
    notifications->Queue(MakeRef<const T>(std::forward<Arguments>(arguments)...));
  }

  // The game gets a jackpot of that type.
  Ref<IJackpotGameDecorator> Jackpot(std::string_view type, std::string_view more = "") {
    // The 100 is the lowest bet that qualifies; the tests of the suggested bet depend on it.
    StartSession({JackpotFor(type, 1, 100, 9000, {"grand", "mega", "mini"}, more)}, {game});
    // Emplacing destroys the store of the previous call before the new one is made. A jackpot from
    // an earlier call lives on through its own Ref.
    return store.emplace(jackpots).TryGetJackpotGame(*game);
  }
  // Somebody wins the tier at that position.
  JackpotWinNotification WinOf(std::string_view type, std::size_t position = 0, std::string_view more = "") {
    Jackpot(type, more);
    // Follows the order of the names given in Jackpot, so position 1 is mega. A position beyond
    // the tiers throws instead of reading past the end.
    const auto tier = jackpots->GetAllTiers().at(position);
    const auto info = MakeRef<JackpotWinInfo>();
    // The cards show the name in capitals, and the last letter checks that this works beyond
    // ASCII: ZOË is expected.
    info->Name = "Zoë";
    info->Value = 12000;
    // The width of 7 lets the win test recognise this picture on the card.
    return {{info, tier->Type(), tier, tier->DisplayType()}, MakeRef<Lumen::Texture>(7, 1), game};
  }

  // Declared first, so it exists before the models are made and outlives them.
  const Lumen::TestLog log;
  const Lumen::Handle<NotificationViewsModels> models =
      Lumen::Object::Make("Models")->Add<NotificationViewsModels>();
  // Taken from models and therefore declared after it, as members are initialised in the order of
  // their declaration.
  const Lumen::Handle<INotificationsModel> notifications = models->Get<INotificationsModel>();
  const Lumen::Handle<Lumen::Object> column = Lumen::Object::Make("Column");
  const Ref<Types::Jackpot> wins = MakeRef<Types::Jackpot>(), qualifying = MakeRef<Types::Jackpot>(),
                            nonQualifying = MakeRef<Types::Jackpot>();
  const Ref<NotificationsLibrary> misc = MakeRef<NotificationsLibrary>();
  const Ref<GameConfiguration> game = GameWith(12, {1});
  std::optional<JackpotStore> store;
};

// ---- Cards

TEST_F(NotificationViewsTest, EveryNotificationHasItsCard) {
  const MiscNotificationFactory factory(misc, *models->Get<KeysAsTexts>());
  const auto texts = [&](const auto& notification) {
    // Cards pile up in column, because emptying a column is the view's task and not the factory's.
    // The texts are therefore read from the card that Build returns.
    return TextsOf(&factory.Build(notification, column)->Owner());
  };
  // The entry for 10 belongs to the 10 that the scalable notification gets below, hence the
  // expected amount of 2000.
  game->GameJackpotTemplates = MakeList<Ref<IGameJackpotTemplate>>(
      {Read<GameJackpotTemplate>(R"({"id": 1, "scalable_multipliers": {"10": 2000}})")});
  const auto scalable = Jackpot("single", R"(, "scalable": true)");

  EXPECT_EQ(texts(JackpotDisabledNotification()),
            "COMPONENT_NOTIFICATION_JACKPOT_DISABLE_MESSAGE | COMPONENT_NOTIFICATION_TAP_TO_CLOSE");
  EXPECT_EQ(texts(JackpotScalableNotification(scalable, 10, game)),
            "COMPONENT_NOTIFICATION_SCALABLE_COMBINED_TITLE | COMPONENT_NOTIFICATION_SCALABLE_AMOUNT 2000 | "
            "COMPONENT_NOTIFICATION_TAP_TO_CLOSE");
  EXPECT_EQ(texts(CoinsAwardedNotification(1500)),
            "COMPONENT_NOTIFICATION_CONGRATULATIONS | COMPONENT_NOTIFICATION_COINS_AWARDED | 1,500 | "
            "COMPONENT_NOTIFICATION_TAP_TO_CLOSE");
  EXPECT_EQ(texts(LoyaltyPointsAwardedNotification(2500)),
            "COMPONENT_NOTIFICATION_LOYALITY_POINTS_AWARED | 2,500 | COMPONENT_NOTIFICATION_TAP_TO_CLOSE");
  // From here on the cards leave the button without a text, so nothing about tapping is expected.
  EXPECT_EQ(texts(LevelUpNotification({7, 1, 3500, false, nullptr})),
            "POPUP_LEVEL_UP_BONUS_HEADER 7 | 3,500");
  EXPECT_EQ(texts(ClubMemberOvertakeNotification("Ann")), "Ann");
  EXPECT_EQ(texts(ClubOvertakeNotification("Night Owls")), "Night Owls");
  // The reward is an argument of the text and has no thousands separator, unlike the coins and
  // points above.
  EXPECT_EQ(texts(MissionRewardNotification(4500)), "VIEW_CLUB_HOME_MISSIONS_COMPLETED_NOTIFICATION 4500");
}

TEST_F(NotificationViewsTest, AClubIsShownAsFarAsItIsKnown) {
  const auto logos = MakeRef<ClubLogoLibrary>();
  // Pairs of an id and a path, where the path is also the width: background 1 is 2 wide and
  // foreground 0 is 3 wide.
  logos->_backgrounds = {{0, "1"}, {1, "2"}};
  logos->_foregrounds = {{0, "3"}, {1, "4"}};
  // Used for a foreground id that isn't in the list, and recognised by its width of 5.
  logos->_defaultForeground = {0, "5"};
  logos->Init(models->Get<Norvik::IAssetsModel>());
  const auto picture = [](int width) {
    return Lumen::Sprite::FromTexture(MakeRef<Lumen::Texture>(width, 1));
  };
  // The pictures are set on the template's original, so the cards that are built from it later
  // have them too.
  const auto logo = misc->GetGameObject("InitialLeaguePointsRecieved")
                        ->Original()
                        ->GetBelow<Prefabs::Views::ClubLogoProperties>(Lumen::Object::Search::All);
  logo->TigerBorder = picture(6);
  // The division is an index into this list: 1 picks the second picture, which is 8 wide, while 9
  // lies beyond the end and shows none.
  logo->GemsDivisions = {picture(7), picture(8)};
  const MiscNotificationFactory factory(misc, *models->Get<KeysAsTexts>());
  const auto show = [&](const std::string& club, std::int32_t division) {
    const auto card = factory.Build(
        InitialLeaguePointsNotification(Read<ClubsClient::Club>(club), logos, division), column);
    EXPECT_EQ(TextsOf(&card->Owner()), "COMPONENT_INITIAL_LEAGUE_POINTS_NOTIFICATION");
    return card->Owner().GetBelow<Prefabs::Views::ClubLogoProperties>();
  };
  const auto width = [](const Lumen::Handle<Lumen::Image>& image) {
    // An image without a sprite counts as 0 wide, so a missing picture can be compared like the
    // others.
    return image->Sprite() ? image->Sprite()->Texture->Width() : 0;
  };

  const auto known = show(R"({"affiliation": "tiger", "logo_background_id": "1", "logo_main_id": "0",
                              "logo_hex": "#FF0000"})",
                          1);
  EXPECT_EQ(width(known->BottomLayerImage), 2);
  EXPECT_EQ(width(known->TopLayerImage), 3);
  EXPECT_EQ(known->BottomLayerImage->Color(), (Lumen::Color{1, 0, 0}));
  EXPECT_EQ(width(known->AffiliationBorder), 6);
  EXPECT_EQ(width(known->GemDivision), 8);

  // None of these values can be used. The empty background id leaves no picture, "owl" falls back
  // to the default foreground, and a colour that can't be read leaves the image white.
  const auto odd = show(R"({"logo_background_id": "", "logo_main_id": "owl", "logo_hex": "reddish"})", 9);
  EXPECT_EQ(width(odd->BottomLayerImage), 0);
  EXPECT_EQ(width(odd->TopLayerImage), 5);
  EXPECT_EQ(odd->BottomLayerImage->Color(), Lumen::White);
  EXPECT_EQ(width(odd->GemDivision), 0);
}

TEST_F(NotificationViewsTest, AWinIsShownAsTheJackpotsKindAsks) {
  game->DisplayName = "Harbour Lights";
  const WinNotificationFactory factory(
      wins, *models->Get<KeysAsTexts>(),
      Lumen::Object::Make("Area")->Add<Notifications::NotificationsPresenter>());
  const struct {
    std::string_view type, more;
    LinkType link;
    std::string texts;
  } cases[] = {{"single", "", LinkType::None,
                "WIN_NOTIFICATION_SINGLE_HEADING ZOË | WIN_NOTIFICATION_SINGLE_TIER | "
                "WIN_NOTIFICATION_SINGLE_SUBHEADING "
                "Harbour Lights | 12,000 | WIN_NOTIFICATION_SINGLE_BUTTON"},
               {"single", R"(, "display_type": "super_jackpot")", LinkType::None,
                "WIN_NOTIFICATION_SUPER_HEADING ZOË | WIN_NOTIFICATION_SUPER_TIER | 12,000 | "
                "WIN_NOTIFICATION_SUPER_BUTTON"},
               {"multi_tier", "", LinkType::None,
                "WIN_NOTIFICATION_MULTITIER_HEADING ZOË | WIN_NOTIFICATION_MULTITIER_SUBHEADING Harbour "
                "Lights | 12,000 | "
                "WIN_NOTIFICATION_MULTITIER_BUTTON"},
               {"sap", "", LinkType::None,
                "WIN_NOTIFICATION_BUILD_IN_GAME_NOTIFICATION_HEADING ZOË | "
                "WIN_NOTIFICATION_BUILD_IN_GAME_NOTIFICATION_SUBHEADING Harbour Lights | 12,000 | "
                "WIN_NOTIFICATION_BUILD_IN_GAME_NOTIFICATION_BUTTON"},
               {"single", "", LinkType::Tarnwick,
                "WIN_NOTIFICATION_BUILD_TARNWICK_HEADING ZOË | WIN_NOTIFICATION_BUILD_TARNWICK_SUBHEADING "
                "Harbour Lights "
                "| 12,000 | WIN_NOTIFICATION_BUILD_TARNWICK_BUTTON"}};
  for (const auto& [type, more, link, texts] : cases) {
    game->LinkType = link;
    game->LocalisedDisplayName = "GAME_UNKNOWN";
    const auto card = factory.Build(WinOf(type, 0, more), column);
    EXPECT_EQ(TextsOf(&card->Owner()), texts);
    EXPECT_EQ(card->Owner().Find("PlayerImage")->Get<Lumen::RawImage>()->Texture()->Width(), 7);
    EXPECT_EQ(card->Owner().Find("JackpotLabel")->Get<Lumen::Image>()->Color(), (Lumen::Color{0, 0, 1}));
  }
  // The fallback to DisplayName is not silent: a missing translation of the game's name has to be
  // logged.
  EXPECT_THAT(log, Contains(HasSubstr("Game name translation key not configured on server")));

  // This key does have a translation, so it is shown in place of DisplayName.
  game->LocalisedDisplayName = "GAME_HARBOUR_LIGHTS";
  EXPECT_THAT(TextsOf(&factory.Build(WinOf("sap"), column)->Owner()), HasSubstr(" GAME_HARBOUR_LIGHTS |"));
}

TEST_F(NotificationViewsTest, OnlyTheTierThatWasWonIsShown) {
  const WinNotificationFactory factory(
      wins, *models->Get<KeysAsTexts>(),
      Lumen::Object::Make("Area")->Add<Notifications::NotificationsPresenter>());
  const auto shown = [&](const JackpotWinNotification& win) {
    std::vector<std::string> tiers;
    const auto card = factory.Build(win, column);
    // The holder is looked up by its class, so this helper works for wins whose template is the
    // wap card.
    for (const auto& tier : card->Owner().Get<Cards::WapWinNotificationProperties>()->Tiers) {
      if (tier->Active()) tiers.push_back(tier->Name());
      // The tier that is shown has also been translated, which turns it blue. Hidden ones are left
      // untouched and stay white.
      EXPECT_EQ(tier->Active(), tier->Get<Lumen::Image>()->Color() != Lumen::White);
    }
    return tiers;
  };
  EXPECT_THAT(shown(WinOf("wap", 1)), ElementsAre("Mega"));
  // The factory shares this library, so the new template counts at once. Position 2 has no object
  // in a list of two, so no tier is singled out and both stay visible.
  wins->WAP = Card("WapWin", R"(, "Tiers": ["#Grand", "#Mega"])");
  EXPECT_THAT(shown(WinOf("wap", 2)), ElementsAre("Grand", "Mega"));
}

TEST_F(NotificationViewsTest, TheBetIsComparedWithTheGamesJackpot) {
  const std::string scalable =
      "COMPONENT_NOTIFICATION_SCALABLE_AMOUNT 4 | COMPONENT_NOTIFICATION_SCALABLE_TITLE | "
      "COMPONENT_NOTIFICATION_SCALABLE_SUBTITLE";
  const QualifyingNotificationFactory factory(qualifying, nonQualifying, *models->Get<KeysAsTexts>());
  const auto texts = [&](const Ref<IJackpotGameDecorator>& jackpot, std::int64_t bet, bool isQualifying) {
    const auto card = factory.Build(JackpotQualifyingNotification(jackpot, bet, isQualifying, game), column);
    // Build may return no card, which counts as an empty text here.
    return card ? TextsOf(&card->Owner()) : "";
  };
  game->BetMultiplier = 20;
  game->GameJackpotTemplates = MakeList<Ref<IGameJackpotTemplate>>(
      {Read<GameJackpotTemplate>(R"({"id": 1, "scalable_multipliers": {"10": 4}})")});

  EXPECT_EQ(texts(Jackpot("single"), 200, true),
            "COMPONENT_NOTIFICATION_QUALIFYING_MESSAGE | COMPONENT_NOTIFICATION_TAP_TO_CLOSE");
  // The nested part is filled for a scalable jackpot alone. Its texts come after the button's
  // because Card puts Scalable behind the plain labels.
  EXPECT_EQ(texts(Jackpot("single", R"(, "scalable": true)"), 200, true),
            "COMPONENT_NOTIFICATION_QUALIFYING_MESSAGE | COMPONENT_NOTIFICATION_TAP_TO_CLOSE | " + scalable);
  // The fixture has no wap template among the qualifying ones, and no card is expected.
  EXPECT_EQ(texts(Jackpot("wap"), 200, true), "");

  // The first bet that is high enough, or else the last one.
  const struct {
    // Without coins there is no bet to suggest, and 0 is shown.
    std::vector<std::int32_t> coins;
    // Without a multiplier the coin itself is the bet: 150 stays 150.
    std::optional<std::int32_t> multiplier;
    // The last case multiplies 1,000,000,000 by 3, which doesn't fit into 32 bits, so it fails if
    // the product isn't computed in a wider type.
    std::string bet;
  } cases[] = {{{1, 5, 10}, 20, "100"},
               {{1, 2}, 20, "40"},
               {{}, 20, "0"},
               {{1, 150}, {}, "150"},
               {{1'000'000'000}, 3, "3,000,000,000"}};
  // With a multiplier of 20, coins of 1, 5 and 10 make bets of 20, 100 and 200. The jackpot needs
  // 100, so the second is suggested. Coins of 1 and 2 reach 40 at most, and that is shown although
  // it falls short.
  for (const auto& [coins, multiplier, bet] : cases) {
    std::vector<Ref<ICoinDenomination>> denominations;
    for (const std::int32_t amount : coins) {
      denominations.push_back(Read<CoinDenomination>(Format("[{0}]", amount)));
    }
    game->CoinDenominations = MakeList(std::move(denominations));
    game->BetMultiplier = multiplier;
    EXPECT_EQ(
        texts(Jackpot("single", R"(, "display_type": "super_jackpot")"), 20, false),
        Format("COMPONENT_NOTIFICATION_NON_QUALIFYING_MESSAGE {0} | COMPONENT_NOTIFICATION_TAP_TO_CLOSE",
               bet));
  }
}

TEST_F(NotificationViewsTest, TiersThatTheBetDoesNotReachLookDifferent) {
  const auto grey = Lumen::Sprite::FromTexture(MakeRef<Lumen::Texture>(1, 1));
  // The sprite is put on the template, so a built card has it at hand, and OverrideSprite tells
  // which tiers were marked as missed.
  for (const auto& tier :
       qualifying->MultiTier->Original()->GetAllBelow<ImageOverrider>(Lumen::Object::Search::All)) {
    tier->Sprite = grey;
  }
  StartSession({JackpotTemplatesFactory::Create(*KeptJson::Parse(R"({"jackpot_template_type": "multi_tier",
      "id": 1, "min_wager": 0, "max_wager": 9000, "multitiers": [
        {"tier_position": 0, "tier_name": "grand", "qualifying_bet": 2500},
        {"tier_position": 1, "tier_name": "mega", "qualifying_bet": 500},
        {"tier_position": 2, "tier_name": "mini"}]})"))},
               {game});
  const auto jackpot = store.emplace(jackpots).TryGetJackpotGame(*game);
  const QualifyingNotificationFactory factory(qualifying, nonQualifying, *models->Get<KeysAsTexts>());
  // Mega needs 500 and grand 2500, and a bet that equals the amount reaches the tier. Mini has no
  // amount of its own, so 100 is enough for it. A bet of 10000 lies above the max_wager of 9000
  // and misses all three.
  const std::pair<std::int64_t, std::string> cases[] = {
      {100, "Grand Mega "}, {500, "Grand "}, {2500, ""}, {10000, "Grand Mega Mini "}};
  for (const auto& [bet, missed] : cases) {
    // The notification says false for each bet, yet the multi-tier card is expected, as it marks
    // the tiers one by one.
    const auto card = factory.Build(JackpotQualifyingNotification(jackpot, bet, false, game), column);
    std::string overridden;
    for (const char* name : {"Grand", "Mega", "Mini"}) {
      if (card->Owner().Find(name)->Get<Lumen::Image>()->OverrideSprite()) overridden += Format("{0} ", name);
    }
    EXPECT_EQ(overridden, missed) << bet;
  }
}

// ---- Areas

TEST_F(NotificationViewsTest, InTheLobbyWinsStackAndOneThatIsUnknownCostsNoOther) {
  // Queued before the lobby is open, so these wait in the model until OnStartState dispatches
  // them.
  Queue<JackpotWinNotification>(WinOf("single"));
  Queue<JackpotWinNotification>(WinOf("fixed"));
  Queue<JackpotWinNotification>(WinOf("sap"));
  const auto lobby = Open<LobbyNotificationsView>("Lobby");
  const auto cards = [&] { return lobby->Prefab()->RegularQueue->Owner().ChildCount(); };
  // Three wins make two cards: the fixed jackpot is unsupported and just logged, and the win
  // queued after it still appears.
  EXPECT_EQ(cards(), 2u);
  EXPECT_THAT(log, Contains(HasSubstr("Unsupported JackpotTemplateType Fixed")));

  // The open lobby's factory shares this library, so the template is gone for it too. The next win
  // adds no card and leaves the two others in place.
  wins->MultiTier = nullptr;
  Queue<JackpotWinNotification>(WinOf("multi_tier"));
  EXPECT_EQ(cards(), 2u);
  EXPECT_THAT(log, Contains(HasSubstr("There is no template for")));
}

TEST_F(NotificationViewsTest, InAGameEachColumnShowsTheLatest) {
  const auto centre = Open<GameCentreNotificationsView>("GameCentre");
  const auto left = Open<GameLeftNotificationsView>("GameLeft");
  const auto right = Open<GameRightNotificationsView>("GameRight");
  const auto jackpot = Jackpot("single");

  Queue<JackpotWinNotification>(WinOf("single"));
  Queue<MissionRewardNotification>(1);
  Queue<MissionRewardNotification>(2);
  Queue<JackpotQualifyingNotification>(jackpot, 200, true, game);
  Queue<JackpotDisabledNotification>();
  Queue<CoinsAwardedNotification>(3);
  Queue<LoyaltyPointsAwardedNotification>(4);
  Queue<LevelUpNotification>(CumulativeLevelUpReward{7, 1, 500, false, nullptr});
  Queue<LevelUpNotification>(CumulativeLevelUpReward{8, 1, 600, false, nullptr});
  // In each shared column the later notification has replaced the earlier: mission 2 took the
  // place of 1, the disabled jackpot that of the qualifying bet, points that of coins, and level 8
  // that of 7.
  EXPECT_EQ(Regular(centre), "VIEW_CLUB_HOME_MISSIONS_COMPLETED_NOTIFICATION 2");
  EXPECT_THAT(Priority(centre), HasSubstr("JACKPOT_DISABLE_MESSAGE"));
  EXPECT_THAT(Priority(centre), testing::Not(HasSubstr("QUALIFYING")));
  EXPECT_EQ(Regular(left),
            "COMPONENT_NOTIFICATION_LOYALITY_POINTS_AWARED | 4 | COMPONENT_NOTIFICATION_TAP_TO_CLOSE");
  EXPECT_EQ(Priority(right), "POPUP_LEVEL_UP_BONUS_HEADER 8 | 600");

  // Others' wins were for nobody, and don't turn up in the lobby.
  EXPECT_EQ(Regular(Open<LobbyNotificationsView>("Lobby")), "");
}

TEST_F(NotificationViewsTest, AnAreaIsEmptyWhileSwitchedOffAndAfterItsState) {
  const auto left = Open<GameLeftNotificationsView>("GameLeft");
  const auto right = Open<GameRightNotificationsView>("GameRight");
  // Reaches both areas at once: coins go to the regular column on the left, the new level to the
  // priority column on the right.
  const auto queue = [&](std::int64_t coins) {
    Queue<CoinsAwardedNotification>(coins);
    Queue<LevelUpNotification>(CumulativeLevelUpReward{7, 1, coins, false, nullptr});
  };
  queue(1);
  // Switching off clears the cards that are showing and holds back what is queued meanwhile, so
  // neither 1 nor 2 can be read.
  notifications->SetIsEnabled(false);
  queue(2);
  EXPECT_EQ(Regular(left) + Priority(right), "");
  notifications->SetIsEnabled(true);
  // What was queued while switched off appears now, without the area being entered again.
  EXPECT_THAT(Regular(left), HasSubstr("| 2 |"));

  // Just the left area leaves its state. It loses its card and its subscriptions, so 3 doesn't
  // reach it, while the right area is still entered and shows it.
  for (const auto& component : left->Owner().GetAll<IStateComponent>()) component->ExitState();
  EXPECT_EQ(Regular(left), "");
  queue(3);
  EXPECT_EQ(Regular(left), "");
  // No bar follows the 3, because the level card's button has no text.
  EXPECT_THAT(Priority(right), HasSubstr("| 3"));
}

}  // namespace
}  // namespace Veltro
