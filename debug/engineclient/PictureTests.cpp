#include "debug/engineclient/PictureTests.h"

#include <algorithm>
#include <utility>

#include "base/Classes.h"
#include "lumen/debug/DebugGui.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

DESCRIBE(BasicTextureTest, (Lumen::Component), (Materials))
DESCRIBE(ImageSequenceTest, (Lumen::Component), (Materials))
DESCRIBE(VideoTextureTest, (Lumen::Component), (Materials))

using Lumen::DebugGui;
using Lumen::FrameTime;

namespace {

constexpr double SequenceFrame = 1. / 30;  // seconds
constexpr double VideoFrame = 1. / 15;

// The neighbour of one of so many; the first follows the last.
std::size_t Neighbour(std::size_t index, int direction, std::size_t count) {
  return (std::min(index, count - 1) + count + direction) % count;
}

}  // namespace

// ---- Textures

Lumen::Handle<Lumen::MeshRenderer> BasicTextureTest::CreateTestSurface(std::string name, float x, float y,
                                                                       float width, float height) {
  const auto object = Lumen::Object::Make(std::move(name));
  object->SetActive(false);
  object->Transform().SetLocalPosition({x, y, -1});
  const auto surface = object->Add<Lumen::MeshRenderer>();
  surface->Meshes.emplace_back().Add({-width / 2, -height / 2, width, height}, {}, Lumen::White);
  return surface;
}

void BasicTextureTest::Show(Lumen::MeshRenderer& surface, const Ref<Lumen::Texture>& picture,
                            const Lumen::Rect& part) {
  Lumen::Mesh2D& mesh = surface.Meshes.front();
  const Lumen::Vector2 corner = mesh.Vertices[0].Position;
  const Lumen::Vector2 size = mesh.Vertices[2].Position - corner;
  mesh.Clear();
  mesh.Picture = picture;
  mesh.Add({corner.X, corner.Y, size.X, size.Y}, {part.X, part.Y + part.Height, part.Width, -part.Height},
           Lumen::White);
  surface.Owner().SetActive(true);
}

void BasicTextureTest::WhenStarted() {
  surface_ = CreateTestSurface("BasicTextureTest", 500, 500, 1000, 1000);
}

void BasicTextureTest::WhenDebugGui() {
  if (DebugGui::Button({10, 100, 50, 50}, "<")) ChangeTexture(-1);
  if (DebugGui::Button({60, 100, 50, 50}, ">")) ChangeTexture(1);
}

void BasicTextureTest::ChangeTexture(int direction) {
  const auto keys = Materials->GetMaterialKeys();
  for (std::size_t tries = 0; tries < keys.size(); ++tries) {
    activeTexture_ = Neighbour(activeTexture_, direction, keys.size());
    const auto texture = Materials->GetTextureMaterial(keys[activeTexture_]);
    if (texture && texture->IsReady()) return Show(*surface_, texture->MyMaterial());
  }
}

// ---- Image sequences

void ImageSequenceTest::WhenStarted() {
  surface_ = BasicTextureTest::CreateTestSurface("ImageSequenceTest", 500, 500, 1000, 1000);
}

void ImageSequenceTest::WhenDebugGui() {
  if (DebugGui::Button({10, 100, 50, 50}, "I")) StartNextSequence();
}

void ImageSequenceTest::StartNextSequence() {
  const auto keys = Materials->GetMaterialKeys();
  sequence_ = nullptr;
  for (std::size_t tries = 0; tries < keys.size() && !sequence_; ++tries) {
    active_ = Neighbour(active_, 1, keys.size());
    sequence_ = Materials->GetImageSequence(keys[active_]);
    if (sequence_ && sequence_->Frames == 0) sequence_ = nullptr;
  }
  frame_ = 0;
  frameTimer_ = 0;
}

void ImageSequenceTest::EachFrame() {
  if (!sequence_) return;
  frameTimer_ += FrameTime::Delta();
  if (frameTimer_ <= SequenceFrame) return;
  frameTimer_ = 0;
  frame_ = (frame_ + 1) % sequence_->Frames;
  const auto texture = Materials->GetTextureMaterial(sequence_->Sequence->at(frame_));
  if (texture) BasicTextureTest::Show(*surface_, texture->MyMaterial(), sequence_->SequenceRects->at(frame_));
}

// ---- Videos

void VideoTextureTest::WhenStarted() {
  surface_ = BasicTextureTest::CreateTestSurface("VideoTextureTest", 500, -500, 1000, 1000);
}

void VideoTextureTest::WhenDebugGui() {
  if (DebugGui::Button({0, 200, 50, 50}, "VTTest")) {
    videos_ = Materials->GetVideoTextureKeys();
    ChangeVideo(0);
  }
  if (!video_) return;
  if (DebugGui::Button({50, 200, 50, 50}, "<")) ChangeVideo(-1);
  if (DebugGui::Button({100, 200, 50, 50}, ">")) ChangeVideo(1);
}

void VideoTextureTest::ChangeVideo(int direction) {
  if (videos_.empty()) return;
  currentVideo_ = Neighbour(currentVideo_, direction, videos_.size());
  Play(Materials->GetVideoTexture(videos_[currentVideo_]));
}

void VideoTextureTest::Play(const Ref<VideoTextureMaterial>& video) {
  video_ = video;
  frame_ = -1;
}

void VideoTextureTest::EachFrame() {
  if (!video_) return;
  frameTimer_ += FrameTime::Delta();
  if (frameTimer_ <= VideoFrame) return;
  frameTimer_ -= VideoFrame;
  frame_ = (frame_ + 1) % std::max(video_->NumFrames() - 1, 1);
  video_->SetFrame(frame_);
  video_->Unlock();
  BasicTextureTest::Show(*surface_, video_->MyMaterial());
}

}  // namespace Veltro
