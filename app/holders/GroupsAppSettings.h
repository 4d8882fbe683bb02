/*
 * Groups the widgets of the app settings: version details, the choice of language and the support
 * texts. The groups are plain structs meant to be embedded in other holders, and they reuse the
 * shared button and dropdown groups. LanguageOptionExtensions works on the list kept in
 * LanguageDropdownGroup, turning languages into dropdown entries and finding the position of the
 * chosen one.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "app/holders/GroupsShared.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/scene/Object.h"

namespace Lumen {
class DropdownOption;
class Label;
}  // namespace Lumen

namespace Veltro::Prefabs::Groups::AppSettings {

struct AppVersionGroup {
  Lumen::Handle<Lumen::Label> UserIdLabel, VersionLabel, EnvironmentLabel;
};
// Boost.Describe finds this by the type's namespace, so it has to stay in the same one as the
// struct. A member left out of the list isn't seen by code that walks the description.
BOOST_DESCRIBE_STRUCT(AppVersionGroup, (), (UserIdLabel, VersionLabel, EnvironmentLabel))

// A language that can be chosen.
struct LanguageOption {
  // The braces give a fresh option the enum's zero value instead of an indeterminate one.
  Lumen::SystemLanguage SystemLanguage{};
  Ref<Lumen::DropdownOption> SelectionData;
};
BOOST_DESCRIBE_STRUCT(LanguageOption, (), (SystemLanguage, SelectionData))

struct LanguageOptionExtensions {
  // What a dropdown shows for the supported ones, in the order of the options.
  static std::vector<Ref<Lumen::DropdownOption>> GetSupportedLanguageOptions(
      const std::vector<LanguageOption>& languageOptions,
      const std::vector<Lumen::SystemLanguage>& supportedLanguages);
  // Among all options; -1 if it isn't there.
  static std::int32_t GetSelectedLanguageIndex(const std::vector<LanguageOption>& languageOptions,
                                               Lumen::SystemLanguage selectedLanguage);
};

// The index from GetSelectedLanguageIndex counts in LanguageOptions, not in the filtered list.
// With options A, B, C and only A and C supported, C has index 2 here but is entry 1 of the
// filtered list.
struct LanguageDropdownGroup {
  Prefabs::Groups::Shared::DropdownGroup DropdownGroup;
  std::vector<LanguageOption> LanguageOptions;
};
BOOST_DESCRIBE_STRUCT(LanguageDropdownGroup, (), (DropdownGroup, LanguageOptions))

struct SupportDisplayGroup {
  Lumen::Handle<Lumen::Label> HeaderLabel, FooterLabel;
  Prefabs::Groups::Shared::ButtonGroup ButtonGroup;
};
BOOST_DESCRIBE_STRUCT(SupportDisplayGroup, (), (HeaderLabel, FooterLabel, ButtonGroup))

}  // namespace Veltro::Prefabs::Groups::AppSettings
