#pragma once

#include <memory>
#include <set>
#include <string>

#include "base/Event.h"
#include "base/Ref.h"
#include "lumen/device/Input.h"
#include "lumen/drawing/Texture.h"

namespace Lumen {

// A page in a real browser, hidden until it is shown. Calls return at once; events come at the start of a
// frame.
//
// It belongs to the origin that Load has led to. When it leads elsewhere by itself it ends, before anything
// of that is shown; only frames within it may be of any host.
class WebPage final : public Veltro::Tracked {
 public:
  static Veltro::Ref<WebPage> Open(int width, int height);  // starts the browser, if none runs
  ~WebPage() override;

  Veltro::Event<std::string, int> Loaded;      // its address and the HTTP status
  Veltro::Event<std::string> LoadFailed;       // why
  Veltro::Event<std::string> LinkOpened;       // to one of the schemes; the page stays
  Veltro::Event<std::string> MessageReceived;  // what the page has given to app.post(text)
  Veltro::Event<std::string> Died;             // it has crashed, hangs or has led elsewhere
  Veltro::Event<std::string> Logged;           // a line of its console

  void Load(std::string address);  // http and https only
  void Stop();
  void SetShown(bool on);
  void SetSize(int width, int height);
  void SetSchemes(std::set<std::string> schemes);
  // Runs in each document that is loaded from now on, before its own scripts.
  void AddScript(std::string source);
  // Its value as JSON, or the exception. Without a document of the page it fails.
  void Run(std::string script, Veltro::Listener<bool, std::string> result = {});
  void Post(std::string message);  // to app.onmessage(text); all of a frame go together
  void Feed(const Input::Happening& happening);
  const Veltro::Ref<Texture>& Picture() const;  // none before the first one has come
  static void ClearData();                      // cookies and cache of all pages

 private:
  class Impl;
  WebPage(int width, int height);

  const std::shared_ptr<Impl> impl_;  // lives on while it is being told something
};

}  // namespace Lumen
