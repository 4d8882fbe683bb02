/*
 * Reads sound files into memory and mixes them for an SDL audio device. Three threads meet here:
 * the caller's, which adds and steers voices, the reader, which decodes the files, opens the
 * device and then hands over all sounds at once, and the one on which SDL calls Mix for each
 * buffer. What they share is guarded by the mutex. The sounds don't change after they are handed
 * over, so voices may point into them.
 */
#include "sandbox/kit/SoundMixer.h"

#include <sndfile.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>
#include <memory>
#include <stdexcept>

namespace Ferrowane {
namespace {

constexpr int Rate = 22'050;
constexpr int Buffer = 256;                   // samples, some 12 ms
// The most a fader moves in one sample. This one is about .0015, so the way from 0 to 1 takes some
// 662 samples.
constexpr float Quickly = 1 / (.03f * Rate);  // so that it seems to be at once
constexpr float Softly = 1 / (.1f * Rate);    // so that nothing seems to be cut off
constexpr float Gently = 1 / (.4f * Rate);
constexpr int LongestSeconds = 300;

// One channel, as the device plays it.
std::vector<float> ReadSound(const std::filesystem::path& path) {
  SF_INFO info{};
  const std::unique_ptr<SNDFILE, decltype(&sf_close)> file(sf_open(path.c_str(), SFM_READ, &info), &sf_close);
  if (!file) throw std::runtime_error(sf_strerror(nullptr));
  // Limited before the cast, which would turn 257 channels into 1.
  const auto channels = static_cast<Uint8>(std::min(info.channels, 255));
  const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> stream(
      SDL_NewAudioStream(AUDIO_F32SYS, channels, info.samplerate, AUDIO_F32SYS, 1, Rate),
      &SDL_FreeAudioStream);
  if (!stream) throw std::runtime_error(SDL_GetError());

  std::array<float, 8192> block;
  const sf_count_t most = std::ssize(block) / info.channels;
  sf_count_t left = sf_count_t{LongestSeconds} * info.samplerate;
  // Ends with the file or when nothing is left of the longest time, since then no frames are asked
  // for.
  while (const sf_count_t read = sf_readf_float(file.get(), block.data(), std::min(most, left))) {
    left -= read;
    SDL_AudioStreamPut(stream.get(), block.data(), static_cast<int>(read * info.channels * sizeof(float)));
  }
  // The converter holds back some samples until it is flushed, and the end of the sound would be
  // missing.
  SDL_AudioStreamFlush(stream.get());
  std::vector<float> samples(SDL_AudioStreamAvailable(stream.get()) / sizeof(float));
  // A looping voice would go back to the first sample of an empty sound, which doesn't exist.
  if (samples.empty()) throw std::runtime_error("there is nothing in it");
  SDL_AudioStreamGet(stream.get(), samples.data(), static_cast<int>(samples.size() * sizeof(float)));
  return samples;
}

}  // namespace

// On its way down it lands on exactly 0, which the comparisons in HasEnded, Mix and the destructor
// rely on.
float SoundMixer::Fader::Next() { return Now += std::clamp(Goal - Now, -Step, Step); }

void SoundMixer::Voice::Mix(std::span<float> samples) {
  for (float& sample : samples) {
    if (Next == Sound->size()) {
      if (!Loops) return;
      Next = 0;
    }
    sample += (*Sound)[Next++] * Loudness.Next();
  }
}

// One that is steered waits at its end, or it would begin anew.
bool SoundMixer::Voice::HasEnded() const {
  return !IsSteered && (Next == Sound->size() || (Loudness.Now == 0 && Loudness.Goal == 0));
}

// The thread starts at once and uses the other members, so it has to be the last of them. It
// copies the folders, since it may outlive the argument.
SoundMixer::SoundMixer(const std::vector<std::filesystem::path>& folders)
    : heard_{0, 0, Quickly}, reader_([this, folders](const std::stop_token& ends) { Read(folders, ends); }) {}

SoundMixer::~SoundMixer() {
  reader_.request_stop();
  // The reader sets the device without a lock, so it can be looked at only after this.
  reader_.join();
  if (!device_) return;
  Pause(true);
  {
    std::unique_lock lock(mutex_);
    // The time is limited in case the device no longer asks for samples. The lock must be gone
    // before the device is closed, since closing waits for the sound thread, and that may be
    // waiting for the lock.
    mixed_.wait_for(lock, std::chrono::milliseconds(200), [this] { return heard_.Now == 0; });
  }
  SDL_CloseAudioDevice(device_);
}

void SoundMixer::Strike(std::string_view name) {
  const std::scoped_lock lock(mutex_);
  const auto sound = sounds_.find(name);
  if (sound != sounds_.end()) voices_.push_back({&sound->second, {1, 1, Quickly}, false, false});
}

bool SoundMixer::Steer(std::string_view name, float loudness, bool loops) {
  const std::scoped_lock lock(mutex_);
  const auto sound = sounds_.find(name);
  if (sound == sounds_.end()) return false;
  // A voice that was switched off is steered no more and only fades out, so switching the sound on
  // again begins a new one.
  const auto voice = std::ranges::find_if(
      voices_, [&](const Voice& each) { return each.Sound == &sound->second && each.IsSteered; });
  const bool on = loudness > 0;
  if (voice == voices_.end()) {
    // A loop fades in, but a sound that plays once starts at its full loudness, or its beginning
    // would be lost.
    if (on) voices_.push_back({&sound->second, {loops ? 0 : loudness, loudness, Gently}, loops, true});
    return on;
  }
  voice->Loudness.Goal = loudness;
  voice->Loudness.Step = on ? Gently : Softly;
  voice->IsSteered = on;
  return on && voice->Next < voice->Sound->size();
}

void SoundMixer::SetLoudness(float loudness) {
  const std::scoped_lock lock(mutex_);
  loudness_ = loudness;
}

void SoundMixer::Pause(bool on) {
  const std::scoped_lock lock(mutex_);
  isPaused_ = on;
}

void SoundMixer::Read(const std::vector<std::filesystem::path>& folders, const std::stop_token& ends) {
  Sounds sounds;
  for (const std::filesystem::path& folder : folders) {
    std::error_code unreadable;
    std::filesystem::directory_iterator files(folder, unreadable);
    for (; files != std::filesystem::directory_iterator(); files.increment(unreadable)) {
      const std::filesystem::path& path = files->path();
      if (path.extension() != ".ogg" && path.extension() != ".wav") continue;
      // Asked before each sound, so that the destructor waits for one file at most.
      if (ends.stop_requested()) return;
      if (sounds.contains(path.stem().native())) continue;
      try {
        sounds[path.stem()] = ReadSound(path);
      } catch (const std::exception& why) {
        std::fprintf(stderr, "Ferrowane: %s: %s\n", path.c_str(), why.what());
      }
    }
  }
  if (sounds.empty() || !Open()) return;
  const std::scoped_lock lock(mutex_);
  // Until now no name was found, so no voices could gather while there was no device to play them.
  sounds_ = std::move(sounds);
}

bool SoundMixer::Open() {
  SDL_AudioSpec wanted{};
  wanted.freq = Rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 1;
  wanted.samples = Buffer;
  wanted.callback = [](void* self, Uint8* bytes, int count) {
    static_cast<SoundMixer*>(self)->Mix({reinterpret_cast<float*>(bytes), count / sizeof(float)});
  };
  wanted.userdata = this;
  device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (device_) {
    SDL_PauseAudioDevice(device_, 0);
  } else {
    std::fprintf(stderr, "Ferrowane: there is no sound: %s\n", SDL_GetError());
  }
  return device_ != 0;
}

// On the sound thread.
void SoundMixer::Mix(std::span<float> samples) {
  std::ranges::fill(samples, 0.f);
  {
    const std::scoped_lock lock(mutex_);
    heard_.Goal = isPaused_ ? 0 : loudness_;
    // Once a pause has faded to silence the voices are left alone, and so they keep their places.
    if (!isPaused_ || heard_.Now > 0) {
      for (Voice& voice : voices_) voice.Mix(samples);
      // Several voices may add up to more than 1.
      for (float& sample : samples) sample = std::clamp(sample * heard_.Next(), -1.f, 1.f);
      std::erase_if(voices_, [](const Voice& voice) { return voice.HasEnded(); });
    }
  }
  mixed_.notify_all();
}

}  // namespace Ferrowane
