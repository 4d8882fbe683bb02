#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "base/Ref.h"
#include "base/Text.h"
#include "lumen/net/DownloadHandler.h"
#include "lumen/net/Transfer.h"
#include "lumen/net/WebForm.h"
#include "lumen/scene/Routine.h"

namespace Lumen {

// One HTTP exchange. It belongs to the main thread; the network has a thread of its own. In a routine:
//
//   const auto login = WebRequest::Post(address, WebForm().Add("name", name));
//   co_yield login->Send();
//   if (login->NetworkError() || login->HttpError()) Complain(login->Error());
//
// Whoever drops the last reference to a request drops the exchange too.
class WebRequest final : public Waitable, public std::enable_shared_from_this<WebRequest> {
 public:
  // Only http and https are accepted. A body without a type is JSON. Without a handler nothing of the
  // answer's body is kept. It gives up after 30 seconds without a connection or 120 without a byte.
  static Veltro::Ref<WebRequest> Make(std::string method, std::string url, Veltro::Text body = {},
                                      Veltro::Ref<DownloadHandler> handler = {});
  // These two keep their answer in memory.
  static Veltro::Ref<WebRequest> Get(std::string url);
  static Veltro::Ref<WebRequest> Post(std::string url, const WebForm& form);
  static Veltro::Ref<WebRequest> Head(std::string url);
  static Veltro::Ref<WebRequest> Delete(std::string url);
  // Reads a file. The path is taken literally, also behind "file://". "jar:file://…!/assets/" leads to the
  // packaged files.
  static Veltro::Ref<WebRequest> Local(std::string path);
  ~WebRequest() override;

  void SetMethod(std::string method);
  void SetHeader(std::string name, std::string value);  // takes the place of one with the same name
  void SetTimeout(int seconds);                         // for the whole exchange; 0: none

  // Returns at once. Nothing settles before a later frame.
  Veltro::Ref<WebRequest> Send();
  // Blocks until the answer is there.
  void Finish();
  // Ends it with a network error, unless it is done.
  void Abort();

  bool Done() const override { return state_ == State::Done; }
  bool NetworkError() const { return networkError_; }  // there was no answer, or only a part of one
  bool HttpError() const { return status_ >= 400; }    // the answer says no
  std::int64_t Status() const { return status_; }      // 0 without an answer
  const std::string& Error() const { return error_; }  // names no address
  double Progress() const;

  const std::string& Method() const { return method_; }
  const std::string& Url() const { return url_; }  // after the redirects, where there were some
  const HeaderList& AnswerHeaders() const { return answerHeaders_; }  // repeated ones are joined with ", "
  Veltro::Text AnswerHeader(std::string_view name) const;             // in whatever case
  const Veltro::Text& Body() const;  // absent when it isn't kept in memory or not whole

 private:
  enum class State { New, Sent, Done };

  WebRequest(std::string method, std::string url, Veltro::Text body, Veltro::Ref<DownloadHandler> handler);

  // Takes what has arrived.
  void Receive();
  void End(std::string error);

  std::string method_;
  std::string url_;
  std::filesystem::path file_;  // of a local request
  HeaderList headers_;
  Veltro::Text body_;
  Veltro::Ref<DownloadHandler> handler_;
  int timeout_ = 0;

  State state_ = State::New;
  std::unique_ptr<Transfer> transfer_;
  bool networkError_ = false;
  std::int64_t status_ = 0;
  std::string error_;
  HeaderList answerHeaders_;
};

}  // namespace Lumen
