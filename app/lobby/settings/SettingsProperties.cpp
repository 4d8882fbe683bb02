/*
 * Matches the languages a dropdown could offer against the supported ones. One function narrows
 * the options, the other finds the place of a language in a list of options. An index holds only
 * for the list it was searched in, so a caller that shows the narrowed options must search a list
 * narrowed the same way.
 */
#include "app/lobby/settings/SettingsProperties.h"

#include <algorithm>

#include "base/Classes.h"

namespace Veltro::Prefabs::Groups::AppSettings {

std::vector<Ref<Lumen::DropdownOption>> LanguageOptionExtensions::GetSupportedLanguageOptions(
    const std::vector<LanguageOption>& languageOptions,
    const std::vector<Lumen::SystemLanguage>& supportedLanguages) {
  std::vector<Ref<Lumen::DropdownOption>> supported;
  for (const LanguageOption& option : languageOptions) {
    if (std::ranges::count(supportedLanguages, option.SystemLanguage) > 0)
      supported.push_back(option.SelectionData);
  }
  return supported;
}

std::int32_t LanguageOptionExtensions::GetSelectedLanguageIndex(
    const std::vector<LanguageOption>& languageOptions, Lumen::SystemLanguage selectedLanguage) {
  // The first match wins, counted from zero: with English, German and French as options, French
  // gives 2.
  const auto found = std::ranges::find(languageOptions, selectedLanguage, &LanguageOption::SystemLanguage);
  return found == languageOptions.end() ? -1 : static_cast<std::int32_t>(found - languageOptions.begin());
}

}  // namespace Veltro::Prefabs::Groups::AppSettings

namespace Veltro::Prefabs::Views {

DESCRIBE(SettingsProperties, (PrefabBehaviour),
         (LanguageDropdownGroup, SupportDisplayGroup, SoundCheckboxGroup, TermsOfServiceButtonGroup,
          PrivacySettingsButtonGroup, PrivacyPolicyButtonGroup, ResponsiblePlayButtonGroup,
          DoNotSellButtonGroup, CloseButton))

}  // namespace Veltro::Prefabs::Views
