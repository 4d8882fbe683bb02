#pragma once

#include <map>

#include "contracts/registry/Reading.h"

namespace Veltro {

// Indexes of downloaded web resources. Callers fill them, and Write puts the members into an open object.

struct WebCacheData : IJsonReadable {
  std::map<std::string, Text> ResourceMap;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const;
};
using IWebCacheData = WebCacheData;

struct CacheEntry : IJsonReadable {
  bool HasDownloaded = false;
  Text FileName;
  Text Directory;
  std::int32_t References = 0;
  DateTime Timestamp;  // in UTC

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const;
};
using ICacheEntry = CacheEntry;

struct CacheEntryData : IJsonReadable {
  std::map<std::string, Ref<ICacheEntry>> ResourceMap;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const;
};
using ICacheEntryData = CacheEntryData;

}  // namespace Veltro
