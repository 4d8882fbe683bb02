/*
 * Keeps options and one chosen index, mirrors the choice in a caption and a picture, and builds a
 * temporary list of rows on a click. Show lays a clear sheet over the root canvas, which closes
 * the list when tapped, and puts a clipped, scrolling view on it beside the dropdown. A tapped row
 * closes the list and then sets the index; Changed is raised only if that index is new. Before the
 * component wakes, the index is taken unclamped and raises nothing, and WhenEnabled brings it into
 * range.
 */
#include "lumen/ui/Dropdown.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "base/Classes.h"
#include "lumen/assets/Template.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/ScrollView.h"

namespace Lumen {

DESCRIBE(DropdownOption, (), (Text, Picture))
DESCRIBE(Dropdown, (Selectable), (Caption, Picture, Template, Changed, Options, SetOptions, Index, SetIndex))

void ReadField(Veltro::Ref<DropdownOption>& option, Veltro::JsonValue json, Veltro::FieldContext& context) {
  option = Veltro::MakeRef<DropdownOption>();
  Veltro::ReadRecord(Veltro::InfoOf<DropdownOption>(), option.Get(), json, context);
}

namespace {

constexpr Color DarkPaper{.13f, .13f, .16f, 1};
constexpr Color LightPaper{.97f, .97f, .97f, 1};
constexpr float Margin = 12;

void ShowOption(const DropdownOption& option, const Handle<Label>& text, const Handle<Image>& picture) {
  if (text) text->SetText(option.Text);
  if (!picture) return;
  picture->SetSprite(option.Picture);
  // Without a sprite the image is switched off, as it would otherwise show as a plain coloured
  // box.
  picture->SetEnabled(static_cast<bool>(option.Picture));
}

Handle<Canvas> RootCanvas(const Object& object) {
  // Each further search starts at the parent, so that it moves past the canvas just found.
  auto canvas = object.GetAbove<Canvas>();
  while (canvas && !canvas->IsRoot()) canvas = canvas->Owner().Parent()->GetAbove<Canvas>();
  return canvas;
}

// An empty sheet over the whole canvas, sorted like what is drawn last on it.
Handle<Object> MakeCover(const Canvas& root) {
  const Canvas* top = &root;
  // Going back from the last drawn, the first graphic below this root is the frontmost. The
  // nearest canvas above it that sorts for itself, or else the root, lends its layer and order:
  // over a sheet of order 7 the cover gets 7 too.
  for (const auto& graphic : Canvas::Graphics() | std::views::reverse) {
    if (!graphic->Owner().IsBelow(root.Owner())) continue;
    auto canvas = graphic->Owner().GetAbove<Canvas>();
    while (!canvas->IsRoot() && !canvas->OverrideSorting) {
      canvas = canvas->Owner().Parent()->GetAbove<Canvas>();
    }
    top = canvas.Get();
    break;
  }
  const auto cover = Object::Make("Dropdown list", &root.Owner());
  Canvas& canvas = *cover->Add<Canvas>();
  canvas.OverrideSorting = true;
  canvas.SortingLayer = top->SortingLayer;
  canvas.Order = top->Order;
  return cover;
}

// Below the dropdown, or above it where there is more room.
void PlaceBeside(const RectTransform& dropdown, RectTransform& view, const RectTransform& rows) {
  const RectTransform& space = view.Owner().Parent()->Rectangle();
  const Vector2 low = space.ToLocal(dropdown.ToWorld(dropdown.Rect().Min())).Flat();
  const Vector2 high = space.ToLocal(dropdown.ToWorld(dropdown.Rect().Max())).Flat();
  const float below = low.Y - space.Rect().Min().Y;
  const float above = space.Rect().Max().Y - high.Y;

  view.SetAnchorMax({0, 0});
  view.SetSize({high.X - low.X, 0});
  const float wanted = rows.Rect().Height;
  // Wanting 300 with 200 below and 250 above, it goes up and is 250 high. With 200 below and 150
  // above it goes down, is cut to 200 and scrolls.
  const bool down = below >= std::min(wanted, above);
  // The pivot is the edge that touches the dropdown: the view's top when it hangs below, its
  // bottom when it stands above.
  view.SetPivot({0, down ? 1.f : 0.f});
  view.SetSize({high.X - low.X, std::min(wanted, down ? below : above)});
  view.SetLocalPosition({low.X, down ? low.Y : high.Y});
}

Color PaperOf(const Dropdown& dropdown) {
  // Green stands in for the brightness of the text. Without a caption the rows' text is black,
  // which needs the light paper.
  return dropdown.Caption && dropdown.Caption->Color().G > .5f ? DarkPaper : LightPaper;
}

Handle<Object> MakeRow(const Handle<Object>& rows, const Dropdown& dropdown, float height, bool chosen) {
  const auto row = Object::Make("Row", rows);
  const auto picture = Object::Make("Picture", row);
  picture->Add<Image>()->SetKeepAspect(true);
  picture->Rectangle().SetAnchorMax({0, 1});
  picture->Rectangle().SetOffsetMin({Margin, Margin});
  // In a row 60 high the picture reaches from 12 to 48 both ways, a square of 36.
  picture->Rectangle().SetOffsetMax({height - Margin, -Margin});

  const auto text = Object::Make("Text", row);
  // The first option decides for all rows, so that their texts line up. The options must not be
  // empty here, which Show sees to.
  text->Rectangle().SetOffsetMin({dropdown.Options().front()->Picture ? height : Margin, 0});
  text->Rectangle().SetOffsetMax({-Margin, 0});
  Label& label = *text->Add<Label>();
  label.SetColor(Black);
  label.SetWordWrap(false);
  label.SetAutoSize(true);  // a long one becomes smaller
  if (const auto& caption = dropdown.Caption) {
    label.SetFont(caption->Font());
    label.SetStyle(caption->Style());
    label.SetAlignment(caption->Alignment());
    label.SetColor(caption->Color());
    label.SetMaxSize(caption->ShownSize());
  }
  // Comes after the label has its final colour, which tints the paper of the chosen row.
  row->Add<Image>()->SetColor(Blend(PaperOf(dropdown), label.Color(), chosen ? .15f : 0));
  return row;
}

}  // namespace

// ---- Options

void Dropdown::SetOptions(OptionList options) {
  options_ = std::move(options);
  if (!Woken()) return;  // the index may have come first
  // A shorter list pulls the index in without raising Changed: 5 becomes 2 when three options are
  // left.
  index_ = Held(index_);
  ShowChoice();
}

void Dropdown::AddOptions(const OptionList& options) {
  OptionList all = options_;
  all.insert(all.end(), options.begin(), options.end());
  SetOptions(std::move(all));
}

// With 80 options 99 becomes 79. An empty list gives 0, as the inner max keeps the upper bound
// from falling below the lower one.
std::int32_t Dropdown::Held(std::int32_t index) const {
  return std::clamp(index, 0, std::max(static_cast<std::int32_t>(options_.size()) - 1, 0));
}

void Dropdown::SetIndex(std::int32_t index) {
  // Clamped before the comparison, so asking for 9 when the last of three is already chosen
  // changes nothing.
  if (Woken()) index = Held(index);
  if (std::exchange(index_, index) == index) return;
  ShowChoice();
  if (Woken()) Changed.Raise(index);
}

void Dropdown::ShowChoice() {
  // A negative index becomes huge in this cast, so the one bounds check catches it too and the
  // caption is emptied.
  const auto index = static_cast<std::size_t>(index_);
  ShowOption(index < options_.size() ? *options_[index] : DropdownOption(), Caption, Picture);
}

// ---- The list

void Dropdown::Show() {
  const auto canvas = Running() && !Open() && !options_.empty() ? RootCanvas(Owner()) : nullptr;
  if (!canvas) return;
  list_ = MakeCover(*canvas);
  // Though invisible, the image takes the taps that miss the list, so they reach the button and
  // nothing beneath.
  list_->Add<Image>()->SetColor(Clear);
  list_->Add<Button>()->Clicked.Add(this, &Dropdown::Hide);

  const auto view = Object::Make("View", list_);
  view->Add<ClipRect>();
  view->Add<Image>()->SetColor(PaperOf(*this));
  const auto rows = Object::Make("Rows", view);
  rows->Rectangle().SetAnchorMin({0, 1});
  rows->Rectangle().SetPivot({.5f, 1});
  rows->Add<ColumnLayout>();
  rows->Add<ContentFitter>()->SetWidth(false);
  for (std::int32_t i = 0; i < std::ssize(options_); ++i) AddRow(rows, i);
  // Has to follow the rows, whose total height decides on the side and the size of the view.
  PlaceBeside(Owner().Rectangle(), view->Rectangle(), rows->Rectangle());

  ScrollView& scrolling = *view->Add<ScrollView>();
  scrolling.Content = &rows->Rectangle();
  scrolling.Horizontal = false;
  scrolling.Movement = ScrollMovement::Clamped;
  const auto last = static_cast<float>(options_.size() - 1);
  // 1 is the top: index 1 of five options gives .75. A single option is skipped, as it would
  // divide by zero.
  if (last > 0) scrolling.SetVerticalPosition(1 - static_cast<float>(index_) / last);
}

void Dropdown::AddRow(const Handle<Object>& rows, std::int32_t index) {
  const float own = Owner().Rectangle().Rect().Height;
  const auto row = Template ? Instantiate(Template, rows) : MakeRow(rows, *this, own, index == index_);
  row->SetActive(true);
  if (!row->Get<LayoutElement>()) {
    const float height = Template ? Template->Rectangle().Rect().Height : own;
    // A template without a height of its own gets that of the dropdown; a row that brings a
    // LayoutElement keeps it.
    row->Add<LayoutElement>()->SetPreferredHeight(height > 0 ? height : own);
  }
  const auto picture = row->Find("Picture");
  ShowOption(*options_[static_cast<std::size_t>(index)], row->GetBelow<Label>(Object::Search::All),
             picture ? picture->Get<Image>() : nullptr);
  auto button = row->Get<Button>();
  if (!button) button = row->Add<Button>();
  // The list closes first, so whoever hears Changed finds Open false. TakesInput is asked again,
  // as it may have changed while the list was open.
  button->Clicked.Add(this, [this, index] {
    Hide();
    if (TakesInput()) SetIndex(index);
  });
}

void Dropdown::Hide() {
  if (const auto list = std::exchange(list_, nullptr)) list->Destroy();
}

void Dropdown::WhenClicked(const PointerEvent&) {
  if (TakesInput()) Show();
}

void Dropdown::WhenEnabled() {
  Selectable::WhenEnabled();
  if (Template && Template->ActiveInHierarchy()) Template->SetActive(false);
  index_ = Held(index_);
  ShowChoice();
}

void Dropdown::WhenDisabled() {
  Selectable::WhenDisabled();
  // The list hangs on the root canvas, not under the dropdown, so it would stay open by itself.
  Hide();
}

}  // namespace Lumen
