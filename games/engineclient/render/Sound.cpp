/*
 * Plays clips through an audio source on a scene object that is made once and used again for later
 * plays. Play swaps in a new stream, which decodes samples when Fill is called for them. Volume
 * and mute are stored apart and reach the source together through SetEffectiveVolume. When the
 * source is gone, the calls still update the stored state.
 */
#include "games/engineclient/render/Sound.h"

#include <cstddef>
#include <memory>
#include <span>
#include <utility>

#include "base/Format.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

// What the sound thread reads. Each play has its own, since that thread may still be at the end of the last
// one.
class DecodedSamples final : public Lumen::SampleSource {
 public:
  explicit DecodedSamples(Ref<AudioClipMaterial> clip) : clip_(std::move(clip)) {}

  void Fill(std::span<float> samples) override {
    clip_->decodeSampleRange(static_cast<std::int32_t>(position_), samples);
    // Counts the floats handed out, so that the next call reads on without a gap unless MoveTo
    // comes between.
    position_ += samples.size();
  }
  void MoveTo(std::size_t position) override { position_ = position; }

 private:
  const Ref<AudioClipMaterial> clip_;
  std::size_t position_ = 0;
};

Ref<Lumen::AudioClip> StreamedClip(const Ref<AudioClipMaterial>& clip) {
  const auto length = static_cast<std::size_t>(clip->Cells());
  auto streamed = MakeRef<Lumen::AudioClip>(std::make_shared<DecodedSamples>(clip), length, clip->Channels(),
                                            clip->SampleRate());
  streamed->SetName(Format("TovianClip_{0}", clip->Hash()));
  return streamed;
}

}  // namespace

Sound::Sound(const Lumen::Handle<Lumen::Object>& root)
    : object_(Lumen::Object::Make(UNASSIGNED_NAME, root)), source_(object_->Add<Lumen::AudioSource>()) {
  object_->SetActive(false);
}

bool Sound::IsDone() const { return !source_ || (!source_->Playing() && !source_->Loop && !isPaused_); }

void Sound::Play(const SoundCommand& command, const Ref<AudioClipMaterial>& clip, bool masterMute) {
  SetActive(true);
  id_ = command.InstanceId;
  materialId_ = command.AudioClipHash;
  volume_ = command.Volume;
  muted_ = masterMute;
  isPaused_ = false;
  // The ids and flags are set by now, so Id() answers for this play even without a source, and
  // IsDone() is true at once.
  if (!source_) return;

  object_->SetName(Format("Sound_{0}_{1}", id_, materialId_));
  // Dropped first, so that a missing or empty clip leaves silence and not the last play's sound.
  source_->Clip = nullptr;
  const bool isDecoded = clip && clip->Cells() > 0;
  if (isDecoded) Lumen::Frames::Attempt(source_.Get(), [&] { source_->Clip = StreamedClip(clip); });
  // Any count but 0 loops without end: 3 does the same as 1, and IsDone() then stays false while
  // the source exists.
  source_->Loop = command.LoopCount != 0;
  SetEffectiveVolume();
  source_->Play();
}

void Sound::SetVolume(float volume) {
  volume_ = volume;
  SetEffectiveVolume();
}

void Sound::SetMute(bool muted) {
  muted_ = muted;
  SetEffectiveVolume();
}

void Sound::Pause() {
  isPaused_ = true;
  if (source_) source_->Pause();
}

void Sound::Resume() {
  isPaused_ = false;
  if (source_) source_->Unpause();
}

void Sound::UnregisterAudioClip() {
  if (source_) source_->Clip = nullptr;
}

void Sound::Dispose() {
  if (object_) object_->Destroy();
}

void Sound::SetActive(bool active) {
  active_ = active;
  if (object_) object_->SetActive(active);
}

void Sound::SetEffectiveVolume() {
  // The stored volume outlives a mute: .4 goes out as 0 while muted and as .4 again afterwards.
  if (source_) source_->SetVolume(muted_ ? 0 : volume_);
}

}  // namespace Veltro
