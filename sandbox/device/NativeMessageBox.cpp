/*
 * Shows the app's message boxes as panels. The app sets a callback first and then calls
 * showMessage; pressing the button calls onClick on that callback.
 */
#include "base/Format.h"
#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/Panel.h"

namespace Veltro {
namespace {

using Lumen::Java;

// Each box that is shown takes along the callback that was set for it.
class MessageBoxes final : public Java::Object {
  Java::Value Answer(std::string_view method, std::span<const Java::Value> arguments) override {
    if (method == "setButtonClickCallback") {
      callback_ = std::get<Ref<Java::Object>>(arguments[0]);
    } else if (method == "showMessage") {
      // A null text is shown as an empty one.
      const auto text = [&](std::size_t index) { return std::get<Text>(arguments[index]).value_or(""); };
      // Moves the callback into this box, so one that is set later can't change a box already on
      // screen.
      const auto press = [callback = std::exchange(callback_, nullptr)] { callback->Call("onClick"); };
      Panel{.Title = text(1), .Message = text(2), .Buttons = {{text(3), press}}}.Show();
    } else {
      throw Lumen::JavaException(Format("There is no NativeMessageBox.{0}", method));
    }
    return {};
  }

  Ref<Java::Object> callback_;
};

const AndroidClass nativeMessageBox("com.kelvane.android.NativeMessageBox",
                                    {{"instance", [](auto) -> Java::Value {
                                        // One object for all callers: the callback and the message
                                        // come in separate calls, and both have to reach the same
                                        // callback_.
                                        static const Ref<Java::Object> boxes = MakeRef<MessageBoxes>();
                                        return boxes;
                                      }}});

}  // namespace
}  // namespace Veltro
