#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "base/Clock.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"

namespace Veltro {

// Time, disk and log of whoever measures.
class SamplingServiceTest : public testing::Test {
 protected:
  void Frames(int count, double seconds = 0.016) {
    for (; count > 0; --count) {
      clock.Advance(TimeSpan::FromSeconds(seconds));
      Lumen::World::Step(seconds);
    }
  }

  // What the files of that base name hold, the oldest first.
  static std::vector<std::string> Saved(const std::string& name) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(Lumen::App::Paths().Persistent)) {
      if (entry.path().filename().native().starts_with(name + "-")) files.push_back(entry.path());
    }
    std::ranges::sort(files);
    std::vector<std::string> contents;
    for (const auto& file : files) contents.push_back(Lumen::Files::Read(file));
    return contents;
  }

  TestClock clock;
  const Lumen::TestFolders folders;
  Lumen::TestLog log;
};

}  // namespace Veltro
