/*
 * Lists the fields of the locale assets, turns the entries of a table into maps for quick lookup
 * and builds the paths under which the assets of a language lie. Paths hold the language as text,
 * so the folders and files must be named as ToText writes it.
 */
#include "games/locale/LocaleAssets.h"

#include "base/Classes.h"
#include "base/Format.h"

namespace Veltro {

DESCRIBE(LocaleSettingsModel, (Lumen::Asset),
         (DefaultLanguage, DebugLanguage, EnableDebugLanguage, SupportedLanguages))
DESCRIBE(LocaleEntry, (), (Key, Value))
DESCRIBE(LocaleFontOverride, (), (DefaultFontName, OverrideFontName))
DESCRIBE(LocaleDataModel, (Lumen::Asset), (Language, Data, fontOverrides))

LocaleDataModel::Dictionary LocaleDataModel::GetDictionary() const {
  Dictionary texts;
  // Assigning through [] lets a later entry replace an earlier one; emplace would keep the first.
  for (const LocaleEntry& entry : Data) texts[entry.Key] = entry.Value;
  return texts;
}

LocaleDataModel::Dictionary LocaleDataModel::GetFontOverrides() const {
  Dictionary fonts;
  for (const LocaleFontOverride& font : fontOverrides) fonts[font.DefaultFontName] = font.OverrideFontName;
  return fonts;
}

std::string LocalisationPaths::GetLocalisationSettingsPath() {
  return "Assets/AppAssets/Localisation/Settings/LocaleSettings.asset";
}

std::string LocalisationPaths::GetLocalisationDataPath(Lumen::SystemLanguage language, bool embedded) {
  // French gives "French/locale_French.asset" for the embedded table, but "French/locale.asset"
  // for the downloaded one.
  return Format(embedded ? "Assets/AppAssets/Embedded/Localisation/Data/{0}/locale_{0}.asset"
                         : "Assets/AppAssets/Localisation/Data/{0}/locale.asset",
                language);
}

std::string LocalisationPaths::GetFontAssetPath(Lumen::SystemLanguage language, std::string_view fontName) {
  return Format("Assets/AppAssets/Fonts/RichText/{0}/{1}.asset", language, fontName);
}

std::string LocalisationPaths::GetLocalisedSpritePath(std::string spriteName, Lumen::SystemLanguage language,
                                                      bool embedded) {
  // For French, "Banner_English" becomes "Banner_French". A name without "English" stays as it is
  // and leads to the same path in each language.
  return Format(embedded ? "Assets/AppAssets/Embedded/Textures/{0}.png"
                         : "Assets/AppAssets/Localisation/Textures/{0}.png",
                Replace(std::move(spriteName), "English", ToText(language)));
}

std::string LocalisationPaths::GetLogoPath(std::string_view gameName, Lumen::SystemLanguage language) {
  // The game's name is used twice: "harbour" in French gives "harbour/harbourLogo_French.png".
  return Format("Assets/AppAssets/GameLogos/{0}/{0}Logo_{1}.png", gameName, language);
}

}  // namespace Veltro
