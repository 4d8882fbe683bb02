/*
 * Tests the consent presenters with a GDPRModel whose service does nothing until the test settles
 * its promise or calls its popup callback. Check() plays the start of the app and ShowPopup()
 * opens the page with the button, while time passes in steps of a tenth of a second. Triggers and
 * restarts are collected in their order in `ways`, which Ways() reads and empties.
 */
#include "app/accounts/screens/ConsentScreen.h"

#include <gtest/gtest.h>

#include "app/lobby/TestScreens.h"
#include "bridges/consent/GDPRModel.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"
#include "lumen/scene/World.h"
#include "platform/device/consent/IGDPRService.h"

namespace Veltro {
namespace {

// Settles nothing by itself.
class ConsentService final : public IGDPRService {
 public:
  Popup Ask;
  Ref<Promise<>> Settled = MakeRef<Promise<>>();

  Ref<Promise<>> RequestConsent(Popup popup) override {
    // Keeps the first callback that isn't empty. Later requests leave it alone and share the same
    // promise, so one Dispatch() settles them all.
    if (!Ask) Ask = std::move(popup);
    return Settled;
  }
  bool CanReviewConsent() const override { return false; }
  Ref<Promise<>> ReviewConsent() override { return nullptr; }
};

// Loads nothing, so a translated text shows its key in brackets, such as "[POPUP_GDPR_MESSAGE]".
class NoTexts final : public Norvik::LocaleModel {
  void Initialize() override {}
};

class ConsentModels final : public TestModels {
 public:
  const Ref<ConsentService> Consent = MakeRef<ConsentService>();

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    Context->Register<IGDPRService>(ServiceType::Public, Consent);
    AddModel<GDPRModel>();
    AddModel<NoTexts>();
  }
};

class ConsentScreenTest : public testing::Test, public WaysOut {
 protected:
  ConsentScreenTest() {
    application->RestartRequired.Add(this, [this] { ways += "restart "; });
  }

  // As at a start of the app, which leaves the check by its first way out.
  void Check() {
    const auto check = Lumen::Object::Make("Popup")->Add<GDPRCheckPresenter>();
    Note(check->ShowPopUp, "ask");
    Note(check->Complete, "complete");
    OpenScreen(&check->Owner());
    // At most 110 steps of 0.1 s make 11 s, one more than the 10 s after which the presenter gives
    // up by itself.
    for (int frame = 0; frame < 110 && ways.empty(); ++frame) Lumen::World::Step(.1);
    check->Owner().Destroy();
  }
  void ShowPopup() {
    popup =
        ShowScreen(Part("Popup", "Prefabs.Popups.GDPRProperties",
                        {Each("Lumen.Label", "Title Message ButtonText"), Each("Lumen.Button", "Button")}));
    Note(popup->Get<GDPRPresenter>()->Complete, "complete");
  }
  static void Wait(double seconds) {
    for (; seconds > 0; seconds -= .1) Lumen::World::Step(.1);
  }
  std::string Ways() { return std::exchange(ways, {}); }

  const Lumen::Handle<ConsentModels> models = Lumen::Object::Make("Models")->Add<ConsentModels>();
  // Taken from `models`, so it has to be declared after it.
  const Lumen::Handle<IApplicationModel> application = models->Get<IApplicationModel>();
  Lumen::Handle<Lumen::Object> popup;
};

TEST_F(ConsentScreenTest, ARestartWaitsUntilTheMatterIsSettled) {
  const auto check = Lumen::Object::Make("Popup")->Add<GDPRCheckPresenter>();
  Note(check->Complete, "complete");
  // Consent is settled before the screen opens, yet the presenter leaves one frame later. The
  // restart asked for in between is held until then, and comes first because Leave() enables
  // restarts before it fires Complete.
  models->Consent->Settled->Dispatch();
  OpenScreen(&check->Owner());
  application->RestartApplication();
  EXPECT_EQ(Ways(), "");
  Lumen::World::Step(.1);
  EXPECT_EQ(Ways(), "restart complete ");
}

TEST_F(ConsentScreenTest, AQuestionThatComesLateIsPutAtTheNextStart) {
  Check();
  EXPECT_EQ(Ways(), "complete ") << "Nobody answers";
  EXPECT_TRUE(application->IsRestartEnabled());

  int read = 0;
  // The question comes after the first check has gone. The model keeps it, so the second check
  // fires "ask".
  models->Consent->Ask("Adverts?")->Then([&] { ++read; });
  Check();
  EXPECT_EQ(Ways(), "ask ");
  ShowPopup();
  EXPECT_EQ(TextOf(popup, "Message"), "[POPUP_GDPR_MESSAGE]");
  // Twice the limit passes without effect, since GDPRPresenter starts its clock only when the
  // button is pressed.
  Wait(20);
  Press(popup, "Button");
  Press(popup, "Button");
  EXPECT_EQ(read, 1);
  EXPECT_EQ(Ways(), "") << "The player takes her time";
  models->Consent->Settled->Dispatch();
  Wait(.2);
  EXPECT_EQ(Ways(), "complete ") << "once, although two starts have waited for it";
}

TEST_F(ConsentScreenTest, WhoHasReadThePageNeednTWaitForAServiceThatFails) {
  models->Consent->RequestConsent(nullptr);
  Check();
  Ways();
  ShowPopup();
  Press(popup, "Button");
  Wait(5);
  // This stops the clock that the first press started 5 s ago, so the next 20 s count for nothing.
  models->Get<GDPRModel>()->ShowGDPRPopUp("You haven't chosen");
  Wait(20);
  EXPECT_EQ(Ways(), "") << "She is asked again";
  Press(popup, "Button");
  // The second press starts the 10 s anew: after 9 s nothing has fired, after 11 s it has.
  Wait(9);
  EXPECT_EQ(Ways(), "");
  Wait(2);
  EXPECT_EQ(Ways(), "complete ");
}

}  // namespace
}  // namespace Veltro
