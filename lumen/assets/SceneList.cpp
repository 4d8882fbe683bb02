/*
 * Turns a scene's number into its name by way of the packaged list, and a name into the template
 * with its data.
 */
#include "lumen/assets/SceneList.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/assets/Resources.h"

namespace Lumen {

DESCRIBE(SceneList, (Asset), (Scenes))

std::string SceneList::NameAt(int index) {
  const auto list = Resources::Load<SceneList>("Scenes");
  // Negative numbers are turned away before the cast, which would make them huge.
  if (!list || index < 0 || static_cast<std::size_t>(index) >= list->Scenes.size()) {
    throw Veltro::ArgumentException(Veltro::Format("There is no scene {0}", index));
  }
  return list->Scenes[index];
}

Veltro::Ref<Template> SceneList::Find(std::string_view name) {
  return Resources::Load<Template>("Scenes/" + std::string(name));
}

}  // namespace Lumen
