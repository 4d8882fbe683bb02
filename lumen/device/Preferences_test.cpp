/*
 * Checks what outlives a restart, what happens to a broken or unreadable file, and that a save cut
 * short leaves the old contents. A restart is played by making the preferences look at another
 * folder and back, so that they drop their map and read the file again.
 */
#include "lumen/device/Preferences.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"

namespace Lumen {
namespace {

class PreferencesTest : public testing::Test {
 protected:
  // What was not saved is forgotten.
  void Restart() {
    // The file is read anew only when its path differs from the last one used, so one lookup under
    // the other folder is needed in between. Without it the old map would stay.
    const auto folders = App::Paths();
    auto others = folders;
    others.Persistent = folders_.Root() / "other";
    App::SetPaths(others);
    Preferences::GetText("");
    App::SetPaths(folders);
  }

  const TestFolders folders_;
  const std::filesystem::path file_ = App::Paths().Persistent / "preferences.json";
};

TEST_F(PreferencesTest, WhatWasSavedSurvives) {
  Preferences::SetText("name", "Zoë \"1\"\n\xff");  // the last byte is no valid text
  Preferences::SetText("number", "5");
  Preferences::SetInteger("level", -7);
  Preferences::SetInteger("gone", 1);
  Preferences::Delete("gone");
  Preferences::Save();
  Preferences::SetInteger("level", 8);
  Restart();
  // The byte 0xff comes back as U+FFFD, the replacement character, which takes these three bytes
  // in UTF-8.
  EXPECT_EQ(Preferences::GetText("name"), "Zoë \"1\"\n\xef\xbf\xbd");
  EXPECT_EQ(Preferences::GetText("number"), "5");
  EXPECT_EQ(Preferences::GetInteger("number"), std::nullopt);
  EXPECT_EQ(Preferences::GetInteger("level"), -7);
  EXPECT_EQ(Preferences::GetInteger("gone"), std::nullopt);
  EXPECT_EQ(std::filesystem::status(file_).permissions(), std::filesystem::perms(0600));
}

TEST_F(PreferencesTest, ABrokenFileIsMovedAsideWithAWarning) {
  Files::Write(file_, R"({"name": "Zo)");
  std::string warning;
  // The lookup below reads the file and sets it aside, so the listener has to be in place before
  // it.
  EngineLog::Received.Add([&](const std::string& text, const std::string&, LogKind) { warning = text; });
  EXPECT_EQ(Preferences::GetText("name"), std::nullopt);
  EXPECT_NE(warning.find(file_.native() + ".broken"), std::string::npos);
  Preferences::SetText("name", "Ann");
  Preferences::Save();
  Restart();
  EXPECT_EQ(Preferences::GetText("name"), "Ann");
  EXPECT_EQ(Files::Read(file_.native() + ".broken"), R"({"name": "Zo)");

  remove(std::filesystem::path(file_.native() + ".broken"));
  std::filesystem::create_directories(file_.native() + ".broken/folder");  // so nothing can be moved there
  Files::Write(file_, R"({"name": "Zo)");
  Restart();
  EXPECT_EQ(Preferences::GetText("name"), std::nullopt);
  Preferences::SetText("name", "Ann");
  Preferences::Save();
  Restart();
  EXPECT_EQ(Preferences::GetText("name"), "Ann");
}

TEST_F(PreferencesTest, AFileThatTheSystemHoldsBackIsNotReplaced) {
  create_directory(file_);  // opens, but can't be read
  // The second round shows that the failed read left no empty map behind, with which SetText would
  // have succeeded.
  for (int i = 0; i < 2; ++i) {
    EXPECT_THROW(Preferences::SetText("name", "Ann"), std::filesystem::filesystem_error);
  }
  EXPECT_TRUE(is_directory(file_));
}

TEST_F(PreferencesTest, AProcessKilledWhileItSavesLeavesTheOldOnes) {
  Preferences::SetText("text", "old");
  Preferences::Save();
  const pid_t child = fork();
  if (child == 0) {
    // This holds for the child only. SIGXFSZ ends it before all 300,000 bytes are written; should
    // the limit not work, it reaches _exit and WIFSIGNALED is false.
    const rlimit limit{50'000, 50'000};  // the system kills who writes more into a file
    setrlimit(RLIMIT_FSIZE, &limit);
    Preferences::SetText("text", std::string(300'000, 'x'));
    Preferences::Save();
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  ASSERT_TRUE(WIFSIGNALED(status));
  // The parent's map still holds the old text, so only a restart shows what is in the file.
  Restart();
  EXPECT_EQ(Preferences::GetText("text"), "old");

  Preferences::Save();  // clears away what the other process has left
  for (const auto& entry : std::filesystem::directory_iterator(file_.parent_path())) {
    EXPECT_EQ(entry.path(), file_);
  }
}

}  // namespace
}  // namespace Lumen
