#pragma once

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Button;
class Label;
}  // namespace Lumen

// What popups hold. Field names are those of the templates.
namespace Veltro::Prefabs::Popups {

class ErrorProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText;
  Lumen::Handle<Lumen::Label> MessageText;
  Lumen::Handle<Lumen::Object> ButtonArea;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> ButtonText;
};

class ExitApplicationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
  Lumen::Handle<Lumen::Button> YesButton;
  Lumen::Handle<Lumen::Label> YesText;
  Lumen::Handle<Lumen::Button> NoButton;
  Lumen::Handle<Lumen::Label> NoText;
};

}  // namespace Veltro::Prefabs::Popups
