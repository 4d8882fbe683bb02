/*
 * Declares two indexes, from resource names to plain texts or to cache entries, that can be read
 * from JSON and written back. Their aliases aren't const, so holders can change them.
 */
#pragma once

#include <map>

#include "contracts/registry/Writing.h"

namespace Veltro {

// Indexes of downloaded web resources. Callers fill them.

struct WebCacheData : WritableRecord {
  // Read adds to this map without clearing it, and throws if a name is already there.
  std::map<std::string, Text> ResourceMap;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IWebCacheData = WebCacheData;

struct CacheEntry : WritableRecord {
  bool HasDownloaded = false;
  Text FileName;
  Text Directory;
  std::int32_t References = 0;
  DateTime Timestamp;  // in UTC

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ICacheEntry = CacheEntry;

struct CacheEntryData : WritableRecord {
  std::map<std::string, Ref<ICacheEntry>> ResourceMap;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ICacheEntryData = CacheEntryData;

}  // namespace Veltro
