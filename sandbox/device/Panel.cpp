#include "sandbox/device/Panel.h"

#include <limits>

#include "base/Clock.h"
#include "lumen/device/App.h"
#include "lumen/device/Input.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/CoverApp.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/Toggle.h"

namespace Veltro {
namespace {

using Lumen::Color;
using Lumen::Handle;
using Lumen::Object;

constexpr Color Paper{.96f, .96f, .97f};
constexpr Color Ink{.13f, .13f, .16f};
constexpr Color Faint{.45f, .45f, .5f};
constexpr Color Hollow{.78f, .78f, .82f};
constexpr Color Accent{.16f, .4f, .75f};
constexpr float Space = 20;

Handle<Lumen::Image> AddImage(const Handle<Object>& object, Color color) {
  const auto image = object->Add<Lumen::Image>();
  image->SetColor(color);
  return image;
}

void AddText(const Handle<Object>& parent, const std::string& text, float size, Color color,
             Lumen::Alignment alignment = Lumen::Alignment::MiddleLeft) {
  if (text.empty()) return;
  const auto label = Object::Make("Text", parent)->Add<Lumen::PlainLabel>();
  label->SetText(text);
  label->SetSize(size);
  label->SetColor(color);
  label->SetAlignment(alignment);
  label->TakesHits = false;
}

void AddSwitch(const Handle<Object>& parent, const Panel::Switch& one) {
  const auto row = Object::Make(one.Text, parent);
  const auto layout = row->Add<Lumen::RowLayout>();
  layout->SetSpacing(Space);
  layout->SetChildHeight(Lumen::ChildSize::Preferred);
  layout->SetAlignment(Lumen::Alignment::MiddleLeft);
  const auto box = Object::Make("Box", row);
  AddImage(box, Hollow);
  const auto size = box->Add<Lumen::LayoutElement>();
  size->SetMinimumWidth(44);
  size->SetPreferredHeight(44);
  const auto mark = Object::Make("Mark", box);
  mark->Rectangle().SetSizeDelta({-14, -14});
  const auto toggle = box->Add<Lumen::Toggle>();
  toggle->Graphic = AddImage(mark, Accent);
  toggle->SetOn(one.On);
  toggle->Changed.Add(one.Changed);
  AddText(row, one.Text, 26, Ink);
}

void SetAppPaused(bool paused) {
  Lumen::App::SetRunsInBackground(paused);  // else the panel would have no frames either
  Lumen::Frames::Guard(nullptr, [paused] { Lumen::App::SetPaused(paused); });
}

Handle<Lumen::Button> AddButton(const Handle<Object>& parent, const Panel::Button& one, bool resumesApp) {
  const auto object = Object::Make(one.Text, parent);
  AddImage(object, Accent);
  const auto layout = object->Add<Lumen::ColumnLayout>();
  layout->SetInsets({Space, Space, Space / 2, Space / 2});
  AddText(object, one.Text, 28, Paper, Lumen::Alignment::MiddleCenter);
  const auto button = object->Add<Lumen::Button>();
  button->Clicked.Add(
      [root = object->Root(), pressed = one.Pressed, keys = Lumen::Input::TakeKeys(), resumesApp] {
        root->Destroy();
        if (resumesApp) SetAppPaused(false);
        Clock::Current().StartTimer(TimeSpan(), [pressed] { Lumen::Frames::Guard(nullptr, pressed); });
      });
  return button;
}

Lumen::Routine PressSoon(Handle<Lumen::Button> button) {
  co_yield Lumen::Seconds{1};
  button->Clicked.Raise();
}

Handle<Lumen::Button> Build(const Panel& panel) {
  Lumen::Making making;
  const Handle<Object> root = &making.Add("Sandbox");
  CoverApp(root, std::numeric_limits<int>::max());
  AddImage(root, Lumen::Black.WithAlpha(.7f));

  const auto card = Object::Make("Card", root);
  AddImage(card, Paper);
  Lumen::RectTransform& place = card->Rectangle();
  place.SetAnchorMin({.5f, .5f});
  place.SetAnchorMax({.5f, .5f});
  place.SetSizeDelta({600, 0});
  card->Add<Lumen::ContentFitter>()->SetWidth(false);
  const auto layout = card->Add<Lumen::ColumnLayout>();
  layout->SetSpacing(Space);
  layout->SetInsets({2 * Space, 2 * Space, 2 * Space, 2 * Space});

  AddText(card, "Sandbox", 20, Faint);
  AddText(card, panel.Title, 34, Ink);
  AddText(card, panel.Message, 26, Ink);
  for (const auto& one : panel.Switches) AddSwitch(card, one);
  const auto first = AddButton(card, panel.Buttons.at(0), panel.PausesApp);
  for (std::size_t i = 1; i < panel.Buttons.size(); ++i) AddButton(card, panel.Buttons[i], panel.PausesApp);
  return first;
}

}  // namespace

void Panel::Show() const {
  Lumen::World::Post([panel = *this] {
    const auto first = Build(panel);
    if (panel.PausesApp) SetAppPaused(true);
    if (!Lumen::Screen::HasWindow()) first->StartRoutine(PressSoon(first));
  });
}

}  // namespace Veltro
