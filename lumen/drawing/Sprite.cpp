/*
 * Makes sprites out of textures and lets png and jpg files be loaded as sprites. ReadSprite first
 * builds one that spans the whole picture, then lets the JSON beside it overwrite what it names,
 * so a missing file or field leaves the defaults.
 */
#include "lumen/drawing/Sprite.h"

#include "base/Classes.h"
#include "lumen/assets/AssetKind.h"
#include "lumen/assets/FileReader.h"

namespace Lumen {

DESCRIBE(Sprite, (Asset), (Texture, Area, Pivot, Border))

namespace {

// Border and pivot stand in the file beside the picture.
Veltro::Ref<Asset> ReadSprite(const AssetFile& file) {
  auto sprite = Sprite::FromTexture(file.As<Texture>());
  if (const auto beside = file.Beside("json")) {
    FileReader(std::string(file.Path), *sprite).Read(*Veltro::KeptJson::Parse(*beside));
  }
  return sprite;
}

const AssetKind spritePng("png", typeid(Sprite), ReadSprite);
const AssetKind spriteJpeg("jpg", typeid(Sprite), ReadSprite);

}  // namespace

Veltro::Ref<Sprite> Sprite::FromTexture(Veltro::Ref<Lumen::Texture> texture) {
  auto sprite = Veltro::MakeRef<Sprite>();
  sprite->SetName(texture->Name());
  sprite->Area = {0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
  // Comes last, since the lines above still read name and size through the parameter.
  sprite->Texture = std::move(texture);
  return sprite;
}

Rect Sprite::Part() const {
  const Vector2 texture{static_cast<float>(Texture->Width()), static_cast<float>(Texture->Height())};
  // An area of 4, 0, 4, 4 in a texture of 8x4 gives 0.5, 0, 0.5, 1.
  const Vector2 from = Area.Min() / texture;
  const Vector2 size = Area.Size() / texture;
  return {from.X, from.Y, size.X, size.Y};
}

}  // namespace Lumen
