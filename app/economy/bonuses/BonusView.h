#pragma once

#include "app/economy/bonuses/CoinsRewardPresenter.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

// The view of a popup that gives coins. When the player collects them, the derived view calls OnComplete if
// IsCollected, and else sets IsWaiting.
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
  void Dispose() override {
    this->Presenter()->CollectionComplete.Remove(this, &BonusView::OnCollectionComplete);
  }

 protected:
  virtual void OnComplete() { this->Presenter()->Consume(); }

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
