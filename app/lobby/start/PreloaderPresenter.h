#pragma once

#include "base/DateTime.h"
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
  static TimeSpan Patience;  // with all together that the lobby does without

  IBindableProperty<float>& LoadingProgress() { return loadingProgress_; }  // 0 to 1
  IBindableProperty<LoadType>& LoadingType() { return loadingType_; }
  IBindableProperty<Text>& LoadingGame() { return loadingGame_; }

  void ReportDownloadProgress(float progress) { loadingProgress_.Set(progress); }
  void ReportLoadingType(LoadType type) { loadingType_.Set(type); }
  void ReportLoadingOfGame(const Text& name) { loadingGame_.Set(name); }

  void Translate(Lumen::Image& image, bool embedded);

 protected:
  // Fulfilled when that has ended, well or badly, or when the patience has. It goes on then, and who asked
  // for it takes what comes later.
  Ref<Promise<>> WaitPatiently(const Ref<Promise<>>& outcome);

 private:
  Ref<Promise<>> endOfPatience_;  // which begins with the first of them
  MutableBindableProperty<float> loadingProgress_;
  MutableBindableProperty<LoadType> loadingType_;
  MutableBindableProperty<Text> loadingGame_;
};

}  // namespace Veltro
