#include "platform/device/system/NativeMessageBox.h"

#include "core/log/Log.h"
#include "core/threads/IScheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/Java.h"

namespace Veltro {

using Lumen::Java;

// The system has one callback for all its boxes, and a box takes the one that stands when it is shown.
void AndroidMessageBox::ShowDialog(std::string title, std::string message, std::string button) {
  const std::string type = "com.kelvane.android.NativeMessageBox";
  const auto native = Java::CallStatic<Ref<Java::Object>>(type, "instance");
  const auto callback =
      Java::Implement(type + "$ButtonClickCallback",
                      {{"onClick", [box = shared_from_this()](auto) { box->FireButtonClickEvent(); }}});
  Java::OnUiThread([=] {
    native->Call("setButtonClickCallback", callback);
    native->Call("showMessage", Java::Activity(), title, message, button);
  });
}

void NativeMessageBox::Stub::ShowDialog(std::string, std::string, std::string) {
  Log::Info(this, "Native message box not supported on editor");
  ButtonClickEvent.Raise();
}

Ref<Promise<>> NativeMessageBox::ShowMessageBox(std::string title, std::string message, std::string button) {
  const auto pressed = MakeRef<Promise<>>();
  ShowMessageBox(std::move(title), std::move(message), std::move(button),
                 ConvertToUiThreadAction([pressed] { pressed->Dispatch(); }));
  return pressed;
}

void NativeMessageBox::ShowMessageBox(std::string title, std::string message, std::string button,
                                      std::function<void()> whenPressed) {
  const auto box = CreateMessageBox();
  box->ButtonClickEvent.Add(std::move(whenPressed));
  box->ShowDialog(std::move(title), std::move(message), std::move(button));
}

Ref<IMessageBox> NativeMessageBox::CreateMessageBox() const {
  if (Lumen::App::Platform() == Lumen::RuntimePlatform::Android) return MakeRef<AndroidMessageBox>();
  return MakeRef<Stub>();
}

std::function<void()> NativeMessageBox::ConvertToUiThreadAction(std::function<void()> action) const {
  return [scheduler = scheduler_, action = std::move(action)] { scheduler->SubmitAction(action); };
}

}  // namespace Veltro
