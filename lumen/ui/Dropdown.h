#pragma once

#include <string>
#include <vector>

#include "lumen/scene/BoundEvent.h"
#include "lumen/ui/Selectable.h"

namespace Lumen {

class Image;
class Label;
class Object;
class Sprite;

// What can be chosen. Features derive their own kinds, which come back as they are.
class DropdownOption : public Veltro::Tracked {
 public:
  DropdownOption() = default;
  explicit DropdownOption(std::string text) : Text(std::move(text)) {}

  std::string Text;
  Veltro::Ref<Sprite> Picture;
};
void ReadField(Veltro::Ref<DropdownOption>& option, Veltro::JsonValue json, Veltro::FieldContext& context);

// Shows one of several options; a click opens the list of them.
class Dropdown : public Selectable, public IPointerClickHandler {
 public:
  using OptionList = std::vector<Veltro::Ref<DropdownOption>>;

  ExplicitHandle<Label> Caption;  // the text of what is chosen
  ExplicitHandle<Image> Picture;  // and its picture
  // A row of the list: its first label gets the text, and an image on its child "Picture" the picture. It
  // stays hidden itself. Without one, plain rows are made.
  ExplicitHandle<Object> Template;

  // The index, when another option is chosen by the player or by code. Other options alone raise nothing.
  BoundEvent<std::int32_t> Changed;

  const OptionList& Options() const { return options_; }
  void SetOptions(OptionList options);
  void AddOptions(const OptionList& options);
  void ClearOptions() { SetOptions({}); }

  std::int32_t Index() const { return index_; }
  void SetIndex(std::int32_t index);  // held within the options

  bool Open() const { return static_cast<bool>(list_); }
  void Show();
  void Hide();

  void WhenClicked(const PointerEvent& event) override;

 protected:
  void WhenEnabled() override;
  void WhenDisabled() override;

 private:
  std::int32_t Held(std::int32_t index) const;
  void ShowChoice();
  void AddRow(const Handle<Object>& rows, std::int32_t index);

  OptionList options_;
  std::int32_t index_ = 0;
  Handle<Object> list_;
};

}  // namespace Lumen
