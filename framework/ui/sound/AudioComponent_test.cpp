/*
 * Checks which requests AudioComponent makes and when, with Notes in the place of the audio
 * manager. Notes writes each request down as text, so a test can compare the whole list in its
 * order.
 */
#include "framework/ui/sound/AudioComponent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "framework/sound/IAudioManager.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Writes down what it is asked for.
class Notes : public Lumen::Component, public IAudioManager {
 public:
  std::vector<std::string> Asked;

  Source Play(const IAudioComponent&, const Source&) override { return Note("play"); }
  Source PlayOneShot(const IAudioComponent&, const Source&) override { return Note("play once"); }
  Source Pause(const IAudioComponent&, const Source&) override { return Note("pause"); }
  Source Stop(const IAudioComponent&, const Source&) override { return Note("stop"); }
  Source FadeIn(float volume, float seconds, const IAudioComponent&, const Source&) override {
    return Note(Format("fade in to {0} in {1}", volume, seconds));
  }
  Source FadeOut(float volume, float seconds, const IAudioComponent&, const Source&) override {
    return Note(Format("fade out to {0} in {1}", volume, seconds));
  }
  void OrphanAudioSource(const Source&) override { Note("let it end"); }

 private:
  // No source is returned, so the component never holds one and asks for nothing when it is
  // destroyed.
  Source Note(std::string what) {
    Asked.push_back(std::move(what));
    return nullptr;
  }
};

TEST(AudioComponentTest, AsksTheManagerBelowItsRoot) {
  const auto screen = Lumen::Object::Make("Screen");
  const auto sound = Lumen::Object::Make("Sound", screen)->Add<AudioComponent>();
  // This must pass without effect. The search that failed isn't remembered, so the manager that
  // comes next is found.
  sound->Play();  // nobody is there
  const auto manager = Lumen::Object::Make("Manager", screen)->Add<Notes>();
  // Four different values show whether volume and seconds, or in and out, were swapped.
  sound->_scheme = {
      .fadeOutTime = 2, .fadeOutTargetVolume = 0.25, .fadeInTime = 3, .fadeInTargetVolume = 0.5};
  sound->FadeIn();
  sound->FadeOut();
  EXPECT_THAT(manager->Asked, ElementsAre("fade in to 0.5 in 3", "fade out to 0.25 in 2"));
}

TEST(AudioComponentTest, RunsByItselfWhenItIsMadeAndWhenItIsEnabled) {
  const auto screen = Lumen::Object::Make("Screen");
  // The manager is on the root itself, which the search covers as well.
  const auto manager = screen->Add<Notes>();
  Lumen::Handle<AudioComponent> sound;
  {
    Lumen::Making making;
    sound = making.Add("Sound", screen).Add<AudioComponent>();
    sound->_scheme = {.Autorun = true, .AutorunOnEnable = true, .AutorunState = AudioState::Stop};
    // Nothing runs while the object is being made, so the scheme can still be set. Afterwards
    // creation and enabling each run the state, which gives two stops.
    EXPECT_THAT(manager->Asked, IsEmpty());
  }
  EXPECT_THAT(manager->Asked, ElementsAre("stop", "stop"));
  sound->_scheme.AutorunState = AudioState::Pause;
  // Enabling it again doesn't create it again, so Pause is asked for once.
  sound->SetEnabled(false);
  sound->SetEnabled(true);
  EXPECT_THAT(manager->Asked, ElementsAre("stop", "stop", "pause"));
}

}  // namespace
}  // namespace Veltro
