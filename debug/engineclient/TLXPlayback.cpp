#include "debug/engineclient/TLXPlayback.h"

#include <boost/describe/enum_from_string.hpp>
#include <functional>
#include <utility>

#include "base/Classes.h"
#include "core/log/Log.h"
#include "framework/app/OrientationManager.h"
#include "games/engineclient/IHaldenConnection.h"
#include "games/engineclient/host/CallbackInterface.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/packs/TovianFiles.h"
#include "games/engineclient/render/TovianCamera.h"
#include "games/engineclient/render/TovianObjects.h"
#include "games/engineclient/tools/GzipFile.h"
#include "games/engineclient/tools/TLXRecorder.h"
#include "games/kit/native/PavexConstants.h"
#include "lumen/debug/DebugGui.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Files.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"

namespace Veltro {

namespace fs = std::filesystem;

using Lumen::DebugGui;

namespace {

constexpr int UsualFrameRate = 60;
constexpr int FontSize = 30;
constexpr float UsualWidth = 768;  // of a screen, on which the controls have their plain size

KeptJson ReadJson(const fs::path& file) { return KeptJson::Parse(Lumen::Files::Read(file)); }

}  // namespace

DESCRIBE(TLXPlayback, (Lumen::Component), ())

// ---- Recordings

void TLXPlayback::WhenStarted() { ListRecordings(); }

void TLXPlayback::ListRecordings() {
  recordings_.clear();
  create_directories(TLXRecorder::Recordings());
  for (const auto& entry : fs::directory_iterator(TLXRecorder::Recordings())) {
    if (entry.is_directory()) recordings_.push_back(entry.path());
  }
  state_ = PlaybackState::eSelectRecording;
}

void TLXPlayback::DeleteGame(std::size_t index) {
  Lumen::Files::DeleteTree(recordings_.at(index));
  ListRecordings();
}

void TLXPlayback::LoadGame(std::size_t index) {
  workingFolder_ = recordings_.at(index);
  loadedBatch_.clear();
  const KeptJson manifest = ReadJson(workingFolder_ / TLXRecorder::ManifestFile);
  const auto number = [&](std::string_view key) { return (*manifest)[key].AsFloat(); };
  serverUrl_ = (*manifest)["server_url"].AsString();
  game_ = {number("game_x_offset"), number("game_y_offset"), number("game_width"), number("game_height")};
  fileChunkSize_ = (*manifest)["streaming_frequency"].AsInt();
  compressedStream_ = (*manifest)["compressed_stream"].AsBool();
  const auto rate = manifest->Find("target_frame_rate");
  Lumen::FrameTime::SetTargetRate(rate ? rate->AsInt() : UsualFrameRate);
  boost::describe::enum_from_string(manifest->TextOf("platform").c_str(), platform_);
  FrameCount = fileChunkSize_ > 0 ? CountFrames() : 0;
  CurrentFrame = 0;
  if (FrameCount > 0) Find(0);
  SetOrientation(game_.Width < game_.Height);
  state_ = PlaybackState::eDestroying;
}

// A recording that has broken off ends with the last file that is whole.
std::int32_t TLXPlayback::CountFrames() const {
  const fs::path outro = workingFolder_ / TLXRecorder::OutroFile;
  if (exists(outro)) return (*ReadJson(outro))["message_count"].AsInt();
  std::int32_t files = 0;
  while (exists(workingFolder_ / TLXRecorder::StreamFile(files, compressedStream_))) ++files;
  while (--files >= 0) {
    try {
      return files * fileChunkSize_ + static_cast<std::int32_t>(ReadSamples(files).size());
    } catch (...) {
      Log::Warn(this, "The recording ends earlier: {0}", CurrentFailure());
    }
  }
  return 0;
}

std::vector<TLXPlayback::SampleInfo> TLXPlayback::ReadSamples(std::int32_t file) const {
  const fs::path path = workingFolder_ / TLXRecorder::StreamFile(file, compressedStream_);
  const KeptJson stream =
      KeptJson::Parse(compressedStream_ ? GzipFile::Read(path) : Lumen::Files::Read(path));
  std::vector<SampleInfo> samples;
  for (const JsonValue sample : (*stream)["samples"].EachItem()) {
    samples.push_back({sample["m_id"].AsLong(), sample["message"].AsString()});
  }
  return samples;
}

const TLXPlayback::SampleInfo& TLXPlayback::Find(std::int32_t frame) {
  const std::int32_t file = frame / fileChunkSize_;
  if (loadedBatch_.empty() || chunkOffset_ != file * fileChunkSize_) {
    loadedBatch_ = ReadSamples(file);
    chunkOffset_ = file * fileChunkSize_;
  }
  const auto place = static_cast<std::size_t>(frame - chunkOffset_);
  if (place >= loadedBatch_.size()) throw Exception(Format("The recording has no frame {0}", frame));
  return loadedBatch_[place];
}

// ---- Playing

void TLXPlayback::EachFrame() {
  using enum PlaybackState;
  switch (state_) {
    case eSelectRecording:
      return;
    case eDestroying:
      return TearDown(eLoading);
    case eFastSeekDestroy:
      return TearDown(eFastSeekLoading);
    case eLoopDestroy:
      return TearDown(eLoopLoading);
    case eLoading:
    case eLoopLoading:
    case eFastSeekLoading:
      if (!bridge_) Reset();
      if (hasAssets_) state_ = state_ == eFastSeekLoading ? eFastSeek : eIdle;
      return;
    case eIdle:
      if (playing_ && PlayFrame()) NextFrame();
      return;
    case eFastSeek:
      DoFastSeek(fastSeekFrame_);
      state_ = eIdle;
      return;
    case eExitBackToSelectRecordings:
      TearDown(eSelectRecording);
      return SetOrientation(false);
  }
}

void TLXPlayback::TearDown(PlaybackState next) {
  TovianNativeFactory::Destroy();
  state_ = next;
}

void TLXPlayback::Reset() {
  TovianNativeFactory::RecordingMode = false;
  const auto connection = TovianNativeFactory::Setup(platform_, false);
  connection->SetCallbackHandler([](const char* event, const char* values) {
    Lumen::EngineLog::Information(Format("p1:{0} p2:{1}", event, values));
  });
  bridge_ = connection->GetCallbackInterface();
  const auto objects = TovianObjects::Instance();
  objects->Owner().Get<TovianFiles>()->GameAssetBasePath = PavexConstants::GameCachePath();
  if (const auto camera = TovianCamera::Instance()) {
    camera->IsPortrait = game_.Width < game_.Height;
    camera->SetGameViewRectangle(game_.X, game_.Y, game_.Width, game_.Height);
    camera->Camera->Depth = 0;
  }
  objects->Init();
  hasAssets_ = false;
  bridge_->Preload(serverUrl_, Listener<>(this, [this] {
                     hasAssets_ = true;
                     Lumen::EngineLog::Information("Assets Loaded");
                   }));
  bridge_->Prepare();
  CurrentFrame = 0;
  playedFrame_ = -1;
}

bool TLXPlayback::PlayFrame() {
  if (!hasAssets_ || FrameCount <= 0) return false;
  try {
    const SampleInfo& sample = Find(CurrentFrame);
    playedFrame_ = CurrentFrame;
    if (bridge_) bridge_->Message(sample.message);
    return true;
  } catch (...) {
    Log::Warn(this, "The recording stops: {0}", CurrentFailure());
    playing_ = false;
    return false;
  }
}

void TLXPlayback::NextFrame() {
  if (FrameCount <= 0) return;
  if (CurrentFrame + 1 == FrameCount) {
    state_ = PlaybackState::eLoopDestroy;
  } else {
    CurrentFrame = (CurrentFrame + 1) % FrameCount;
  }
}

void TLXPlayback::PrevFrame(bool accurate) {
  if (FrameCount <= 0) return;
  CurrentFrame = (CurrentFrame > 0 ? CurrentFrame : FrameCount) - 1;
  if (accurate) SetupFastSeek(CurrentFrame);
}

void TLXPlayback::SetupFastSeek(std::int32_t frame) {
  playing_ = false;
  fastSeekFrame_ = frame;
  state_ = PlaybackState::eFastSeekDestroy;
}

void TLXPlayback::DoFastSeek(std::int32_t frame) {
  for (std::int32_t i = 0; i < frame; ++i) {
    CurrentFrame = i;
    if (!PlayFrame()) return;
  }
}

void TLXPlayback::SetOrientation(bool portrait) {
  using enum Lumen::ScreenOrientation;
  OrientationManager::SetAutoRotation(portrait);
  Lumen::Screen::SetOrientation(portrait ? Portrait : LandscapeLeft);
}

// ---- The menu

void TLXPlayback::WhenDebugGui() {
  DebugGui::SetFontSize(FontSize);
  if (state_ == PlaybackState::eSelectRecording) {
    ShowRecordings();
  } else {
    ShowControls();
  }
}

void TLXPlayback::ShowRecordings() {
  const auto width = static_cast<float>(Lumen::Screen::Width());
  const float scale = width / UsualWidth;
  const float height = 50 * scale;
  const float aside = 100 * scale;
  float y = 0;
  std::function<void()> press;  // may change the list, or throw
  for (std::size_t i = 0; i < recordings_.size(); ++i, y += height + 10) {
    if (DebugGui::Button({10, y, width - (aside + 30), height}, recordings_[i].filename().native())) {
      press = [this, i] { LoadGame(i); };
    }
    if (DebugGui::Button({width - (aside + 10), y, aside, height}, "Delete")) {
      press = [this, i] { DeleteGame(i); };
    }
  }
  if (DebugGui::Button({10, y, width - 20, height}, "Return to lobby")) Lumen::World::Load("TestGame");
  if (press) press();
}

void TLXPlayback::ShowControls() {
  const auto width = static_cast<float>(Lumen::Screen::Width());
  const float unit = 50 * width / UsualWidth;
  const float left = width - (3 * unit + 30);
  DebugGui::Label({left, 10, 3 * unit + 20, unit}, Format("Frame: {0}", CurrentFrame));
  const bool canStep = state_ == PlaybackState::eIdle;  // else the frame would be left out
  if (DebugGui::Button({width - (unit + 10), unit + 20, unit, unit}, "Step -1") && canStep) {
    PrevFrame(false);
    PlayFrame();
  }
  if (DebugGui::Button({width - (2 * unit + 20), unit + 20, unit, unit}, "Step +1") && canStep) {
    // Playing ends one ahead, and the frame that would be left out may load pictures.
    if (playedFrame_ != CurrentFrame) PlayFrame();
    NextFrame();
    PlayFrame();
  }
  if (DebugGui::Button({left, unit + 20, unit, unit}, playing_ ? "Stop" : "Play")) playing_ = !playing_;
  if (DebugGui::Button({left, 2 * unit + 30, 3 * unit + 20, unit}, "Dispose")) {
    state_ = PlaybackState::eExitBackToSelectRecordings;
  }
}

}  // namespace Veltro
