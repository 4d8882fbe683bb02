/*
 * Draws a rectangle that shows a still texture, a frame of an image sequence or a frame of a
 * video. Update first settles the picture, then places it, applies mask and opacity, and activates
 * the sprite if there is something to see. Textures come from the catalogue by hash and may arrive
 * late, so failed lookups are repeated in later updates. A video is held by a counted reference,
 * which StopAnimation gives back.
 */
#include "games/engineclient/render/Sprite2d.h"

#include "base/Format.h"
#include "games/engineclient/packs/MaterialsFactory.h"

namespace Veltro {
namespace {

constexpr std::uint32_t SleepAfterFrames = 900;

}  // namespace

Sprite2d::Sprite2d(const Sprite2dCommand& command, const Lumen::Handle<Lumen::Object>& root)
    : BasePoolable(Format("Sprite2d_{0}", command.ElementId), root, SleepAfterFrames),
      TextureHash(command.Hash),
      size_{command.Width, command.Height},
      uvs_(command.UVs) {}

void Sprite2d::Update(const Sprite2dCommand& command, const MaterialsFactory& catalogue) {
  if (Relayout(command.Transforms)) awaitingTexture_ = !ShowTexture(TextureHash, catalogue);
  bool visible = command.Opacity > 0;
  if (command.Animate) {
    // Animate stands first so that it runs at zero opacity too; the other way round, && would skip
    // it and the animation would stand still.
    visible = Animate(command, catalogue) && visible;
  } else if (command.Dirty) {
    StopAnimation();
  }
  // An animation frame has cleared the flag by now, so the still texture can't replace it. If the
  // hash is neither a sequence nor a video, the flag stands and the still texture is tried.
  if (awaitingTexture_) awaitingTexture_ = !ShowTexture(command.Hash, catalogue);

  // Pages place its upper left corner, and the scene its middle.
  const Lumen::Vector3 middle{size_.X / 2, -size_.Y / 2};
  if (command.Transforms) {
    ApplyTransforms(*command.Transforms);
    Place({middle.X, middle.Y, command.Transforms->ZOverride}, {1, 1, 1}, {});
  } else {
    // A sprite of 200 by 100 at X 10, Y 20 with scale 2 gets its middle at 10 + 100 * 2 = 210 and
    // -20 - 50 * 2 = -120.
    Place(Lumen::Vector3{command.X, -command.Y, command.Z} + middle * command.Scale, command.Scale,
          command.Rotation);
  }
  ApplyMask(command.SpriteMaskInfo, {1, 1, 1, command.Opacity});
  if (visible && !awaitingTexture_) SetActive();
}

void Sprite2d::PoolAction() {
  StopAnimation();
  BasePoolable::PoolAction();
}

bool Sprite2d::ShowTexture(std::uint32_t hash, const MaterialsFactory& catalogue) {
  const auto material = catalogue.GetTextureMaterial(hash);
  if (material) Show(material->MyMaterial(), uvs_);
  return static_cast<bool>(material);
}

bool Sprite2d::Animate(const Sprite2dCommand& command, const MaterialsFactory& catalogue) {
  // Its pack has gone, but may be back.
  if (!Meshes().empty() && Meshes().front().Picture->Destroyed()) StopAnimation();
  // Looks again while nothing has been found, so a pack that arrives later is picked up. A
  // sequence wins over a video of the same hash.
  if (animationHash_ != command.Hash || (!currentImageSequence_ && !currentVideoTextureMaterial_)) {
    StopAnimation();
    animationHash_ = command.Hash;
    currentImageSequence_ = catalogue.GetImageSequence(command.Hash);
    if (!currentImageSequence_) currentVideoTextureMaterial_ = catalogue.GetVideoTexture(command.Hash);
    // Paired with the release in StopAnimation, which runs before another animation is taken, on
    // pooling and on destruction.
    if (currentVideoTextureMaterial_) currentVideoTextureMaterial_->IncrementRefs();
  }
  if (currentImageSequence_) return ShowFrameOfSequence(command.Frame, catalogue);
  if (currentVideoTextureMaterial_) ShowFrameOfVideo(command.Frame);
  return true;
}

bool Sprite2d::ShowFrameOfSequence(std::uint32_t frame, const MaterialsFactory& catalogue) {
  awaitingTexture_ = false;
  // The field is signed and wider than the frame, so its -1 equals no frame number. It changes
  // only after a frame has been shown, so one whose texture is missing is tried again.
  if (frame == currentFrame_) return true;
  const ImageSequence& sequence = *currentImageSequence_;
  if (frame >= sequence.Frames) return false;
  const auto material = catalogue.GetTextureMaterial(sequence.Sequence->at(frame));
  if (!material) return false;
  Show(material->MyMaterial(), sequence.SequenceRects->at(frame));
  currentFrame_ = frame;
  return true;
}

void Sprite2d::ShowFrameOfVideo(std::uint32_t frame) {
  awaitingTexture_ = false;
  VideoTextureMaterial& video = *currentVideoTextureMaterial_;
  const std::uint32_t scale = video.FrameRateScale();
  // With a scale of 2, frames 6 and 7 of the page both show frame 3 of the video. A scale of 0
  // stays at the first frame.
  const auto own = static_cast<std::int32_t>(scale == 0 ? 0 : frame / scale);
  if (own >= video.NumFrames()) return;  // it stays as it is
  video.SetFrame(own);
  if (Meshes().empty() || Meshes().front().Picture != video.MyMaterial()) {
    Show(video.MyMaterial(), {0, 0, 1, 1});
  }
}

void Sprite2d::StopAnimation() {
  if (currentVideoTextureMaterial_) currentVideoTextureMaterial_->DecementRefs();
  currentVideoTextureMaterial_ = nullptr;
  currentImageSequence_ = nullptr;
  currentFrame_ = -1;
}

void Sprite2d::Show(const Ref<Lumen::Texture>& texture, const Lumen::Rect& part) {
  Meshes().clear();
  // No mesh is made without a texture, so Animate can ask a mesh's Picture whether it is destroyed
  // without a null check.
  if (!texture) return;
  Lumen::Mesh2D& mesh = Meshes().emplace_back();
  // The part is turned over by starting at its far edge with a negative height: Y .25 and height
  // .5 become .75 and -.5.
  mesh.Picture = texture;
  // On a texture of the page, y grows downwards.
  mesh.Add({-size_.X / 2, -size_.Y / 2, size_.X, size_.Y},
           {part.X, part.Y + part.Height, part.Width, -part.Height}, Lumen::White);
}

}  // namespace Veltro
