/*
 * Fills the notices for a player from JSON. A NoticeList makes its notices through EachItem, and
 * each notice makes its buttons the same way. These records are only read, never written.
 */
#include "contracts/accounts/PlayerNotice.h"

namespace Veltro {

void ActionList::Read(const JsonValue& json) {
  Required(json, "type", Type);
  Required(json, "label", Label);
  Required(json, "locale_key", LocaleKey);
  NonNull(json, "call_to_action", CallToAction);
}

void NoticeDetail::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "name", Name);
  NonNull(json, "version", Version);
  Required(json, "priority", Priority);
  Required(json, "type", Type);
  Required(json, "language", Language);
  Required(json, "title", Title);
  Required(json, "body", Body);
  NonNull(json, "checkbox_label", CheckboxLabel);
  // A notice without buttons is valid: the list may be missing or null.
  EachItem<ActionList>(json, "action", Action, Absent::AlsoNull);
}

void NoticeList::Read(const JsonValue& json) {
  // Nothing is sorted by Priority here; that is left to whoever shows the notices.
  EachItem<NoticeDetail>(json, "notice", Notice, Absent::AlsoNull);
}

void UpdatePNResponse::Read(const JsonValue& json) { Optional(json, "status", Status); }

}  // namespace Veltro
