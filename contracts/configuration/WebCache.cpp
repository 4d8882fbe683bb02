/*
 * Reads and writes the indexes of downloaded resources, in which a JSON member's name is the
 * resource's key. Both index records read through AddMembers, which adds to what the map already
 * holds and refuses names that it has. CacheEntry converts its time on the way in and back on the
 * way out.
 */
#include "contracts/configuration/WebCache.h"

namespace Veltro {
namespace {

constexpr DateTime FileTimeStart = DateTime::FromUnixSeconds(-11'644'473'600);  // 1601

// Adds a document's members to those of an index, which may not have them yet.
template <class Item, class Make>
void AddMembers(const JsonValue& json, std::map<std::string, Item>& index, Make make) {
  std::map<std::string, Item> members;
  for (const auto& [name, value] : json.EachMember()) {
    // Of a name that occurs twice within the document, the last value counts. Collecting apart
    // from the index also means that a value which fails to parse leaves the index untouched.
    members.insert_or_assign(std::string(name), std::invoke(make, value));
  }
  // merge moves over the new names and leaves behind those that the index already has. With "a" in
  // the index and "a" and "b" in the document, "b" is added, "a" keeps its old value and remains
  // in members, and so the exception follows.
  index.merge(members);
  if (!members.empty()) throw JsonException("The index has a resource of that name");
}

}  // namespace

void WebCacheData::Read(const JsonValue& json) { AddMembers(json, ResourceMap, &JsonValue::AsText); }

void WebCacheData::Write(JsonWriter& json) const {
  for (const auto& [key, value] : ResourceMap) json.Key(key).Value(value);
}

void CacheEntry::Read(const JsonValue& json) {
  Optional(json, "HasDownloaded", HasDownloaded);
  Optional(json, "FileName", FileName);
  Optional(json, "Directory", Directory);
  // A file can't be found without its name and directory, so such an entry counts as not
  // downloaded, whatever the JSON says. This has to come after the three reads above.
  if (!FileName || !Directory) HasDownloaded = false;
  Optional(json, "References", References);
  if (const auto time = json.Find("Timestamp")) {
    Timestamp = FileTimeStart + TimeSpan::FromTicks(time->AsLong());
  }
}

void CacheEntry::Write(JsonWriter& json) const {
  json.Key("HasDownloaded").Value(HasDownloaded);
  json.Key("FileName").Value(FileName);
  json.Key("Directory").Value(Directory);
  json.Key("References").Value(References);
  // The reverse of Read: ticks since the start of 1601. Both have to use the same starting point,
  // or times would shift with each round trip.
  json.Key("Timestamp").Value((Timestamp - FileTimeStart).Ticks());
}

void CacheEntryData::Read(const JsonValue& json) { AddMembers(json, ResourceMap, &ToObject<CacheEntry>); }

void CacheEntryData::Write(JsonWriter& json) const {
  for (const auto& [key, entry] : ResourceMap) WriteOptional(json, key, entry);
}

}  // namespace Veltro
