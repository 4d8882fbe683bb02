#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "core/log/Log.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "framework/mvp/PresenterBehaviour.h"

namespace Veltro {

class IViewBehaviour {
 public:
  virtual ~IViewBehaviour() = default;
};

// Binds what a presenter offers to the widgets of a property holder. The two type arguments are all that it
// takes to bring the three together:
//
//   class LobbyView : public ViewBehaviour<LobbyPresenter, Prefabs::Views::LobbyProperties> {...};
//   DESCRIBE(LobbyView, (LobbyView::Base), ())
template <class... Types>
class ViewBehaviour;

template <>
class ViewBehaviour<> : public StateComponent<Lumen::Component>, public IViewBehaviour {};

template <class TPresenterBehaviour>
class ViewBehaviour<TPresenterBehaviour> : public ViewBehaviour<> {
 public:
  using Base = ViewBehaviour;
  using PresenterType = TPresenterBehaviour;

  // The one on the view's own object.
  Lumen::Handle<TPresenterBehaviour> Presenter() const {
    if (!presenter_) presenter_ = Owner().Get<TPresenterBehaviour>();
    if (!presenter_) Log::Warn(this, "Warning: No presenter was found on {0}", Owner().Name());
    return presenter_;
  }

  ITranslator& Translator() const { return Presenter()->Translator(); }
  template <class Key, class... Arguments>
  std::string Translate(const Key& key, const Arguments&... arguments) const {
    return Translator().Translate(key, arguments...);
  }

  template <class T>
  Ref<T> LoadAssetFromCache(std::string_view path) const {
    return Presenter()->template LoadAssetFromCache<T>(path);
  }

 private:
  mutable Lumen::Handle<TPresenterBehaviour> presenter_;

  BOOST_DESCRIBE_CLASS(ViewBehaviour, (ViewBehaviour<>), (), (), ())
};

template <class TPresenterBehaviour, class TPrefabBehaviour>
class ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> : public ViewBehaviour<TPresenterBehaviour> {
 public:
  using Base = ViewBehaviour;
  using PrefabType = TPrefabBehaviour;

  Lumen::Handle<TPrefabBehaviour> Prefab() const {
    if (!prefab_) prefab_ = this->Owner().template Get<TPrefabBehaviour>();
    return prefab_;
  }

 private:
  mutable Lumen::Handle<TPrefabBehaviour> prefab_;

  BOOST_DESCRIBE_CLASS(ViewBehaviour, (ViewBehaviour<TPresenterBehaviour>), (), (), ())
};

}  // namespace Veltro
