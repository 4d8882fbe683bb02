#pragma once

#include "core/promises/PromiseChain.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/PresenterBehaviour.h"

namespace Lumen {
class Image;
}

namespace Veltro {

enum class LoadType : std::int32_t { Nothing, Lobby, Provider, Game };

// Tells a loading screen what is being loaded and how far it has come.
class PreloaderPresenter : public PresenterBehaviour {
 public:
  IBindableProperty<float>& LoadingProgress() { return loadingProgress_; }  // 0 to 1
  IBindableProperty<LoadType>& LoadingType() { return loadingType_; }
  IBindableProperty<Text>& LoadingGame() { return loadingGame_; }

  void ReportDownloadProgress(float progress) { loadingProgress_.Set(progress); }
  void ReportLoadingType(LoadType type) { loadingType_.Set(type); }
  void ReportLoadingOfGame(const Text& name) { loadingGame_.Set(name); }

  void Translate(Lumen::Image& image, bool embedded);

 private:
  MutableBindableProperty<float> loadingProgress_;
  MutableBindableProperty<LoadType> loadingType_;
  MutableBindableProperty<Text> loadingGame_;
};

}  // namespace Veltro
