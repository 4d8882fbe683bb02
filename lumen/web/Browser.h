#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/Text.h"
#include "lumen/web/BrowserFolder.h"
#include "lumen/web/BrowserProcess.h"
#include "lumen/web/BrowserScreen.h"
#include "lumen/web/BrowserThread.h"
#include "lumen/web/DevTools.h"
#include "lumen/web/Pulse.h"

namespace Lumen {

// The browser behind all pages. It starts with the first one, and ends a while after the last one or with the
// app.
class Browser {
 public:
  // The process, and the ways to it.
  struct Connection {
    Connection();
    ~Connection();

    const BrowserFolder Folder{BrowserProcess::User()};
    BrowserThread Thread;
    BrowserScreen Screen;
    BrowserProcess Process;
    DevTools Tools;
  };

  // A page, as the browser knows it. It may go while it is called.
  class Tab {
   public:
    virtual ~Tab() = default;

    virtual void Begin(const std::shared_ptr<Connection>& connection) = 0;
    virtual void End(const std::string& why) = 0;  // there is no browser, or none any more
    virtual bool Ended() const = 0;

    virtual const std::string& Session() const = 0;
    virtual void Hear(std::string_view event, const Veltro::JsonValue& details) = 0;
    virtual void TakePicture() = 0;  // before it hears what has happened, so none outlives its document
    virtual void EachFrame(Veltro::TimeSpan passed) = 0;
    virtual void AfterUpdates() = 0;
  };

  static void Open(const std::shared_ptr<Tab>& tab);
  // It is of no use any more: all its pages end, and the next one gets another browser.
  static void GiveUp(const std::string& why);
  static void ClearData();

  ~Browser();

 private:
  struct Life;

  Browser();

  void Receive();
  void Hear(const Veltro::JsonValue& event);
  void SendMessages();
  void FollowPause(bool paused, Veltro::TimeSpan passed);
  void CheckPulse(Veltro::TimeSpan passed);
  void CheckFolder();
  void End(const std::string& why);
  std::vector<std::shared_ptr<Tab>> Tabs();

  std::shared_ptr<Connection> connection_;
  Veltro::Text failure_;
  std::vector<std::weak_ptr<Tab>> tabs_;
  Veltro::TimeSpan now_;
  Pulse pulse_;
  bool hasAnswered_ = false;
  Veltro::TimeSpan unused_;  // for how long there was no page
  Veltro::TimeSpan paused_;  // for how long the app is
  bool stopped_ = false;
};

}  // namespace Lumen
