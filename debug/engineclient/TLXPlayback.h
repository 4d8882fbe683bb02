#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "lumen/device/App.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Veltro {

class CallbackInterface;

// Shows a recorded game again, message by message, without its page. Each time it begins on a fresh host of
// the engine, so that the same frame always looks the same.
class TLXPlayback final : public Lumen::Component {
 public:
  enum class PlaybackState {
    eSelectRecording,
    eDestroying,
    eLoading,
    eIdle,
    eFastSeekDestroy,
    eFastSeekLoading,
    eFastSeek,
    eLoopDestroy,
    eLoopLoading,
    eExitBackToSelectRecordings
  };

  struct SampleInfo {
    std::int64_t m_id;
    std::string message;
  };

  std::int32_t CurrentFrame = 0;
  std::int32_t FrameCount = 0;

  PlaybackState State() const { return state_; }
  const std::vector<std::filesystem::path>& AvailableRecordings() const { return recordings_; }

  // By the number in that list. Throws where the recording can't be read.
  void LoadGame(std::size_t index);
  void DeleteGame(std::size_t index);

  void StartPlayback() { playing_ = true; }
  void StopPlayback() { playing_ = false; }
  void NextFrame();  // behind the last one it begins anew
  // An accurate one shows all frames up to there again, since each builds on those before.
  void PrevFrame(bool accurate);
  void SetupFastSeek(std::int32_t frame);
  void DoFastSeek(std::int32_t frame);
  // False: the game's packs aren't there yet, or it can't be read. Then the playing stops.
  bool PlayFrame();

  void Reset();
  static void SetOrientation(bool portrait);

 private:
  void WhenStarted() override;
  void EachFrame() override;
  void WhenDebugGui() override;

  void ListRecordings();
  std::int32_t CountFrames() const;
  std::vector<SampleInfo> ReadSamples(std::int32_t file) const;
  const SampleInfo& Find(std::int32_t frame);
  void TearDown(PlaybackState next);
  void ShowRecordings();
  void ShowControls();

  PlaybackState state_ = PlaybackState::eSelectRecording;
  std::vector<std::filesystem::path> recordings_;
  bool playing_ = false;
  std::int32_t fastSeekFrame_ = 0;
  std::int32_t playedFrame_ = -1;  // the latest

  // ---- The recording
  std::filesystem::path workingFolder_;
  std::string serverUrl_;
  Lumen::RuntimePlatform platform_ = Lumen::RuntimePlatform::Android;
  Lumen::Rect game_;  // on the screen that it was recorded on, from the top left
  std::int32_t fileChunkSize_ = 0;
  bool compressedStream_ = true;
  std::vector<SampleInfo> loadedBatch_;
  std::int32_t chunkOffset_ = 0;  // of the batch's first message

  Lumen::Handle<CallbackInterface> bridge_;
  bool hasAssets_ = false;  // the game's packs are on the disk
};

}  // namespace Veltro
