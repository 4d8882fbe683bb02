/*
 * Plays the advertising network with panels for adverts, and keeps a book of the videos watched
 * and of those still to be confirmed. Calls first pass through ThirdParty, and what they cause
 * returns by way of advertTalk and World::Post as events. For a video watched to its end, Pay
 * writes the book and starts TellBackend, which strikes the entry out once the backend has
 * answered. WhenCreated starts the same routine for entries left over from before.
 */
#include "sandbox/device/Adverts.h"

#include <map>

#include "base/Classes.h"
#include "base/Clock.h"
#include "base/Format.h"
#include "base/Guid.h"
#include "base/ProcessState.h"
#include "lumen/net/WebRequest.h"
#include "lumen/scene/World.h"
#include "sandbox/device/PluginTalk.h"
#include "sandbox/device/StoredFile.h"
#include "sandbox/device/ThirdParty.h"
#include "sandbox/services/Signature.h"

namespace Veltro {

DESCRIBE(IronSourceEvents, (Lumen::Component), ())

namespace {

using Reply = Adverts::Reply;

constexpr std::int64_t VideosADay = 5;
constexpr std::int64_t SecondsADay = 86'400;

struct AdvertsBook {
  struct Viewer {
    std::int64_t Day = 0;  // since 1970
    std::int64_t Videos = 0;
  };
  struct Showing {
    std::string User;
    std::string Id;

    // With this std::erase finds the entry to strike out.
    bool operator==(const Showing&) const = default;
  };
  std::map<std::string, Viewer> Viewers;  // by the app's ids of its users
  std::vector<Showing> Unpaid;            // of which the backend hasn't heard for sure
};
// A new field has to be named here too, or code that walks the described members won't see it.
BOOST_DESCRIBE_STRUCT(AdvertsBook::Viewer, (), (Day, Videos))
BOOST_DESCRIBE_STRUCT(AdvertsBook::Showing, (), (User, Id))
BOOST_DESCRIBE_STRUCT(AdvertsBook, (), (Viewers, Unpaid))

const StoredFile<AdvertsBook> advertsFile("sandbox-adverts.json");
PluginTalk<Reply> advertTalk;
std::string payingBackend;  // its address

const ProcessState freshAdverts([] {
  advertTalk.Reset();
  payingBackend.clear();
});

// On a full disk only the day's count is lost, and the repetition at the next start.
template <class Change>
void ChangeBook(const Change& change) {
  Lumen::Frames::Attempt(nullptr, [&] {
    AdvertsBook book = advertsFile.Read();
    change(book);
    advertsFile.Write(book);
  });
}

// Whole days in UTC, so the count begins anew at midnight there: second 86'399 is still day 0, and
// 86'400 is day 1.
std::int64_t Today() { return Clock::Current().UtcNow().UnixSeconds() / SecondsADay; }

std::int64_t VideosToday(const AdvertsBook& book, const std::string& user) {
  const auto viewer = book.Viewers.find(user);
  // A count from another day is worth nothing. It stays in the book until Pay overwrites it.
  return viewer != book.Viewers.end() && viewer->second.Day == Today() ? viewer->second.Videos : 0;
}

// Takes its own copy, since the routine goes on after the caller's variable is gone.
Lumen::Routine TellBackend(AdvertsBook::Showing showing) {
  while (true) {
    // Each attempt makes a new request and reads the address again, while the id stays the same,
    // even after a restart.
    const auto call = Lumen::WebRequest::Post(
        payingBackend + "/adverts/watched",
        Lumen::WebForm()
            .Add("user", showing.User)
            .Add("id", showing.Id)
            .Add("signature", SignatureOf(Format("{0}/{1}", showing.User, showing.Id))));
    co_yield call->Send();
    // An HTTP error counts as no answer too, and leads to another attempt a second later.
    if (!call->NetworkError() && !call->HttpError()) break;
    co_yield Lumen::Seconds{1};
  }
  // Struck out only after the answer. If the process ends earlier, the entry is still there for
  // WhenCreated.
  ChangeBook([&](AdvertsBook& book) { std::erase(book.Unpaid, showing); });
}

template <class... Arguments>
bool TakeAdvertCall(const char* call, const Arguments&... arguments) {
  return ThirdParty::Takes("Adverts", call, std::vector<Lumen::Java::Value>{arguments...});
}
bool AnswersQuestions() { return ThirdParty::Answers("Adverts"); }

// To be called on any thread. The app hears of it in a later frame.
std::function<void()> Telling(Reply kind, const Listener<>& tell) {
  // The result owns copies of the kind and the listener, so it can be kept by a timer or a button.
  return [kind, tell] { advertTalk.Tell(kind, [tell] { Lumen::World::Post(tell); }); };
}

}  // namespace

void Adverts::SetAddress(std::string address) { payingBackend = std::move(address); }
void Adverts::PressNext(std::string button) { advertTalk.PressNext(std::move(button)); }
void Adverts::Hold(Reply kind) { advertTalk.Hold(kind); }
void Adverts::Release() { advertTalk.Release(); }

void IronSourceEvents::WhenCreated() {
  for (const auto& showing : advertsFile.Read().Unpaid) StartRoutine(TellBackend(showing));
}

void IronSourceEvents::SetUserId(const std::string& id) {
  // A call that isn't taken leaves the former user in place.
  if (TakeAdvertCall("setUserId", Text(id))) user_ = id;
}

// The app calls it until there are videos.
void IronSourceEvents::Init(const std::string& apiKey, const std::vector<std::string>& adUnits) {
  // The order matters: a call that isn't taken leaves isStarted_ false, so a later one can still
  // start the timer. After the first that is taken, exchange returns true and no second timer
  // starts.
  if (!TakeAdvertCall("init", Text(apiKey), adUnits) || std::exchange(isStarted_, true)) return;
  const Listener<> ready(this, [this] {
    hasVideos_ = true;
    OnRewardedVideoAvailabilityChangedEvent.Raise(true);
  });
  Clock::Current().StartTimer(TimeSpan::FromSeconds(1), Telling(Reply::Ready, ready));
}

void IronSourceEvents::ValidateIntegration() { TakeAdvertCall("validateIntegration"); }
void IronSourceEvents::SetAdaptersDebug(bool on) { TakeAdvertCall("setAdaptersDebug", on); }
void IronSourceEvents::SetConsent(bool consent) { TakeAdvertCall("setConsent", consent); }
void IronSourceEvents::OnApplicationPause(bool paused) { TakeAdvertCall("onApplicationPause", paused); }

bool IronSourceEvents::IsRewardedVideoAvailable() { return AnswersQuestions() && hasVideos_; }
bool IronSourceEvents::IsInterstitialReady() { return AnswersQuestions() && hasInterstitial_; }
bool IronSourceEvents::IsRewardedVideoPlacementCapped(const std::string&) {
  // True from the moment the fifth video of the day is booked. While the network answers no
  // questions, nothing is capped.
  return AnswersQuestions() && VideosToday(advertsFile.Read(), user_) >= VideosADay;
}

void IronSourceEvents::ShowRewardedVideo(const Text& placementName) {
  if (!TakeAdvertCall("showRewardedVideo", placementName)) return;
  // The user is fixed when the advert is shown, so a change of user while it is open doesn't move
  // the payment.
  const Listener<> pay(this, [this, user = user_] { Pay(user); });
  // The reward comes between the end and the closing. The other button raises the closing alone.
  const auto watched = Telling(Reply::Ended, Listener<>(this, [this, placementName] {
                                 OnRewardedVideoAdEndedEvent.Raise();
                                 OnRewardedVideoAdRewardedEvent.Raise({placementName.value_or(""), "coins"});
                                 OnRewardedVideoAdClosedEvent.Raise();
                               }));
  const auto closed =
      Telling(Reply::Ended, Listener<>(this, [this] { OnRewardedVideoAdClosedEvent.Raise(); }));
  Open({.Title = "Advert",
        .Message = "Here you would see a video.",
        .Buttons = {{"Watch to the end",
                     [pay, watched] {
                       // Posted directly and not through advertTalk, so holding back the Ended
                       // news doesn't hold back the payment.
                       Lumen::World::Post(pay);
                       watched();
                     }},
                    {"Close", closed}}},
       OnRewardedVideoAdOpenedEvent);
}

void IronSourceEvents::LoadInterstitial() {
  if (!TakeAdvertCall("loadInterstitial")) return;
  // Telling only builds the function. The parentheses at its end call it at once.
  Telling(Reply::Ready, Listener<>(this, [this] {
            hasInterstitial_ = true;
            OnInterstitialAdReadyEvent.Raise();
          }))();
}

void IronSourceEvents::ShowInterstitial() {
  if (!TakeAdvertCall("showInterstitial")) return;
  // One loaded advert serves for one showing. After that the app has to load again.
  hasInterstitial_ = false;
  const Listener<> closed(this, [this] { OnInterstitialAdClosedEvent.Raise(); });
  Open({.Title = "Advert",
        .Message = "Here you would see an advert.",
        .Buttons = {{"Close", Telling(Reply::Ended, closed)}}},
       OnInterstitialAdOpenedEvent);
}

void IronSourceEvents::Open(const Panel& advert, const Event<>& opened) {
  // The event is kept by reference and raised later, so it has to live as long as this component
  // and can't be a temporary.
  const Listener<> tell(this, [&opened] { opened.Raise(); });
  advertTalk.Tell(Reply::Opened, [advert, tell] {
    Lumen::World::Post(tell);
    // Asked within the told function, so whatever delays the news of the opening delays the panel
    // as well.
    advertTalk.Ask(advert);
  });
}

void IronSourceEvents::Pay(const std::string& user) {
  const AdvertsBook::Showing showing{user, NewGuid()};
  ChangeBook([&](AdvertsBook& book) {
    // Goes on from today's count or begins a new one: five videos of yesterday become one of
    // today, and two of today become three.
    book.Viewers[user] = {Today(), VideosToday(book, user) + 1};
    book.Unpaid.push_back(showing);
  });
  // Started after the booking, since the routine ends by erasing the entry that was just added.
  StartRoutine(TellBackend(showing));
}

}  // namespace Veltro
