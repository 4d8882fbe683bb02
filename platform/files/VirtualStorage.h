#pragma once

#include "platform/files/IVirtualStorage.h"

namespace Veltro {

// The device's own file system. A file that is copied or written is the old one or the new one, whole.
class VirtualStorage : public IVirtualStorage {
 public:
  bool Exists(const Path& path) const override;
  void Copy(const Path& source, const Path& target, bool overwrite) override;
  void Move(const Path& source, const Path& target) override;
  void Delete(const Path& path) override;
  void WriteAllBytes(const Path& path, std::string_view bytes) override;
  std::string ReadAllBytes(const Path& path) const override;
  Lumen::FileStream GetStream(const Path& path, bool isReadOnly) override;
  void CreateDirectory(const Path& path) override;
};

}  // namespace Veltro
