#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <map>
#include <string>
#include <string_view>

#include "base/Exception.h"
#include "base/Json.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/Files.h"

// Packs the content folder into the bundles that come with the app.

namespace {

namespace fs = std::filesystem;

struct Target {
  std::string_view Folder;  // of the content
  std::string_view Bundle;  // in the packaged folder
};

// The first that fits takes the file.
constexpr Target Targets[] = {
    {"Resources/", "resources"},
    {"Assets/AppAssets/Embedded/", "EmbeddedBundles/embedded"},
    {"Assets/AppAssets/ClubLogos/", "EmbeddedBundles/club_logos"},
    {"Assets/", "EmbeddedBundles/main"},
};

bool HoldsJson(const fs::path& file) {
  return file.extension() == ".prefab" || file.extension() == ".asset" || file.extension() == ".json";
}

std::string ReadChecked(const fs::path& file) {
  std::string contents = Lumen::Files::Read(file);
  if (HoldsJson(file)) {
    try {
      Veltro::KeptJson::Parse(contents);
    } catch (const Veltro::JsonException& error) {
      throw Veltro::Exception(file.string() + ": " + error.what());
    }
  }
  return contents;
}

void Pack(const fs::path& content, const fs::path& packaged) {
  std::map<std::string_view, std::map<std::string, std::string>> bundles;
  for (const Target& target : Targets) bundles[target.Bundle];
  for (const auto& entry : fs::recursive_directory_iterator(content)) {
    if (!entry.is_regular_file()) continue;
    const std::string path = entry.path().lexically_relative(content).generic_string();
    const auto target =
        std::ranges::find_if(Targets, [&](const Target& one) { return path.starts_with(one.Folder); });
    if (target != std::end(Targets)) bundles[target->Bundle].emplace(path, ReadChecked(entry.path()));
  }

  fs::create_directories(packaged / "EmbeddedBundles");
  for (const auto& [name, files] : bundles) Lumen::Files::Write(packaged / name, Lumen::Bundle::Pack(files));

  const fs::path config = "config.json";
  if (exists(content / config)) {
    Lumen::Files::Write(packaged / config, ReadChecked(content / config));
  } else {
    fs::remove(packaged / config);
  }
}

}  // namespace

int main(int count, char** words) {
  if (count != 3) {
    std::cerr << "Usage: veltro-pack <content folder> <packaged folder>\n";
    return EXIT_FAILURE;
  }
  try {
    Pack(words[1], words[2]);
    return EXIT_SUCCESS;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return EXIT_FAILURE;
  }
}
