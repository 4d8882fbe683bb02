#pragma once

#include <string>

#include "games/engineclient/packs/PackWriter.h"
#include "games/engineclient/packs/TovianDeserializer.h"
#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"

namespace Veltro {

// The build's small videos and sounds, whose pixels and samples tell where they belong, and packs with them.
class TestMedia {
 public:
  static std::string Read(const std::string& name) {
    return Lumen::Files::Read(Lumen::App::Paths().Libraries.parent_path() / "media" / name);
  }

  TovianDeserializer Pack(const PackWriter& pack) const {
    const auto file = folders_.Root() / "main.tovian";
    Lumen::Files::Write(file, pack.Bytes());
    return TovianDeserializer(file);
  }

 private:
  const Lumen::TestFolders folders_;
};

}  // namespace Veltro
