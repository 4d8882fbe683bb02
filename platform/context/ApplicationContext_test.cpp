/*
 * Checks what the context still knows after a restart, and in which form it lies on disk. Restart
 * stands for the next process: it resets the state of this one but keeps the folders, so a value
 * found afterwards comes from a file or from the keychain that was passed on. One test runs the
 * context behind the backend's services with a full disk, and the last one uses a keychain in
 * memory to act out a reinstallation.
 */
#include "platform/context/ApplicationContext.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/api/EbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/UserService.h"
#include "base/Exception.h"
#include "base/ProcessState.h"
#include "base/Redact.h"
#include "core/log/LogTargets.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "platform/device/facts/LanguageUtil.h"
#include "platform/device/system/KeychainManager.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::HasSubstr;

class ApplicationContextTest : public testing::Test {
 protected:
  // As the next process finds it.
  static ApplicationContext Restart(Ref<IKeychainManager> keychain = {}) {
    // The paths are read before the reset and set again after it, so that the new context finds
    // the old files.
    const auto folders = Lumen::App::Paths();
    ResetForTests();
    Lumen::App::SetPaths(folders);
    return ApplicationContext(std::move(keychain));
  }

  const Lumen::TestFolders folders;
};

TEST_F(ApplicationContextTest, KeepsTheTokenButNowhereInClear) {
  ApplicationContext fresh;
  EXPECT_EQ(fresh.ApiToken(), Text());
  EXPECT_FALSE(fresh.HasInstallCookie());
  fresh.SetApiToken("tok-4711");
  EXPECT_EQ(Restart().ApiToken(), "tok-4711");

  int files = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folders.Root())) {
    if (!entry.is_regular_file()) continue;
    EXPECT_THAT(Lumen::Files::Read(entry.path()), Not(HasSubstr("tok-4711"))) << entry.path();
    ++files;
  }
  // The count makes sure that the loop has looked at files at all; without any it would pass as
  // well.
  EXPECT_EQ(files, 2);
  EXPECT_EQ(Redact("No player has tok-4711"), "No player has ***");

  const auto preferences = Lumen::App::Paths().Persistent / "preferences.json";
  const std::string written = Lumen::Files::Read(preferences);
  Restart().SetApiToken("tok-4711");
  EXPECT_EQ(Lumen::Files::Read(preferences), written);  // it would have another nonce

  // This context was made before the restarts. It can still write, because it opens its store
  // again at each use.
  fresh.SetApiToken({});
  EXPECT_EQ(Restart().ApiToken(), Text());
  EXPECT_TRUE(Restart().HasInstallCookie());
}

TEST_F(ApplicationContextTest, AStoreInClearIsEncryptedByTheNextRecordOfThePlayer) {
  const auto preferences = Lumen::App::Paths().Persistent / "preferences.json";
  // Opened without a cipher, so the commit below writes the token in clear.
  FileManagement::FileManagerFactory::OpenSettingStore("Veltro-PlatformData");
  const auto plain = FileManagement::FileManagerFactory::CreatePersistentStore("Veltro-PlatformData");
  plain->Strings["api_token"] = "tok-4711";
  plain->Commit();
  EXPECT_THAT(Lumen::Files::Read(preferences), HasSubstr("tok-4711"));
  // The token is the same as the stored one, which writes nothing when the store is already
  // encrypted. Here it has to write nevertheless, as the file is still in clear.
  Restart().SetApiToken("tok-4711");
  EXPECT_THAT(Lumen::Files::Read(preferences), Not(HasSubstr("tok-4711")));
  EXPECT_EQ(Restart().ApiToken(), "tok-4711");
}

TEST_F(ApplicationContextTest, AFullDiskCostsNoRecordOfThePlayerAndNoToken) {
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  const auto context = MakeRef<ApplicationContext>();
  const auto router = MakeRef<DataRouterService>();
  const auto user = MakeRef<UserService>(MakeRef<UserManager>(), router, context->PersistentStore(),
                                         MakeRef<LanguageUtils>());
  const EbrixService backend(nullptr, router, nullptr, context, user);
  int heard = 0;
  router->Subscribe<IPlayer>([&](const Ref<IPlayer>&) { ++heard; });
  const auto player = MakeRef<Player>();
  player->ApiToken = "tok-4711";
  // The test itself doesn't set a token on the context. It has to get there from the published
  // player, through the services made above.
  router->Publish<IPlayer>(player);

  player->ApiToken = "tok-4712";
  folders.FillDisk();
  router->Publish<IPlayer>(player);
  // The write that failed must not keep the record from the other subscribers, and the context has
  // the new token in memory.
  EXPECT_EQ(heard, 2);
  EXPECT_THAT(BufferedLogTarget::Buffer(), Contains(HasSubstr("A store can't be written yet")));
  EXPECT_EQ(context->ApiToken(), "tok-4712");
  folders.FreeDisk();
  // The context already has tok-4712, but the disk doesn't. The same record has to make up for the
  // failed write, or the restart would not find the new token.
  router->Publish<IPlayer>(player);
  EXPECT_EQ(Restart().ApiToken(), "tok-4712");
}

TEST_F(ApplicationContextTest, ReportsALogoutUntilItIsCleared) {
  ApplicationContext context;
  EXPECT_FALSE(context.IsFacebookLogoutRequired());
  context.SetFacebookLogoutRequired(true);
  EXPECT_TRUE(Restart().IsFacebookLogoutRequired());
  Restart().SetFacebookLogoutRequired(false);
  EXPECT_FALSE(Restart().IsFacebookLogoutRequired());
}

TEST_F(ApplicationContextTest, WipesWhatAnEarlierProcessKept) {
  ApplicationContext().SetApiToken("old");
  // This context hasn't used its store yet. The old token goes only because WipeUserData opens the
  // store before wiping.
  ApplicationContext context = Restart();
  int told = 0;
  context.UserDataWiped.Add([&] { ++told; });
  context.WipeUserData();
  EXPECT_EQ(told, 1);
  EXPECT_EQ(context.ApiToken(), Text());
  EXPECT_FALSE(Restart().HasInstallCookie());
}

TEST_F(ApplicationContextTest, NamesThePlatform) {
  using enum Platform;
  using Lumen::RuntimePlatform;
  struct Case {
    RuntimePlatform runsOn;
    const char* model;
    Veltro::Platform platform;
  };
  // The editor gets IPhone, which is set below and differs from the default, so the setting is
  // seen to count. The last case shows that a model named iPad means nothing on a platform that
  // isn't known.
  const Case cases[] = {
      {RuntimePlatform::Android, "Pixel 7", Android},     {RuntimePlatform::Android, "Amazon KFTT", Amazon},
      {RuntimePlatform::IPhone, "iPhone14,2", IPhone},    {RuntimePlatform::IPhone, "iPad8,1", IPad},
      {RuntimePlatform::MacEditor, "MacBookPro", IPhone}, {RuntimePlatform::Other, "iPad", Unknown}};
  // Its first call falls into the first round, where the device is a Pixel 7, and so it stays at
  // Android through the others. A case for Android has to remain at the top of the list.
  ApplicationContext first;
  for (const auto& [runsOn, model, platform] : cases) {
    Lumen::App::SetPlatform(runsOn);
    Lumen::Facts::SetDeviceModel(model);
    ApplicationContext context;
    context.DefaultEditorPlatform = IPhone;
    EXPECT_EQ(context.Platform(), platform) << model;
    EXPECT_EQ(first.Platform(), Android);  // it never changes once it is known
  }
}

TEST_F(ApplicationContextTest, TheEnvironmentHasToBeSet) {
  ApplicationContext context;
  EXPECT_THROW(context.Environment(), ArgumentException);
  context.SetEnvironment(EnvironmentType::Uat);
  EXPECT_EQ(context.Environment(), EnvironmentType::Uat);
}

// A keychain in memory, which outlives the app's own data.
struct Keychain final : INativeKeychain {
  std::map<std::string, std::string, std::less<>> Strings;
  Text Team;
  std::string Group;

  Text GetTeamId() override { return Team; }
  void SetAccessGroup(std::string_view group) override { Group = group; }
  Text GetStringWithKey(std::string_view key) override {
    const auto found = Strings.find(key);
    return found == Strings.end() ? Text() : found->second;
  }
  void InsertStringWithKey(std::string_view value, std::string_view key) override {
    // An insert under a key that is taken changes nothing. The test finds "new" after "old" only
    // if the old entry is removed first.
    Strings.emplace(key, value);
  }
  // The lookup takes a string_view thanks to std::less<>, but erase by key wants a std::string.
  void ResetKeychain(std::string_view key) override { Strings.erase(std::string(key)); }
  Text GetKeychainDump() override { return {}; }
};

TEST_F(ApplicationContextTest, TheKeychainKnowsTheTokenAfterAReinstallation) {
  Lumen::App::SetAbout({"Veltro", "1.0", "com.example.app"});
  const auto native = MakeRef<Keychain>();
  const auto keychain = MakeRef<KeychainManager>(native, "UAT", "TEAM000001");
  EXPECT_EQ(native->Group, "TEAM000001.com.example.app");
  ApplicationContext context(keychain);
  context.SetApiToken("old");
  context.SetApiToken("new");
  EXPECT_EQ(native->GetStringWithKey("UAT_api_token"), "new");

  // Acts out the reinstallation: the app's files are gone, while native still holds its entries.
  remove_all(Lumen::App::Paths().Persistent);
  ApplicationContext again = Restart(keychain);
  // The token comes from the keychain, yet the app counts as newly installed because its store is
  // empty.
  EXPECT_EQ(again.ApiToken(), "new");
  EXPECT_FALSE(again.HasInstallCookie());

  native->Team = "TEAM000002";
  KeychainManager(native, "Staging", "TEAM000001").SetApiToken("other");
  // The team that the system reports goes before the one passed to the constructor. A team has ten
  // characters here, hence the length.
  EXPECT_EQ(native->Group.substr(0, 10), "TEAM000002");
  native->Strings["else"] = "kept";
  // Both the UAT and the Staging entry have to go, although this manager was made for UAT. The
  // entry "else" is no token and is the one that stays.
  keychain->ResetApiTokenForAllEnvironments();
  EXPECT_EQ(native->Strings.size(), 1u);
}

}  // namespace
}  // namespace Veltro
