/*
 * A messenger for tests that appends a word to one string for the calls it records, each followed
 * by a space. Tests compare that string, so they check order as well as content.
 */
#pragma once

#include <string>

#include "base/Format.h"
#include "bridges/support/IIntercom.h"

namespace Veltro {

// Writes down what it is told.
struct TestMessenger final : IIntercom {
  std::string Calls;
  // The launcher starts out shown, so hiding it changes what ShowLauncher() returns.
  bool Debug = false, Launcher = true;

  // Empties the record as it returns it, so each check sees only the calls since the last one.
  std::string TakeCalls() { return std::exchange(Calls, ""); }

  bool DebugLog() const override { return Debug; }
  void SetDebugLog(bool on) override { Debug = on; }
  // Only turning messages on is recorded; a string without "messages" means that nobody did.
  void SetShowInAppMessages(bool shows) override { Calls += shows ? "messages " : ""; }
  bool ShowLauncher() const override { return Launcher; }
  void SetShowLauncher(bool shows) override {
    Launcher = shows;
    Calls += shows ? "show " : "hide ";
  }
  void Initialise(const Text& apiKey, const Text& appId) override {
    Calls += Format("open {0}/{1} ", apiKey, appId);
  }
  void Logout() override { Calls += "close "; }
  void RegisterUser(const Text& userId, const Text& email, const TextMap& userAttributes) override {
    Calls += Format("register {0}/{1}/{2} ", userId, email, userAttributes.Size());
  }
  void ShowMessageComposer(const Text& message) override { Calls += Format("compose {0} ", message); }
  void ShowConversationsList() override { Calls += "list "; }
};

}  // namespace Veltro
