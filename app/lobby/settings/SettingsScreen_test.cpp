/*
 * Runs the settings screen on a prefab built from JSON, among models that are partly replaced: the
 * texts of a language arrive on demand and the consent service offers no review. Open() shows and
 * starts a screen, the tests then work its widgets or its presenter and look at the models, the
 * telemetry and the widgets for the outcome. Close() ends a visit while the models stay, so a test
 * can open the screen again and see what was remembered.
 */
#include "app/lobby/settings/SettingsScreen.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/ingame/notifications/NotificationsModel.h"
#include "app/lobby/TestScreens.h"
#include "bridges/consent/GDPRModel.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/app/TestModels.h"
#include "framework/sound/AudioModel.h"
#include "games/locale/LocaleModel.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Toggle.h"
#include "platform/device/consent/IGDPRService.h"

namespace Veltro {
namespace {

using Lumen::SystemLanguage;
using testing::ElementsAre;

// Its texts arrive when the test lets them.
class Languages final : public Norvik::LocaleModel {
 public:
  // The promise of the latest Load(). It is null until Load() has been called, so a test may
  // dispatch it only after picking a language.
  Ref<Promise<>> Texts;
  // Gets one entry for each SetLanguage call, so a needless call shows up as an entry too many.
  std::vector<SystemLanguage> Chosen;

  void Initialize() override {
    // The terms of service have no entry here, which gives the test of the links a text that is
    // missing.
    locale_ = {{"COMPONENT_SETTINGS_RESPONSIBLE_PLAY_LINK_URL", "https://play.example"},
               {"COMPONENT_SETTINGS_NOSELLDATA_LINK_URL", ""}};
  }
  SystemLanguage Language() const override { return Now; }
  SystemLanguage DefaultLanguage() const override { return SystemLanguage::English; }
  std::vector<SystemLanguage> SupportedLanguages() const override {
    return {SystemLanguage::English, SystemLanguage::French};
  }
  // Now is set before the texts are loaded, so Language() already gives the new language while
  // Load() is still pending.
  void SetLanguage(SystemLanguage language) override { Chosen.push_back(Now = language); }
  Ref<Promise<>> ResetLocale() override { return PromiseFactory::CreateFulfilledPromise(); }
  Ref<Promise<>> Load() override { return Texts = MakeRef<Promise<>>(); }

  // French is the second supported language, so the dropdown has to start somewhere other than
  // index 0.
  SystemLanguage Now = SystemLanguage::French;
};

// Its promises stay pending. CanReviewConsent() is false, and with that the privacy settings
// button is expected to be hidden.
class Consent final : public IGDPRService {
 public:
  Ref<Promise<>> RequestConsent(Popup) override { return MakeRef<Promise<>>(); }
  bool CanReviewConsent() const override { return false; }
  Ref<Promise<>> ReviewConsent() override { return MakeRef<Promise<>>(); }
};

class SettingsModels final : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    Context->Register<IGDPRService>(ServiceType::Public, MakeRef<Consent>());
    AddModel<PersistentStoreModel>();
    AddModel<Languages>();
    AddModel<AudioModel>();
    AddModel<GDPRModel>();
    AddModel<NotificationsModel>();
  }
};

// Gives the JSON of a child that holds a control and a label. The control's name is also its
// class: "Button" makes an object called Button with a Lumen.Button on it.
std::string Group(std::string_view name, std::string_view control) {
  return Format(R"({"name": "{0}", "children": [
      {"name": "{1}", "components": [{"class": "Lumen.{1}"}]},
      {"name": "Label", "components": [{"class": "Lumen.Label"}]}]})",
                name, control);
}

class SettingsTest : public testing::Test {
 protected:
  Lumen::Handle<SettingsView> Open() {
    // The prefab offers German, English and French, but the model supports just the last two. The
    // dropdown is therefore expected to hold English at index 0 and French at index 1.
    std::string tree = R"({"name": "Settings", "components": [
        {"class": "Prefabs.Views.SettingsProperties", "LanguageDropdownGroup": {"LanguageOptions": [
          {"SystemLanguage": "German", "SelectionData": {"Text": "Deutsch"}},
          {"SystemLanguage": "English", "SelectionData": {"Text": "English"}},
          {"SystemLanguage": "French", "SelectionData": {"Text": "Français"}}]}}], "children": [)";
    tree += R"({"name": "LanguageDropdownGroup", "children": [)" + Group("DropdownGroup", "Dropdown") + "]}";
    tree += R"(,{"name": "SupportDisplayGroup", "children": [
        {"name": "HeaderLabel", "components": [{"class": "Lumen.Label"}]},
        {"name": "FooterLabel", "components": [{"class": "Lumen.Label"}]},)" +
            Group("ButtonGroup", "Button") + "]}";
    tree += "," + Group("SoundCheckboxGroup", "Toggle");
    for (const char* link :
         {"TermsOfService", "PrivacySettings", "PrivacyPolicy", "ResponsiblePlay", "DoNotSell"}) {
      tree += "," + Group(std::string(link) + "ButtonGroup", "Button");
    }
    tree += R"(,{"name": "CloseButton", "components": [{"class": "Lumen.Button"}]}]})";
    const auto view = ShowScreen(tree)->Get<SettingsView>();
    view->OnStartState();
    return view;
  }
  // The exit comes first, while the view still exists to undo what it did on entering. The step
  // then lets the world move on before another screen is opened.
  static void Close(const Lumen::Handle<SettingsView>& view) {
    view->ExitState();
    view->Owner().Destroy();
    Lumen::World::Step(0.02);
  }

  // Members are initialised in the order they are declared: the folders are there before the
  // models are made, and the two handles at the end can be taken from finished models.
  const Lumen::TestFolders folders;
  const Lumen::Handle<SettingsModels> models = Lumen::Object::Make("Models")->Add<SettingsModels>();
  const Lumen::Handle<Languages> languages = models->Get<Languages>();
  const Lumen::Handle<INotificationsModel> notifications = models->Get<INotificationsModel>();
};

TEST_F(SettingsTest, AnotherLanguageIsToldOnceItsTextsAreThere) {
  const auto view = Open();
  int changes = 0;
  view->Presenter()->SelectedLanguageChanged.Add([&] { ++changes; });
  const auto list = view->Prefab()->LanguageDropdownGroup.DropdownGroup.Dropdown;
  EXPECT_EQ(list->Options().size(), 2u);  // German has no texts
  EXPECT_EQ(list->Options()[static_cast<std::size_t>(list->Index())]->Text, "Français");

  // Index 0 is English. The model hears of it at once, but the trigger waits for the texts: no
  // change is counted before the dispatch, and one after it.
  list->SetIndex(0);
  EXPECT_THAT(languages->Chosen, ElementsAre(SystemLanguage::English));
  EXPECT_EQ(changes, 0);
  languages->Texts->Dispatch();
  EXPECT_EQ(changes, 1);

  // The next visit shows the choice, and so changes nothing.
  Close(view);
  Open();
  EXPECT_EQ(languages->Chosen.size(), 1u);
}

// Greek is not in the list, so the dropdown rests on index 0, which is English, though nobody
// picked it. Neither the first start nor a second one on the same view may pass that on as a
// choice.
TEST_F(SettingsTest, ALanguageThatIsNotOfferedStays) {
  languages->Now = SystemLanguage::Greek;
  const auto view = Open();
  EXPECT_EQ(view->Prefab()->LanguageDropdownGroup.DropdownGroup.Dropdown->Index(), 0);
  view->OnStartState();
  EXPECT_THAT(languages->Chosen, testing::IsEmpty());
}

// Covers two things that last for different times. Notifications are off just while the screen is
// open and come back when it closes, whereas the muted mixers outlive the visit.
TEST_F(SettingsTest, TheSoundStaysOffAndIsSwitchedByThePlayerAlone) {
  const auto mixers = models->Get<IMixerModel>();
  const auto telemetry = models->Get<TestTelemetry>();
  notifications->SetIsEnabled(true);

  const auto view = Open();
  EXPECT_FALSE(notifications->IsEnabled());
  EXPECT_TRUE(view->Prefab()->SoundCheckboxGroup.Toggle->On());
  view->Prefab()->SoundCheckboxGroup.Toggle->SetOn(false);
  EXPECT_TRUE(mixers->AreAllMixersMuted());
  Close(view);
  EXPECT_TRUE(notifications->IsEnabled());

  // The second visit shows the toggle off from the start. Setting it up must not pass for a press,
  // so the telemetry still holds the one event from the first visit.
  EXPECT_FALSE(Open()->Prefab()->SoundCheckboxGroup.Toggle->On());
  EXPECT_TRUE(mixers->AreAllMixersMuted());
  EXPECT_THAT(telemetry->Sent, ElementsAre("audio off"));
}

TEST_F(SettingsTest, AnalyticsHearWhereHelpIsAskedForBeforeItOpens) {
  const auto view = Open();
  const auto telemetry = models->Get<TestTelemetry>();
  // The listener writes into the same list as the telemetry, so a single ordered list proves that
  // the event was sent before the trigger fired.
  view->Presenter()->OpenSupport.Add([&] { telemetry->Sent.emplace_back("help"); });
  view->Prefab()->SupportDisplayGroup.ButtonGroup.Button->Clicked.Raise();
  EXPECT_THAT(telemetry->Sent, ElementsAre("feedback from settings_panel", "help"));
}

// A text that is missing reads "[KEY]" and leads nowhere.
TEST_F(SettingsTest, OnlyLinksThatLeadSomewhereAreShown) {
  const auto view = Open();
  const auto& screen = *view->Prefab();
  // Looks at the object of the button itself, since that is what is switched off for a link that
  // leads nowhere.
  const auto shown = [](const auto& group) { return group.Button->Owner().Active(); };
  EXPECT_TRUE(shown(screen.ResponsiblePlayButtonGroup));
  EXPECT_FALSE(shown(screen.DoNotSellButtonGroup));
  EXPECT_FALSE(shown(screen.TermsOfServiceButtonGroup));
  EXPECT_FALSE(shown(screen.PrivacySettingsButtonGroup));
}

// The result says whether the key was taken. With the UI disabled it is false and Close stays
// quiet; once enabled it is true. The final count of 1 shows that the refused press had no effect.
TEST_F(SettingsTest, TheBackKeyClosesWhileTheScreenCanBeUsed) {
  const auto view = Open();
  int closed = 0;
  view->Presenter()->Close.Add([&] { ++closed; });
  const auto application = models->Get<IApplicationModel>();
  application->DisableUI();
  EXPECT_FALSE(view->BackKeyPressed());
  application->EnableUI();
  EXPECT_TRUE(view->BackKeyPressed());
  EXPECT_EQ(closed, 1);
}

}  // namespace
}  // namespace Veltro
