#pragma once

#include "app/lobby/start/PreloaderPresenter.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

class PreloaderProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LoadingText, PercentageText;
  Lumen::Handle<Lumen::Image> LoadingBar, GameLogo;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// What loading screens say of their progress, and of what is being loaded.
std::string LoadingCaption(const ITranslator& translator, float progress);
std::string LoadingCaption(const ITranslator& translator, LoadType type);
std::string LoadingCaption(const ITranslator& translator, const Text& game);

// Shows a loading screen's progress in a bar and in words. The holder is a PreloaderProperties.
template <class TPresenterBehaviour, class TPrefabBehaviour>
class PreloaderView : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = PreloaderView;

  void Initialize() override {
    Bound::Initialize();
    const auto presenter = this->Presenter();
    presenter->LoadingProgress().AddListenerAndCallIt(this, &PreloaderView::OnLoadingProgressChanged);
    presenter->LoadingType().AddListenerAndCallIt(this, &PreloaderView::OnLoadingTypeChanged);
    // What the type says is the first caption, also where a game is named already.
    presenter->LoadingGame().OnChange.Add(this, &PreloaderView::OnLoadingGameChanged);
  }

 protected:
  virtual void OnLoadingProgressChanged(float progress) {
    this->Prefab()->LoadingBar->SetFillAmount(progress);
    this->Prefab()->PercentageText->SetText(LoadingCaption(this->Translator(), progress));
  }
  virtual void OnLoadingTypeChanged(LoadType type) {
    this->Prefab()->LoadingText->SetText(LoadingCaption(this->Translator(), type));
  }
  virtual void OnLoadingGameChanged(const Text& game) {
    this->Prefab()->LoadingText->SetText(LoadingCaption(this->Translator(), game));
  }

 private:
  BOOST_DESCRIBE_CLASS(PreloaderView, (Bound), (), (), ())
};

}  // namespace Veltro
