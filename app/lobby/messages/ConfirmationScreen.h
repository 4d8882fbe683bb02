/*
 * Carries a question from whoever opens the popup to the player, and the answer back. SetPayload
 * stores the three text keys in the presenter, the view reads them when its state is entered, and
 * each button fires a trigger of its own. Cancel and Closed stay apart, so a listener can tell a
 * refusal from a popup that was merely closed.
 */
#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

class ConfirmationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> MessageText, ConfirmationButtonText, CancelButtonText;
  Lumen::Handle<Lumen::Button> ConfirmationButton, CancelButton, CloseButton;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// What a confirmation says.
struct ConfirmationDetails {
  // All three keys have the same type and can be filled by position, as in {message, confirm,
  // cancel}, so another order of fields still compiles but swaps the texts.
  TranslationKeys MessageLocaleKey;
  TranslationKeys ConfirmationButtonLocaleKey;
  TranslationKeys CancelButtonLocaleKey;
};

// Asks the player before something is done for good. Who fires the trigger that leads here says what is
// asked.
class ConfirmationPresenter : public PresenterBehaviour,
                              public IStateComponentWithPayload<ConfirmationDetails> {
 public:
  Trigger<> Confirm;
  Trigger<> Cancel;
  Trigger<> Closed;

  TranslationKeys MessageKey() const { return details_.MessageLocaleKey; }
  TranslationKeys ConfirmationButtonKey() const { return details_.ConfirmationButtonLocaleKey; }
  TranslationKeys CancelButtonKey() const { return details_.CancelButtonLocaleKey; }

  void SetPayload(const ConfirmationDetails& details) override { details_ = details; }
  void TriggerConfirm() { Confirm.Fire(); }
  void TriggerCancel() { Cancel.Fire(); }
  void TriggerClosed() { Closed.Fire(); }

 private:
  ConfirmationDetails details_{};
};

class ConfirmationView : public ViewBehaviour<ConfirmationPresenter, Prefabs::Views::ConfirmationProperties> {
 public:
  void OnEnterState() override;
};

}  // namespace Veltro
