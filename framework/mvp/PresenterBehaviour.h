#pragma once

#include <string>
#include <string_view>

#include "framework/mvp/IAssetsModel.h"
#include "framework/mvp/ITranslator.h"
#include "framework/mvp/ModelLocatorBehaviour.h"
#include "framework/statemachine/StateComponent.h"

namespace Veltro {

class IPresenterBehaviour {
 public:
  virtual ~IPresenterBehaviour() = default;
};

// The logic of a screen. It reads models, posts errors, and leaves its state by firing a trigger. It doesn't
// know its view.
class PresenterBehaviour : public StateComponent<ModelLocatorBehaviour>, public IPresenterBehaviour {
 public:
  ITranslator& Translator();

  template <class T>
  Ref<T> LoadAssetFromCache(std::string_view path) {
    return Get<Norvik::IAssetsModel>()->template LoadFromCache<T>(path);
  }
  template <class T>
  bool TryLoadFromCache(std::string_view path, Ref<T>& asset) {
    asset = LoadAssetFromCache<T>(path);
    return static_cast<bool>(asset);
  }
};

}  // namespace Veltro
