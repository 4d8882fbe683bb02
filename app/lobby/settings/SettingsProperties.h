/*
 * Groups the parts of the settings screen into small structs, which a prefab class then holds as
 * fields. The shared groups pair a control with its label, and the groups for languages and
 * support build on such groups. Each struct that has fields is followed by a Boost.Describe line,
 * which makes its members known to code that walks over them.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <vector>

#include "app/holders/ButtonGroup.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Toggle.h"

namespace Veltro::Prefabs::Groups::Shared {

struct CheckboxGroup {
  // The field takes over the name Toggle within the struct, so the type is written with its
  // namespace.
  Lumen::Handle<Lumen::Toggle> Toggle;
  Lumen::Handle<Lumen::Label> Label;
};
// Boost.Describe finds this by argument-dependent lookup, so it has to stand in the struct's own
// namespace. A field left out here is missing for code that iterates over the described members.
BOOST_DESCRIBE_STRUCT(CheckboxGroup, (), (Toggle, Label))

struct DropdownGroup {
  Lumen::Handle<Lumen::Dropdown> Dropdown;
  Lumen::Handle<Lumen::Label> Label;
};
BOOST_DESCRIBE_STRUCT(DropdownGroup, (), (Dropdown, Label))

}  // namespace Veltro::Prefabs::Groups::Shared

namespace Veltro::Prefabs::Groups::AppSettings {

// A language that can be chosen.
struct LanguageOption {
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

struct LanguageDropdownGroup {
  Prefabs::Groups::Shared::DropdownGroup DropdownGroup;
  // The full choice, before it is narrowed to the supported languages; its order is the order
  // shown.
  std::vector<LanguageOption> LanguageOptions;
};
BOOST_DESCRIBE_STRUCT(LanguageDropdownGroup, (), (DropdownGroup, LanguageOptions))

struct SupportDisplayGroup {
  Lumen::Handle<Lumen::Label> HeaderLabel, FooterLabel;
  Prefabs::Groups::Shared::ButtonGroup ButtonGroup;
};
BOOST_DESCRIBE_STRUCT(SupportDisplayGroup, (), (HeaderLabel, FooterLabel, ButtonGroup))

}  // namespace Veltro::Prefabs::Groups::AppSettings

namespace Veltro::Prefabs::Views {

class SettingsProperties : public PrefabBehaviour {
 public:
  Prefabs::Groups::AppSettings::LanguageDropdownGroup LanguageDropdownGroup;
  Prefabs::Groups::AppSettings::SupportDisplayGroup SupportDisplayGroup;
  Prefabs::Groups::Shared::CheckboxGroup SoundCheckboxGroup;
  Prefabs::Groups::Shared::ButtonGroup TermsOfServiceButtonGroup, PrivacySettingsButtonGroup,
      PrivacyPolicyButtonGroup, ResponsiblePlayButtonGroup, DoNotSellButtonGroup;
  Lumen::Handle<Lumen::Button> CloseButton;
};

}  // namespace Veltro::Prefabs::Views
