#pragma once

#include <string>
#include <vector>

#include "base/Event.h"
#include "lumen/assets/Asset.h"
#include "lumen/drawing/Sprite.h"

namespace Lumen {

// A texture and its sprites, each with a name: "Icons.spriteatlas#Coin".
//
//   {"Texture": "Icons.png", "Sprites": [{"name": "Coin", "Area": [0, 0, 64, 64]}]}
class SpriteAtlas final : public Asset {
 public:
  // Somebody needs the atlas of that name. Who has it calls back, at once or later.
  static Veltro::Event<std::string, Veltro::Listener<Veltro::Ref<SpriteAtlas>>> Requested;

  Veltro::Ref<Lumen::Texture> Texture;
  std::vector<Veltro::Ref<Sprite>> Sprites;

  void WhenLoaded() override;
};

}  // namespace Lumen
