#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <string_view>

#include "lumen/device/Input.h"
#include "lumen/scene/BoundEvent.h"
#include "lumen/ui/Selectable.h"

namespace Lumen {

class Label;
class Object;

enum class InputKind : std::int32_t {
  Standard,
  Integer,
  Email,  // no blanks
  Name    // letters, blanks, hyphens and apostrophes
};
BOOST_DESCRIBE_ENUM(InputKind, Standard, Integer, Email, Name)

// Text that the player types. Characters that its kind doesn't allow are left out.
class InputField : public Selectable, public IPointerClickHandler {
 public:
  ExplicitHandle<Label> Shown;        // holds exactly the entered text
  ExplicitHandle<Label> Placeholder;  // there while nothing is entered
  InputKind Kind = InputKind::Standard;
  std::int32_t CharacterLimit = 0;  // for what is typed, in UTF-16 units; 0: none
  bool ManyLines = false;           // the return key begins another one, instead of ending the edit

  BoundEvent<std::string> Changed;
  BoundEvent<std::string> Ended;  // it has lost the typing focus

  const std::string& Text() const { return text_; }
  // Raises the change inside the call, if the text differs.
  void SetText(std::string text);

  // One field at a time has the focus.
  bool Focused() const;
  void Focus();
  void Leave();

  void WhenClicked(const PointerEvent& event) override;

 protected:
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachFrame() override;

 private:
  void Take(const Input::Happening& happening);
  void Press(Key key);
  void Type(std::string_view typed);
  void Erase(std::size_t from, std::size_t to);
  void Change(std::string text, std::size_t caret);
  void Show();
  void ShowCaret();

  std::string text_;
  std::size_t caret_ = 0;     // in bytes, never within a character
  std::int64_t focused_ = 0;  // the frame in which it got the focus
  double moved_ = 0;          // when the caret moved last
  Handle<Object> mark_;       // the caret, as long as it is seen
};

}  // namespace Lumen
