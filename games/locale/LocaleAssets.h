#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "lumen/assets/Asset.h"
#include "lumen/device/SystemLanguage.h"

namespace Veltro {

// Which languages the app offers.
class LocaleSettingsModel : public Lumen::Asset {
 public:
  Lumen::SystemLanguage DefaultLanguage = Lumen::SystemLanguage::English;
  Lumen::SystemLanguage DebugLanguage = Lumen::SystemLanguage::English;
  bool EnableDebugLanguage = false;  // then it replaces the player's
  std::vector<Lumen::SystemLanguage> SupportedLanguages;
};

struct LocaleEntry {
  std::string Key;
  std::string Value;
};

struct LocaleFontOverride {
  std::string DefaultFontName;  // of the font that a label was designed with
  std::string OverrideFontName;
};

// The texts of one language, embedded or downloaded. Of equal keys the last one counts.
class LocaleDataModel : public Lumen::Asset {
 public:
  using Dictionary = std::unordered_map<std::string, std::string>;

  Lumen::SystemLanguage Language = Lumen::SystemLanguage::English;
  std::vector<LocaleEntry> Data;
  std::vector<LocaleFontOverride> fontOverrides;

  Dictionary GetDictionary() const;
  Dictionary GetFontOverrides() const;
};

// Where the assets of a language lie.
class LocalisationPaths {
 public:
  static std::string GetLocalisationSettingsPath();
  static std::string GetLocalisationDataPath(Lumen::SystemLanguage language, bool embedded);
  static std::string GetFontAssetPath(Lumen::SystemLanguage language, std::string_view fontName);
  static std::string GetLocalisedSpritePath(std::string spriteName, Lumen::SystemLanguage language,
                                            bool embedded);
  static std::string GetLogoPath(std::string_view gameName, Lumen::SystemLanguage language);
};

}  // namespace Veltro
