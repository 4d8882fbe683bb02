#pragma once

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Image;
class Label;
}  // namespace Lumen

// What full-screen templates hold. Field names are those of the templates.
namespace Veltro::Prefabs::Views {

class ApplicationPreloaderProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LoadingText;
  Lumen::Handle<Lumen::Image> LoadingBar;
  Lumen::Handle<Lumen::Image> GameLogo;
};

class LobbyProperties : public PrefabBehaviour {};

}  // namespace Veltro::Prefabs::Views
