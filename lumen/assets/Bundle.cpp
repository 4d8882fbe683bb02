/*
 * Reads and writes bundles, which are many files in one: a first line, an index in JSON and then
 * the bytes. Opening a bundle parses the index and puts the bundle on a list of open ones, which
 * Find goes through. Load picks the file and the way to read it, and remembers the result by weak
 * reference, so an asset is shared for as long as somebody holds it. Pack writes what the
 * constructor reads, so the two must change together.
 */
#include "lumen/assets/Bundle.h"

#include <algorithm>
#include <set>

#include "base/Format.h"
#include "base/Json.h"
#include "base/Text.h"
#include "lumen/assets/AssetKind.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Files.h"
#include "lumen/scene/Background.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

// The first line; then comes one line with the index, then the bytes of all files.
constexpr std::string_view FirstLine = "lumen bundle 1\n";

// Weak references, so the list doesn't keep a bundle open.
std::vector<std::weak_ptr<const Bundle>>& OpenBundles() {
  static std::vector<std::weak_ptr<const Bundle>> bundles;
  return bundles;
}

std::string_view FileName(std::string_view path) { return path.substr(path.rfind('/') + 1); }
std::string_view WithoutEnding(std::string_view path) {
  const std::size_t dot = path.rfind('.');
  // A dot in a folder's name is no ending: "ui/icon.png" becomes "ui/icon", but "ui.v2/icon" stays
  // as it is.
  return dot == std::string_view::npos || path.find('/', dot) != std::string_view::npos ? path
                                                                                        : path.substr(0, dot);
}
std::string_view Ending(std::string_view path) {
  const std::size_t length = WithoutEnding(path).size();
  return length == path.size() ? "" : path.substr(length + 1);
}
// The key for looking up names: "ui/hero.skel.json" gives "hero". All forms that IsCalled accepts
// have the same first part, so the lookup misses none of them.
std::string_view FirstPart(std::string_view path) {
  path = FileName(path);
  return path.substr(0, path.find('.'));
}

}  // namespace

// One file of the bundle. Its bytes are a view into the bundle's own, and what is loaded or broken
// can change although Load is const.
struct Bundle::Entry {
  std::string path;
  std::string name;
  std::string kind;
  std::string_view bytes;
  // By the way in which the file was read.
  mutable std::map<const AssetKind*, std::weak_ptr<Asset>> loaded;
  mutable std::set<const AssetKind*> broken;  // ways that have failed, and have been reported

  // Expects lower case. "ui/hero.png" answers to its path, "ui/hero", "hero.png" and "hero".
  bool IsCalled(std::string_view called) const {
    const std::string_view bare = WithoutEnding(path);
    return called == path || called == bare || called == FileName(path) || called == FileName(bare);
  }
};

Bundle::~Bundle() = default;

Bundle::Bundle(std::string bytes, std::string name) : name_(std::move(name)), bytes_(std::move(bytes)) {
  const std::string_view all = bytes_;
  // The search starts behind the first line, which ends in a line break itself.
  const std::size_t indexEnd = all.find('\n', FirstLine.size());
  if (!all.starts_with(FirstLine) || indexEnd == std::string_view::npos) {
    throw Veltro::FormatException(Veltro::Format("{0} is no bundle", name_));
  }
  try {
    ReadIndex(all.substr(FirstLine.size(), indexEnd - FirstLine.size()), all.substr(indexEnd + 1));
  } catch (const Veltro::JsonException& error) {
    throw Veltro::FormatException(
        Veltro::Format("The bundle {0} has a broken index: {1}", name_, error.what()));
  }
}

void Bundle::ReadIndex(std::string_view text, std::string_view contents) {
  const auto index = Veltro::KeptJson::Parse(text);
  for (const Veltro::JsonValue item : index->EachItem()) {
    Entry entry{item["path"].AsString(), item["name"].AsString(), item["kind"].AsString(), {}, {}, {}};
    const std::uint64_t offset = item["offset"].AsUnsignedLong();
    const std::uint64_t length = item["length"].AsUnsignedLong();
    // Subtracts instead of adding, since offset plus length could overflow. With 100 bytes, offset
    // 90 and length 20, only 10 are left, so the file is refused.
    if (offset > contents.size() || length > contents.size() - offset) {
      throw Veltro::FormatException(
          Veltro::Format("The bundle {0} is cut short: {1} lies beyond its end", name_, entry.path));
    }
    entry.bytes = contents.substr(offset, length);
    entries_.push_back(std::move(entry));
  }
  // Done after the loop, since the map keeps the entries' addresses and a container that grows may
  // move them.
  for (const Entry& entry : entries_) byName_.emplace(FirstPart(entry.path), &entry);
}

Veltro::Ref<Bundle> Bundle::FromBytes(std::string bytes, std::string name) {
  const std::shared_ptr<Bundle> bundle(new Bundle(std::move(bytes), std::move(name)));
  // Registering needs weak_from_this, which works only once a shared pointer owns the bundle, so
  // the constructor can't do it.
  bundle->Register();
  return bundle;
}

Veltro::Ref<Bundle> Bundle::Open(const std::filesystem::path& file) {
  return FromBytes(Files::Read(file), file.filename());
}

void Bundle::OpenLater(std::filesystem::path file, Veltro::Listener<Veltro::Ref<Bundle>> opened) {
  // Reading and parsing are done in the background. Registering is left to the answer, since the
  // list of open bundles has no lock.
  Background::Run([file = std::move(file), opened = std::move(opened)]() mutable -> Background::Answer {
    std::shared_ptr<Bundle> bundle;
    Veltro::Failure failure;
    try {
      bundle.reset(new Bundle(Files::Read(file), file.filename()));
    } catch (...) {
      failure = Veltro::CurrentFailure();
    }
    return [bundle = std::move(bundle), failure = std::move(failure), opened = std::move(opened)] {
      if (failure) EngineLog::Warning(Veltro::FullText(failure));
      if (bundle) bundle->Register();
      // Called after a failure too, then with no bundle.
      opened(bundle);
    };
  });
}

void Bundle::Register() const {
  // Clears away closed bundles, which would otherwise pile up in the list.
  std::erase_if(OpenBundles(), [](const auto& bundle) { return bundle.expired(); });
  OpenBundles().push_back(weak_from_this());
}

std::string Bundle::Hash() const {
  __extension__ using Wide = unsigned __int128;
  constexpr Wide Prime = (Wide{1} << 88) + 0x13b;
  Wide hash = (Wide{0x6c62272e07bb0142} << 64) + 0x62b821756295c58d;
  // FNV-1a with 128 bits over the whole file, index included. Each byte is mixed in before the
  // multiplication, which wraps around.
  for (const unsigned char byte : bytes_) hash = (hash ^ byte) * Prime;
  std::string bytes;
  // The highest byte comes first: shifts from 120 down to 0 give 16 bytes.
  for (int shift = 120; shift >= 0; shift -= 8) bytes += static_cast<char>(hash >> shift);
  return Veltro::HexText(bytes);
}

std::vector<std::string> Bundle::Paths() const {
  std::vector<std::string> paths;
  for (const Entry& entry : entries_) paths.push_back(entry.path);
  return paths;
}

std::vector<const Bundle::Entry*> Bundle::Matches(std::string_view name) const {
  const std::string called = Veltro::ToLower(name);
  std::vector<const Entry*> matches;
  const auto [first, last] = byName_.equal_range(FirstPart(called));
  for (auto at = first; at != last; ++at) {
    if (at->second->IsCalled(called)) matches.push_back(at->second);
  }
  return matches;
}

bool Bundle::Contains(std::string_view name) const { return !Matches(name).empty(); }

Veltro::Ref<Asset> Bundle::Load(std::string_view name, const std::type_info& type) const {
  // "ui/hero.psd#hat" loads the file "ui/hero.psd" and then looks for its part "hat". The type is
  // that of the part; the file itself may be read by a kind that fits its ending alone.
  if (const std::size_t hash = name.find('#'); hash != std::string_view::npos) {
    const auto whole = Load(name.substr(0, hash), type);
    const auto part = whole ? whole->Part(name.substr(hash + 1), type) : nullptr;
    if (!part) return nullptr;
    // Keeps the whole file too, so that its path goes on leading to the same assets.
    const auto both = std::make_shared<std::pair<Veltro::Ref<Asset>, Veltro::Ref<Asset>>>(whole, part);
    return std::shared_ptr<Asset>(both, part.Get());
  }

  // Of several files with the same bare name, the one that gives the type.
  const Entry* found = nullptr;
  const AssetKind* kind = nullptr;
  for (const Entry* entry : Matches(name)) {
    const AssetKind* possible = AssetKind::Find(entry->kind, type);
    // The first file that can be read at all is kept for want of a better one; after that only one
    // that gives the type replaces it, and ends the search.
    if (!possible || (kind && !possible->Gives(type))) continue;
    found = entry;
    kind = possible;
    if (kind->Gives(type)) break;
  }
  // A way that has failed is not tried again, so its warning comes once. The file can still be
  // loaded in another way.
  if (!found || found->broken.contains(kind)) return nullptr;

  // This reference must stay valid while the file is read, even if the reader loads the same file
  // as another class and adds to the map. std::map allows that.
  std::weak_ptr<Asset>& loaded = found->loaded[kind];
  if (auto asset = loaded.lock()) return asset;
  try {
    // The reader gets the place for the asset too, so it can announce it early and files that
    // refer to each other don't load in a circle.
    const auto asset = kind->Read(AssetFile(found->path, found->name, found->bytes, *this, loaded));
    loaded = asset.Shared();
    if (asset->Name().empty()) asset->SetName(found->name);
    asset->WhenLoaded();
    return asset;
  } catch (...) {
    // The reader may have announced the asset before it failed, and the path must not lead to a
    // half-filled one.
    loaded.reset();
    found->broken.insert(kind);
    EngineLog::Warning(
        Veltro::Format("{0}: can't be loaded: {1}", found->path, Veltro::FullText(Veltro::CurrentFailure())));
    return nullptr;
  }
}

Veltro::Ref<Asset> Bundle::Find(std::string_view path, const std::type_info& type) {
  // Goes through a copy, since loading runs code of the assets, which may open bundles and so
  // change the list. The bundle that was registered first wins.
  for (const auto& open : std::vector(OpenBundles())) {
    const auto bundle = open.lock();
    if (!bundle) continue;
    if (auto asset = bundle->Load(path, type)) return asset;
  }
  return nullptr;
}

void Bundle::Later(std::function<void()> work) { World::Post(std::move(work)); }

std::string Bundle::Pack(const std::map<std::string, std::string>& files) {
  // Sorted by path in lower case, so the same files give the same bytes and the same hash. The
  // views point into the argument.
  std::map<std::string, std::pair<std::string_view, std::string_view>> byPath;
  for (const auto& [path, bytes] : files) {
    // Names are looked up in lower case, so "Hero.png" and "hero.png" could not be told apart.
    if (!byPath.emplace(Veltro::ToLower(path), std::pair(std::string_view(path), std::string_view(bytes)))
             .second) {
      throw Veltro::ArgumentException(
          Veltro::Format("{0} differs from another file in upper and lower case only", path));
    }
  }
  Veltro::JsonWriter index;
  std::string contents;
  index.BeginArray();
  for (const auto& [path, file] : byPath) {
    // The name keeps its upper case, the rest doesn't: "UI/Hero.png" gets the path "ui/hero.png",
    // the name "Hero" and the kind "png".
    index.BeginObject().Key("path").Value(path).Key("name").Value(WithoutEnding(FileName(file.first)));
    index.Key("kind").Value(Ending(path));
    // The offset is taken before the bytes are added and counts from the end of the index line:
    // files of 5 and 7 bytes get 0 and 5.
    index.Key("offset").Value(contents.size()).Key("length").Value(file.second.size()).EndObject();
    contents += file.second;
  }
  // The index has to stay on one line, since the constructor takes the first line break as its
  // end.
  return std::string(FirstLine) + index.EndArray().Text() + "\n" + contents;
}

// ---------------------------------------------------------------------------------------------------------

std::optional<std::string_view> AssetFile::Beside(std::string_view ending) const {
  const std::string path = std::string(WithoutEnding(Path)) + "." + std::string(ending);
  for (const Bundle::Entry* entry : bundle_->Matches(path)) {
    // Matches also finds names without their ending, such as "hero.atlas.txt" for "hero.atlas", so
    // the whole path is compared. The ending must therefore be given in lower case.
    if (entry->path == path) return entry->bytes;
  }
  return std::nullopt;
}

// Goes through Load, so the result is remembered under its own kind and shared with those who ask
// by path.
Veltro::Ref<Asset> AssetFile::As(const std::type_info& type) const { return bundle_->Load(Path, type); }

}  // namespace Lumen
