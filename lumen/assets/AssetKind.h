#pragma once

#include <functional>
#include <optional>
#include <string_view>
#include <typeinfo>

#include "lumen/assets/Asset.h"

namespace Lumen {

class Bundle;

// A file of a bundle that is to become an asset.
class AssetFile {
 public:
  std::string_view Path;  // in lower case
  std::string_view Name;  // without folder and ending
  std::string_view Bytes;

  // The contents of the file beside it whose name differs in the ending alone.
  std::optional<std::string_view> Beside(std::string_view ending) const;

  // The same file as an asset of another class.
  template <std::derived_from<Asset> T>
  Veltro::Ref<T> As() const {
    return dynamic_pointer_cast<T>(As(typeid(T)));
  }

  // From now on the path leads to this asset, so that what its fields refer to can refer back to it.
  void Announce(const Veltro::Ref<Asset>& asset) const { *announced_ = asset.Shared(); }

 private:
  friend class Bundle;

  AssetFile(std::string_view path, std::string_view name, std::string_view bytes, const Bundle& bundle,
            std::weak_ptr<Asset>& announced)
      : Path(path), Name(name), Bytes(bytes), bundle_(&bundle), announced_(&announced) {}
  Veltro::Ref<Asset> As(const std::type_info& type) const;

  const Bundle* bundle_;
  std::weak_ptr<Asset>* announced_;
};

// How files with one ending become assets of one class. Each class says so once, beside its definition:
//
//   const AssetKind png("png", typeid(Texture), [](const AssetFile& file) -> Veltro::Ref<Asset> {
//     return Texture::FromBytes(file.Bytes);
//   });
//
// Several classes can share an ending; who loads the file asks for one of them. Reading throws where the
// bytes are no such thing. The bundle gives the asset its name and tells it that it is loaded.
class AssetKind {
 public:
  using Reader = Veltro::Ref<Asset> (*)(const AssetFile& file);

  AssetKind(std::string_view ending, const std::type_info& type, Reader read);

  // Those for an ending, the one that gives the type first.
  static const AssetKind* Find(std::string_view ending, const std::type_info& type);

  bool Gives(const std::type_info& type) const { return type_ == type; }
  Veltro::Ref<Asset> Read(const AssetFile& file) const { return read_(file); }

 private:
  std::string_view ending_;
  const std::type_info& type_;
  Reader read_;
  const AssetKind* next_;
};

}  // namespace Lumen
