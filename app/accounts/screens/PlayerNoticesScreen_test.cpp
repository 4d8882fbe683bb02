/*
 * Tests the notice screen with a real presenter and view, a model that holds one notice, and a
 * design given as JSON. Show() builds a notice from a few words, opens its popup and steps the
 * world until the buttons have their state; then a simulated finger taps and the tests read
 * buttons, answers and `ways`. The model's answers stay open until a test settles Outcome, so what
 * happens before and after can be told apart.
 */
#include "app/accounts/screens/PlayerNoticesScreen.h"

#include <gmock/gmock.h>

#include "app/accounts/notices/IPlayerNoticesModel.h"
#include "app/lobby/TestScreens.h"
#include "app/rest/TestServices.h"
#include "backend/transport/IHttpRequestFactory.h"
#include "backend/transport/RestConnectionFactory.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/ScrollView.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Has one notice, and keeps its answers.
class Notices final : public Model, public virtual IPlayerNoticesModel {
 public:
  Ref<IPlayerNotice> Notice;
  std::vector<std::string> Answers;
  Ref<Promise<>> Outcome;

  Ref<IPlayerNotice> NextNotice() const override { return Notice; }
  Ref<Promise<>> GetPendingNotices() override { return nullptr; }
  // Forgets the notice at once, so the screen has to live on the reference that its presenter
  // keeps.
  void NoticeShown(const Ref<IPlayerNotice>&) override { Notice = nullptr; }
  Ref<Promise<>> SendAnswer(const Ref<IPlayerNotice>&, const Text& answer) override {
    Answers.push_back(answer.value_or("none"));
    // Each answer gets a new promise, left pending for the test to fulfil or to fail.
    return Outcome = MakeRef<Promise<>>();
  }
};

class NoticesModels final : public TestServices {
  void CreateModels() override {
    TestServices::CreateModels();
    // A real request factory, so that the address named by an action is truly called and the test
    // backend can count the requests.
    Context->Register<IHttpRequestFactory>(
        ServiceType::Infrastructure,
        MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance())));
    AddModel<Notices>();
  }
};

class PlayerNoticesScreenTest : public testing::Test, public WaysOut {
 protected:
  PlayerNoticesScreenTest() {
    // The taps on links are computed from this height of 600.
    Lumen::Screen::Open(1000, 600, false);
    canvas->Add<Lumen::Canvas>();
    canvas->Add<Lumen::EventSystem>();
  }

  // Its text, if long, is twice as high as its view.
  void Show(const std::string& type, const std::vector<std::string>& actions,
            const std::string& body = "Hello") {
    const auto details = MakeRef<NoticeDetail>();
    details->Type = type;
    details->Body = body;
    std::vector<Ref<IActionList>> list;
    for (const std::string& each : actions) {
      // An action is written as "type/key". "no/NOTICE_BUTTON_DISAGREE" has "no" as its type and
      // label. Without a slash, front and back are the same word, which then serves as the key
      // too; as no fixed text belongs to it, the label is shown.
      const auto parts = Split(each, '/');
      const auto action = MakeRef<ActionList>();
      action->Type = action->Label = std::string(parts.front());
      action->LocaleKey = std::string(parts.back());
      // Only "sign" gets an address to call; for the others it is empty.
      action->CallToAction = each == "sign" ? models->Backend.Url("/cta") : "";
      list.push_back(action);
    }
    details->Action = MakeList(std::move(list));
    notices->Notice = MakeRef<IPlayerNotice>(details);

    // The old popup goes, but `ways` and the answers stay and add up over several calls within a
    // test.
    if (popup) popup->Destroy();
    const auto design = MakeRef<Lumen::Template>("notice.prefab", KeptJson::Parse(Tree));
    popup = PrefabObject::Instantiate(design, canvas, false, true, true);
    Note(popup->Get<PlayerNoticesPresenter>()->Complete, "complete");
    // WatchBody() waits for the end of a frame before it decides, so until then even a short text
    // leaves the buttons locked.
    Lumen::World::Step(.1);
    Lumen::World::Step(.1);
  }

  // What they say; in brackets while they can't be pressed.
  std::vector<std::string> Buttons() const {
    std::vector<std::string> buttons;
    for (const auto& button : popup->Find("Buttons")->GetAllBelow<Lumen::Button>()) {
      const std::string text = button->Owner().GetBelow<Lumen::Label>()->Text();
      buttons.push_back(button->Interactable() ? text : "(" + text + ")");
    }
    return buttons;
  }
  // Taps the place of the button whether or not it is locked, so a test can also show that a
  // locked one does nothing.
  void PressFirst() { finger.Tap(popup->Find("Buttons")->ChildAt(0)); }
  void ScrollTo(float position) {
    // 1 is the top of the text and 0 its end.
    popup->Find("View")->Get<Lumen::ScrollView>()->SetVerticalPosition(position);
    Lumen::World::Step(.1);
  }

  // The view takes the upper half of the screen, 300 of 600, which is also the body's
  // MinimumHeight and thus the room that FitPaper() starts from. The box lies just below it,
  // between 0.4 and 0.5 of the height, and the buttons below that.
  static constexpr const char* Tree = R"({"name": "Notice", "components": [
    {"class": "Prefabs.Popups.PlayerNotices.PlayerNoticesProperties", "ScrollThreshold": 0.1, "BodyScrollRect": "#View",
     "BodyLayoutElement": "#View/Body", "Canvas": null,
     "CheckBoxSource": {"Container": "#Box", "Marker": "#Box/Mark", "ButtonGroup": {"Button": "#Box", "Label": "#Box/Words"}},
     "ButtonSource": {"Button": "#Buttons/Button", "Label": "#Buttons/Button/Words"}}],
    "children": [
      {"name": "Header", "components": [{"class": "Lumen.RectTransform", "AnchorMax": [0, 0]}, {"class": "Lumen.Label"}]},
      {"name": "View", "components": [
        {"class": "Lumen.RectTransform", "AnchorMin": [0, 0.5]},
        {"class": "Lumen.ScrollView", "Horizontal": false, "Content": "#View/Body"},
        {"class": "Lumen.ClipRect"}],
       "children": [{"name": "Body", "components": [
         {"class": "Lumen.RectTransform", "AnchorMin": [0, 1], "Pivot": [0.5, 1]},
         {"class": "Lumen.Label", "Size": 100, "Alignment": "UpperLeft"},
         {"class": "Lumen.ContentFitter", "Width": false},
         {"class": "Lumen.LayoutElement", "MinimumHeight": 300}]}]},
      {"name": "Box", "components": [
        {"class": "Lumen.RectTransform", "AnchorMin": [0, 0.4], "AnchorMax": [1, 0.5]}, {"class": "Lumen.Image"}, {"class": "Lumen.Button"}],
       "children": [{"name": "Mark"}, {"name": "Words", "components": [{"class": "Lumen.Label"}]}]},
      {"name": "Buttons", "components": [{"class": "Lumen.RectTransform", "AnchorMax": [1, 0.4]}, {"class": "Lumen.ColumnLayout"}],
       "children": [{"name": "Button", "components": [
          {"class": "Lumen.Image"}, {"class": "Lumen.Button"}, {"class": "Lumen.LayoutElement", "PreferredHeight": 60}],
         "children": [{"name": "Words", "components": [{"class": "Lumen.Label"}]}]}]}]})";
  // Nine lines are higher than the view, so the buttons wait for the scrolling.
  static constexpr const char* LongText = "1\n2\n3\n4\n5\n6\n7\n8\n9";

  const Lumen::Handle<NoticesModels> models = Lumen::Object::Make("Models")->Add<NoticesModels>();
  // Taken from `models`, so it has to be declared after it.
  const Lumen::Handle<Notices> notices = models->Get<Notices>();
  const Lumen::Handle<Lumen::Object> canvas = Lumen::Object::Make("Canvas");
  Lumen::Handle<Lumen::Object> popup;
  Lumen::TestFinger finger;
};

TEST_F(PlayerNoticesScreenTest, EachNoticeHasAWayOut) {
  // Without actions, each of these types falls back on "Ok", and "no_button" does so even with
  // one. "one_button" takes only the first action, while "two_buttons" takes all three. The
  // unknown key "NEWER_KEY" shows the label "later".
  const struct {
    const char* type;
    std::vector<std::string> actions, buttons;
  } cases[] = {
      {"no_button", {}, {"Ok"}},
      {"no_button", {"yes"}, {"Ok"}},
      {"one_button", {}, {"Ok"}},
      {"two_buttons", {}, {"Ok"}},
      {"one_button", {"yes", "no"}, {"yes"}},
      {"two_buttons", {"yes", "no/NOTICE_BUTTON_DISAGREE", "later/NEWER_KEY"}, {"yes", "Disagree", "later"}}};
  for (const auto& [type, actions, buttons] : cases) {
    Show(type, actions);
    EXPECT_EQ(Buttons(), buttons) << type << " " << actions.size();
    EXPECT_FALSE(popup->Find("Box")->Active());
  }
  // The popup is that of the last case. Its answer stays unsettled and so fires nothing, which is
  // why `ways` holds a single "complete" after the next notice is closed.
  PressFirst();
  EXPECT_THAT(notices->Answers, ElementsAre("yes"));
  Show("no_button", {"yes"});
  PressFirst();
  EXPECT_EQ(ways, "complete ");
  EXPECT_EQ(notices->Answers.size(), 1) << "Nobody has asked";
}

TEST_F(PlayerNoticesScreenTest, ButtonsWaitForTheEndOfTheTextAndTheTickedBox) {
  Show("two_buttons", {"yes", "no"}, LongText);
  // Above the threshold of 0.1, so the end isn't reached yet; 0.05 is below it, and the view then
  // jumps to 0.
  ScrollTo(.2);
  EXPECT_THAT(Buttons(), ElementsAre("(yes)", "(no)"));
  ScrollTo(.05);
  EXPECT_THAT(Buttons(), ElementsAre("yes", "no"));
  EXPECT_EQ(popup->Find("View")->Get<Lumen::ScrollView>()->VerticalPosition(), 0);
  // Scrolling back up doesn't lock the buttons again.
  ScrollTo(1);
  EXPECT_THAT(Buttons(), ElementsAre("yes", "no"));

  Show("checkbox_button", {"yes"}, LongText);
  const auto tick = [&] {
    finger.Tap(popup->Find("Box"));
    return popup->Find("Box/Mark")->Active();
  };
  // Ticked before the text is read: the marker shows, but the buttons stay locked.
  EXPECT_TRUE(tick());
  EXPECT_THAT(Buttons(), ElementsAre("(yes)"));
  EXPECT_FALSE(tick());
  // Now the text is read but the box is empty, so only the next tick frees the button.
  ScrollTo(0);
  EXPECT_THAT(Buttons(), ElementsAre("(yes)"));
  EXPECT_TRUE(tick());
  EXPECT_THAT(Buttons(), ElementsAre("yes"));
  EXPECT_FALSE(tick());
  EXPECT_THAT(Buttons(), ElementsAre("(yes)"));
  tick();
  PressFirst();
  // Two ticks leave the box ticked again. The button stays locked all the same, because the press
  // has reset isRead_.
  tick();
  tick();
  EXPECT_THAT(Buttons(), ElementsAre("(yes)")) << "It has been answered";
}

TEST_F(PlayerNoticesScreenTest, ATakenAnswerCallsWhatTheActionNamesAndARefusedOneRestartsTheApp) {
  models->Answer("/cta", "");
  Show("one_button", {"sign"});
  PressFirst();
  // Falls on a locked button, so only one answer is recorded.
  PressFirst();
  EXPECT_THAT(notices->Answers, ElementsAre("sign"));
  // Nothing fires before the model has taken the answer.
  EXPECT_EQ(ways, "");
  notices->Outcome->Dispatch();
  EXPECT_EQ(ways, "complete ");
  EXPECT_EQ(models->Backend.Requests("/cta", 1).size(), 1);

  Show("one_button", {"sign"});
  PressFirst();
  notices->Outcome->ReportFail(MakeFailure<Exception>("Nobody answers"));
  // This is still the word from the first notice; the refused answer adds none.
  EXPECT_EQ(ways, "complete ");
  EXPECT_THAT(Buttons(), ElementsAre("(sign)"));
  int restarts = 0;
  models->Get<IApplicationModel>()->RestartRequired.Add([&] { ++restarts; });
  const auto error = models->Get<IErrorModel>()->Pop();
  EXPECT_EQ(error->Description, "ERROR_APPLICATION_STARTUP_FAILED");
  // The test runs the error's callbacks itself, and they bring the one restart.
  for (const Listener<>& callback : error->CallBack()) callback();
  EXPECT_EQ(restarts, 1);
}

TEST_F(PlayerNoticesScreenTest, LinksLeadToTheirAddressesWhereTheyAreSeen) {
  std::vector<std::string> pages;
  // `true` is a command that does nothing and succeeds, so no browser opens, while UrlOpened still
  // tells the address.
  Lumen::App::SetOpener("true");
  Lumen::App::UrlOpened.Add([&](const std::string& address) { pages.push_back(address); });
  const auto tap = [&](float x, float y) {  // from the text's upper left corner
    // The finger counts from the bottom of the screen, so 50 below the top is 600 - 50 = 550.
    finger.Down({x, 600 - y});
    finger.Up();
    Lumen::App::SetPaused(false);
  };

  // The "é" and the emoji stand before the second link, so its text would be cut at the wrong
  // place if the indices were taken for bytes. The line breaks put that link on the fourth line,
  // which is out of view until the text is scrolled.
  Show("no_button", {}, "[WWWW] (https://a.b/é)é😀<link=\"https://c\">WWWW</link>\n\n\n[WWWWW](http://d)");
  tap(100, 50);
  EXPECT_THAT(pages, ElementsAre("https://a.b/é"));
  tap(700, 50);   // a link that the house hasn't written as such
  tap(100, 350);  // the box lies there, and below the view the rest of the text
  EXPECT_EQ(pages.size(), 1);
  ScrollTo(0);
  // At the end of the scroll the last line lies at the bottom of the view, which is 300 high, so
  // 250 hits the second link.
  tap(100, 250);
  EXPECT_THAT(pages, ElementsAre("https://a.b/é", "http://d"));
}

}  // namespace
}  // namespace Veltro
