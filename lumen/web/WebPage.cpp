/*
 * Runs a page as a tab of the browser and steers it with DevTools commands. WebPage passes its
 * calls on to Impl, which the browser calls back as a Browser::Tab. Begin asks for a window,
 * Attach for a session, and Prepare sets that session up; until this is done, commands wait in
 * early_. Events come in through Hear, change loading_, origin_ and context_, and lead to what the
 * app is told. End keeps the first reason in failure_, after which Send passes nothing on to the
 * browser.
 */
#include "lumen/web/WebPage.h"

#include <algorithm>
#include <map>
#include <optional>
#include <utility>

#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"
#include "lumen/web/Browser.h"
#include "lumen/web/BrowserSettings.h"
#include "lumen/web/PageInput.h"
#include "lumen/web/PageScript.h"
#include "lumen/web/WebAddress.h"

namespace Lumen {
namespace {

using Veltro::JsonValue;
using Veltro::Text;
using Veltro::TimeSpan;

// Pages have so long to close: after half a second the browser gives them up, and nobody reaches them.
constexpr TimeSpan LongestFarewell = TimeSpan::FromSeconds(0.3);

// An address without a scheme, such as a bare host name, gives an empty one and is refused.
bool MayLoad(const std::string& address) {
  const std::string scheme = SchemeOf(address);
  return scheme == "http" || scheme == "https";
}

// The whole browser ends when a window has a side of one pixel.
int Fit(int side) { return std::clamp(side, 2, Texture::LongestSide); }

// The browser's window is found by this title, so no two pages may share one: the first gets
// veltro-page-1, the next veltro-page-2.
std::string NewTitle() {
  static int count = 0;
  return "veltro-page-" + std::to_string(++count);
}

// What a script has given or thrown, as it reads in a console.
std::string Spoken(const JsonValue& value) {
  if (const auto text = value.Find("description")) return text->AsString();
  const auto plain = value.Find("value");
  return !plain ? value.TextOf("type") : plain->IsString() ? plain->AsString() : plain->Compact();
}

// Prefers what was thrown, since the text beside it is often no more than "Uncaught".
std::string Complaint(const JsonValue& thrown) {
  const auto exception = thrown.Find("exception");
  return exception ? Spoken(*exception) : thrown.TextOf("text");
}

}  // namespace

// Answers to commands hold only a weak pointer to this, so a late one finds out whether anybody is
// still there. isReady_ and failure_ are set once and never taken back; a page can fail without
// ever having been ready.
class WebPage::Impl final : public Browser::Tab, public std::enable_shared_from_this<Impl> {
 public:
  Impl(WebPage& page, int width, int height) : page_(&page), width_(Fit(width)), height_(Fit(height)) {}

  // Nobody listens any more.
  void Close();

  // ---- What the app wants
  void Load(std::string address);
  void Stop();
  void SetShown(bool on);
  void SetSize(int width, int height);
  void SetSchemes(std::set<std::string> schemes) { schemes_ = std::move(schemes); }
  void AddScript(const std::string& source) {
    Send(Command("Page.addScriptToEvaluateOnNewDocument").With("source", source));
  }
  void Run(const std::string& script, const Veltro::Listener<bool, std::string>& result);
  void Post(std::string message);
  void Feed(const Input::Happening& happening);
  const Veltro::Ref<Texture>& Picture() const { return picture_; }

  // ---- What the browser tells
  void Begin(const std::shared_ptr<Browser::Connection>& connection) override;
  void End(const std::string& why) override;
  // The two are independent: the app may let go of a page that works, or keep one that has failed.
  bool Ended() const override { return !page_ || failure_; }
  const std::string& Session() const override { return session_; }
  void Hear(std::string_view event, const JsonValue& details) override;
  void TakePicture() override;
  void EachFrame(TimeSpan passed) override;
  void AfterUpdates() override;

 private:
  using Reaction = void (Impl::*)(const JsonValue& details);
  static const std::map<std::string_view, Reaction> Reactions;

  struct Loading {
    std::string Address{};
    bool IsAwaited = false;  // by the app; the page may also go somewhere by itself
    std::string Loader{};    // the browser's name for this attempt, once it has begun
    // 0 means that no answer has come yet; EachFrame and WhenLoadStopped rely on that.
    int Status = 0;
    Text Failure{};
    TimeSpan Passed{};
  };

  // Where the scripts of the page itself run, as long as its document is there.
  struct Context {
    // Events name a context by this number. Commands use the other one, because a later document
    // may get the same number again.
    int Id = 0;
    std::string UniqueId{};  // among all of the browser, unlike the other one
  };

  void Attach(const std::string& target);
  void Prepare();
  void Send(Command command, DevTools::Answered answered = {});
  void Detach();
  void CheckPulse(TimeSpan passed);

  void WhenContextCreated(const JsonValue& details);
  void WhenContextDestroyed(const JsonValue& details);
  void WhenContextsCleared(const JsonValue& details);
  void WhenToldByPage(const JsonValue& details);
  void WhenDocumentChanged(const JsonValue& details);
  void WhenLoadStarted(const JsonValue& details);
  void WhenSentOn(const JsonValue& details);
  void WhenResponded(const JsonValue& details);
  void WhenLoadFailed(const JsonValue& details);
  void WhenLoadStopped(const JsonValue& details);
  void WhenAsked(const JsonValue& details);
  void WhenLogged(const JsonValue& details);
  void WhenThrown(const JsonValue& details);
  void WhenCrashed(const JsonValue& details);

  void FailLoad(const std::string& why);
  void OpenLink(const std::string& address);

  template <class... Arguments>
  void Tell(Veltro::Event<Arguments...> WebPage::*event, const Arguments&... arguments);

  WebPage* page_;  // none once everybody has let go of it
  int width_;
  int height_;
  bool isShown_ = false;
  std::set<std::string> schemes_;
  Veltro::Ref<Texture> picture_;
  PageInput input_;
  std::vector<std::string> messages_;  // for the page

  const std::string title_ = NewTitle();  // of its window, by which that is recognised
  // Detach resets it, so whatever comes after that finds no connection.
  std::weak_ptr<Browser::Connection> connection_;
  std::shared_ptr<BrowserWindow> window_;
  std::string target_;
  std::string session_;
  bool isPreparing_ = false;
  bool isReady_ = false;
  Text failure_;                                               // why there is no page any more
  std::vector<std::pair<Command, DevTools::Answered>> early_;  // commands from before it was ready

  std::string asked_;   // the browser's name for the app's latest load
  std::string origin_;  // of the document that came of it: scheme, host and port
  Context context_;
  std::optional<Loading> loading_;
  int stops_ = 0;  // of which the browser doesn't know yet
  Pulse pulse_;
};

// Hear drops what has no entry here. An entry alone isn't enough, either: the browser sends events
// only for domains that Prepare has enabled.
const std::map<std::string_view, WebPage::Impl::Reaction> WebPage::Impl::Reactions{
    {"Runtime.executionContextCreated", &Impl::WhenContextCreated},
    {"Runtime.executionContextDestroyed", &Impl::WhenContextDestroyed},
    {"Runtime.executionContextsCleared", &Impl::WhenContextsCleared},
    {"Runtime.bindingCalled", &Impl::WhenToldByPage},
    {"Runtime.consoleAPICalled", &Impl::WhenLogged},
    {"Runtime.exceptionThrown", &Impl::WhenThrown},
    {"Page.frameStartedNavigating", &Impl::WhenLoadStarted},
    {"Page.frameNavigated", &Impl::WhenDocumentChanged},
    {"Page.frameStoppedLoading", &Impl::WhenLoadStopped},
    {"Page.javascriptDialogOpening", &Impl::WhenAsked},
    {"Network.requestWillBeSent", &Impl::WhenSentOn},
    {"Network.responseReceived", &Impl::WhenResponded},
    {"Network.loadingFailed", &Impl::WhenLoadFailed},
    {"Inspector.targetCrashed", &Impl::WhenCrashed}};

// ---- From the first window to the last

void WebPage::Impl::Begin(const std::shared_ptr<Browser::Connection>& connection) {
  connection_ = connection;
  // The window has to be expected before the target is asked for, since it may appear before the
  // answer does.
  window_ = connection->Screen.Expect(title_, width_, height_);
  connection->Screen.SetShown(title_, isShown_);
  connection->Tools.Send(
      Command("Target.createTarget")
          .With("url", "data:text/html,<title>" + title_ + "</title>")
          .With("newWindow", true)
          .With("width", width_)
          .With("height", height_),
      {}, [weak = weak_from_this(), tools = &connection->Tools](const JsonValue& result, const Text& error) {
        const auto self = weak.lock();
        const std::string target = result.TextOf("targetId");
        if (self && error) {
          self->End(*error);
        } else if (self) {
          self->Attach(target);
        } else if (!error) {
          // The page was let go before its target had a name. Detach couldn't close it then, so it
          // is closed here.
          tools->Send(Command("Target.closeTarget").With("targetId", target));
        }
      });
}

void WebPage::Impl::Attach(const std::string& target) {
  target_ = target;
  const auto connection = connection_.lock();
  if (!connection) return;
  // With "flatten" the session shares this connection and its commands are told apart by the
  // session's name, which is how Send reaches the page.
  connection->Tools.Send(Command("Target.attachToTarget").With("targetId", target).With("flatten", true), {},
                         [weak = weak_from_this()](const JsonValue& result, const Text& error) {
                           const auto self = weak.lock();
                           if (!self) return;
                           if (error) return self->End(*error);
                           // Nothing is sent yet: EachFrame calls Prepare once there is a session
                           // and the window is open, too.
                           self->session_ = result.TextOf("sessionId");
                         });
}

// All other commands wait until this is done: a page that loads earlier would miss its script.
void WebPage::Impl::Prepare() {
  const auto connection = connection_.lock();
  // EachFrame calls this in every frame until the page is ready, so the flag sees to it that the
  // commands go out once.
  if (!connection || std::exchange(isPreparing_, true)) return;
  const auto send = [&](Command command, DevTools::Answered answered = {}) {
    connection->Tools.Send(std::move(command), session_, std::move(answered));
  };
  for (const char* domain : {"Page.enable", "Inspector.enable", "Runtime.enable"}) send(Command(domain));
  // Only the network's events are used here, so the browser is told to keep no contents of
  // answers.
  send(Command("Network.enable").With("maxTotalBufferSize", 0).With("maxResourceBufferSize", 0));
  // The page counts as focused even while its window isn't.
  send(Command("Emulation.setFocusEmulationEnabled").With("enabled", true));
  // Has to come before the script, which gives up at once when it finds no window.tellApp.
  send(Command("Runtime.addBinding").With("name", "tellApp"));
  send(Command("Page.addScriptToEvaluateOnNewDocument")
           .With("source", PageScript)
           .With("runImmediately", true),
       [weak = weak_from_this()](const JsonValue&, const Text& error) {
         const auto self = weak.lock();
         if (!self) return;
         if (error) return self->End(*error);
         // Set before the loop, or Send would put each command back into early_. They leave in the
         // order in which they were given, so a script added before Load is there when the
         // document loads.
         self->isReady_ = true;
         for (auto& [command, answered] : std::exchange(self->early_, {})) {
           self->Send(std::move(command), std::move(answered));
         }
       });
}

// Three cases: after a failure the command is only answered, before the page is ready it waits,
// and otherwise it goes to the page's session.
void WebPage::Impl::Send(Command command, DevTools::Answered answered) {
  const auto connection = connection_.lock();
  if (failure_) {
    if (!answered) return;
    // Answered later and not from within this call, so a caller needn't expect its listener to run
    // before Send has returned.
    World::Post([answered = std::move(answered), why = failure_] { answered(JsonValue(), why); });
  } else if (!isReady_) {
    early_.emplace_back(std::move(command), std::move(answered));
  } else if (connection) {
    connection->Tools.Send(std::move(command), session_, std::move(answered));
  }
}

void WebPage::Impl::Close() {
  // From here on Tell raises nothing, even if this object lives on for a while in somebody's call.
  page_ = nullptr;
  // Has to come before Detach, which gives up the connection.
  if (const auto connection = connection_.lock()) connection->Tools.Forget(session_);
  Detach();
}

// A second call finds no connection and does nothing, as when the app lets go of a page that has
// already ended.
void WebPage::Impl::Detach() {
  const auto connection = connection_.lock();
  connection_.reset();
  if (!connection) return;
  connection->Screen.Forget(title_);
  if (!target_.empty()) connection->Tools.Send(Command("Target.closeTarget").With("targetId", target_));
  if (session_.empty()) return;
  // One that goes on working would live on unseen, as long as it has a worker. Most have gone by then.
  connection->Tools.Send(Command("Page.crash"), session_, {}, LongestFarewell);
}

void WebPage::Impl::End(const std::string& why) {
  // Only the first reason counts. What follows from the end itself, such as a crash that is
  // reported later, changes nothing.
  if (failure_) return;
  failure_ = why;
  const bool wasLoading = std::exchange(loading_, {}).has_value();
  // Kept because Detach resets connection_, while the tools are still needed after it.
  const auto connection = connection_.lock();
  Detach();
  if (connection && !session_.empty()) connection->Tools.Fail(why, session_);
  // Commands that never left get the reason as their error. The list is taken out first, and since
  // failure_ is set, a listener that sends something new can't add to it.
  for (const auto& [command, answered] : std::exchange(early_, {})) {
    if (answered) answered(JsonValue(), failure_);
  }
  // The app hears one event, not two: LoadFailed if a load was under way, otherwise Died.
  Tell(wasLoading ? &WebPage::LoadFailed : &WebPage::Died, why);
}

// A listener may let go of the page while it is being told something. The next Tell of the same
// reaction then finds page_ empty and stays silent.
template <class... Arguments>
void WebPage::Impl::Tell(Veltro::Event<Arguments...> WebPage::*event, const Arguments&... arguments) {
  if (page_) Frames::Guard(nullptr, [&] { (page_->*event).Raise(arguments...); });
}

// ---- Frames

void WebPage::Impl::TakePicture() {
  // A hidden page keeps its last picture.
  if (isShown_ && window_) window_->Take(picture_);
}

void WebPage::Impl::EachFrame(TimeSpan passed) {
  if (!isReady_ && !session_.empty() && window_->IsOpen()) Prepare();
  if (loading_) {
    // Counts from the call of Load, so the time that the browser needs to start is part of it.
    loading_->Passed += passed;
    if (loading_->Passed > BrowserSettings::Current().LongestLoad) {
      // A browser that can't even show a window in that time is of no use to others, either.
      if (!isReady_) return Browser::GiveUp("The browser doesn't answer");
      // Clears loading_ first, so the app is told once and later events of this load find nothing
      // that they belong to.
      Stop();
      return Tell(&WebPage::LoadFailed, std::string("The page has taken too long"));
    }
  }
  // The browser keeps questions back until the server of the next page has answered.
  const bool waitsForServer = loading_ && loading_->Status == 0;
  // While the page waits for its server the silence doesn't grow. LongestLoad is the limit for
  // that time.
  if (isReady_ && !waitsForServer) CheckPulse(passed);
}

// Asks for a trivial value about once a second. A script that never returns keeps the browser from
// answering, so the silence grows from the last answer on until it passes the limit. An error
// counts as an answer, too, since it shows that somebody is there.
void WebPage::Impl::CheckPulse(TimeSpan passed) {
  const bool isTime = pulse_.Pass(passed);
  if (pulse_.Silence() > BrowserSettings::Current().LongestSilence) return End("The page hangs");
  if (!isTime) return;
  Send(Command("Runtime.evaluate").With("expression", "0"),
       [weak = weak_from_this()](const JsonValue&, const Text&) {
         if (const auto self = weak.lock()) self->pulse_.Answered();
       });
}

void WebPage::Impl::AfterUpdates() {
  // Messages wait for a document of the page's origin, so what is posted during the first load
  // isn't lost.
  if (messages_.empty() || context_.UniqueId.empty()) return;
  Veltro::JsonWriter all;
  all.BeginArray();
  for (const std::string& message : std::exchange(messages_, {})) all.Value(message);
  all.EndArray();
  // Two messages "a" and "b" become the single call hearApp(["a","b"]). JSON quotes them, so no
  // text can break out of the expression. Naming the context keeps them out of a document that has
  // come in the meantime.
  Send(Command("Runtime.evaluate")
           .With("expression", "hearApp(" + all.Text() + ")")
           .With("uniqueContextId", context_.UniqueId)
           .With("silent", true));
}

// ---- What the app wants

void WebPage::Impl::Load(std::string address) {
  const Text refusal = failure_           ? failure_
                       : MayLoad(address) ? Text()
                                          : Text("Only http and https addresses are loaded");
  // The app hears of a refusal after Load has returned, like of any other failure. A load that is
  // under way goes on.
  if (refusal) {
    return World::Post([weak = weak_from_this(), why = *refusal] {
      if (const auto self = weak.lock()) self->Tell(&WebPage::LoadFailed, why);
    });
  }
  // Takes the place of an earlier load without an event for it. Loader is empty until
  // WhenLoadStarted, so late events of the earlier attempt don't match.
  loading_ = Loading{.Address = address, .IsAwaited = true};
  Send(Command("Page.navigate").With("url", address),
       [weak = weak_from_this(), address](const JsonValue& result, const Text& error) {
         const auto self = weak.lock();
         if (!self) return;
         // WhenDocumentChanged takes the origin from the document with this name, so a redirect on
         // the way to it is allowed.
         self->asked_ = result.TextOf("loaderId");
         // The app may have asked for another address since then; an error of the older load
         // mustn't end the newer one.
         const bool isLatest = self->loading_ && self->loading_->Address == address;
         if (error && isLatest) self->FailLoad(*error);  // it hasn't even begun
       });
}

void WebPage::Impl::Stop() {
  loading_.reset();
  // The browser may have reported a new attempt before it heard of the stop, and WhenLoadStarted
  // ignores those. It is a count because stops can overlap: two in a row make it 1, 2, 1, 0, and
  // only at 0 are attempts noticed again.
  ++stops_;
  Send(Command("Page.stopLoading"), [weak = weak_from_this()](const JsonValue&, const Text&) {
    if (const auto self = weak.lock()) --self->stops_;
  });
}

void WebPage::Impl::SetShown(bool on) {
  if (std::exchange(isShown_, on) == on) return;
  if (!on) {
    // Lets go of what is held, or the page would go on believing that a finger or the mouse is
    // down.
    for (Command& command : input_.LetGo()) Send(std::move(command));
  }
  // Before there is a connection only isShown_ changes, and Begin hands it on.
  if (const auto connection = connection_.lock()) connection->Screen.SetShown(title_, on);
}

void WebPage::Impl::SetSize(int width, int height) {
  // Compared after fitting: sides of 0 and 1 both become 2, so going from one to the other does
  // nothing.
  if (Fit(width) == width_ && Fit(height) == height_) return;
  width_ = Fit(width);
  height_ = Fit(height);
  if (const auto connection = connection_.lock()) connection->Screen.SetSize(title_, width_, height_);
}

void WebPage::Impl::Run(const std::string& script, const Veltro::Listener<bool, std::string>& result) {
  // The context is that of the moment of the call. If the document changes before the script
  // arrives, it fails instead of running in the next one. A promise is waited for, and its result
  // is the value.
  Command command = Command("Runtime.evaluate")
                        .With("expression", script)
                        .With("uniqueContextId", context_.UniqueId)
                        .With("returnByValue", true)
                        .With("awaitPromise", true)
                        .With("userGesture", true);
  if (!result) return Send(std::move(command));
  Send(std::move(command), [result](const JsonValue& answer, const Text& error) {
    const auto thrown = answer.Find("exceptionDetails");
    // An error means that the command failed, exceptionDetails that the script threw; either way
    // the listener gets false and the reason.
    const std::string why = error ? *error : thrown ? Complaint(*thrown) : "";
    const bool works = !error && !thrown;
    const auto value = works ? answer["result"].Find("value") : std::nullopt;
    // "1 + 1" gives true and "2". A script that ends in undefined has no value and gives true and
    // "null".
    Frames::Guard(nullptr, [&] { result(works, !works ? why : value ? value->Compact() : "null"); });
  });
}

void WebPage::Impl::Post(std::string message) {
  if (!failure_) messages_.push_back(std::move(message));
}

void WebPage::Impl::Feed(const Input::Happening& happening) {
  if (auto command = input_.Take(happening, height_)) Send(std::move(*command));
}

// ---- What the browser tells

void WebPage::Impl::Hear(std::string_view event, const JsonValue& details) {
  const auto reaction = Reactions.find(event);
  if (reaction != Reactions.end()) (this->*reaction->second)(details);
}

// Comes before anything of the document is drawn. What the browser shows of a load that has failed is
// nobody's.
void WebPage::Impl::WhenDocumentChanged(const JsonValue& details) {
  const JsonValue frame = details["frame"];
  // The main frame has the same name as the target, so this leaves out the frames within the page.
  if (frame.TextOf("id") != target_ || frame.Has("unreachableUrl")) return;
  const std::string origin = frame.TextOf("securityOrigin");
  // Only a load of the app may set the origin. After that the page may go to another path by
  // itself, but another host, scheme or port ends it.
  if (frame.TextOf("loaderId") == asked_) {
    origin_ = origin;
  } else if (!origin_.empty() && origin != origin_) {
    End("The page has led elsewhere");
  }
}

// Frames within the page have other names, and their scripts nothing to say.
void WebPage::Impl::WhenContextCreated(const JsonValue& details) {
  const JsonValue context = details["context"];
  const auto about = context.Find("auxData");
  // isDefault leaves out separate script worlds within the same frame. The origin is compared with
  // origin_, which WhenDocumentChanged has to have set for this document by then.
  if (about && about->TextOf("frameId") == target_ && (*about)["isDefault"].AsBool() &&
      context.TextOf("origin") == origin_) {
    context_ = {context["id"].AsInt(), context.TextOf("uniqueId")};
  }
}

void WebPage::Impl::WhenContextDestroyed(const JsonValue& details) {
  // Contexts of inner frames come and go as well, and those must leave this one alone.
  if (details["executionContextId"].AsInt() == context_.Id) context_ = {};
}

void WebPage::Impl::WhenContextsCleared(const JsonValue&) { context_ = {}; }

void WebPage::Impl::WhenToldByPage(const JsonValue& details) {
  // The browser offers tellApp to inner frames, too; what they send ends here.
  if (details["executionContextId"].AsInt() != context_.Id) return;
  const auto all = Veltro::KeptJson::Parse(details.TextOf("payload"), Veltro::KeptJson::AnswerDepth);
  // Keeps the order of the page: ["hi",["shop:1"]] first tells the message "hi" and then the link
  // "shop:1".
  for (const JsonValue one : all->EachItem()) {
    if (one.IsString()) {
      Tell(&WebPage::MessageReceived, one.AsString());
    } else {
      OpenLink(one[0].AsString());
    }
  }
}

void WebPage::Impl::OpenLink(const std::string& address) {
  // "Shop:1" gives "shop", so schemes_ has to hold small letters. Without a colon the whole
  // address is compared.
  const std::string scheme = Veltro::ToLower(address.substr(0, address.find(':')));
  if (schemes_.contains(scheme)) Tell(&WebPage::LinkOpened, address);
}

void WebPage::Impl::WhenLoadStarted(const JsonValue& details) {
  const std::string address = details.TextOf("url");
  // Leaves out inner frames, jumps within the document, addresses that aren't from the web, and
  // attempts from before a stop.
  if (details.TextOf("frameId") != target_ || details.TextOf("navigationType") == "sameDocument" ||
      !MayLoad(address) || stops_ > 0) {
    return;
  }
  const bool isAwaited = loading_ && loading_->IsAwaited;
  // If the app's load is led on by a script after 3 seconds, the new attempt is still awaited and
  // starts at 3 seconds. One that the page begins by itself starts at 0.
  loading_ = Loading{.Address = address,
                     .IsAwaited = isAwaited,
                     .Loader = details.TextOf("loaderId"),
                     .Passed = isAwaited ? loading_->Passed : TimeSpan()};  // it may lead on for ever
}

// Where the page wanted to go, its own server may answer with a link to the app. On the way to the first
// document nobody may take away what protects it.
void WebPage::Impl::WhenSentOn(const JsonValue& details) {
  const auto answer = details.Find("redirectResponse");
  // The request for a document has the same name as its loader, so pictures and other parts of the
  // page don't count here.
  if (!answer || !loading_ || details.TextOf("requestId") != loading_->Loader) return;
  const std::string from = answer->TextOf("url");
  const std::string to = details["request"].TextOf("url");
  if (loading_->IsAwaited && SchemeOf(from) == "https" && SchemeOf(to) == "http") {
    return End("The page has led to an address without protection");
  }
  // The slash makes sure that the origin ends there; without it, a host ending in ".co" would also
  // match one ending in ".com". OpenLink then drops what isn't one of the app's schemes.
  if (!origin_.empty() && from.starts_with(origin_ + "/")) OpenLink(to);
}

void WebPage::Impl::WhenResponded(const JsonValue& details) {
  if (!loading_ || details.TextOf("requestId") != loading_->Loader) return;
  // From here on EachFrame checks the pulse again.
  loading_->Status = details["response"]["status"].AsInt();
  const std::string address = details["response"].TextOf("url");
  // The browser reports addresses without their fragment. Compared like this, a load of "page#top"
  // answered by "page" keeps "page#top" as its address.
  const std::string asked = loading_->Address.substr(0, loading_->Address.find('#'));
  if (address != asked) loading_->Address = address;  // it was sent elsewhere
}

void WebPage::Impl::WhenLoadFailed(const JsonValue& details) {
  if (!loading_ || details.TextOf("requestId") != loading_->Loader) return;
  // Only noted here; the app is told when WhenLoadStopped comes.
  const std::string why = details.TextOf("errorText");
  // An answer that is an error is a page, also when it is empty.
  if (why != "net::ERR_HTTP_RESPONSE_CODE_FAILURE") loading_->Failure = why;
}

// The end of each attempt, unless another one has taken its place. What ends before there was an answer is
// the page before.
void WebPage::Impl::WhenLoadStopped(const JsonValue& details) {
  if (!loading_ || details.TextOf("frameId") != target_ || (loading_->Status == 0 && !loading_->Failure))
    return;
  // Taken out before anybody is told, since a listener may call Load at once and its new loading_
  // has to stay.
  const Loading loaded = *std::exchange(loading_, {});
  // A status such as 404 arrives here, too, and it is for the app to judge it.
  if (!loaded.Failure) return Tell(&WebPage::Loaded, loaded.Address, loaded.Status);
  // The document that was there before is still there, so nothing is told. If the app itself had
  // asked for the address, it hears of the failure.
  const bool stays = *loaded.Failure == "net::ERR_ABORTED" && !loaded.IsAwaited;  // it led to a download
  if (!stays) Tell(&WebPage::LoadFailed, *loaded.Failure);
}

void WebPage::Impl::FailLoad(const std::string& why) {
  if (std::exchange(loading_, {})) Tell(&WebPage::LoadFailed, why);
}

// It stands still until somebody answers. Only who leaves may do so.
void WebPage::Impl::WhenAsked(const JsonValue& details) {
  // An alert is closed, confirm gives false and prompt gives null, so no dialog can stop the page
  // for long.
  Send(Command("Page.handleJavaScriptDialog").With("accept", details.TextOf("type") == "beforeunload"));
}

void WebPage::Impl::WhenLogged(const JsonValue& details) {
  std::string line;
  // console.log("a", 1) becomes the line "a 1".
  for (const JsonValue one : details["args"].EachItem()) line += (line.empty() ? "" : " ") + Spoken(one);
  Tell(&WebPage::Logged, line);
}

void WebPage::Impl::WhenThrown(const JsonValue& details) {
  Tell(&WebPage::Logged, Complaint(details["exceptionDetails"]));
}

void WebPage::Impl::WhenCrashed(const JsonValue&) { End("The page has crashed"); }

// ---- The page

Veltro::Ref<WebPage> WebPage::Open(int width, int height) {
  // The constructor is private, so std::make_shared can't be used.
  const std::shared_ptr<WebPage> page(new WebPage(width, height));
  Browser::Open(page->impl_);
  return page;
}

// Impl gets a plain pointer back to this page, which holds only until Close.
WebPage::WebPage(int width, int height) : impl_(std::make_shared<Impl>(*this, width, height)) {}
// The browser may still hold Impl at this point; Close takes the pointer away before the page is
// gone.
WebPage::~WebPage() { impl_->Close(); }

void WebPage::Load(std::string address) { impl_->Load(std::move(address)); }
void WebPage::Stop() { impl_->Stop(); }
void WebPage::SetShown(bool on) { impl_->SetShown(on); }
void WebPage::SetSize(int width, int height) { impl_->SetSize(width, height); }
void WebPage::SetSchemes(std::set<std::string> schemes) { impl_->SetSchemes(std::move(schemes)); }
void WebPage::AddScript(std::string source) { impl_->AddScript(source); }
void WebPage::Run(std::string script, Veltro::Listener<bool, std::string> result) {
  impl_->Run(script, result);
}
void WebPage::Post(std::string message) { impl_->Post(std::move(message)); }
void WebPage::Feed(const Input::Happening& happening) { impl_->Feed(happening); }
const Veltro::Ref<Texture>& WebPage::Picture() const { return impl_->Picture(); }
void WebPage::ClearData() { Browser::ClearData(); }

}  // namespace Lumen
