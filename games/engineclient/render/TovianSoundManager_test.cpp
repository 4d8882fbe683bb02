/*
 * Plays a clip of half a second through the manager and checks the nodes, the audio sources and
 * what the page is told. The fixture loads the clip and calls Init before any test plays, and
 * connects a test page through the bridge. Time passes only in Pass, which steps the world,
 * flushes the bridge's queue and takes the calls made to the page since the last time. The last
 * test mixes voices by hand to compare single samples.
 */
#include "games/engineclient/render/TovianSoundManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "games/engineclient/IHaldenConnection.h"
#include "games/engineclient/host/CallbackInterface.h"
#include "games/engineclient/host/TestEnginePage.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/packs/TestMedia.h"
#include "lumen/scene/World.h"
#include "lumen/sound/Speaker.h"

namespace Veltro {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::uint32_t Numbers = StringHash::Calculate(u"numbers");  // lasts half a second
constexpr std::int32_t Forever = -1;

class TovianSoundManagerTest : public testing::Test {
 protected:
  TovianSoundManagerTest() {
    PackWriter writer;
    writer.AddAudioClip("numbers", TestMedia::Read("numbers.ogg"));
    auto pack = media.Pack(writer);
    factory->LoadMaterials(pack, nullptr);
    sounds->Init(root);
    bridge.UpdateWebView(IEnginePage::Open());
    sounds->SetMasterMute(false);
  }

  void Play(std::uint32_t id, std::int32_t loops = 0, std::uint32_t clip = Numbers) {
    sounds->Process({.InstanceId = id, .AudioClipHash = clip, .Volume = .5, .LoopCount = loops});
  }
  void Do(SoundOp operation, std::uint32_t id, float volume = 0) {
    sounds->Process({.InstanceId = id, .Operation = operation, .Volume = volume});
  }
  // What the page is told meanwhile.
  std::vector<std::string> Pass(double seconds) {
    for (double passed = 0; passed < seconds; passed += .02) Lumen::World::Step(.02);
    bridge.FlushOutboundQueue();
    return page.TakeCalls();
  }
  static std::string Ended(std::uint32_t id) {
    return Format(R"(window.tovian.Native.receiveMessage("audio", {"op":0,"playbackId":{0}}))", id);
  }
  Lumen::AudioSource& SourceOf(std::uint32_t id) const {
    // Nodes are found by a name made of the sound's number and its clip, so this fits only sounds
    // that play Numbers and have a node.
    return *root->Find(Format("Sound_{0}_{1}", id, Numbers))->Get<Lumen::AudioSource>();
  }

  class Connection final : public IHaldenConnection {
    std::string MessageFromLobby(const std::string&, const std::string&) override { return {}; }
    void SetCallbackHandler(std::function<void(const char*, const char*)>) override {}
  };

  const TestMedia media;
  const Lumen::Handle<Lumen::Object> host = Lumen::Object::Make("Host");
  const Lumen::Handle<Lumen::Object> root = Lumen::Object::Make("SoundRoot", host);
  const Lumen::Handle<MaterialsFactory> factory = host->Add<MaterialsFactory>();
  const Lumen::Handle<TovianSoundManager> sounds = host->Add<TovianSoundManager>();
  TestEnginePage page;
  Connection connection;
  // It is given the members above, so it comes last: it is made after them and destroyed before
  // them.
  CallbackInterface bridge{connection, factory, {}, sounds};
};

TEST_F(TovianSoundManagerTest, ThePageHearsOnceOfWhatEndsByItself) {
  Play(7);
  Play(8, Forever);
  Play(9);
  Play(10, 0, 12'345);
  EXPECT_THAT(Pass(.1), ElementsAre(Ended(10))) << "nothing is loaded for it";
  Do(SoundOp::Stop, 9);
  // Number 9 was stopped by the page and isn't reported, 7 is told once although two seconds pass,
  // and 8 goes on in its loop.
  EXPECT_THAT(Pass(2), ElementsAre(Ended(7)));
  EXPECT_TRUE(SourceOf(8).Playing());
}

TEST_F(TovianSoundManagerTest, APauseLastsUntilItIsResumedAndNoLongerThanItsSound) {
  Play(1);
  Play(2);
  Do(SoundOp::Pause, 1);
  Do(SoundOp::Pause, 2);
  // A second is twice the length of the clip, yet a paused sound doesn't count as done.
  EXPECT_THAT(Pass(1), IsEmpty());
  Do(SoundOp::Resume, 1);
  EXPECT_TRUE(SourceOf(1).Playing()) << "it goes on where it was";
  Do(SoundOp::Stop, 2);
  // Number 3 gets the first idle node, the one that 2 left while it was paused, and must play
  // there all the same.
  Play(3);
  EXPECT_THAT(Pass(1), ElementsAre(Ended(1), Ended(3)));
}

TEST_F(TovianSoundManagerTest, WhatIsMutedKeepsItsVolume) {
  sounds->SetMasterMute(true);
  Play(1);
  EXPECT_EQ(SourceOf(1).Volume(), 0);
  Do(SoundOp::Volume, 1, .25);
  EXPECT_EQ(SourceOf(1).Volume(), 0);
  sounds->SetMasterMute(false);
  // Not the .5 it was played with: a volume set during the mute is kept and counts afterwards.
  EXPECT_EQ(SourceOf(1).Volume(), .25);
}

TEST_F(TovianSoundManagerTest, TakesAsManyNodesAsSoundAtOnce) {
  for (int round = 0; round < 2; ++round) {
    // The 17th finds all 16 nodes busy and adds one. In the second round all 17 are idle again, so
    // the count stays as it is.
    for (std::uint32_t id = 1; id <= 17; ++id) Play(id);
    EXPECT_EQ(root->ChildCount(), 17);
    EXPECT_THAT(Pass(1), testing::SizeIs(17));
  }
  sounds->Init(root);
  EXPECT_EQ(root->ChildCount(), TovianSoundManager::NUM_SOUNDS);
}

// As the sound thread does.
std::vector<float> Hear(Lumen::Voice& voice) {
  // Two floats make one moment of sound, so 4000 hold 2000 samples of the clip and index 2000
  // falls on sample 1000. There the clip's value is the sample's own number: 1000 / 32768 in a
  // voice's first block and, 2000 samples on, 3000 / 32768 in its second.
  std::vector<float> heard(4000);
  voice.Loudness = 1;
  voice.Mix(heard, 48'000);
  return heard;
}

TEST_F(TovianSoundManagerTest, WhatSoundsOutlivesItsNodeAndFallsSilentWithItsPack) {
  Play(1);
  Lumen::Voice first(SourceOf(1).Clip);
  EXPECT_FLOAT_EQ(Hear(first)[2000], 1000 / 32'768.f);
  Do(SoundOp::Stop, 1);
  Play(2);
  Lumen::Voice second(SourceOf(2).Clip);
  EXPECT_FLOAT_EQ(Hear(second)[2000], 1000 / 32'768.f);
  EXPECT_FLOAT_EQ(Hear(first)[2000], 3000 / 32'768.f) << "it goes on where it was";

  // Dispose takes the nodes away but not the clip, which the voice goes on reading. Only unloading
  // the material silences it, after one more block.
  sounds->Dispose();
  EXPECT_FLOAT_EQ(Hear(second)[2000], 3000 / 32'768.f);
  factory->UnloadMaterial(Numbers);
  Hear(second);  // what it has read before
  EXPECT_THAT(Hear(second), Each(0));
}

}  // namespace
}  // namespace Veltro
