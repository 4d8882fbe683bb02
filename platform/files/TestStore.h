#pragma once

#include <filesystem>

#include "platform/files/IPersistentStore.h"

namespace Veltro {

// Keeps what is committed as long as the test runs, unless its disk is full.
struct TestStore final : IPersistentStore {
  void Commit() override {
    if (IsFull) throw std::filesystem::filesystem_error("cannot write", {});
    ++Commits;
    Kept = Strings;
  }

  int Commits = 0;
  decltype(Strings) Kept;
  bool IsFull = false;
};

}  // namespace Veltro
