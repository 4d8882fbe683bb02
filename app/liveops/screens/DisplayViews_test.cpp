/*
 * The tests build small popups from JSON designs, open them with a test item and press their
 * buttons by path. Show joins the pieces: it makes the item, creates the popup on the canvas,
 * hands the item to the presenter, opens the screen and lets the state end when the item
 * completes. The results are read from the parts of the popup and from the item's Diary. The views
 * and presenters are the real ones, while the texts come from a small table, so a test can tell a
 * translation from the value put into it.
 */
#include "app/liveops/screens/DisplayViews.h"

#include "app/liveops/screens/TestDisplays.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "framework/ui/device/CanvasRectTransfrom.h"
#include "games/locale/LocaleModel.h"
#include "lumen/ui/AspectFitter.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

class DisplayViewsTest : public testing::Test {
 protected:
  // Holds just the texts that the tests compare. "{0}" for NOT_LOCALISED returns its argument
  // unchanged, which lets the coins test expect the bare number.
  class DisplayTexts final : public Norvik::LocaleModel {
    void Initialize() override {
      locale_ = {{"NOT_LOCALISED", "{0}"},
                 {"ERROR_CRM_INVALID_PHONE_NUMBER", "No number: {0}"},
                 {"POPUP_CRM_FORM_SUBMIT", "Send"}};
    }
  };
  class Models final : public TestModels {
    void CreateModels() override {
      // The usual models come first, then the one with the texts is added to them.
      TestModels::CreateModels();
      AddModel<DisplayTexts>();
    }
  };

  // The canvas is made in code and not from a design, so its rectangle is set by hand.
  DisplayViewsTest() { canvas->Add<CanvasRectTransfrom>()->_rectTranfrom = &canvas->Rectangle(); }

  // A popup with a picture, and whatever else its holder needs.
  static Ref<Lumen::Template> PictureDesign(const std::string& holder, std::vector<std::string> parts = {}) {
    // The parts are pieces of JSON text that are joined into one list, which is why a single
    // string may hold two objects. The picture's parts go behind those of the caller.
    parts.insert(
        parts.end(),
        {Part("Image", "Prefabs.Popups.LiveOpsImageDisplayProperties",
              {Part("Image", "Lumen.RawImage"), Part("Button", "Lumen.Button"),
               Part("AspectRatio", "Lumen.AspectFitter"), R"({"name": "Container"}, {"name": "Frame"})"}),
         Part("CloseButtonContainer", "Lumen.Image", {Part("CloseButton", "Lumen.Button")}),
         R"({"name": "CloseButtonAnchor"})",
         Part("RectTranfromResize", "RectTransformResize", {R"({"name": "RectTransfrom"})"})});
    return Design("Prefabs.Popups." + holder, parts);
  }

  // The popup with that item.
  template <class Presenter>
  Lumen::Handle<Lumen::Object> Show(const Ref<Lumen::Template>& design,
                                    const Ref<ILiveOpsDisplayAction>& action) {
    // Kept in the fixture so that the test can read its diary. A second Show replaces it, and the
    // diary starts again.
    item = MakeRef<TestDisplayItem>(action);
    const auto popup = PrefabObject::Instantiate(design, canvas, false, false, false);
    // The presenter needs its item before the screen opens, because the view's Initialize already
    // reads the display action.
    popup->Get<Presenter>()->SetPayload(item);
    OpenScreen(popup);
    // As the state machine does in the call that completes the item.
    popup->Get<Presenter>()->Completed.Add([popup](const Ref<ILiveOpsItem>&) {
      // All state components leave while the click is still being handled. Later presses must then
      // find no handler, which the tests of double presses rely on.
      for (const auto& component : popup->GetAll<IStateComponent>()) component->ExitState();
    });
    return popup;
  }

  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  const Lumen::Handle<Lumen::Object> canvas = Lumen::Object::Make("Canvas");
  Ref<TestDisplayItem> item;
};

TEST_F(DisplayViewsTest, APictureIsPressedOnce) {
  const auto popup = Show<PallowLiveOpsImageDisplayActionPresenter>(
      PictureDesign("LiveOpsDisplayProperties"),
      MakeRef<LiveOpsImageDisplayAction>(TestPicture(), true, true));
  // The test picture is twice as wide as it is high.
  EXPECT_EQ(popup->Find("Image/AspectRatio")->Get<Lumen::AspectFitter>()->Ratio(), 2);
  EXPECT_TRUE(popup->Find("Image/Frame")->Active());
  Press(popup, "Image/Button");
  // The first press has completed the item and ended the state, so neither this one nor the close
  // button may add to the diary.
  Press(popup, "Image/Button");
  Press(popup, "CloseButtonContainer/CloseButton");
  EXPECT_EQ(item->Diary, "shown clicked ");
}

TEST_F(DisplayViewsTest, WithoutItsFrameThePictureTakesTheRoom) {
  const auto design = PictureDesign("LiveOpsDisplayProperties");
  // The offsets are set on the design's original before Show makes the popup from it, so the popup
  // gets them as if they had been designed.
  design->Original()
      ->Find("Image")
      ->Get<Prefabs::Popups::LiveOpsImageDisplayProperties>()
      ->ContainerSizeWithoutFrame = {1, 2, 3, 4};
  const auto popup = Show<PallowLiveOpsImageDisplayActionPresenter>(
      design, MakeRef<LiveOpsImageDisplayAction>(TestPicture(), false, false));
  const auto& container = popup->Find("Image/Container")->Rectangle();
  EXPECT_FALSE(popup->Find("Image/Frame")->Active());
  // From {1, 2, 3, 4} the minimum takes the first and last value, the maximum the third and
  // second.
  EXPECT_EQ(container.OffsetMin(), Lumen::Vector2(1, 4));
  EXPECT_EQ(container.OffsetMax(), Lumen::Vector2(3, 2));
  // The path itself is part of the test: it is found only if the container has moved under the
  // anchor. The second false of the action hides the button.
  EXPECT_FALSE(popup->Find("CloseButtonAnchor/CloseButtonContainer/CloseButton")->Active());
}

TEST_F(DisplayViewsTest, EachProductHasAButtonThatTakesItToTheShop) {
  // The button sits on a child named Buy, so the view has to look below each copy to find it.
  const auto design =
      PictureDesign("LiveOpsCatalogDisplayProperties",
                    {Part("LayoutGroup", "Lumen.RowLayout"),
                     R"({"name": "ButtonPrefab", "children": [)" + Part("Buy", "Lumen.Button") + "]}"});
  const auto popup = Show<PallowLiveOpsCatalogDisplayActionPresenter>(
      design, MakeRef<LiveOpsCatalogDisplayAction>(
                  TestPicture(), true, true,
                  MakeList<Ref<IProduct>>({TestOffer("bag"), TestOffer("chest"), TestOffer("ship")})));
  const auto shop = MakeRef<LiveOpsProductEndLocation>(nullptr, nullptr, "202");
  // Set after the popup has opened but before the first press, which is when the product is handed
  // to the shop.
  item->Destination = shop;
  std::string names;
  // The names come from the product ids, in the order of the offers. The design of the button is
  // not among them, as it lies outside the layout.
  for (const auto& button : popup->Find("LayoutGroup")->Children()) names += button->Name() + " ";
  EXPECT_EQ(names, "bag chest ship ");
  Press(popup, "LayoutGroup/chest/Buy");
  // Comes after the end of the state, so the chest must not be replaced by the ship.
  Press(popup, "LayoutGroup/ship/Buy");
  EXPECT_EQ(shop->Product->ProductId, "chest");
  EXPECT_EQ(item->Diary, "shown clicked ");
}

TEST_F(DisplayViewsTest, AFormSaysWhatIsWrongAndWaitsForABetterText) {
  const auto design =
      PictureDesign("LiveOpsFormDisplayProperties",
                    {Each("Lumen.Label", "InputField SubmitButtonText IncorrectDetailsMessage"),
                     Part("InputFormatting", "Lumen.InputField"), Part("SubmitButton", "Lumen.Button"),
                     R"({"name": "TextTransform"}, {"name": "IncorrectDetailsContainer", "active": false})"});
  const auto popup = Show<PallowLiveOpsFormDisplayActionPresenter>(
      design, MakeRef<LiveOpsFormDisplayAction>(TestPicture(), true, true, 40, FormType::Phone, "mobile"));
  EXPECT_EQ(TextOf(popup, "SubmitButtonText"), "Send");
  // 40 percent above a lower anchor of 0. The comparison allows for rounding because .4 has no
  // exact float.
  EXPECT_FLOAT_EQ(popup->Find("TextTransform")->Rectangle().AnchorMax().Y, .4f);
  const auto field = popup->Find("InputFormatting")->Get<Lumen::InputField>();
  EXPECT_TRUE(field->ManyLines);
  EXPECT_EQ(field->Kind, Lumen::InputKind::Integer);
  EXPECT_EQ(field->CharacterLimit, 15);

  // Three digits are too few for a phone number, so this text is refused.
  field->SetText("110");
  Press(popup, "SubmitButton");
  EXPECT_TRUE(popup->Find("IncorrectDetailsContainer")->Active());
  // The part before the colon is the translation for this kind of form, the rest is the reason
  // from the presenter.
  EXPECT_EQ(TextOf(popup, "IncorrectDetailsMessage"), "No number: Please enter a valid phone number!");
  // A refused text leaves the item as it was, shown and not yet clicked.
  EXPECT_EQ(item->Diary, "shown ");
  field->SetText("123456789");
  Press(popup, "SubmitButton");
  // The name given to the action, "mobile", becomes the key under which the text is reported.
  EXPECT_EQ(item->Diary, "shown clicked mobile=123456789 ");
}

TEST_F(DisplayViewsTest, GiftsAreShownWithoutAPictureToo) {
  const auto coins = Show<LiveOpsCoinsDisplayActionPresenter>(
      Design("Prefabs.Popups.LiveOpsCoinsDisplayProperties",
             {Part("Balance", "Lumen.Label"), Part("Icon", "Lumen.RawImage"),
              Part("CollectButton", "Lumen.Button"),
              Part("IntroAnimation", "LiveOpsCoinsAnimation", {Part("Animator", "Lumen.Animator")})}),
      MakeRef<LiveOpsCoinsDisplayAction>(nullptr, true, true, 1'234'567));
  // The null picture above must not keep the popup from opening: the amount is shown and the icon
  // is merely disabled.
  EXPECT_EQ(TextOf(coins, "Balance"), "1,234,567");
  EXPECT_FALSE(coins->Find("Icon")->Get<Lumen::RawImage>()->Enabled());
  Press(coins, "CollectButton");
  EXPECT_EQ(item->Diary, "shown clicked ");

  const auto game = MakeRef<GameConfiguration>();
  game->DisplayName = "Sugar Comet";
  // This Show makes a new item, so the expected diary at the end holds nothing of the coins.
  const auto games = Show<LiveOpsAllocatedItemDisplayActionPresenter>(
      Design("Prefabs.Popups.LiveOpsAllocatedItemDisplayProperties",
             {Part("Icon", "Lumen.RawImage"), Each("Lumen.Button", "PlayNowButton PlayLaterButton"),
              Part("IntroAnimation", "LiveOpsAllocatedItemAnimation", {Part("Animator", "Lumen.Animator")})}),
      MakeRef<LiveOpsAllocatedItemDisplayAction>(TestPicture(), true, true,
                                                 MakeList<Ref<IGameConfiguration>>({game})));
  EXPECT_TRUE(games->Find("Icon")->Get<Lumen::RawImage>()->Enabled());
  // The presenter takes the name from the game in the action's list.
  EXPECT_EQ(games->Get<LiveOpsAllocatedItemDisplayActionPresenter>()->Game(), "Sugar Comet");
  // Later means closed and not clicked, while the button for the coins above counts as a click.
  Press(games, "PlayLaterButton");
  EXPECT_EQ(item->Diary, "shown closed ");
}

}  // namespace
}  // namespace Veltro
