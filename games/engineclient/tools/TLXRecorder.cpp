#include "games/engineclient/tools/TLXRecorder.h"

#include <utility>

#include "base/Clock.h"
#include "base/Json.h"
#include "core/log/Log.h"
#include "framework/ui/text/GroupedText.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/render/TovianCamera.h"
#include "games/engineclient/tools/DebugUtils.h"
#include "games/engineclient/tools/GzipFile.h"
#include "games/engineclient/tools/OnScreenDebug.h"
#include "lumen/assets/Resources.h"
#include "lumen/assets/Template.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

constexpr float BytesPerMegabyte = 1'048'576;

std::string FolderTimeText(DateTime time) {
  return Format("{0}{1}{2}_{3}", time.Year(), TwoDigits(time.Month()), TwoDigits(time.Day()),
                Replace(time.TimeText(), ":", "_"));
}

}  // namespace

void TLXRecorder::SwitchOn() {
  TovianNativeFactory::RecordingMode = true;
  if (const auto tools = Lumen::Resources::Load<Lumen::Template>("EngineDebug")) {
    Lumen::Instantiate(tools)->Persist();
  }
}

fs::path TLXRecorder::Recordings() { return Lumen::App::Paths().Persistent / RecordingsFolder; }

std::string TLXRecorder::StreamFile(std::int64_t number, bool compressed) {
  return Format("stream_{0}.json{1}", number, compressed ? ".gz" : "");
}

TLXRecorder::~TLXRecorder() {
  Lumen::Frames::Attempt(nullptr, [this] { Finish(); });
}

void TLXRecorder::Initialize(const std::string& serverUrl, const std::string& gameName) {
  workingFolder_ = Recordings() / Format("{0}_{1}_{2}", Replace(gameName, "/", "_"),
                                         ToText(MaterialsFactory::SimulatedPlatform),
                                         FolderTimeText(Clock::Current().LocalNow()));
  create_directories(Recordings());
  permissions(Recordings(), fs::perms::owner_all);  // messages hold session ids
  create_directories(workingFolder_);
  WriteManifest(serverUrl);
  LogRecordingStatus();
  thread_ = std::thread([this] { WriteBatches(); });
}

void TLXRecorder::WriteManifest(const std::string& serverUrl) const {
  const auto camera = TovianCamera::Instance();
  const Lumen::Rect view = camera ? camera->GameViewRectangle() : Lumen::Rect();
  JsonWriter json(JsonWriter::Style::Indented);
  json.BeginObject().Key("streaming_frequency").Value(MessagesPerFile).Key("server_url").Value(serverUrl);
  json.Key("platform").Value(ToText(MaterialsFactory::SimulatedPlatform));
  json.Key("game_width").Value(view.Width).Key("game_height").Value(view.Height);
  json.Key("game_x_offset").Value(view.X).Key("game_y_offset").Value(view.Y);
  json.Key("target_frame_rate").Value(Lumen::FrameTime::TargetRate());
  json.Key("compressed_stream").Value(Compressed).EndObject();
  Lumen::Files::Write(workingFolder_ / ManifestFile, json.Text());
}

void TLXRecorder::WriteOutro() const {
  JsonWriter json(JsonWriter::Style::Indented);
  json.BeginObject().Key("message_count").Value(messagesWritten_);
  if (const auto window = OnScreenDebug::Instance()) window->OutputAsJSon(json);
  json.EndObject();
  Lumen::Files::Write(workingFolder_ / OutroFile, json.Text());
}

void TLXRecorder::SaveFrame(const std::string& message) {
  if (!thread_.joinable() || broken_) return;
  std::string copy;
  if (!usedTexts_.empty()) {
    copy = std::move(usedTexts_.back());
    usedTexts_.pop_back();
  }
  copy = message;
  const auto window = OnScreenDebug::Instance();
  messages_.push_back({.id = messageCounter_,
                       .message = std::move(copy),
                       .ts = Clock::Current().LocalNow(),
                       .fps = window ? window->GetDebugValue("fps") : 0});
  if (messages_.size() == MessagesPerFile) {
    HandOver();
    LogRecordingStatus();
  }
  ++messageCounter_;
}

void TLXRecorder::HandOver() {
  {
    const std::scoped_lock lock(mutex_);
    batchesToWrite_.push_back({messageCounter_ / MessagesPerFile, std::exchange(messages_, {})});
    if (usedTexts_.empty()) usedTexts_.swap(writtenTexts_);
  }
  changed_.notify_one();
}

void TLXRecorder::Finish() {
  if (!thread_.joinable()) return;
  HandOver();
  {
    const std::scoped_lock lock(mutex_);
    exits_ = true;
  }
  changed_.notify_one();
  thread_.join();
  try {
    WriteOutro();
  } catch (const std::exception&) {
    if (!broken_) throw;  // else the log tells of this disk already
  }
}

void TLXRecorder::WriteBatches() {
  try {
    for (;;) {
      std::unique_lock lock(mutex_);
      changed_.wait(lock, [this] { return exits_ || !batchesToWrite_.empty(); });
      if (batchesToWrite_.empty()) return;
      Batch batch = std::move(batchesToWrite_.front());
      batchesToWrite_.pop_front();
      lock.unlock();
      Write(batch);
      messagesWritten_ += static_cast<std::int64_t>(batch.Messages.size());
      lock.lock();
      for (MessageInfo& one : batch.Messages) writtenTexts_.push_back(std::move(one.message));
    }
  } catch (...) {
    broken_ = true;
    Log::Warn("TLXRecorder", "The recording ends before the game: {0}", CurrentFailure());
  }
}

void TLXRecorder::Write(const Batch& batch) const {
  JsonWriter json(JsonWriter::Style::Indented);
  json.BeginObject().Key("samples").BeginArray();
  for (const MessageInfo& one : batch.Messages) {
    json.BeginObject().Key("ts").Value(DebugUtils::TimeText(one.ts)).Key("fps").Value(one.fps);
    json.Key("m_id").Value(one.id).Key("message").Value(one.message).EndObject();
  }
  json.EndArray().EndObject();
  const fs::path file = workingFolder_ / StreamFile(batch.Number, Compressed);
  if (Compressed) {
    GzipFile::Write(file, json.Text());
  } else {
    Lumen::Files::Write(file, json.Text());
  }
}

void TLXRecorder::LogRecordingStatus() const {
  const auto window = OnScreenDebug::Instance();
  if (!window || !exists(workingFolder_)) return;
  const auto bytes = static_cast<float>(Lumen::Files::SizeOfTree(workingFolder_));
  window->ReportDebugValue("Recording", bytes / BytesPerMegabyte, {.always_display = true, .unit = "mb"});
}

}  // namespace Veltro
