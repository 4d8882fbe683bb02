/*
 * Declares the popup that takes the player through queued errors: the model holds the queue, the
 * presenter the error on show, the view its labels and button. The view subscribes to CurrentError
 * and is called with the current value right away, so it has to cope with an empty one.
 */
#pragma once

#include "framework/errors/IErrorModel.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class ErrorProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText, MessageText, ButtonText;
  Lumen::Handle<Lumen::Object> ButtonArea;
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// Works through the waiting errors in one and the same popup.
class ErrorPresenter : public PresenterBehaviour {
 public:
  IBindableProperty<Ref<const Error>>& CurrentError() { return currentError_; }

  void Initialize() override;
  void ShowError();
  void Dismiss();

 private:
  Lumen::Handle<IErrorModel> errors_;
  MutableBindableProperty<Ref<const Error>> currentError_;
};

class ErrorView : public ViewBehaviour<ErrorPresenter, Prefabs::Popups::ErrorProperties> {
 public:
  void Initialize() override;

 private:
  void Show(const Ref<const Error>& error);
  void Press();
};

}  // namespace Veltro
