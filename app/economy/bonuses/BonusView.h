#pragma once

#include "app/economy/bonuses/CoinsRewardPresenter.h"
#include "framework/mvp/ViewBehaviour.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro {

// The view of a popup that gives coins. When the player collects them, the derived view calls CollectOrWait.
// One with more to do then looks at IsCollected itself, and sets IsWaiting.
template <std::derived_from<CoinsRewardPresenter> TPresenterBehaviour, class TPrefabBehaviour>
class BonusView : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = BonusView;

  bool IsCollected = false;  // by the backend
  bool IsWaiting = false;    // the player, for the backend

  void Initialize() override {
    IsCollected = this->Presenter()->IsCollected();  // the presenter came first
    this->Presenter()->CollectionComplete.Add(this, &BonusView::OnCollectionComplete);
  }

 protected:
  virtual void OnComplete() { this->Presenter()->Consume(); }

  // The button has done its work. Until the backend has paid, the text says what the player waits for.
  void CollectOrWait(Lumen::Button& button, Lumen::Label& text) {
    button.SetInteractable(false);
    if (IsCollected) return OnComplete();
    IsWaiting = true;
    text.SetText(this->Translate(TranslationKeys::POPUP_BONUS_COLLECTING_BUTTON));
  }

 private:
  void OnCollectionComplete() {
    if (IsWaiting) {
      OnComplete();
    } else {
      IsCollected = true;
    }
  }

  BOOST_DESCRIBE_CLASS(BonusView, (Bound), (), (), ())
};

}  // namespace Veltro
