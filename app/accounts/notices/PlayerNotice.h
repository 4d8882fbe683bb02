/*
 * A notice as the game sees it: the backend's details together with the template they call for,
 * worked out once when the notice is made.
 */
#pragma once

#include "contracts/accounts/PlayerNotice.h"

namespace Veltro {

enum class PlayerNoticeTemplateType : std::int32_t { Plain, OneButton, TwoButtons, Checkbox };

struct PlayerNoticeTemplateTypeConverter {
  static PlayerNoticeTemplateType Convert(const Text& type);  // Plain for what isn't known
};

enum class PlayerNoticeStatus : std::int32_t { Succeeded, Failed, Unknown };

struct PlayerNoticeStatusExtensions {
  // Unknown for a missing or unlisted word, which is kept apart from a plain Failed.
  static PlayerNoticeStatus Convert(const Text& status);
};

class PlayerNotice {
 public:
  explicit PlayerNotice(Ref<INoticeDetail> details)
      : Details(std::move(details)),
        TemplateType(PlayerNoticeTemplateTypeConverter::Convert(Details->Type)) {}

  // Must stay declared before TemplateType, whose initialiser reads Details->Type after the
  // argument has been moved from. It must not be null.
  const Ref<INoticeDetail> Details;
  const PlayerNoticeTemplateType TemplateType;
  bool IsAnswerRequired() const { return Details->Action && !Details->Action->empty(); }
};
using IPlayerNotice = const PlayerNotice;

struct NoticeDetailsExtensions {
  static std::vector<Ref<IPlayerNotice>> ToPlayerNoticeCollection(const List<Ref<INoticeDetail>>& notices);
};

}  // namespace Veltro
