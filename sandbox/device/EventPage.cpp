/*
 * Plays the browser and the live event's page at once: it loads the festival's JSON, shows it with
 * the game's own widgets and talks with the app both ways. What the page wants goes out as links
 * through Open, and what the app calls comes in as scripts through RunJavascript, which Run maps
 * to the members in Functions. Load comes first, as its answer builds the look that the other
 * steps write to. Requests hold the page weakly, so an answer that comes after its end is dropped.
 */
#include "sandbox/device/EventPage.h"

#include <curl/curl.h>

#include <algorithm>
#include <limits>

#include "base/Format.h"
#include "bridges/webview/WebViewMessage.h"
#include "lumen/device/Input.h"
#include "lumen/net/WebForm.h"
#include "lumen/scene/Background.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "sandbox/device/Panel.h"

namespace Veltro {
namespace {

using Lumen::WebRequest;

// In lower case, because host names are compared without regard to case. An address that can't be
// parsed, or has no host, gives an empty text.
std::string HostOf(const std::string& address) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), &curl_url_cleanup);
  char* host = nullptr;
  if (curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK ||
      curl_url_get(parts.get(), CURLUPART_HOST, &host, 0) != CURLUE_OK) {
    return "";
  }
  // The caller has to free what curl_url_get hands out, even if the copy below throws.
  const std::unique_ptr<char, void (*)(void*)> kept(host, &curl_free);
  return ToLower(host);
}

// Cut into its parts before they are unescaped, since what is escaped separates nothing.
WebViewMessage ReadLink(const std::string& link) {
  const std::size_t path = std::min(link.find("://"), link.size());
  const std::size_t query = std::min(link.find('?', path), link.size());
  WebViewMessage message{.Path = UnescapeUrl(link.substr(path, query - path).erase(0, 3)),
                         .Arguments = {},
                         .Scheme = ToLower(link.substr(0, path)),
                         .RawMessage = link};
  if (query == link.size()) return message;
  for (const std::string_view argument : Split(std::string_view(link).substr(query + 1), '&')) {
    // Only the first "=" divides, so "a=b=c" sets "a" to "b=c". An argument without one gets an
    // empty value.
    const std::size_t name = std::min(argument.find('='), argument.size());
    message.Arguments.Set(UnescapeUrl(argument.substr(0, name)),
                          UnescapeUrl(argument.substr(std::min(name + 1, argument.size()))));
  }
  return message;
}

// Where a link on the page to its neighbour leads.
std::string Beside(const std::string& address, const std::string& neighbour) {
  // The query stays, so the neighbour learns of the same event: ".../festival/page?event_id=7" and
  // "collect" give ".../festival/collect?event_id=7". The search for the slash starts at the query
  // and goes backwards, so that slashes within the query don't count.
  const std::size_t query = std::min(address.find('?'), address.size());
  return address.substr(0, address.rfind('/', query) + 1) + neighbour + address.substr(query);
}

// What stands between these two, if the text begins and ends so.
Text Inside(const std::string& text, const std::string& begin, const std::string& end) {
  // The sizes are compared first, since in a short text the beginning and the end could match the
  // same characters. No match gives no text, which differs from an empty one.
  if (text.size() < begin.size() + end.size() || !text.starts_with(begin) || !text.ends_with(end)) return {};
  return text.substr(begin.size(), text.size() - begin.size() - end.size());
}

// Works from the right, so that an insertion doesn't shift the places still to come: 1234567
// becomes "1234,567" and then "1,234,567". The place is signed because it starts below zero for
// one or two digits.
std::string Grouped(std::int64_t amount) {
  std::string digits = std::to_string(amount);
  for (auto at = static_cast<int>(digits.size()) - 3; at > 0; at -= 3)
    digits.insert(static_cast<std::size_t>(at), ",");
  return digits;
}

// Adds up the awards of type "coins" and passes over others. A product without coins gets words
// that promise no number.
std::string ContentsOf(const JsonValue& product) {
  std::int64_t coins = 0;
  if (const auto awards = product.Find("awards")) {
    for (const JsonValue award : awards->EachItem()) {
      if (award.TextOf("type") == "coins") coins += award["award_data"]["amount"].AsLong();
    }
  }
  return coins > 0 ? Grouped(coins) + " coins" : "Festive coins";
}

std::string Complaint(const JsonValue& error) {
  const std::string message = error.TextOf("message");
  return message.empty() ? "That didn't work." : message;
}

}  // namespace

// Both the app's check for functions and its calls look here, so a new entry is known to both at
// once.
const std::map<std::string, EventPage::Function, std::less<>> EventPage::Functions{
    {"setAudioEnabled", &EventPage::SetAudioEnabled},
    {"paymentSuccess", &EventPage::PaymentSuccess},
    {"paymentFailed", &EventPage::PaymentFailed},
    {"catalogSuccess", &EventPage::CatalogSuccess},
    {"catalogFailed", &EventPage::CatalogFailed}};

// The page is built hidden, so that it can load before Show brings it up.
EventPage::EventPage(Ref<IWebViewConfiguration> configuration)
    : configuration_(std::move(configuration)), root_(Lumen::Object::Make("Sandbox")) {
  CoverApp(root_, std::numeric_limits<int>::max() - 1);  // below the store's panel
  root_->Get<Lumen::Canvas>()->SetEnabled(false);
}

// Close may have destroyed the root already.
EventPage::~EventPage() {
  if (root_) root_->Destroy();
}

void EventPage::Load() { Send(WebRequest::Get(configuration_->Url.value()), &EventPage::WhenLoaded); }

void EventPage::Show() {
  root_->Get<Lumen::Canvas>()->SetEnabled(true);
  keys_ = Lumen::Input::TakeKeys();
}

// A second call does nothing. Listeners for messages go first, so no link reaches the app any
// more, and OnClose comes last because its listener may let go of the page.
void EventPage::Close() {
  if (!root_) return;
  OnMessageReceived.RemoveAll();
  root_->Destroy();
  keys_ = nullptr;
  OnClose.Raise();
}

// The script runs at once, but its result is posted, so the listener isn't called from within this
// call. The code is "0" for success and "1" for a failure, with the exception's text as the data.
void EventPage::RunJavascript(std::string_view script, Listener<Ref<IWebViewResultPayload>> result) {
  WebViewResultPayload payload{.Identifier = "", .ResultCode = "0", .Data = ""};
  try {
    payload.Data = Run(std::string(script));
  } catch (const std::exception& exception) {
    payload = {.Identifier = "", .ResultCode = "1", .Data = exception.what()};
  }
  if (!result) return;
  Lumen::World::Post([result, payload] { result(MakeRef<IWebViewResultPayload>(payload)); });
}

// Whoever hears of the answer may let go of the page.
Lumen::Routine EventPage::Await(std::weak_ptr<EventPage> page, Ref<WebRequest> request, Answered then) {
  co_yield request->Send();
  // The lock keeps the page alive until the handler returns.
  if (const auto self = page.lock()) ((*self).*then)(*request);
}

// It needs a page that a shared pointer already owns, so the constructor can't send anything.
void EventPage::Send(const Ref<WebRequest>& request, Answered then) {
  root_->Get<Lumen::CanvasScaler>()->StartRoutine(Await(weak_from_this(), request, then));
}

// Only a network error or another host fails the load. Any other answer that isn't the expected
// JSON still counts as a loaded page, which then says that the festival is closed.
void EventPage::WhenLoaded(const WebRequest& request) {
  const std::string asked = configuration_->Url.value();
  if (request.NetworkError()) return OnLoadComplete.Raise(asked, false, request.Error());
  address_ = request.Url();
  if (HostOf(address_) != HostOf(asked)) {
    return OnLoadComplete.Raise(asked, false, Text("The page has moved to another host"));
  }

  look_ = EventPageLook::Build(root_);
  const std::size_t path = std::min(address_.find('/', address_.find("://") + 3), address_.size());
  Send(WebRequest::Get(address_.substr(0, path) + "/files/campaigns/festival.png"), &EventPage::WhenPainted);
  look_.Close->Clicked.Add(this, [this] { Open("liveops://close"); });
  look_.Collect->Clicked.Add(this, &EventPage::Collect);
  look_.Buy->Clicked.Add(this, &EventPage::Buy);
  // There is nothing to buy until CatalogSuccess has set offer_.
  look_.Buy->SetInteractable(false);
  look_.Sound->SetText("♪ Sound on");
  look_.Note->SetText("Every spin in the house counts.");
  bool isFestival = true;
  try {
    // It may throw after it has set some of the texts, so the handler below writes its own over
    // them.
    ShowFestival(*KeptJson::Parse(request.Body().value_or("")));
  } catch (const JsonException&) {
    isFestival = false;
    look_.Title->SetText("Harbour Festival");
    look_.Progress->SetText("closed for now");
    look_.Reward->SetText("See you soon");
    look_.Offer->SetText("No offer today");
    look_.Collect->SetInteractable(false);
    look_.Note->SetText("The festival can't be reached. Please come back later.");
  }
  // The app hears that the page is there before it gets the first links from it. A closed festival
  // asks for no catalogue.
  OnLoadComplete.Raise(asked, true, {});
  if (!isFestival) return;
  Open("liveops://event_assets_loaded");
  Open("liveops://catalogs?tags=harbour");
}

void EventPage::WhenPainted(const WebRequest& request) {
  if (request.NetworkError() || request.HttpError()) return;
  // The outer function decodes the picture and the inner one shows it. In between the page may
  // have gone or been closed, so both the page and its widget are checked again.
  Lumen::Background::Run([page = weak_from_this(), bytes = request.Body().value()] {
    return [page, picture = Lumen::Texture::FromBytes(bytes)] {
      const auto self = page.lock();
      if (self && self->look_.Harbour && picture) self->look_.ShowHarbour(picture);
    };
  });
}

// There is no JavaScript engine: it knows just the two forms of script below, and any other is a
// SyntaxError.
std::string EventPage::Run(const std::string& script) {
  if (const Text checks = Inside(script, "function functionCheck() {  return ", ";} functionCheck();")) {
    const std::string lines = Replace(*checks, " && ", "\n");
    // The check is a chain such as "typeof paymentFailed === 'function' && typeof catalogFailed
    // === 'function'", and it is true if Functions has each name.
    const bool hasAll = std::ranges::all_of(Split(lines, '\n'), [](std::string_view check) {
      const Text name = Inside(std::string(check), "typeof ", " === 'function'");
      if (!name) throw Exception("SyntaxError");
      return Functions.contains(*name);
    });
    return hasAll ? "true" : "false";
  }
  // The name is cut out on trust and then put into the full pattern, which the script must match.
  // So "if(typeof setAudioEnabled === 'function') setAudioEnabled(false);" gives the argument
  // "false".
  const std::string name =
      script.substr(0, script.find(" ===")).erase(0, std::string_view("if(typeof ").size());
  const Text argument = Inside(script, Format("if(typeof {0} === 'function') {0}(", name), ");");
  if (!argument) throw Exception("SyntaxError");
  const auto function = Functions.find(name);
  // An unknown name is passed over in silence, as the script's own condition would do. The parsed
  // JSON lives until the call returns, so a function must copy what it wants to keep.
  if (function != Functions.end()) (this->*function->second)(*KeptJson::Parse(*argument));
  return "";
}

// Links with a scheme that the app hasn't added are dropped. ReadLink has put the scheme in lower
// case, so it has to be added that way.
void EventPage::Open(const std::string& link) {
  const auto message = MakeRef<IWebViewMessage>(ReadLink(link));
  if (schemes_.contains(message->Scheme)) OnMessageReceived.Raise(message);
}

void EventPage::ShowFestival(const JsonValue& festival) {
  // The goal is settled first, as it bounds the spins: 52 spins of 50 show as "50 of 50". A goal
  // of 0 gives a full bar without a division, and the reward can be collected.
  const std::int64_t goal = std::max<std::int64_t>(festival["goal"].AsLong(), 0);
  const std::int64_t spins = std::clamp<std::int64_t>(festival["spins"].AsLong(), 0, goal);
  look_.Title->SetText(festival["title"].AsString());
  look_.Progress->SetText(Format("{0} of {1}", spins, goal));
  look_.SetProgress(goal > 0 ? static_cast<float>(spins) / static_cast<float>(goal) : 1);
  look_.Reward->SetText(Grouped(festival["reward"].AsLong()) + " coins");
  const bool isCollected = festival["collected"].AsBool();
  look_.RewardNote->SetText(isCollected         ? "are yours. Thank you!"
                            : spins == goal     ? "are waiting for you"
                            : goal - spins == 1 ? "after one more spin"
                                                : Format("after {0} more spins", goal - spins));
  look_.Collect->SetInteractable(spins == goal && !isCollected);
}

void EventPage::Collect() {
  if (!look_.Collect->Interactable()) return;
  // Switched off before the request goes out, so a second click can't send another. The answer
  // decides whether it comes back.
  look_.Collect->SetInteractable(false);
  look_.Note->SetText("");
  Send(WebRequest::Post(Beside(address_, "collect"), {}), &EventPage::WhenCollected);
}

void EventPage::WhenCollected(const WebRequest& request) {
  try {
    // A failed request takes the same way as an unreadable answer, to the handler that lets the
    // player try again.
    if (request.NetworkError() || request.HttpError()) throw JsonException(request.Error());
    const auto festival = KeptJson::Parse(request.Body().value_or(""));
    ShowFestival(*festival);
    if (!(*festival)["collected"].AsBool()) return;
    look_.Coins->Play();
    JsonWriter json;
    json.BeginObject();
    // The event's number comes from the page's own address. Without a readable one, the key is
    // left out.
    const auto event = ParseInteger(ReadLink(address_).Arguments.Get("event_id").value_or(""));
    if (event) json.Key("eventID").Value(*event);
    json.Key("rewards").BeginArray().BeginObject().Key("type").Value("coins");
    json.Key("value").Value((*festival)["reward"].AsLong()).EndObject().EndArray().EndObject();
    // Escaped, so that no "&" or "=" in the JSON can split the argument when Open reads the link.
    Open("liveops://reward_collected?collected_rewards=" + EscapeUrl(json.Text()));
  } catch (const JsonException&) {
    look_.Collect->SetInteractable(true);
    look_.Note->SetText("That didn't work. Please try again.");
  }
}

void EventPage::Buy() {
  if (!look_.Buy->Interactable()) return;
  // Stays off until the app answers with PaymentSuccess or PaymentFailed.
  look_.Buy->SetInteractable(false);
  look_.Note->SetText("");
  Open("liveops://purchase?product=" + EscapeUrl(offer_));
}

void EventPage::SetAudioEnabled(const JsonValue& isEnabled) {
  look_.Sound->SetText(isEnabled.AsBool() ? "♪ Sound on" : "♪ Sound off");
}

void EventPage::PaymentSuccess(const JsonValue&) {
  look_.Buy->SetInteractable(true);
  look_.Coins->Play();
  look_.Note->SetText("Thank you! Your coins are in the lobby.");
}

void EventPage::PaymentFailed(const JsonValue& error) {
  look_.Buy->SetInteractable(true);
  look_.Note->SetText(Complaint(error));
}

void EventPage::CatalogSuccess(const JsonValue& catalog) {
  // The page has room for one offer, the first product of the first catalogue. Its three ids are
  // kept as text for Buy, because the catalogue itself is gone after this call.
  const JsonValue shown = catalog["catalogs"][0];
  const JsonValue product = shown["products"][0];
  JsonWriter json;
  json.BeginObject().Key("catalog_id").Value(shown.TextOf("catalog_id"));
  json.Key("product_id").Value(product.TextOf("product_id"));
  json.Key("store_product_id").Value(product.TextOf("store_product_id")).EndObject();
  offer_ = json.Text();
  look_.Offer->SetText(ContentsOf(product));
  look_.Price->SetText(product.TextOf("localised_price_string"));
  look_.Buy->SetInteractable(true);
}

// Buy is left as it is, which is off if no catalogue has come before.
void EventPage::CatalogFailed(const JsonValue& error) {
  look_.Offer->SetText("No offer today");
  look_.Price->SetText(Complaint(error));
}

}  // namespace Veltro
