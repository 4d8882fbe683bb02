#pragma once

#include <cstdint>
#include <string>

#include "lumen/assets/Template.h"
#include "lumen/scene/Component.h"
#include "lumen/ui/Label.h"

namespace Veltro {

// Rises and fades.
class DebugText final : public Lumen::Component {
 public:
  float posX = -300;
  float posY = -325;
  float maxShiftY = 500;
  float totalLife = 5;  // seconds
  float alpha = 1;
  Lumen::Handle<Lumen::Label> text;

  void SetText(const std::string& shown, std::int32_t fontSize, float fontHeight);
  void SetFontDimensions(std::int32_t fontSize, float fontHeight);
  float GetY() const;
  void SetPosition(float x, float y);

 private:
  void WhenStarted() override;
  void EachFrame() override;

  void MoveTo(float x, float y);

  bool placed_ = false;
};

// Shows each command of a game's page as a text of its own.
class DebugTextSpawner final : public Lumen::Component {
 public:
  Ref<Lumen::Template> Prefab;  // of a DebugText
  bool Enabled = false;

  static Lumen::Handle<DebugTextSpawner> Instance();  // the one that was made last; none: no scene has it

  void SpawnText(const std::string& command, const std::string& payload);
  void SpawnDebug(const std::string& text, std::int64_t startTicks, std::int64_t endTicks);

 private:
  void WhenCreated() override;
  void WhenStarted() override;

  Lumen::Handle<DebugText> lastText_;
  float spawnX_ = 0;
  float spawnY_ = 0;
  float fontSize_ = 0;
  float minSpacing_ = 0;  // between two texts, from top to top
};

}  // namespace Veltro
