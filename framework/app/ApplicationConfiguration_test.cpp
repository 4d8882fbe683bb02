/*
 * Checks how a packaged configuration is read, what happens when it is missing or unusable, and
 * what the model makes of it. Each case sets up a Build, which packages a file or none, and then
 * asks the storage or the model. The Build's destructor resets the process state, so the next case
 * reads its own file instead of the storage kept from the last.
 */
#include <gtest/gtest.h>

#include "base/Json.h"
#include "base/ProcessState.h"
#include "framework/app/ApplicationConfigurationModel.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"

namespace Veltro {
namespace {

// A build of version 2.7.15 with this configuration. The process starts anew for each.
class Build {
 public:
  explicit Build(const Text& configuration) {
    Lumen::App::SetAbout({"Veltro", "2.7.15", "com.kelvane.veltro"});
    // No text packages no file at all, whereas an empty text packages an empty file.
    if (configuration) Package(*configuration);
  }
  ~Build() { ResetForTests(); }

  void Package(const std::string& configuration) {
    create_directories(Lumen::App::Paths().Packaged);
    Lumen::Files::Write(Lumen::App::Paths().Packaged / "config.json", configuration);
  }

 private:
  // As a member it stands before the constructor's body writes the file, and goes only after the
  // destructor's body has reset the state.
  const Lumen::TestFolders folders_;
};

TEST(ApplicationConfigurationTest, ReadsWhateverFormTheValuesHave) {
  struct Case {
    const char* file;
    EnvironmentType environment;
    bool console;
    const char* ebrixVersion;
    float wakeLockTimeout;
  };
  using enum EnvironmentType;
  // One element has to spell out Case, or the type of the list could not be deduced. The timeouts
  // cover both limits, a number given as text, and null, which keeps the default of 600.
  for (const auto& [file, environment, console, ebrixVersion, wakeLockTimeout] : {
           Case{"{}", Invalid, false, "2.7.0", 600},
           {R"({"environment": "PRODUCTION", "debugConsoleEnabled": true, "wakeLockTimeout": 30})",
            Production, true, "2.7.0", 60},
           {R"({"environment": "uat", "debugConsoleEnabled": "TRUE", "wakeLockTimeout": 5000})", Uat, true,
            "2.7.0", 1800},
           {R"({"environment": "prod", "buildNumberEnabled": "true", "wakeLockTimeout": "900.5"})", Invalid,
            false, "2.7.15", 900.5f},
           {R"({"environment": null, "debugConsoleEnabled": "yes", "wakeLockTimeout": null})", Invalid, false,
            "2.7.0", 600},
       }) {
    const Build build(file);
    const auto& configuration = ApplicationConfigurationStorage::Instance();
    EXPECT_TRUE(configuration.HasConfiguration);
    EXPECT_EQ(configuration.Environment, environment) << file;
    EXPECT_EQ(configuration.DebugConsoleEnabled, console) << file;
    EXPECT_EQ(configuration.EbrixVersion, ebrixVersion) << file;
    EXPECT_EQ(configuration.WakeLockTimeout, wakeLockTimeout) << file;
  }
  EXPECT_EQ(ApplicationConfigurationStorage::EbrixVersionOf("7"), "7.0");
}

// Covers no file, an empty file and one that breaks off in the middle.
TEST(ApplicationConfigurationTest, AFileThatIsNoJsonCountsAsMissing) {
  for (const Text& file : {Text(), Text(""), Text("{\"environment\": ")}) {
    const Build build(file);
    EXPECT_FALSE(ApplicationConfigurationStorage::Instance().HasConfiguration);
    // Still empty, because the versions are set only after a file could be parsed.
    EXPECT_EQ(ApplicationConfigurationStorage::Instance().EbrixVersion, "");
  }
}

TEST(ApplicationConfigurationTest, AFileThatMakesNoSenseIsReadAgainAtTheNextUse) {
  // All three are valid JSON, but the first is no object, the second has a word for a number, and
  // 3000000000 exceeds the 2147483647 that 32 bits can hold.
  for (const char* file : {"[]", R"({"wakeLockTimeout": "long"})", R"({"fbAppIdIndex": 3000000000})"}) {
    Build build(file);
    EXPECT_THROW(ApplicationConfigurationStorage::Instance(), JsonException) << file;
    // Replaces the file without a reset, so this passes only if the failed read has kept nothing.
    build.Package("{}");
    EXPECT_TRUE(ApplicationConfigurationStorage::Instance().HasConfiguration);
  }
}

TEST(ApplicationConfigurationTest, TheModelFallsBackToTheDesignersValues) {
  for (const bool configured : {true, false}) {
    const Build build(configured ? Text(R"({"ebrixHost": "packaged", "environment": "uat"})") : Text());
    const auto canvas = Lumen::Object::Make("Canvas");
    canvas->Add<Lumen::Canvas>();
    canvas->Add<Lumen::CanvasScaler>()->SetReferenceResolution({640, 360});

    const auto object = Lumen::Object::Make("Models");
    // Inactive while its fields are set, so that WhenCreated finds the host and the canvas when
    // the object is activated.
    object->SetActive(false);
    const auto model = object->Add<ApplicationConfigurationModel>();
    model->_ebrixHost = "designed";
    model->_canvas = canvas->Get<Lumen::Canvas>();
    object->SetActive(true);
    EXPECT_EQ(model->EbrixHost(), configured ? "packaged" : "designed");
    // The test sets no environment on the model, so Staging is the default of its field.
    EXPECT_EQ(model->Environment(), configured ? EnvironmentType::Uat : EnvironmentType::Staging);
    EXPECT_EQ(model->VersionNumber() + " " + model->EbrixVersionNumber(), "2.7.15 2.7.0");

    // ReadScaleFactor waits for the next frame, so the scale is known only after the step.
    EXPECT_EQ(model->CanvasScaleFactor(), 0);
    Lumen::World::Step(0.02);
    EXPECT_EQ(model->CanvasScaleFactor(), 2);
  }
}

}  // namespace
}  // namespace Veltro
