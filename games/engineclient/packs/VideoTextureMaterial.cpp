/*
 * Shows a wanted frame through one of at most two decoders, each with its own texture. SetFrame
 * lets Choose pick the decoder, makes it the active one and has it decode; the getters answer from
 * the active one. One that has served stays locked until Unlock, so that another sprite of the
 * same message rather gets the other.
 */
#include "games/engineclient/packs/VideoTextureMaterial.h"

#include <algorithm>
#include <ranges>

#include "games/engineclient/packs/VideoTextureMaterialImpl.h"

namespace Veltro {
namespace {

using Instance = Ref<VideoTextureMaterialImpl>;

// Whether it gets there without many frames in between, and without taking a picture from another sprite. The
// start follows the end.
bool IsGoodFor(const Instance& instance, std::int32_t frame) {
  // A decoder that already stands at the frame will do even when locked, since its picture stays.
  if (!instance->HasEverPlayed || frame == instance->Frame()) return true;
  if (instance->Locked) return false;
  // Of 60 frames, 58 and 59 are near enough to the end to go on with 0.
  return frame == instance->Frame() + 1 || (frame == 0 && instance->NumFrames() - instance->Frame() < 3);
}

std::int32_t CostOf(const Instance& instance, std::int32_t frame) {
  const std::int32_t ahead = frame - instance->Frame();
  // Going back means going round: with 60 frames, from 13 to 5 costs -8 + 1 + 60 = 53. The 1000
  // for a locked one outweighs the way in a video of fewer than 1000 frames.
  return (ahead >= 0 ? ahead : ahead + 1 + instance->NumFrames()) + (instance->Locked ? 1000 : 0);
}

}  // namespace

VideoTextureMaterial::VideoTextureMaterial(const DeserializerNode& node, BufferedFileStream& stream)
    : implementations_{VideoTextureMaterialImpl::Create(node, stream)}, active_(implementations_.front()) {}

VideoTextureMaterial::~VideoTextureMaterial() = default;

std::uint32_t VideoTextureMaterial::Hash() const { return active_->Source().Hash; }
std::uint32_t VideoTextureMaterial::Width() const { return active_->Source().Width; }
std::uint32_t VideoTextureMaterial::Height() const { return active_->Source().Height; }
std::uint32_t VideoTextureMaterial::FrameRateScale() const { return active_->FrameRateScale(); }
std::int32_t VideoTextureMaterial::NumFrames() const { return active_->NumFrames(); }
const Ref<Lumen::Texture>& VideoTextureMaterial::MyMaterial() const { return active_->MyMaterial(); }

void VideoTextureMaterial::SetFrame(std::int32_t frame) {
  // A video that can't be decoded has 0 frames, so that no frame gets past this.
  if (implementations_.empty() || frame < 0 || frame >= NumFrames()) return;
  active_ = Choose(frame);
  active_->SetFrame(frame);
}

Ref<VideoTextureMaterialImpl> VideoTextureMaterial::Choose(std::int32_t frame) {
  const auto good = std::ranges::find_if(
      implementations_, [frame](const Instance& instance) { return IsGoodFor(instance, frame); });
  if (good != implementations_.end()) return *good;
  // The clone has no decoder until its SetFrame opens one.
  if (implementations_.size() < maxInstances) return implementations_.emplace_back(active_->Clone());
  return *std::ranges::min_element(implementations_ | std::views::reverse, {},
                                   [frame](const Instance& instance) { return CostOf(instance, frame); });
}

void VideoTextureMaterial::IncrementRefs() {
  ++refCount_;
  for (const Instance& instance : implementations_) instance->Initialize();
}

void VideoTextureMaterial::DecementRefs() {
  if (--refCount_ != 0) return;
  for (const Instance& instance : implementations_) instance->Uninitialize();
}

void VideoTextureMaterial::Unlock() {
  for (const Instance& instance : implementations_) instance->Locked = false;
}

void VideoTextureMaterial::Dispose() {
  for (const Instance& instance : implementations_) instance->Dispose();
  // active_ stays, and the getters still answer from it.
  implementations_.clear();
}

}  // namespace Veltro
