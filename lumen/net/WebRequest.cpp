/*
 * Carries one exchange from Send to End. A transfer, from the network or from a file, reports
 * news; the report is posted to the World, where Receive takes one portion, notes status and
 * headers and hands the bytes to the handler. The last news, a refusal by the handler or Abort
 * leads to End, which drops the transfer. Finish runs the same steps in a loop, without waiting
 * for frames.
 */
#include "lumen/net/WebRequest.h"

#include <algorithm>
#include <cctype>
#include <functional>

#include "base/Exception.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/net/NetworkTransfer.h"
#include "lumen/net/Tls.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

// Reads a part each time the main thread asks.
class FileTransfer final : public Transfer {
 public:
  FileTransfer(std::filesystem::path path, std::function<void()> whenNews)
      : path_(std::move(path)), whenNews_(std::move(whenNews)) {
    // Announced before the file is opened: opening happens in the first Take, so a missing file
    // becomes an ordinary ending with an error.
    whenNews_();
  }

  News Take() override {
    News news;
    try {
      if (!file_) {
        file_.emplace(path_);
        news.Head = AnswerHead{.Status = 200, .Url = "file://" + path_.native(), .Length = file_->Length()};
      }
      news.Bytes = file_->Read(MostWaiting);
      // A short portion marks the end. A file of exactly MostWaiting bytes takes a second round,
      // which brings no bytes but the end.
      if (news.Bytes.size() < MostWaiting) news.End = "";
    } catch (const std::filesystem::filesystem_error& error) {
      news.End = error.code().message();
    }
    if (!news.End) whenNews_();
    return news;
  }
  void Wait() override {}

 private:
  const std::filesystem::path path_;
  const std::function<void()> whenNews_;
  std::optional<FileStream> file_;
};

std::filesystem::path FileOf(std::string_view address) {
  constexpr std::string_view Assets = "!/assets/";
  constexpr std::string_view File = "file://";
  if (const std::size_t assets = address.find(Assets);
      address.starts_with("jar:") && assets != address.npos) {
    return App::Paths().Packaged / address.substr(assets + Assets.size());
  }
  return address.substr(address.starts_with(File) ? File.size() : 0);
}

bool IsName(std::string_view text) {
  return !text.empty() &&
         std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; });
}

bool IsOneLine(std::string_view text) {
  // The length is given because the set contains a zero character, at which a plain literal would
  // end.
  return text.find_first_of(std::string_view("\r\n\0", 3)) == text.npos;
}

}  // namespace

WebRequest::WebRequest(std::string method, std::string url, Veltro::Text body,
                       Veltro::Ref<DownloadHandler> handler)
    : url_(std::move(url)), body_(std::move(body)), handler_(std::move(handler)) {
  SetMethod(std::move(method));
}

WebRequest::~WebRequest() = default;

Veltro::Ref<WebRequest> WebRequest::Make(std::string method, std::string url, Veltro::Text body,
                                         Veltro::Ref<DownloadHandler> handler) {
  // The constructor is private, so make_shared can't reach it. A shared owner must exist before
  // Send, which asks for shared and weak references to itself.
  return std::shared_ptr<WebRequest>(
      new WebRequest(std::move(method), std::move(url), std::move(body), std::move(handler)));
}

Veltro::Ref<WebRequest> WebRequest::Get(std::string url) {
  return Make("GET", std::move(url), {}, Veltro::MakeRef<MemoryDownload>());
}
Veltro::Ref<WebRequest> WebRequest::Head(std::string url) { return Make("HEAD", std::move(url)); }
Veltro::Ref<WebRequest> WebRequest::Delete(std::string url) { return Make("DELETE", std::move(url)); }

Veltro::Ref<WebRequest> WebRequest::Post(std::string url, const WebForm& form) {
  WebForm::Encoded encoded = form.Encode();
  auto request = Make("POST", std::move(url), std::move(encoded.Body), Veltro::MakeRef<MemoryDownload>());
  request->SetHeader("Content-Type", std::move(encoded.Type));
  return request;
}

Veltro::Ref<WebRequest> WebRequest::Local(std::string path) {
  auto request = Get(path);
  request->file_ = FileOf(path);
  return request;
}

void WebRequest::SetMethod(std::string method) {
  if (!IsName(method)) throw Veltro::ArgumentException("A method is one word");
  method_ = std::move(method);
}

void WebRequest::SetHeader(std::string name, std::string value) {
  if (!IsName(name) || !IsOneLine(value)) throw Veltro::ArgumentException("A header is one line: " + name);
  // The check comes before this, so a rejected header leaves the earlier one in place.
  std::erase_if(headers_, IsNamed(name));
  headers_.emplace_back(std::move(name), std::move(value));
}

void WebRequest::SetTimeout(int seconds) { timeout_ = seconds; }

Veltro::Ref<WebRequest> WebRequest::Send() {
  // Sending again changes nothing, which lets Finish follow a Send. A request aborted before it
  // was sent never starts.
  if (state_ != State::New) return shared_from_this();
  state_ = State::Sent;
  // The request owns the transfer and the transfer keeps this callback: a strong reference would
  // make a circle, and dropping the request would no longer end the exchange.
  const auto whenNews = [request = weak_from_this()] {
    World::Post([request] {
      if (const auto waiting = request.lock()) waiting->Receive();
    });
  };
  if (!file_.empty()) {
    transfer_ = std::make_unique<FileTransfer>(file_, whenNews);
  } else {
    if (body_ && std::ranges::none_of(headers_, IsNamed("Content-Type")))
      SetHeader("Content-Type", "application/json");
    transfer_ = std::make_unique<NetworkTransfer>(
        NetworkTransfer::Order{method_, url_, headers_, std::move(body_), timeout_, Tls::TrustedAuthority()},
        whenNews);
  }
  return shared_from_this();
}

void WebRequest::Finish() {
  const auto self = Send();
  while (!Done()) {
    transfer_->Wait();
    Receive();
  }
}

void WebRequest::Abort() {
  if (!Done()) End("The request was aborted");
}

void WebRequest::Receive() {
  // Posted calls may still arrive after the end, when there is no transfer left to ask.
  if (Done()) return;
  const auto self = shared_from_this();  // a handler may drop the last other reference
  Transfer::News news = transfer_->Take();
  if (news.Head) {
    status_ = news.Head->Status;
    url_ = std::move(news.Head->Url);
    answerHeaders_ = std::move(news.Head->Headers);
    if (HttpError()) error_ = std::move(news.Head->StatusLine);
  }
  bool accepted = true;
  if (handler_) {
    Frames::Attempt(nullptr, [&] {
      // Stays false until the last line of this block, so an early return and an exception both
      // count as a refusal.
      accepted = false;
      if (news.Head) {
        handler_->length_ = news.Head->Length;
        handler_->WhenLengthKnown(news.Head->Length);
      }
      // Done is asked again before each step, since the handler may have aborted the request in
      // the one before.
      if (!news.Bytes.empty() && !Done()) {
        handler_->received_ += news.Bytes.size();
        if (!handler_->WhenReceived(news.Bytes)) return;
      }
      // An end with an error text doesn't reach the handler as WhenEnded, nor does a portion
      // without an end.
      if (news.End == "" && !Done()) {
        handler_->ended_ = true;
        handler_->WhenEnded();
      }
      accepted = true;
    });
  }
  if (Done()) return;
  if (!accepted) return End("The answer was refused while it arrived");
  if (news.End) End(std::move(*news.End));
}

void WebRequest::End(std::string error) {
  state_ = State::Done;
  transfer_ = nullptr;
  if (error.empty()) return;
  networkError_ = true;
  // A status that had already arrived is taken back: a 200 whose body breaks off ends with 0, and
  // a 404 no longer counts as an HTTP error.
  status_ = 0;
  error_ = std::move(error);
}

double WebRequest::Progress() const { return handler_ ? handler_->Progress() : Done() ? 1 : 0; }

Veltro::Text WebRequest::AnswerHeader(std::string_view name) const {
  const auto found = std::ranges::find_if(answerHeaders_, IsNamed(name));
  // A header with an empty value gives an empty text, a missing one gives none.
  return found == answerHeaders_.end() ? Veltro::Text() : found->second;
}

const Veltro::Text& WebRequest::Body() const {
  static const Veltro::Text none;
  const auto* memory = dynamic_cast<const MemoryDownload*>(handler_.Get());
  return memory && !networkError_ ? memory->Bytes() : none;
}

}  // namespace Lumen
