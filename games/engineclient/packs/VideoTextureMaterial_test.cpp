/*
 * Plays a video out of a pack written for the test, and reads from the pixels which frame is
 * shown. The texture that Show returns tells which of the two decoders has served. Unlock begins a
 * new message: without it the next frame would go to the other decoder.
 */
#include "games/engineclient/packs/VideoTextureMaterial.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

#include "base/Exception.h"
#include "core/log/LogTargets.h"
#include "games/engineclient/packs/TestMedia.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::HasSubstr;

class VideoTextureMaterialTest : public testing::Test {
 protected:
  // A video of 60 frames, each redder than the one before it.
  Ref<VideoTextureMaterial> Open(int width = 64, int framerate = 30,
                                 const std::string& stream = TestMedia::Read("numbers.webm")) const {
    PackWriter writer;
    writer.AddVideo("numbers", width, 32, framerate, stream);
    TovianDeserializer pack = media.Pack(writer);
    return MakeRef<VideoTextureMaterial>(*pack.VideoTextureNodes.at(0), pack.TovianFileStream());
  }

  // The texture that shows it.
  Lumen::Texture* Show(int frame) const {
    // Red rises by 4 with each frame: frame 40 has 160 of 255, and rounding bears an error of less
    // than 2.
    video->SetFrame(frame);
    // The frame's upper rows come first, and lie where the texture begins.
    EXPECT_EQ(std::lround((video->MyMaterial()->PixelAt(10, 5).R * 255) / 4), frame);
    EXPECT_LT(video->MyMaterial()->PixelAt(10, 28).R, .02);
    return video->MyMaterial().Get();
  }

  // Has to be declared before video, whose initializer reads from it through Open.
  const TestMedia media;
  const Lumen::TestLog log;
  const Ref<VideoTextureMaterial> video = Open();
};

TEST_F(VideoTextureMaterialTest, PlaysInOneTexture) {
  EXPECT_EQ(video->NumFrames(), 60);
  const Lumen::Texture* texture = Show(0);
  for (const int frame : {1, 2, 2, 3}) {
    video->Unlock();
    EXPECT_EQ(Show(frame), texture);
  }
  for (int frame = 4; frame < 60; ++frame) {
    video->Unlock();
    video->SetFrame(frame);
  }
  video->Unlock();
  // From 59 the same decoder goes on with 0, as 60 - 59 is less than 3.
  EXPECT_EQ(Show(0), texture);
  video->SetFrame(60);
  video->SetFrame(-1);
  EXPECT_EQ(Show(0), texture);
}

TEST_F(VideoTextureMaterialTest, ShowsTwoSpritesWhatEachAsksFor) {
  const Lumen::Texture* first = Show(10);
  const Lumen::Texture* second = Show(40);
  EXPECT_NE(first, second);
  // Both are locked, but each already stands at its frame.
  EXPECT_EQ(Show(10), first);
  EXPECT_EQ(Show(40), second);

  video->Unlock();
  // The first is 2 frames away, the second 12 - 40 + 1 + 60 = 33.
  EXPECT_EQ(Show(12), first);   // on its way
  EXPECT_EQ(Show(13), second);  // the other one is taken
  video->Unlock();
  // From 12 it costs 54, from 13 only 53.
  EXPECT_EQ(Show(5), second);  // neither is near, and it is the nearer one round the end
}

TEST_F(VideoTextureMaterialTest, BeginsAnewWithItsNextUser) {
  video->IncrementRefs();
  const Lumen::Texture* first = Show(10);
  Show(40);
  video->Unlock();
  video->DecementRefs();
  video->IncrementRefs();
  // The second stood at 40, but with new decoders both count as not played, and the first in the
  // list is taken.
  EXPECT_EQ(Show(41), first);
}

TEST_F(VideoTextureMaterialTest, CountsFramesAtItsOwnRate) {
  for (const auto& [rate, scale] : {std::pair(15, 2u), {0, 1u}, {30, 1u}, {25, 1u}, {60, 0u}}) {
    EXPECT_EQ(Open(64, rate)->FrameRateScale(), scale) << rate;
  }
}

TEST_F(VideoTextureMaterialTest, ShowsNothingOfWhatItCannotDecode) {
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  for (const std::string& stream : {std::string("no video"), TestMedia::Read("numbers.ogg")}) {
    const auto unreadable = Open(64, 30, stream);
    EXPECT_EQ(unreadable->NumFrames(), 0);
    // With 0 frames no decoder is opened, and SetFrame refuses even frame 0.
    unreadable->IncrementRefs();
    unreadable->SetFrame(0);
    EXPECT_EQ(unreadable->MyMaterial()->PixelAt(0, 0).A, 0);
  }
  EXPECT_THAT(log, Contains(HasSubstr("Could not decode video")).Times(2));
  EXPECT_EQ(Open(64, 30, "")->NumFrames(), 0);
  EXPECT_THROW(Open(63), FormatException);
}

TEST_F(VideoTextureMaterialTest, IsEmptyForItsUsersOnceDisposed) {
  Show(10);
  Show(40);
  const Ref<Lumen::Texture> texture = video->MyMaterial();
  video->Dispose();
  EXPECT_TRUE(texture->Destroyed());
  // No decoder is left to serve it, and what was active last still lends its destroyed texture.
  video->SetFrame(3);
  video->IncrementRefs();
  video->DecementRefs();
  EXPECT_TRUE(video->MyMaterial()->Destroyed());
}

}  // namespace
}  // namespace Veltro
