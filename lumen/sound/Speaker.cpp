/*
 * Mixes the playing voices into one SDL audio device. Play hands a voice over under a lock, and
 * the sound thread moves it to a list of its own and mixes it until it ends. A third list keeps
 * each voice alive until no one else holds it, so that Follow frees it and not the sound thread.
 * The device is opened by the first Play that finds SDL's video running, and Close brings
 * everything back to the beginning. Voice stretches a clip to the device's rate and smooths
 * changes of loudness.
 */
#include "lumen/sound/Speaker.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <numeric>
#include <vector>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

constexpr int Rate = 48'000;
constexpr int Buffer = 1024;  // frames, some 20 ms

class Device {
 public:
  ~Device() { Close(); }

  void Play(const std::shared_ptr<Voice>& voice) {
    // Without a device the voice is simply not taken, so that none pile up here.
    if (!IsOpen()) return;
    // Comes before the handing over, so the sound thread can't be left as the last owner.
    all_.push_back(voice);
    const std::scoped_lock lock(mutex_);
    arriving_.push_back(voice);
  }

  void Follow() {
    if (!device_) return;
    // A count of one means that just this list holds it, so no other thread can copy or use the
    // voice any more.
    std::erase_if(all_, [](const auto& voice) { return voice.use_count() == 1; });
    if (std::exchange(paused_, App::InBackground()) != paused_) SDL_PauseAudioDevice(device_, paused_);
  }

  void Close() {
    if (device_) SDL_CloseAudioDevice(device_);  // waits for the sound thread
    device_ = 0;
    tried_ = false;
    // Needs no lock, as the callback no longer runs once the device is closed.
    arriving_.clear();
    playing_.clear();
    all_.clear();
  }

 private:
  bool IsOpen() {
    // Tries once: after a failure there is no new attempt until Close resets tried_.
    if (!tried_ && SDL_WasInit(SDL_INIT_VIDEO)) Open();
    return device_ != 0;
  }

  void Open() {
    tried_ = true;
    SDL_AudioSpec wanted{};
    wanted.freq = Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = Buffer;
    wanted.callback = [](void* self, Uint8* bytes, int count) {
      // The count is in bytes; 1024 frames of two floats are 8192 bytes, or 2048 floats.
      static_cast<Device*>(self)->Mix({reinterpret_cast<float*>(bytes), count / sizeof(float)});
    };
    wanted.userdata = this;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
      // The 0 at the end allows no changes, so SDL converts where the hardware differs and Mix can
      // rely on stereo floats at Rate.
      device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    }
    if (!device_) {
      EngineLog::Information(Veltro::Format("There is no sound: {0}", SDL_GetError()));
      return;
    }
    paused_ = false;
    // SDL opens devices paused.
    SDL_PauseAudioDevice(device_, 0);
  }

  // On the sound thread.
  void Mix(std::span<float> stereo) {
    {
      // Covers just the moving of new voices. Mixing happens outside it, so Play doesn't wait for
      // a whole buffer.
      const std::scoped_lock lock(mutex_);
      playing_.insert(playing_.end(), arriving_.begin(), arriving_.end());
      arriving_.clear();
    }
    // Voices add to what is there, so it has to start from silence.
    std::ranges::fill(stereo, 0.f);
    std::erase_if(playing_, [stereo](const auto& voice) {
      // Stays false where Mix doesn't get to return, so a voice that throws isn't asked again.
      bool goesOn = false;
      Frames::Attempt(nullptr, [&] { goesOn = voice->Mix(stereo, Rate); });
      return !goesOn;
    });
    // Several loud voices may add up to more than the range holds.
    for (float& sample : stereo) sample = std::clamp(sample, -1.f, 1.f);
  }

  SDL_AudioDeviceID device_ = 0;
  bool tried_ = false;
  bool paused_ = false;
  std::vector<std::shared_ptr<Voice>> all_;  // so that the sound thread never frees one

  std::mutex mutex_;  // held for a moment only
  std::vector<std::shared_ptr<Voice>> arriving_;
  std::vector<std::shared_ptr<Voice>> playing_;  // of the sound thread
};

Device device;

const Veltro::ProcessState freshSpeaker([] { device.Close(); });

// Input is looked at in the background too.
const FrameWork follow(Phase::Input, 100, [] { device.Follow(); });

}  // namespace

Voice::Voice(Veltro::Ref<AudioClip> clip) : clip_(std::move(clip)) {
  // Made here, so that the sound thread needn't allocate it.
  if (clip_->Source()) block_.resize(static_cast<std::size_t>(Buffer) * clip_->Channels());
}

// What has neither one channel nor two is heard from the middle.
Voice::Stereo Voice::Read(std::size_t frame) {
  const auto channels = static_cast<std::size_t>(clip_->Channels());
  const float* samples = clip_->Source() ? Streamed(frame) : &clip_->Samples()[frame * channels];
  if (channels == 2) return {samples[0], samples[1]};
  const float middle = std::accumulate(samples, samples + channels, 0.f) / static_cast<float>(channels);
  return {middle, middle};
}

const float* Voice::Streamed(std::size_t frame) {
  const auto channels = static_cast<std::size_t>(clip_->Channels());
  // A source is sent back to its start only; a frame further on is reached by reading up to it
  // below.
  if (frame < blockFirst_) {
    clip_->Source()->MoveTo(0);
    blockEnd_ = 0;
  }
  // Fills block after block without leaving one out, since a source gives the samples in turn. A
  // clip of 2500 frames comes as 0 to 1024, to 2048 and to 2500. It ends because frame is below
  // the clip's count.
  while (frame >= blockEnd_) {
    blockFirst_ = blockEnd_;
    blockEnd_ = std::min(blockFirst_ + Buffer, clip_->Count());
    // Where a source fills less than asked, there is silence and not the last block again.
    std::ranges::fill(block_, 0.f);
    clip_->Source()->Fill(std::span(block_).first((blockEnd_ - blockFirst_) * channels));
  }
  return &block_[(frame - blockFirst_) * channels];
}

bool Voice::Mix(std::span<float> stereo, int rate) {
  const bool silent = Paused || Ended;
  // Nothing is left to fade out. A paused voice stays in the list, an ended one leaves it.
  if (silent && reached_ <= 0) return !Ended;
  const float wanted = silent ? 0 : Loudness.load();
  // Negative until the voice is first heard, so that a sound begins at its loudness and isn't
  // faded in.
  if (reached_ < 0) reached_ = wanted;

  const std::size_t count = clip_->Count();
  const double speed = static_cast<double>(clip_->Rate()) / rate;
  // Read once, so that the whole buffer goes by the same value even if the source changes it
  // meanwhile.
  const bool loops = Loops;
  // It gets there gradually, since a jump would click.
  const float step = (wanted - reached_) / static_cast<float>(stereo.size() / 2);
  for (std::size_t i = 0; i + 1 < stereo.size(); i += 2) {
    if (next_ >= static_cast<double>(count)) {
      // What is left of the buffer gets nothing from this voice.
      if (!loops) return false;
      // Keeps the fraction and so the rhythm: 6001.5 in a clip of 6000 frames goes on at 1.5.
      next_ = std::fmod(next_, static_cast<double>(count));
    }
    const auto frame = static_cast<std::size_t>(next_);
    // Keeps both neighbours while the position stays between them. At the seam of a loop this
    // matters for streams too: the first frame is already read while the last one still sounds,
    // and reading that again would mean starting over.
    if (frame != before_) {
      soundBefore_ = frame == behind_ ? soundBehind_ : Read(frame);
      before_ = frame;
      // After the last frame comes the first one in a loop; otherwise the last frame is held.
      behind_ = frame + 1 < count ? frame + 1 : loops ? 0 : frame;
      soundBehind_ = behind_ == frame ? soundBefore_ : Read(behind_);
    }
    // At 2.25 it is a quarter of the way from frame 2 to frame 3.
    const auto part = static_cast<float>(next_ - static_cast<double>(frame));
    reached_ += step;
    for (std::size_t side = 0; side < 2; ++side) {
      stereo[i + side] += reached_ * std::lerp(soundBefore_[side], soundBehind_[side], part);
    }
    next_ += speed;
  }
  // Drops the rounding errors of the steps, so that a fade to silence ends at exactly 0 and the
  // test at the top holds.
  reached_ = wanted;
  return !Ended;
}

void Speaker::Play(const std::shared_ptr<Voice>& voice) { device.Play(voice); }

}  // namespace Lumen
