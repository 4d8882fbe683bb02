/*
 * Reads a spriteatlas file, which is JSON as a whole, into a new atlas. WhenLoaded then gives the
 * atlas's texture to each sprite, so the entries in the file needn't name one.
 */
#include "lumen/drawing/SpriteAtlas.h"

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "lumen/assets/AssetKind.h"
#include "lumen/assets/FileReader.h"

namespace Lumen {

DESCRIBE(SpriteAtlas, (Asset), (Texture, Sprites))

namespace {

const AssetKind spriteAtlas(
    "spriteatlas", typeid(SpriteAtlas), [](const AssetFile& file) -> Veltro::Ref<Asset> {
      auto atlas = Veltro::MakeRef<SpriteAtlas>();
      FileReader(std::string(file.Path), *atlas).Read(*Veltro::KeptJson::Parse(file.Bytes));
      return atlas;
    });

const Veltro::ProcessState freshSpriteAtlas([] { SpriteAtlas::Requested.RemoveAll(); });

}  // namespace

Veltro::Event<std::string, Veltro::Listener<Veltro::Ref<SpriteAtlas>>> SpriteAtlas::Requested;

void SpriteAtlas::WhenLoaded() {
  // Replaces a texture that a sprite brought along itself.
  for (const auto& sprite : Sprites) sprite->Texture = Texture;
}

}  // namespace Lumen
