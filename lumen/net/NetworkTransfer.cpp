/*
 * Runs HTTP exchanges through libcurl on one shared thread and hands over their answers in
 * portions. The main thread configures an Exchange and queues a command; the network's thread adds
 * the handle, and curl's callbacks there gather head and bytes as news under the exchange's mutex.
 * The first change calls whenNews_, and Take then fetches all that has gathered. If too much
 * waits, the exchange pauses until Take queues its continuation. Commands hold shared pointers, so
 * an exchange can outlive its NetworkTransfer until the thread has let go of it.
 */
#include "lumen/net/NetworkTransfer.h"

#include <curl/curl.h>
#include <pthread.h>

#include <algorithm>
#include <condition_variable>
#include <csignal>
#include <cstdlib>
#include <mutex>
#include <set>
#include <string_view>
#include <thread>

#include "base/Clock.h"
#include "base/ProcessState.h"

namespace Lumen {

using Veltro::Clock;
using Veltro::TimeSpan;

// One exchange as the network's thread knows it.
class Exchange : public std::enable_shared_from_this<Exchange> {
 public:
  Exchange(NetworkTransfer::Order order, std::function<void()> whenNews);
  Exchange(const Exchange&) = delete;
  ~Exchange();

  CURL* Easy() const { return easy_; }

  void Watch();  // ends it when its time is over or nothing moves any more
  void Leave();  // nobody wants its news any more
  void End(std::string error);
  void Finish(CURLcode result);
  Transfer::News Take(bool& held);
  void Wait();

 private:
  static std::size_t TakeHeader(char* data, std::size_t, std::size_t size, void* exchange);
  static std::size_t TakeBytes(char* data, std::size_t, std::size_t size, void* exchange);
  static int BeforeRequest(void* exchange, char*, char*, int, int);
  static int TakeProgress(void* exchange, curl_off_t, curl_off_t received, curl_off_t, curl_off_t sent);
  void AddHeader(std::string_view line);
  std::size_t AddBytes(std::string_view bytes);
  bool MayAsk();

  void Set(CURLoption option, auto value) { curl_easy_setopt(easy_, option, value); }
  void SetUrl(const std::string& url);
  void SetMethod();
  void SetHeaders();
  template <class T>
  T Get(CURLINFO info) const {
    T value{};
    curl_easy_getinfo(easy_, info, &value);
    return value;
  }
  Transfer::AnswerHead Head() const;

  // Changes the news, and tells so unless that is known already.
  void Tell(auto change);

  // Must live as long as easy_, since curl reads the body and the authority in place.
  const NetworkTransfer::Order order_;
  CURL* const easy_ = curl_easy_init();
  curl_slist* headers_ = nullptr;
  std::string statusLine_;
  HeaderList answerHeaders_;
  bool secure_ = false;
  bool hasHead_ = false;

  const std::function<void()> whenNews_;
  // Guards news_, told_, held_, ended_, moved_, connected_ and watch_. The status line, answer
  // headers, secure_, hasHead_ and bytes_ are used by the network's thread alone.
  std::mutex mutex_;
  std::condition_variable changed_;
  Transfer::News news_;
  bool told_ = false;
  bool held_ = false;  // waits until the news has been taken
  bool ended_ = false;

  // Has to be declared before moved_, which starts as a copy of it; the limit for connecting thus
  // counts from construction.
  const TimeSpan started_ = Clock::Current().Steady();
  TimeSpan moved_ = started_;  // the last time that a byte went either way
  curl_off_t bytes_ = 0;
  bool connected_ = false;
  Clock::TimerId watch_ = 0;
};

namespace {

// The thread that all exchanges share. It runs from the first one on. The methods belong to the main thread.
class Network {
 public:
  static Network& Current() {
    // The object itself stays: what ends later may still use it.
    static Network& network = *new Network;
    [[maybe_unused]] static const int registered = std::atexit([] { Current().Stop(); });
    return network;
  }

  void Add(std::shared_ptr<Exchange> exchange) {
    Start();
    Do([this, exchange] {
      exchanges_.insert(exchange);
      curl_multi_add_handle(multi_, exchange->Easy());
    });
  }
  void Remove(std::shared_ptr<Exchange> exchange) {
    Do([this, exchange] { Drop(exchange); });
  }
  void GoOn(std::shared_ptr<Exchange> exchange) {
    Do([this, exchange] {
      // It may have finished and been dropped since this was queued.
      if (exchanges_.contains(exchange)) curl_easy_pause(exchange->Easy(), CURLPAUSE_CONT);
    });
  }

  void Stop() {
    {
      const std::scoped_lock lock(mutex_);
      if (!thread_.joinable()) return;
      stopping_ = true;
      curl_multi_wakeup(multi_);
    }
    // Joined without the lock, because the thread needs it in RunCommands to see stopping_.
    // Commands queued after its last look are discarded below.
    thread_.join();
    const std::scoped_lock lock(mutex_);
    commands_.clear();
    curl_multi_cleanup(std::exchange(multi_, nullptr));
    stopping_ = false;
  }

 private:
  void Start() {
    const std::scoped_lock lock(mutex_);
    if (thread_.joinable()) return;
    multi_ = curl_multi_init();
    thread_ = std::thread([this] { Run(); });
  }

  void Do(std::function<void()> command) {
    const std::scoped_lock lock(mutex_);
    if (!thread_.joinable()) return;  // and so there are no exchanges
    commands_.push_back(std::move(command));
    // Under the lock, so that Stop can't clean up multi_ in between.
    curl_multi_wakeup(multi_);
  }

  void Run() {
    sigset_t broken;  // of a connection: writing to it fails anyway
    sigemptyset(&broken);
    sigaddset(&broken, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &broken, nullptr);

    while (RunCommands()) {
      int count = 0;
      curl_multi_perform(multi_, &count);
      while (const CURLMsg* message = curl_multi_info_read(multi_, &count)) {
        const CURLcode result = message->data.result;
        const auto done = std::ranges::find(exchanges_, message->easy_handle, &Exchange::Easy);
        // A pointer of its own is needed: Drop erases the one in the set and then still uses the
        // exchange.
        const std::shared_ptr<Exchange> exchange = *done;
        exchange->Finish(result);
        Drop(exchange);
      }
      constexpr int Longest = 60'000;
      curl_multi_poll(multi_, nullptr, 0, Longest, nullptr);
    }
    // On stopping, the remaining exchanges are told of an end too, which releases whoever is in
    // Wait.
    while (!exchanges_.empty()) {
      const std::shared_ptr<Exchange> exchange = *exchanges_.begin();
      exchange->Finish(CURLE_ABORTED_BY_CALLBACK);
      Drop(exchange);
    }
  }

  bool RunCommands() {
    std::vector<std::function<void()>> commands;
    bool goesOn = false;
    {
      const std::scoped_lock lock(mutex_);
      commands.swap(commands_);
      goesOn = !stopping_;
    }
    for (const auto& command : commands) command();
    return goesOn;
  }

  // Run drops a finished exchange, and Remove asks for it again when its owner goes; the count
  // makes the second time do nothing.
  void Drop(const std::shared_ptr<Exchange>& exchange) {
    if (exchanges_.erase(exchange) > 0) curl_multi_remove_handle(multi_, exchange->Easy());
  }

  std::mutex mutex_;
  std::thread thread_;
  std::vector<std::function<void()>> commands_;
  bool stopping_ = false;
  CURLM* multi_ = nullptr;
  std::set<std::shared_ptr<Exchange>> exchanges_;  // the thread's own
};

const Veltro::ProcessState freshNetworkTransfer([] { Network::Current().Stop(); });

// Those that the user excepts from the proxy, and our own machine in any case.
std::string NoProxy() {
  // Setting CURLOPT_NOPROXY replaces curl's own reading of these variables, so their hosts are
  // merged in here. The lower-case name wins, even when it is set to nothing.
  const char* hosts = std::getenv("no_proxy");
  if (!hosts) hosts = std::getenv("NO_PROXY");
  return std::string(hosts ? hosts : "") + ",localhost,127.0.0.1,::1";
}

}  // namespace

Exchange::Exchange(NetworkTransfer::Order order, std::function<void()> whenNews)
    : order_(std::move(order)), whenNews_(std::move(whenNews)) {
  SetUrl(order_.Url);
  SetMethod();
  SetHeaders();
  Set(CURLOPT_NOPROXY, NoProxy().c_str());
  Set(CURLOPT_PROTOCOLS_STR, "http,https");
  Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  Set(CURLOPT_MAXREDIRS, 10L);
  Set(CURLOPT_PREREQFUNCTION, &BeforeRequest);
  Set(CURLOPT_PREREQDATA, this);
  // One connection each: a slow handler must not hold up the neighbours of its request.
  Set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
  Set(CURLOPT_NOPROGRESS, 0L);
  Set(CURLOPT_XFERINFOFUNCTION, &TakeProgress);
  Set(CURLOPT_XFERINFODATA, this);
  Set(CURLOPT_NOSIGNAL, 1L);
  Set(CURLOPT_QUICK_EXIT, 1L);  // or a silent name server would hold up whoever drops a request
  if (!order_.Authority.empty()) {
    // The system's authorities stand in a folder and stay trusted.
    curl_blob authority{const_cast<char*>(order_.Authority.data()), order_.Authority.size(),
                        CURL_BLOB_NOCOPY};
    Set(CURLOPT_CAINFO_BLOB, &authority);
  }
  Set(CURLOPT_HEADERFUNCTION, &TakeHeader);
  Set(CURLOPT_HEADERDATA, this);
  Set(CURLOPT_WRITEFUNCTION, &TakeBytes);
  Set(CURLOPT_WRITEDATA, this);
}

Exchange::~Exchange() {
  // The handle goes first, as curl uses the header list without copying it.
  curl_easy_cleanup(easy_);
  curl_slist_free_all(headers_);
}

void Exchange::SetUrl(const std::string& url) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), &curl_url_cleanup);
  char* clean = nullptr;
  // Blanks and the like are escaped. What is no address is refused when its turn comes.
  if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), CURLU_URLENCODE) == CURLUE_OK) {
    curl_url_get(parts.get(), CURLUPART_URL, &clean, 0);
  }
  Set(CURLOPT_URL, clean ? clean : "");
  curl_free(clean);
}

void Exchange::SetMethod() {
  const bool asks = order_.Method == "GET" || order_.Method == "HEAD";
  // Other methods get the redirect itself as their answer.
  Set(CURLOPT_FOLLOWLOCATION, asks ? 1L : 0L);
  if (order_.Method == "HEAD") return Set(CURLOPT_NOBODY, 1L);
  // POSTFIELDS alone would make it a POST; CUSTOMREQUEST below then sets the verb, so a PUT with a
  // body goes out as PUT. The size is passed because a body may contain zero bytes.
  if (order_.Body) {
    Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(order_.Body->size()));
    Set(CURLOPT_POSTFIELDS, order_.Body->data());
  }
  Set(CURLOPT_CUSTOMREQUEST, order_.Method.c_str());
}

void Exchange::SetHeaders() {
  const auto add = [this](const std::string& line) { headers_ = curl_slist_append(headers_, line.c_str()); };
  add("Expect:");  // else large bodies wait for a permission that many servers don't send
  // curl leaves out a header written as "Name:" and sends an empty one for "Name;".
  for (const auto& [name, value] : order_.Headers) add(value.empty() ? name + ";" : name + ": " + value);
  Set(CURLOPT_HTTPHEADER, headers_);
}

int Exchange::BeforeRequest(void* exchange, char*, char*, int, int) {
  return static_cast<Exchange*>(exchange)->MayAsk() ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

// Called once a connection stands and before each request on it, redirects included. secure_
// starts as false, so the first address passes whatever its scheme; https followed by http is
// refused. End comes before the abort, so its text stays and the error that curl then reports
// changes nothing.
bool Exchange::MayAsk() {
  {
    const std::scoped_lock lock(mutex_);
    connected_ = true;
    moved_ = Clock::Current().Steady();
  }
  const std::string_view url = Get<const char*>(CURLINFO_EFFECTIVE_URL);
  const bool wasSecure = std::exchange(secure_, Veltro::EqualsIgnoringCase(url.substr(0, 6), "https:"));
  if (secure_ || !wasSecure) return true;
  End("A redirect led from https to http");
  return false;
}

int Exchange::TakeProgress(void* exchange, curl_off_t, curl_off_t received, curl_off_t, curl_off_t sent) {
  auto& self = *static_cast<Exchange*>(exchange);
  // Curl calls this often, even when nothing moves; only a changed sum counts as a sign of life
  // and takes the lock.
  if (std::exchange(self.bytes_, received + sent) != received + sent) {
    const std::scoped_lock lock(self.mutex_);
    self.moved_ = Clock::Current().Steady();
  }
  return 0;
}

std::size_t Exchange::TakeHeader(char* data, std::size_t, std::size_t size, void* exchange) {
  static_cast<Exchange*>(exchange)->AddHeader(Veltro::Trim({data, size}));
  return size;
}

void Exchange::AddHeader(std::string_view line) {
  if (line.starts_with("HTTP/")) {  // what came before belongs to a redirect
    statusLine_ = line;
    answerHeaders_.clear();
    return;
  }
  const std::size_t colon = line.find(':');
  if (colon == std::string_view::npos) return;
  const std::string_view name = Veltro::Trim(line.substr(0, colon));
  const std::string_view value = Veltro::Trim(line.substr(colon + 1));
  const auto same = std::ranges::find_if(answerHeaders_, IsNamed(name));
  if (same == answerHeaders_.end()) {
    answerHeaders_.emplace_back(name, value);
  } else {
    // A repeated header becomes one: the values a and b are kept as "a, b".
    same->second.append(", ").append(value);
  }
}

std::size_t Exchange::TakeBytes(char* data, std::size_t, std::size_t size, void* exchange) {
  return static_cast<Exchange*>(exchange)->AddBytes({data, size});
}

// Adds a portion to the news, with the head before the first one. When MostWaiting bytes or more
// already wait, it takes nothing and pauses; curl delivers the same bytes again after GoOn. The
// check comes before appending, so the news can exceed the limit by one portion.
std::size_t Exchange::AddBytes(std::string_view bytes) {
  std::size_t taken = bytes.size();
  Tell([&] {
    held_ = news_.Bytes.size() >= Transfer::MostWaiting;
    if (held_) {
      taken = CURL_WRITEFUNC_PAUSE;
      return;
    }
    if (!std::exchange(hasHead_, true)) news_.Head = Head();
    news_.Bytes.append(bytes);
  });
  return taken;
}

Transfer::AnswerHead Exchange::Head() const {
  // Curl reports an unknown length as -1, which becomes 0 here.
  return {.Status = Get<long>(CURLINFO_RESPONSE_CODE),
          .StatusLine = statusLine_,
          .Url = Get<const char*>(CURLINFO_EFFECTIVE_URL),
          .Headers = answerHeaders_,
          .Length = static_cast<std::uint64_t>(
              std::max<curl_off_t>(0, Get<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T)))};
}

// Once ended_ is set nothing changes any more, so the first end wins. whenNews_ is called only for
// the first change since the last Take, and outside the lock, so that it may call Take itself.
void Exchange::Tell(auto change) {
  bool first = false;
  {
    const std::scoped_lock lock(mutex_);
    if (ended_) return;
    change();
    first = !std::exchange(told_, true);
  }
  changed_.notify_all();
  if (first) whenNews_();
}

// Sets one timer and looks again when it fires, instead of moving it with each byte. Connected,
// with the last byte at 20 seconds, the check at 30 finds 140 due and sleeps for 110 more; a
// Timeout of 60 would make that 30. A paused exchange counts as moving, because the wait is the
// reader's. End is called after the lock is released, as Tell takes it again.
void Exchange::Watch() {
  constexpr auto LongestConnecting = TimeSpan::FromSeconds(30);
  constexpr auto LongestSilence = TimeSpan::FromSeconds(120);
  {
    const std::scoped_lock lock(mutex_);
    if (ended_) return;
    const TimeSpan now = Clock::Current().Steady();
    if (held_) moved_ = now;
    TimeSpan due = moved_ + (connected_ ? LongestSilence : LongestConnecting);
    if (order_.Timeout > 0) due = std::min(due, started_ + TimeSpan::FromSeconds(order_.Timeout));
    if (due > now) {
      watch_ = Clock::Current().StartTimer(due - now, [self = shared_from_this()] { self->Watch(); });
      return;
    }
  }
  End(curl_easy_strerror(CURLE_OPERATION_TIMEDOUT));
}

void Exchange::Leave() {
  Clock::TimerId watch = 0;
  {
    // A Watch that held the lock earlier has left its new timer in watch_; a later one sees ended_
    // and starts none.
    const std::scoped_lock lock(mutex_);
    ended_ = true;
    watch = watch_;
  }
  Clock::Current().StopTimer(watch);
}

void Exchange::End(std::string error) {
  Tell([&] {
    news_.End = std::move(error);
    ended_ = true;
  });
}

void Exchange::Finish(CURLcode result) {
  if (result != CURLE_OK) return End(curl_easy_strerror(result));
  Tell([&] {
    // An answer without a body, such as one to HEAD, never reached AddBytes, so its head is added
    // here.
    if (!std::exchange(hasHead_, true)) news_.Head = Head();
    news_.End = "";
    ended_ = true;
  });
}

Transfer::News Exchange::Take(bool& held) {
  const std::scoped_lock lock(mutex_);
  // The next change calls whenNews_ again. The caller learns through held whether curl has to be
  // continued.
  told_ = false;
  held = std::exchange(held_, false);
  return std::exchange(news_, {});
}

void Exchange::Wait() {
  std::unique_lock lock(mutex_);
  // Returns at once if news is waiting. It mustn't be called after the end has been taken, since
  // told_ isn't set again then.
  changed_.wait(lock, [this] { return told_; });
}

NetworkTransfer::NetworkTransfer(Order order, std::function<void()> whenNews) {
  Network& network = Network::Current();
  exchange_ = std::make_shared<Exchange>(std::move(order), std::move(whenNews));
  // Watch uses shared_from_this, which works only after make_shared has returned, so the
  // constructor of Exchange can't call it.
  exchange_->Watch();
  network.Add(exchange_);
}

NetworkTransfer::~NetworkTransfer() {
  // Leaving first stops the news and the timer; Remove only queues a command and doesn't wait for
  // the thread.
  exchange_->Leave();
  Network::Current().Remove(exchange_);
}

Transfer::News NetworkTransfer::Take() {
  bool held = false;
  News news = exchange_->Take(held);
  if (held) Network::Current().GoOn(exchange_);
  return news;
}

void NetworkTransfer::Wait() { exchange_->Wait(); }

}  // namespace Lumen
