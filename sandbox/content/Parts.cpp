/*
 * Folds part files into the whole asset they belong to. MergeParts goes through the files, WholeOf
 * derives the whole's path from a part's, and Merge adds the part's members, with the whole's
 * value winning a conflict. Parts are gone from the map afterwards, even those without a whole.
 */
#include <boost/json.hpp>

#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

namespace json = boost::json;

// "Graphs/Main.asset" for "Graphs/Main.Clubs.asset"; nothing for a file that is no part.
std::string WholeOf(std::string_view path) {
  constexpr std::string_view Ending = ".asset";
  const std::size_t dot = path.find('.', path.rfind('/') + 1);
  // The first dot of the file's name counts, so Main.A.B.asset belongs to Main.asset too. Where
  // that dot is already the ending's, the file is no part.
  if (!path.ends_with(Ending) || dot == path.size() - Ending.size()) return "";
  return std::string(path.substr(0, dot)) + std::string(Ending);
}

void Merge(json::object& whole, const json::object& part, std::string_view partPath) {
  for (const auto& [name, value] : part) {
    const auto [own, isNew] = whole.emplace(name, value);
    if (isNew) continue;
    if (own->value().is_array() && value.is_array()) {
      // Items are appended as they are, duplicates included.
      json::array& items = own->value().get_array();
      items.insert(items.end(), value.get_array().begin(), value.get_array().end());
    } else if (own->value() != value) {
      Lumen::EngineLog::Error(Format("{0}: {1} differs from the whole's", partPath, std::string(name)));
    }
  }
}

}  // namespace

void MergeParts(ContentFiles& files) {
  for (auto part = files.begin(); part != files.end();) {
    const std::string wholePath = WholeOf(part->first);
    if (wholePath.empty()) {
      ++part;
      continue;
    }
    if (const auto whole = files.find(wholePath); whole != files.end()) {
      json::value merged = json::parse(whole->second);
      Merge(merged.as_object(), json::parse(part->second).as_object(), part->first);
      whole->second = json::serialize(merged);
    } else {
      Lumen::EngineLog::Error(Format("{0}: there is no {1} that it could add to", part->first, wholePath));
    }
    part = files.erase(part);
  }
}

}  // namespace Veltro
