#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "base/Event.h"
#include "lumen/assets/Asset.h"

namespace Lumen {

// One file that holds many assets, each under its path. While a bundle is open, the paths that templates and
// data assets name lead into it.
class Bundle : public std::enable_shared_from_this<Bundle> {
 public:
  ~Bundle();

  // Both throw when that is no bundle, or no whole one.
  static Veltro::Ref<Bundle> Open(const std::filesystem::path& file);
  static Veltro::Ref<Bundle> FromBytes(std::string bytes, std::string name = "");
  // Answers at the start of a later frame, without a bundle when it can't be opened.
  static void OpenLater(std::filesystem::path file, Veltro::Listener<Veltro::Ref<Bundle>> opened);

  const std::string& Name() const { return name_; }
  std::string Hash() const;  // 128 bits of its contents, as 32 hexadecimal digits

  // In lower case and always in the same order.
  std::vector<std::string> Paths() const;
  bool Contains(std::string_view name) const;

  // The asset of that path, file name or bare name, in whatever case; "path#name" is one that stands inside
  // the file. None when there is none or it is no T.
  template <std::derived_from<Asset> T>
  Veltro::Ref<T> Load(std::string_view name) const {
    return dynamic_pointer_cast<T>(Load(name, typeid(T)));
  }
  Veltro::Ref<Asset> Load(std::string_view name, const std::type_info& type) const;
  // Answers at the start of a later frame.
  template <std::derived_from<Asset> T>
  void LoadLater(std::string name, Veltro::Listener<Veltro::Ref<T>> loaded) const {
    Later([bundle = shared_from_this(), name = std::move(name), loaded = std::move(loaded)] {
      loaded(bundle->template Load<T>(name));
    });
  }

  // From the first open bundle that has it.
  static Veltro::Ref<Asset> Find(std::string_view path, const std::type_info& type);

  // The contents of a bundle of these files, by path.
  static std::string Pack(const std::map<std::string, std::string>& files);

 private:
  friend class AssetFile;
  struct Entry;

  Bundle(std::string bytes, std::string name);
  void ReadIndex(std::string_view text, std::string_view contents);
  void Register() const;
  std::vector<const Entry*> Matches(std::string_view name) const;
  static void Later(std::function<void()> work);

  std::string name_;
  std::string bytes_;
  std::vector<Entry> entries_;
  std::multimap<std::string, const Entry*, std::less<>> byName_;  // the file name up to its first dot
};

}  // namespace Lumen
