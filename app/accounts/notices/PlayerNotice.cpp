/*
 * Translates the words the backend uses for notices into enums, and wraps its notice details for
 * the game. Both conversions ignore case and have a fallback, so a word that isn't known doesn't
 * stop a notice or an answer from being read.
 */
#include "app/accounts/notices/PlayerNotice.h"

namespace Veltro {
namespace {

constexpr auto TemplateTypes =
    NamesOf<PlayerNoticeTemplateType>({{PlayerNoticeTemplateType::Plain, "no_button"},
                                       {PlayerNoticeTemplateType::OneButton, "one_button"},
                                       {PlayerNoticeTemplateType::TwoButtons, "two_buttons"},
                                       {PlayerNoticeTemplateType::Checkbox, "checkbox_button"}});
constexpr auto Statuses = NamesOf<PlayerNoticeStatus>(
    {{PlayerNoticeStatus::Succeeded, "Success"}, {PlayerNoticeStatus::Failed, "Failed"}});

}  // namespace

PlayerNoticeTemplateType PlayerNoticeTemplateTypeConverter::Convert(const Text& type) {
  // "TWO_buttons" gives TwoButtons, while a missing type gives Plain.
  return TemplateTypes.FindIgnoringCase(type.value_or("")).value_or(PlayerNoticeTemplateType::Plain);
}

PlayerNoticeStatus PlayerNoticeStatusExtensions::Convert(const Text& status) {
  return Statuses.FindIgnoringCase(status.value_or("")).value_or(PlayerNoticeStatus::Unknown);
}

// Keeps order and duplicates; sorting is left to the model. The list is dereferenced unchecked, so
// it must not be null.
std::vector<Ref<IPlayerNotice>> NoticeDetailsExtensions::ToPlayerNoticeCollection(
    const List<Ref<INoticeDetail>>& notices) {
  std::vector<Ref<IPlayerNotice>> collection;
  for (const auto& details : *notices) collection.push_back(MakeRef<IPlayerNotice>(details));
  return collection;
}

}  // namespace Veltro
