/*
 * Shows a page's commands as lines of text that rise and fade. The spawner makes each line from
 * its prefab, sets its text and gives it a place just below the previous one if that is still near
 * the start. A new DebugText only stores its place until WhenStarted moves it there; from then on
 * EachFrame moves it and finally destroys it. Start and spacing come from the canvas above the
 * spawner, so it must have started before it spawns.
 */
#include "games/engineclient/tools/DebugText.h"

#include <algorithm>

#include "base/Classes.h"
#include "base/DateTime.h"
#include "base/Redact.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

Lumen::Handle<DebugTextSpawner> spawner;

}  // namespace

DESCRIBE(DebugText, (Lumen::Component), (posX, posY, maxShiftY, totalLife, alpha, text))
DESCRIBE(DebugTextSpawner, (Lumen::Component), (Prefab, Enabled))

// ---- One text

void DebugText::WhenStarted() {
  placed_ = true;
  MoveTo(posX, posY);
}

void DebugText::EachFrame() {
  // The part of its life that this frame takes: 1 second of 5 is .2, which lifts the text by 100
  // of 500 and takes .2 off alpha.
  const auto part = static_cast<float>(Lumen::FrameTime::Delta()) / totalLife;
  MoveTo(Owner().Transform().LocalPosition().X, GetY() + maxShiftY * part);
  alpha -= part;
  text->SetColor({1, 1, 1, std::max(alpha, 0.f)});
  if (alpha < 0) Owner().Destroy();
}

void DebugText::SetText(const std::string& shown, std::int32_t fontSize, float fontHeight) {
  text->SetText(shown);
  SetFontDimensions(fontSize, fontHeight);
}

void DebugText::SetFontDimensions(std::int32_t fontSize, float fontHeight) {
  text->SetSize(static_cast<float>(fontSize));
  Lumen::RectTransform& rectangle = text->Owner().Rectangle();
  rectangle.SetSize({rectangle.Rect().Width, fontHeight});
}

// Until the text is placed, its transform doesn't know the height yet. The spawner needs this when
// several texts come within one frame.
float DebugText::GetY() const { return placed_ ? Owner().Transform().LocalPosition().Y : posY; }

void DebugText::SetPosition(float x, float y) {
  posX = x;
  posY = y;
  // A text already placed keeps its x and only changes its height.
  if (placed_) MoveTo(Owner().Transform().LocalPosition().X, y);
}

void DebugText::MoveTo(float x, float y) { Owner().Transform().SetLocalPosition({x, y, 0}); }

// ---- All of them

Lumen::Handle<DebugTextSpawner> DebugTextSpawner::Instance() { return spawner; }

void DebugTextSpawner::WhenCreated() { spawner = this; }

void DebugTextSpawner::WhenStarted() {
  // A canvas of 1400 by 1000 gives the start (-350, -500), font size 14 and spacing 20; sizes grow
  // with the width.
  const Lumen::Rect canvas = Owner().GetAbove<Lumen::Canvas>()->PixelRect();
  spawnX_ = -canvas.Width / 2 + 350;
  spawnY_ = -canvas.Height / 2;
  fontSize_ = canvas.Width / 1400 * 14;
  minSpacing_ = fontSize_ / 14 * 20;
}

void DebugTextSpawner::SpawnText(const std::string& command, const std::string& payload) {
  if (!Enabled || !Prefab) return;
  float height = spawnY_;
  // With the last text still at -500, the next goes to -520 and another to -540. The start is
  // negative, so 1.5 times it lies lower and is the floor, here -750, where further texts share
  // one place.
  if (lastText_ && lastText_->GetY() - spawnY_ < minSpacing_) {
    height = std::max(lastText_->GetY() - minSpacing_, spawnY_ * 1.5f);
  }
  const auto object = Lumen::Instantiate(Prefab, &Owner());
  object->SetName(command);
  lastText_ = object->Get<DebugText>();
  lastText_->SetText(Redact(Format("command: {0} payload: {1}", command, payload)),
                     static_cast<std::int32_t>(fontSize_), minSpacing_);
  lastText_->SetPosition(spawnX_, height);
}

void DebugTextSpawner::SpawnDebug(const std::string& text, std::int64_t startTicks, std::int64_t endTicks) {
  // A tick is 100 nanoseconds, so 25000 of them show as 2.5.
  SpawnText(text, Format("Time ms = {0}", TimeSpan::FromTicks(endTicks - startTicks).TotalMilliseconds()));
}

}  // namespace Veltro
