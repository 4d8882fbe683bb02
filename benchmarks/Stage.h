/*
 * Opens the two packaged bundles and makes a scaled canvas, so that a benchmark can load real
 * assets by their short path and show them.
 */
#pragma once

#include "lumen/assets/Bundle.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"

namespace Veltro {

// The packaged assets, and a canvas for what is measured.
struct Stage {
  // The members below are initialized before this body runs, so the canvas object is already there
  // to take its components.
  Stage() {
    Canvas->Add<Lumen::Canvas>();
    Canvas->Add<Lumen::CanvasScaler>()->SetReferenceResolution({1920, 1080});
  }

  template <class T>
  static Ref<T> Load(const std::string& path) {
    // The cast yields null if what was found is not a T, so a caller that dereferences the result
    // relies on path and type.
    return dynamic_pointer_cast<T>(Lumen::Bundle::Find("Assets/AppAssets/" + path, typeid(T)));
  }

  const Ref<Lumen::Bundle> Main = Lumen::Bundle::Open("build/release/packaged/EmbeddedBundles/main");
  const Ref<Lumen::Bundle> Embedded = Lumen::Bundle::Open("build/release/packaged/EmbeddedBundles/embedded");
  const Lumen::Handle<Lumen::Object> Canvas = Lumen::Object::Make("Canvas");
};

}  // namespace Veltro
