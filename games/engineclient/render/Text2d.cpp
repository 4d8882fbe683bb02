/*
 * Builds the meshes of a text from its glyph lists and places them on the page. Update reads the
 * glyphs anew only after a change of layout or a dirty command, and otherwise just moves and
 * colours the meshes it has. UpdateMeshes gathers the glyphs by texture and replaces the shown
 * meshes in one step at the end.
 */
#include "games/engineclient/render/Text2d.h"

#include <algorithm>

#include "base/Format.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/packs/MaterialsFactory.h"

namespace Veltro {
namespace {

constexpr std::uint32_t ForgetAfterFrames = 60;
constexpr std::size_t PointsPerGlyph = 6;  // two triangles, of which the first has all that is needed

Lumen::Color GetRGBAColor(std::uint32_t packed) {
  // Older packs mean whole numbers.
  const float full = TovianNativeFactory::MANIFEST_VERSION.MatchesOrExceeds(2, 0) ? 255 : 1;
  // Red is the highest byte and alpha the lowest: divided by 255, 0xff0000ff is opaque red. With
  // an older manifest a byte of 1 already means full.
  const auto channel = [&](int shift) { return static_cast<float>((packed >> shift) & 0xff) / full; };
  return {channel(24), channel(16), channel(8), channel(0)};
}

// Where a text lies in the box that its chain gives it.
Lumen::Vector3 PlaceInBox(const TransformCommand& chain) {
  // Centred text with width 200 and ScaleY .5 moves left by .5 * 200 * .5 = 50. With height 40 it
  // moves by .5 * 24 * .25 = 3 in Y, and at full scale by nothing.
  const float ofWidth = chain.Alignment == 2 ? 1 : chain.Alignment == 1 ? .5f : 0;
  return {-chain.ScaleY * chain.Width * ofWidth, (1 - chain.ScaleY) * (chain.Height - 16) * .25f,
          chain.ZOverride};
}

}  // namespace

Text2d::Text2d(std::uint32_t id, const Lumen::Handle<Lumen::Object>& root)
    : BasePoolable(Format("Text2d_{0}", id), root, ForgetAfterFrames) {}

void Text2d::Update(Text2dCommand& command, const MaterialsFactory& catalogue) {
  // Relayout stands first so that it also runs for dirty commands.
  if (Relayout(command.Transforms) || command.Dirty) {
    command.FullRebuild();
    UpdateMeshes(command, catalogue, Meshes());
  }

  if (const auto& chain = command.Transforms) {
    ApplyTransforms(*chain);
    Place(PlaceInBox(*chain), {chain->ScaleY, chain->ScaleY, 1}, {});
  } else {
    Place({command.Position.X, -command.Position.Y, command.Position.Z}, command.Scale, command.Rotation);
  }
  ApplyMask(command.TextMaskInfo, GetRGBAColor(command.TextColor));
  SetActive();
}

void Text2d::UpdateMeshes(const Text2dCommand& command, const MaterialsFactory& catalogue,
                          std::vector<Lumen::Mesh2D>& shown) {
  std::vector<std::uint32_t> hashes;  // of the meshes
  std::vector<Lumen::Mesh2D> meshes;
  for (std::size_t glyph = 0; glyph < command.CharacterTextureHashes.size(); ++glyph) {
    const std::uint32_t hash = command.CharacterTextureHashes[glyph];
    // It still has its six points in the lists, which is why the offsets below go by the glyph's
    // index and not by a count of drawn ones.
    if (hash == 0) continue;  // a blank
    const auto mesh = static_cast<std::size_t>(std::ranges::find(hashes, hash) - hashes.begin());
    if (mesh == hashes.size()) {
      const auto material = catalogue.GetTextureMaterial(hash);
      // Everything so far is in local lists, so leaving here keeps the old glyphs whole.
      if (!material) return;
      hashes.push_back(hash);
      meshes.emplace_back().Picture = material->MyMaterial();
    }
    if (!meshes[mesh].Picture) continue;
    // Needs at least three points from this glyph's offset on. Corners (10, 20) and (18, 20) with
    // a third point at Y 32 give a rectangle at (10, -32), 8 wide and 12 high.
    const auto places = std::span(command.CharacterPositions).subspan(glyph * PointsPerGlyph, 3);
    const auto spots = std::span(command.CharacterUVs).subspan(glyph * PointsPerGlyph, 3);
    meshes[mesh].Add({places[0].X, -places[2].Y, places[1].X - places[0].X, places[2].Y - places[0].Y},
                     {spots[0].X, spots[2].Y, spots[1].X - spots[0].X, spots[0].Y - spots[2].Y},
                     Lumen::White);
  }
  shown = std::move(meshes);
}

}  // namespace Veltro
