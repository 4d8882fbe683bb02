#pragma once

#include <string>

#include "lumen/scene/Object.h"

namespace Veltro {

class IPrefabBehaviour {
 public:
  virtual ~IPrefabBehaviour() = default;
  virtual std::string Name() const = 0;
  virtual Lumen::Handle<Lumen::Object> gameObject() const = 0;
};

// The base of property holders: the only components of ours on a screen's template. Each holds the references
// that its view needs, and nothing else. The presenter and the view join it when the template is
// instantiated.
class PrefabBehaviour : public Lumen::Component, public IPrefabBehaviour {
 public:
  std::string Name() const override { return Owner().Name(); }
  Lumen::Handle<Lumen::Object> gameObject() const override { return &Owner(); }
};

}  // namespace Veltro
