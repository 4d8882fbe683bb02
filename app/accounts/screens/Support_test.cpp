/*
 * Drives both support screens by their real state calls and reads the results from fakes. Help
 * center runs are judged by the recorded trigger and a call count, messenger runs by the
 * visibility last set. The fixture's models have to exist before a screen opens, since the
 * presenters fetch them on entering.
 */
#include "app/accounts/screens/Support.h"

#include <gtest/gtest.h>

#include "app/lobby/TestScreens.h"
#include "bridges/support/IIntercomModel.h"
#include "bridges/support/IZendeskService.h"
#include "bridges/support/ZendeskModel.h"
#include "framework/app/TestModels.h"

namespace Veltro {
namespace {

// Keeps just the last visibility it was given, so a check of Visible shows what the presenter last
// asked for.
class Messenger final : public Model, public virtual IIntercomModel {
 public:
  bool Enabled = true, Visible = false;

  bool IsEnabled() const override { return Enabled; }
  bool IsVisible() const override { return Visible; }
  void SetIsVisible(bool isVisible) override { Visible = isVisible; }
  bool IsDebug() const override { return false; }
  void SetIsDebug(bool) override {}
  IntercomNotificationPosition Position() const override { return {}; }
  void SetPosition(IntercomNotificationPosition) override {}
  void ShowConversationsList() override {}
  void ShowMessageComposer() override {}
};

class SupportTest : public testing::Test, public WaysOut {
 protected:
  class Models final : public TestModels {
    void CreateModels() override {
      TestModels::CreateModels();
      AddModel<ZendeskModel>();
      AddModel<Messenger>();
    }
  };

  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
};

TEST_F(SupportTest, TheHelpCenterOpensOverTheApp) {
  struct Support final : IZendeskService {
    int Shown = 0;
    void ShowHelpCenter() override { ++Shown; }
  };
  // Each call builds a new screen and empties ways as it returns, so the second run is compared
  // with its own "closed " and not with "closed closed ".
  const auto open = [this] {
    const auto screen = Lumen::Object::Make("Help")->Add<ZendeskPresenter>();
    Note(screen->ZendeskClosed, "closed");
    OpenScreen(&screen->Owner());
    return std::exchange(ways, "");
  };
  EXPECT_EQ(open(), "closed ") << "there is no service";
  const auto support = MakeRef<Support>();
  models->Context->Register<IZendeskService>(ServiceType::Public, support);
  EXPECT_EQ(open(), "closed ");
  EXPECT_EQ(support->Shown, 1);
}

TEST_F(SupportTest, TheMessengerHidesWhileTheScreenCantBeUsed) {
  const auto messenger = models->Get<Messenger>();
  const auto errors = models->Get<IErrorModel>();
  const auto screen = Lumen::Object::Make("Messenger")->Add<IntercomPresenter>();
  OpenScreen(&screen->Owner());
  EXPECT_TRUE(messenger->Visible);
  errors->NotifyNetworkLossDisplayed();
  EXPECT_FALSE(messenger->Visible);
  errors->NotifyNetworkLossDismissed();
  EXPECT_TRUE(messenger->Visible);
  models->OnPause.Raise(true);
  EXPECT_FALSE(messenger->Visible);
  models->OnPause.Raise(false);
  // The exit itself has to hide the messenger, which the resume one line earlier has just shown
  // again.
  screen->ExitState();
  EXPECT_FALSE(messenger->Visible);
  // Were the pause handler still attached, this would reach HideWhile(false) and show the
  // launcher.
  models->OnPause.Raise(false);
  EXPECT_FALSE(messenger->Visible);

  messenger->Enabled = false;
  OpenScreen(&screen->Owner());
  // Visible was already false, so this proves that a disabled messenger isn't switched on by
  // opening.
  EXPECT_FALSE(messenger->Visible);
}

}  // namespace
}  // namespace Veltro
