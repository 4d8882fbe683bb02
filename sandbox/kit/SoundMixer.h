#pragma once

#include <SDL_audio.h>

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <span>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace Ferrowane {

// Plays the sounds of packages on a device of its own. They are known by the names of their files, and silent
// until all have been read.
class SoundMixer {
 public:
  // A sound is taken from the first folder that has it.
  explicit SoundMixer(const std::vector<std::filesystem::path>& folders);
  ~SoundMixer();  // fades out, which takes a moment

  // Plays it to its end, whatever follows.
  void Strike(std::string_view name);
  // Plays it once, for as long as it stays on. False: there is nothing more to hear.
  bool Sustain(std::string_view name, bool on) { return Steer(name, on ? 1 : 0, false); }
  void Loop(std::string_view name, float loudness) { Steer(name, loudness, true); }

  void SetLoudness(float loudness);  // of all together
  void Pause(bool on);               // later, all goes on where it was

 private:
  using Samples = std::vector<float>;
  using Sounds = std::map<std::string, Samples, std::less<>>;

  // Reaches its goal gradually, since a jump would click.
  struct Fader {
    float Now;
    float Goal;
    float Step;  // the most from one sample to the next
    float Next();
  };
  struct Voice {
    const Samples* Sound;
    Fader Loudness;
    bool Loops;
    bool IsSteered;
    std::size_t Next = 0;

    void Mix(std::span<float> samples);
    bool HasEnded() const;
  };

  bool Steer(std::string_view name, float loudness, bool loops);
  void Read(const std::vector<std::filesystem::path>& folders, const std::stop_token& ends);
  bool Open();
  void Mix(std::span<float> samples);

  std::mutex mutex_;  // held for a moment only, since the sound thread needs it
  std::condition_variable mixed_;
  Sounds sounds_;
  std::vector<Voice> voices_;
  float loudness_ = 1;
  bool isPaused_ = false;
  Fader heard_;

  SDL_AudioDeviceID device_ = 0;  // of the reader, until that has ended
  std::jthread reader_;
};

}  // namespace Ferrowane
