#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// What the house has to tell one player.

// A button of a notice.
struct ActionList : IJsonReadable {
  Text Type;
  Text Label;
  Text LocaleKey;
  Text CallToAction;
  void Read(const JsonValue& json) override;
};
using IActionList = const ActionList;

struct NoticeDetail : IJsonReadable {
  std::int32_t Id = 0;
  Text Name;
  Text Version;
  std::int32_t Priority = 0;  // the smallest comes first
  Text Type;
  Text Language;
  Text Title;
  Text Body;
  Text CheckboxLabel;
  List<Ref<IActionList>> Action;
  void Read(const JsonValue& json) override;
};
using INoticeDetail = const NoticeDetail;

struct NoticeList : IJsonReadable {
  List<Ref<INoticeDetail>> Notice;
  void Read(const JsonValue& json) override;
};
using INoticeList = const NoticeList;

struct UpdatePNResponse : IJsonReadable {
  Text Status;
  void Read(const JsonValue& json) override;
};
using IUpdatePNResponse = const UpdatePNResponse;

}  // namespace Veltro
