#pragma once

#include <map>
#include <string>

#include "base/Json.h"
#include "sandbox/content/Content.h"

namespace Veltro {

struct ClassInfo;

// Where the template of each holder lies, or will lie once it is drafted, and designers' other assets.
class TemplateIndex {
 public:
  // Complains about templates that somebody wants and nobody can make.
  explicit TemplateIndex(const ContentFiles& files);

  // Holders whose template is missing, by its path.
  const std::map<std::string, const ClassInfo*>& Missing() const { return missing_; }

  const std::string& TemplateOf(const ClassInfo& holder) const { return templates_.at(&holder); }
  // The first asset of a class; empty where there is none.
  std::string AssetOf(const ClassInfo* info) const;

 private:
  void Read(const std::string& path, JsonValue json);

  std::map<const ClassInfo*, std::string> templates_;
  std::map<const ClassInfo*, std::string> assets_;
  std::map<std::string, const ClassInfo*> missing_;
  std::map<std::string, std::string> wanted_;  // templates, by who wants them
};

// "Assets/Prefabs/Popup_Error.prefab" is "Popup_Error".
std::string BareName(std::string_view path);

}  // namespace Veltro
