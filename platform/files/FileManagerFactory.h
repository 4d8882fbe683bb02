#pragma once

#include <cstdint>
#include <filesystem>

#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

class FileManager;
class IPersistentStore;
class StoreCipher;

namespace FileManagement {

// The stores of the process. Each is opened once, by its name; the default one has none.
class FileManagerFactory {
 public:
  static void OpenSettingStore(const Text& name = {}, const Ref<const StoreCipher>& cipher = {});
  static Ref<IPersistentStore> CreatePersistentStore(const Text& name = {});  // throws unless it is open

  // For changes that count although the disk refuses them. The store tries again by itself.
  static void CommitSoon(IPersistentStore& store);
  static void ClearPersistentStore(IPersistentStore& store);
  static void WipeAllPersistentData();  // of the open stores

  static Ref<FileManager> CreateFileManager(const std::filesystem::path& preferredPath);
  static bool IsOutOfSpace(const std::filesystem::path& path, std::int64_t threshold);
  static Text FindPath(std::int64_t threshold, const std::filesystem::path& preferredPath);
};

}  // namespace FileManagement
}  // namespace Veltro
