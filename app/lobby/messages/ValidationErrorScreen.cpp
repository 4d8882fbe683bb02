/*
 * Builds one row for each refused entry, with the translated field name and the reasons joined by
 * line breaks. The rows are made on entry from the presenter's payload, so SetPayload must have
 * come first. The close button goes straight to the presenter.
 */
#include "app/lobby/messages/ValidationErrorScreen.h"

#include "games/locale/TranslationKeys.h"
#include "lumen/assets/Template.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ValidationErrorProperties, (PrefabBehaviour),
         (CloseButton, CloseText, ContentRectTransform, ContentItem))
DESCRIBE(Prefabs::ValidationErrorItemProperties, (PrefabBehaviour), (MessageText, ReasonsText))
DESCRIBE(ValidationErrorPresenter, (PresenterBehaviour), (Close))
DESCRIBE(ValidationErrorView, (ValidationErrorView::Base), ())

void ValidationErrorView::Initialize() {
  Prefab()->CloseButton->Clicked.Add(Presenter().Get(), &ValidationErrorPresenter::TriggerClose);
  Prefab()->CloseText->SetText(Translate(TranslationKeys::ERROR_BUTTON_OK));
}

void ValidationErrorView::OnEnterState() {
  // std::exchange empties rows_ before the old rows are destroyed, so the list ends up with the
  // rows of this entry only.
  for (const auto& row : std::exchange(rows_, {})) row->Destroy();  // entered again
  for (const auto& refused : *Presenter()->PayLoad()) {
    std::vector<std::string> reasons;
    for (const std::string& message : *refused->Messages) reasons.push_back(TranslateMessage(message));
    const auto row = Lumen::Instantiate(Prefab()->ContentItem, &Prefab()->ContentRectTransform->Owner());
    const auto texts = row->Get<Prefabs::ValidationErrorItemProperties>();
    texts->MessageText->SetText(Translate(TranslationKeys::NOT_LOCALISED, TranslateMessage(refused->Field)));
    texts->ReasonsText->SetText(Translate(TranslationKeys::NOT_LOCALISED, Join(reasons, "\n")));
    rows_.push_back(row);
  }
}

// The name of a field, or a reason, which can bring an argument behind a colon.
std::string ValidationErrorView::TranslateMessage(const std::string& message) const {
  // Splits at the first colon: "too_long:20" gives the key SERVER_ERROR_TOO_LONG and the argument
  // "20". Without a colon the whole message goes into the key and no argument is passed.
  const std::size_t colon = message.find(':');
  const std::string key = "SERVER_ERROR_" + ToUpper(message.substr(0, colon));
  return colon == std::string::npos ? Translate(key) : Translate(key, message.substr(colon + 1));
}

}  // namespace Veltro
