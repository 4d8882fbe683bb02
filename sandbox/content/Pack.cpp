/*
 * Reads the content folder, completes and checks it, and writes it as bundles. PackContent hands
 * one ContentFiles map from step to step, and the order of the steps matters because later ones
 * work on what earlier ones added. Mistakes counts what is logged meanwhile, and only with a count
 * of 0 are the bundles from MakeBundles written.
 */
#include <algorithm>

#include "base/Format.h"
#include "base/Json.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Files.h"
#include "sandbox/content/Content.h"

namespace Veltro {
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

constexpr const char* Configuration = "config.json";  // the app reads it before any bundle is open

// The order of Targets matters: "Assets/AppAssets/ClubLogos/a.png" also begins with "Assets/",
// which therefore has to stay last. Null means that the file belongs to no bundle.
const Target* TargetOf(std::string_view path) {
  const auto target =
      std::ranges::find_if(Targets, [&](const Target& one) { return path.starts_with(one.Folder); });
  return target == std::end(Targets) ? nullptr : target;
}

bool HoldsJson(const fs::path& file) {
  return file.extension() == ".prefab" || file.extension() == ".asset" || file.extension() == ".json";
}

// Adds the files that the value refers to, and what those refer to.
void AddReferred(JsonValue json, const ContentFiles& files, ContentFiles& inside) {
  if (json.IsString()) {
    const std::string_view reference = json.StringView();
    const auto file = files.find(std::string(reference.substr(0, reference.find('#'))));
    // A text that names no file is no reference. insert fails for a file that is already inside,
    // which also ends the recursion where files refer to each other in a circle.
    if (file == files.end() || !inside.insert(*file).second) return;
    if (HoldsJson(file->first)) return AddReferred(*KeptJson::Parse(file->second), files, inside);
    const auto beside = files.find(fs::path(file->first).replace_extension(".json"));  // of a picture
    if (beside != files.end()) inside.insert(*beside);
  } else if (json.IsArray()) {
    for (const JsonValue item : json.EachItem()) AddReferred(item, files, inside);
  } else if (json.IsObject()) {
    for (const auto& [name, value] : json.EachMember()) {
      if (name != "AssetPath") AddReferred(value, files, inside);  // that is loaded when a state shows it
    }
  }
}

// Counts what the steps and the engine find.
struct Mistakes : Tracked {
  int Count = 0;

  void Hear(const std::string&, const std::string&, Lumen::LogKind kind) {
    if (kind != Lumen::LogKind::Log) ++Count;
  }
};

}  // namespace

ContentFiles ReadContent(const fs::path& folder) {
  ContentFiles files;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    const std::string path = entry.path().lexically_relative(folder).generic_string();
    // Notes such as Flags.json and Triggers.json lie at the top of the folder. They are read for
    // the steps but fit no target, so their place alone puts them in no bundle.
    const bool isNote = path.ends_with(".json") && path.find('/') == path.npos;
    if (!entry.is_regular_file() || !(TargetOf(path) || isNote)) continue;
    std::string contents = Lumen::Files::Read(entry.path());
    // The shell has emptied the file that a draft is written to.
    if (std::error_code none; contents.empty() && fs::equivalent(entry.path(), "/dev/stdout", none)) continue;
    try {
      // Parsed only as a test: a file with broken JSON is logged and left out, and the others are
      // still read.
      if (HoldsJson(path)) KeptJson::Parse(contents);
      files.emplace(path, std::move(contents));
    } catch (const JsonException& error) {
      Lumen::EngineLog::Error(Format("{0}: {1}", path, error));
    }
  }
  return files;
}

ContentBundles MakeBundles(const ContentFiles& files) {
  std::map<std::string_view, ContentFiles> sorted;
  // Makes an entry for every target, so a bundle is packed even if no file falls to it.
  for (const Target& target : Targets) sorted[target.Bundle];
  for (const auto& [path, contents] : files) {
    if (const Target* target = TargetOf(path)) sorted[target->Bundle].emplace(path, contents);
  }
  // They are read before any other bundle is open.
  ContentFiles& resources = sorted[Targets[0].Bundle];
  // Goes through a copy because AddReferred adds to resources, and it follows the new files
  // itself. A file added this way also stays in the bundle of its own folder.
  for (const auto& [path, contents] : ContentFiles(resources)) {
    if (HoldsJson(path)) AddReferred(*KeptJson::Parse(contents), files, resources);
  }

  ContentBundles bundles;
  for (const auto& [name, inside] : sorted) bundles.emplace(name, Lumen::Bundle::Pack(inside));
  return bundles;
}

bool PackContent(const fs::path& folder, const fs::path& packaged) {
  Mistakes mistakes;
  // Has to come before ReadContent, so that files with broken JSON count too.
  Lumen::EngineLog::Received.Add(&mistakes, &Mistakes::Hear);

  ContentFiles files = ReadContent(folder);
  // Runs before AddFlags, so it checks the pictures from the folder and not the flags.
  CheckLines(files);
  AddFlags(files);
  DrawPictures(files, packaged.parent_path() / "pictures");
  MergeParts(files);
  CompleteGraphs(files);
  CompleteTemplates(files);
  AddDrafts(files);
  const ContentBundles bundles = MakeBundles(files);
  CheckContent(bundles, files);
  if (mistakes.Count > 0) return false;

  fs::create_directories(packaged / "EmbeddedBundles");
  for (const auto& [name, contents] : bundles) Lumen::Files::Write(packaged / name, contents);
  if (const auto configuration = files.find(Configuration); configuration != files.end()) {
    Lumen::Files::Write(packaged / Configuration, configuration->second);
  } else {
    // A configuration from an earlier run would otherwise stay in the package.
    fs::remove(packaged / Configuration);
  }
  return true;
}

}  // namespace Veltro
