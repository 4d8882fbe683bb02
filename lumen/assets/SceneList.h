#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "lumen/assets/Template.h"

namespace Lumen {

// The packaged resource "Scenes": the scenes in the order of their numbers.
class SceneList : public Asset {
 public:
  std::vector<std::string> Scenes;

  static std::string NameAt(int index);  // throws when there is no such scene
  static Veltro::Ref<Template> Find(std::string_view name);
};

}  // namespace Lumen
