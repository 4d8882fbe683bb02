/*
 * Runs the burning of a lantern as a small state machine that BurnLantern starts and EachFrame
 * drives. Enter notes the phase and its start time together, and Part turns the time since then
 * into a share from 0 to 1 that drives colours and scales. Burning leads to Fading, and Fading to
 * Finished, where the event is raised.
 */
#include "framework/ui/widgets/LanternActions.h"

#include <algorithm>

#include "base/Classes.h"
#include "framework/ui/effects/ParticleAttractor.h"
#include "framework/ui/text/GroupedText.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(LanternActions, (Lumen::Component),
         (_burnTime, _popScale, _fadeTime, _particles, _points, _pointsText, _lantern, _shadow, _tassle,
          _mainCanvasGroup, BurnLantern))

void LanternActions::SetAwardValue(std::int64_t value) { _pointsText->SetText(GroupedText(value)); }
void LanternActions::SetupFailedState() { _pointsText->SetText(""); }
void LanternActions::SetLanternColor(Lumen::Color color) { _lantern->SetColor(color); }

void LanternActions::BurnLantern() {
  Enter(Phase::Burning);
  _particles->SetActive(true);
  // Beside the lantern, the particles don't take on its growing scale.
  _particles->SetParent(Owner().Parent());
  _particles->Get<ParticleAttractor>()->Play();
  _mainCanvasGroup->BlocksHits = false;
  _mainCanvasGroup->SetInteractable(false);
}

void LanternActions::EachFrame() {
  if (phase_ == Phase::Burning) {
    const float burnt = Part(_burnTime);
    const float left = 1 - burnt;
    _lantern->SetColor(_lantern->Color().WithAlpha(left));
    _tassle->SetColor(Lumen::White.WithAlpha(left));
    _shadow->SetColor(Lumen::White.WithAlpha(left));
    // Runs from 1 to _popScale: with 3, half burnt gives 2 * 0.5 + 1 = 2.
    const float scale = (_popScale - 1) * burnt + 1;
    Owner().Transform().SetLocalScale({scale, scale, scale});
    _points->SetLocalScale({burnt, burnt, burnt});
    // Part clamps to exactly 1, so the comparison is sure to hold in the end.
    if (burnt == 1) Enter(Phase::Fading);
  }
  // Not an else: a fade without length ends in the same frame as the burning.
  if (phase_ == Phase::Fading) {
    const float faded = Part(_fadeTime);
    _pointsText->SetColor(Lumen::White.WithAlpha(1 - faded));
    if (faded < 1) return;
    // Comes before the event, so a handler that burns the lantern again keeps its new phase.
    Enter(Phase::Finished);
    OnBurningAnimationFinished.Raise();
  }
}

void LanternActions::Enter(Phase phase) {
  phase_ = phase;
  start_ = Lumen::FrameTime::Now();
}

float LanternActions::Part(float length) const {
  const double passed = Lumen::FrameTime::Now() - start_;
  return length > 0 ? std::clamp(static_cast<float>(passed / length), 0.f, 1.f) : 1;
}

}  // namespace Veltro
