/*
 * Plays made-up clips in a running world and looks at what comes of it. The fixture sets up the
 * models, a manager and one mixer; Add makes a component, Pass lets time go by, and Playing and
 * Volume read the sources and the mixer. Most expectations rest on clip lengths: whether a sound
 * still plays tells if it was begun again, continued or ended.
 */
#include "framework/sound/AudioModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

#include "framework/app/PersistentStoreModel.h"
#include "framework/mvp/ModelLocator.h"
#include "framework/sound/AudioManager.h"
#include "framework/ui/sound/AudioComponent.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class Models final : public ModelLocator {
 protected:
  // AudioModel reads the stored mute when it is initialized, so it needs the store beside it.
  void CreateModels() override {
    AddModel<PersistentStoreModel>();
    AddModel<AudioModel>();
  }
};

Ref<Lumen::AudioClip> Sound(const std::string& name, int seconds) {
  // A second takes 100 samples, so a clip of 3 seconds has 300, all of them zero.
  const auto clip = MakeRef<Lumen::AudioClip>(std::vector<float>(seconds * 100), 1, 100);
  clip->SetName(name);
  return clip;
}

Ref<Lumen::AudioMixer> Mixer(float volume) {
  const auto mixer = MakeRef<Lumen::AudioMixer>();
  mixer->SetName("Main");
  mixer->Values = {{"Volume", volume}};
  return mixer;
}

void Pass(double seconds) {
  // Steps of 0.02 seconds, 50 to the second: Pass(0.5) makes 25 of them. Rounding keeps an inexact
  // product from losing a step.
  for (int i = 0; i < std::lround(seconds * 50); ++i) Lumen::World::Step(0.02);
}

// Components play through the scene's manager, as the app's do.
class AudioModelTest : public testing::Test {
 protected:
  AudioModelTest() {
    // Creating the manager sets AudioManager::Current, which the components play through.
    models->Owner().Add<AudioManager>();
    models->Get<IMixerModel>();
  }

  Lumen::Handle<AudioComponent> Add(const Ref<Lumen::AudioClip>& clip, const AudioScheme& scheme = {}) {
    // The fields are filled in while this is alive, so a component that plays as soon as it is
    // enabled has its clip and scheme by then.
    Lumen::Making making;
    const auto component = making.Add(clip->Name()).Add<AudioComponent>();
    component->_clip = clip;
    component->_mixer = mixer;
    component->_scheme = scheme;
    return component;
  }
  // In the order of their making.
  static std::vector<Lumen::Handle<Lumen::AudioSource>> Sources() {
    // Looked up each time, because a reset replaces the object.
    return Lumen::World::FindRoot("Audio (Runtime)")->GetAll<Lumen::AudioSource>();
  }
  static std::vector<bool> Playing() {
    std::vector<bool> playing;
    for (const auto& source : Sources()) playing.push_back(source->Playing());
    return playing;
  }
  float Volume() const { return *mixer->Value("Volume"); }

  const Lumen::TestFolders folders;
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  // Not 0, which is the decorator's initial value, so a volume that was really restored can be
  // told from one that was never remembered.
  const Ref<Lumen::AudioMixer> mixer = Mixer(-6);
};

TEST_F(AudioModelTest, APersistentSoundIsOneForAllItsComponentsAndGoesOnWhereItWas) {
  const auto music = Add(Sound("Music", 60), {.Persistent = true});
  music->Play();
  Pass(2);
  music->Pause();
  music->Owner().Destroy();
  // Another clip object of the same name: persistent sounds are shared by name.
  const auto later = Add(Sound("Music", 60), {.Persistent = true, .AutorunOnEnable = true});
  Pass(1);
  EXPECT_THAT(Playing(), ElementsAre(true));
  // 2 seconds before the pause and 1 after it. The tolerance leaves room for one step.
  EXPECT_NEAR(Sources()[0]->Position(), 3, 0.03);
  later->Stop();
  EXPECT_THAT(Playing(), ElementsAre(false));
}

TEST_F(AudioModelTest, AnotherPlayStartsAnOrdinarySoundAgain) {
  const auto win = Add(Sound("Win", 3));
  win->Play();
  Pass(2);
  win->Play();
  // 4 seconds in all, more than the 3 of the clip, so it can only be playing because it began
  // again.
  Pass(2);
  EXPECT_THAT(Playing(), ElementsAre(true));
  win->PlayOneShot();
  // The second play would be over by now, at 4 of 3 seconds. What is still heard is the one shot,
  // at 2.
  Pass(2);
  EXPECT_THAT(Playing(), ElementsAre(true));
}

TEST_F(AudioModelTest, ASoundOutlivesItsScreenAndIsThenTidiedUp) {
  const auto win = Add(Sound("Win", 3));
  const auto wind = Add(Sound("Wind", 3), {.Looping = true});
  const auto click = Add(Sound("Click", 1));
  for (const auto& one : {win, wind, click}) one->Play();
  Pass(1);
  for (const auto& one : {win, wind, click}) one->Owner().Destroy();
  // The click lasted just 1 second, so only the other two are left.
  EXPECT_THAT(Playing(), ElementsAre(true, true));
  // Wind ends too, since an orphan no longer loops. Playing the coin then clears both away, and
  // its own source is the only one.
  Pass(3);
  Add(Sound("Coin", 1))->Play();
  EXPECT_THAT(Playing(), ElementsAre(true));
}

TEST_F(AudioModelTest, AFadeOutEndsTheSoundUnlessItIsPlayedAgain) {
  const auto music = Add(Sound("Music", 60), {.Persistent = true, .fadeOutTime = 1});
  music->Play();
  const auto source = Sources()[0];
  music->FadeOut();
  Pass(0.5);
  // Half of a fade of 1 second, down from 1.
  EXPECT_NEAR(source->Volume(), 0.5, 0.03);
  music->Play();
  // Well past the moment when the fade would have stopped the sound.
  Pass(2);
  EXPECT_TRUE(source->Playing());
  EXPECT_EQ(source->Volume(), 1);

  music->FadeOut();
  Pass(1);
  EXPECT_FALSE(source->Playing());
  // This time the fade came to its end, and the volume has to be back all the same.
  music->Play();
  EXPECT_EQ(source->Volume(), 1);
}

TEST_F(AudioModelTest, AFadeInLeadsToItsVolume) {
  const auto music = Add(Sound("Music", 60), {.fadeInTime = 1, .fadeInTargetVolume = 0.4});
  music->Play();
  music->FadeIn();
  EXPECT_EQ(Sources()[0]->Volume(), 0);
  Pass(0.5);
  // Half of the way from 0 to 0.4.
  EXPECT_NEAR(Sources()[0]->Volume(), 0.2, 0.01);
  // Breaks the fade off at 0.2, and the sound gets the volume it was heading for.
  music->Play();
  EXPECT_FLOAT_EQ(Sources()[0]->Volume(), 0.4);
}

TEST_F(AudioModelTest, SilenceIsKeptOverARestart) {
  const auto audio = models->Get<IMixerModel>();
  std::vector<bool> told;
  models->Get<IAudioModel>()->MuteAllAudioToggled.Add([&](bool muted) { told.push_back(muted); });
  audio->MuteAllMixers();
  const auto gone = Add(Sound("Music", 60));
  gone->Play();
  models->ResetModels();
  EXPECT_TRUE(audio->AreAllMixersMuted());

  Add(Sound("Click", 2))->Play();
  // 2 seconds is below the limit of 5, so no source was made. The next three are long enough or
  // loop.
  EXPECT_THAT(Playing(), ElementsAre());
  Add(Sound("Celebration", 6))->Play();
  Add(Sound("Wind", 2), {.Looping = true})->Play();
  gone->Play();
  EXPECT_THAT(Playing(), ElementsAre(true, true, true));
  EXPECT_EQ(Volume(), Lumen::AudioMixer::Silence);
  audio->UnmuteAllMixers();
  // The mixer was turned down before the reset, so its volume must have been remembered across it.
  EXPECT_EQ(Volume(), -6);
  // The reset itself announces nothing.
  EXPECT_THAT(told, ElementsAre(true, false));
}

TEST_F(AudioModelTest, OnlyWhatWasMutedGetsItsVolumeBack) {
  const auto audio = models->Get<IMixerModel>();
  const auto click = Add(Sound("Click", 1));
  click->Play();
  // Nothing is muted yet, so neither call may touch the volume.
  audio->UnmuteMixer("Main");
  audio->UnmuteAllMixers();
  EXPECT_EQ(Volume(), -6);

  audio->MuteMixer("Main");
  // The mixer is down already, and this second mute must not take that for its normal volume.
  audio->MuteAllMixers();
  EXPECT_EQ(Volume(), Lumen::AudioMixer::Silence);
  audio->UnmuteAllMixers();
  EXPECT_FALSE(audio->IsMixerMuted("Main"));
  EXPECT_EQ(Volume(), -6);
}

TEST_F(AudioModelTest, ASilenceEndsAsItFoundTheMixers) {
  const auto audio = models->Get<IMixerModel>();
  const auto other = Mixer(-3);
  other->SetName("Other");
  Add(Sound("Click", 1))->Play();
  audio->MuteMixer("Main");
  audio->SetSilent(true);
  // Long enough to be started during the silence; a short one would be skipped and its mixer never
  // prepared.
  const auto music = Add(Sound("Music", 60));
  music->_mixer = other;
  music->Play();
  EXPECT_EQ(other->Value("Volume"), Lumen::AudioMixer::Silence) << "It is silent also for who comes later";
  EXPECT_FALSE(audio->AreAllMixersMuted());
  audio->SetSilent(false);
  // Its own mute outlasts the silence, while the other mixer had none and is heard again.
  EXPECT_EQ(Volume(), Lumen::AudioMixer::Silence);
  EXPECT_EQ(other->Value("Volume"), -3);

  audio->SetSilent(true);
  // The other way round: the mute ends first, and the silence still holds the mixer down.
  audio->UnmuteAllMixers();
  EXPECT_EQ(Volume(), Lumen::AudioMixer::Silence);
  audio->SetSilent(false);
  EXPECT_EQ(Volume(), -6);
}

TEST_F(AudioModelTest, AMixerCanBeMutedBeforeItIsUsed) {
  // No mixer of that name has been used so far. The mute waits in a decorator without a mixer
  // until Play brings one.
  models->Get<IMixerModel>()->MuteMixer("Main");
  Add(Sound("Click", 1))->Play();
  EXPECT_EQ(Volume(), Lumen::AudioMixer::Silence);
}

TEST_F(AudioModelTest, SaysWhatCantBeStopped) {
  Lumen::TestLog log;
  const auto music = Add(Sound("Music", 60), {.Persistent = true});
  // Nothing was played, so there is no source to find, neither on the component nor under the
  // clip's name.
  music->Stop();
  music->FadeOut();
  Add(Sound("Click", 1))->FadeIn();
  // The wording differs by call, and for FadeOut also by whether the sound is persistent. It is
  // compared letter by letter.
  EXPECT_THAT(log, ElementsAre("AudioModel AudioSource (Music) cannot be stopped as it is null",
                               "AudioModel AudioSource (Music) cannot be fade out as it is null",
                               "AudioModel AudioSource (Click) cannot be fadded as it is null"));
}

}  // namespace
}  // namespace Veltro
