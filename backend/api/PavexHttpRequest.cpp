/*
 * Turns the record of a game round into JSON text whose members stand in one fixed order at every
 * depth. A constructor only wraps its record in a function; the first GetData runs it, and the
 * text is then kept. BodyOf collects the members for the type of the record, and ParamsOf supplies
 * the inner object when the record has no payload of its own. A payload that is there gets parsed
 * and written again in the same order. OrderedObject gathers the members as small writing
 * functions and sorts them only when it writes.
 */
#include "backend/api/PavexHttpRequest.h"

#include <unicode/coll.h>

#include <algorithm>

#include "backend/api/RequestRecords.h"
#include "base/Json.h"

namespace Veltro {
namespace {

// By the root rules of Unicode, on every device the same: punctuation, digits, letters; small ones first.
bool ComesBefore(std::string_view a, std::string_view b) {
  // Made once, on the first comparison, and shared from then on. If making it throws, the static
  // stays unset and the next comparison tries again. The root locale keeps the language of the
  // device out of the order: "a" comes before "B", although by bytes "B" would be first.
  // Punctuation counts like other characters, so the underscore puts "user_id" before "username".
  static const std::unique_ptr<icu::Collator> rules = [] {
    UErrorCode status = U_ZERO_ERROR;
    std::unique_ptr<icu::Collator> made(icu::Collator::createInstance(icu::Locale::getRoot(), status));
    if (U_SUCCESS(status)) made->setAttribute(UCOL_ALTERNATE_HANDLING, UCOL_NON_IGNORABLE, status);
    if (U_FAILURE(status)) throw InvalidOperationException("The rules for sorting are missing");
    return made;
  }();
  UErrorCode status = U_ZERO_ERROR;
  const auto piece = [](std::string_view text) {
    return icu::StringPiece(text.data(), static_cast<std::int32_t>(text.size()));
  };
  const UCollationResult order = rules->compareUTF8(piece(a), piece(b), status);
  // Different spellings can be equal to the collator, such as an accented letter in composed and
  // decomposed form. Comparing their bytes then gives them a fixed order too, so only identical
  // names count as equal.
  return order == UCOL_EQUAL ? a < b : order == UCOL_LESS;
}

// Works down through the whole value. Arrays keep their order, since position has a meaning there,
// but objects inside them are sorted as well.
void WriteOrdered(JsonWriter& json, const JsonValue& value) {
  if (value.IsArray()) {
    json.BeginArray();
    for (const JsonValue item : value.EachItem()) WriteOrdered(json, item);
    json.EndArray();
  } else if (value.IsObject()) {
    // These are views, not copies, so the document must outlive the loop.
    std::vector<std::string_view> names;
    for (const auto& [name, member] : value.EachMember()) names.push_back(name);
    std::ranges::sort(names, ComesBefore);
    // Sorting has put repeated names side by side, so each one is written once, with the value
    // that the lookup by name finds.
    names.erase(std::ranges::unique(names).begin(), names.end());
    json.BeginObject();
    for (const std::string_view name : names) WriteOrdered(json.Key(name), value[name]);
    json.EndObject();
  } else {
    json.Value(value);
  }
}

// An object whose members are written in order, whatever the order of adding.
class OrderedObject {
 public:
  // The value is copied into the function, so the object can be written after the record is gone.
  template <class T>
  void Add(const char* name, const T& value) {
    members_.emplace_back(name, [value](JsonWriter& json) { json.Value(value); });
  }
  // An absent number leaves out the whole member. Optional texts are barred here and take the
  // general overload, so an absent text still reaches the writer.
  template <class T>
  void Add(const char* name, const std::optional<T>& value) requires(!std::same_as<T, std::string>) {
    if (value) Add(name, *value);
  }
  void Add(const char* name, const List<std::int64_t>& values) {
    // A missing list leaves out the member, while an empty one is written as an empty array.
    if (!values) return;
    members_.emplace_back(name, [values](JsonWriter& json) {
      json.BeginArray();
      for (const std::int64_t value : *values) json.Value(value);
      json.EndArray();
    });
  }
  void Add(const char* name, OrderedObject object) {
    members_.emplace_back(name, [object](JsonWriter& json) { object.WriteTo(json); });
  }
  // The text becomes a part of the document.
  void AddJson(const char* name, const std::string& text) {
    // Parsed when it is added, not when it is written. The function holds the document, which the
    // views in WriteOrdered point into.
    members_.emplace_back(
        name, [document = KeptJson::Parse(text)](JsonWriter& json) { WriteOrdered(json, *document); });
  }

  void WriteTo(JsonWriter& json) const {
    // Sorts a copy, so writing leaves the object as it was. Repeated names aren't merged here,
    // unlike in WriteOrdered, so each name should be added once.
    auto members = members_;
    std::ranges::sort(members, ComesBefore, [](const auto& member) { return member.first; });
    json.BeginObject();
    for (const auto& [name, write] : members) write(json.Key(name));
    json.EndObject();
  }

 private:
  std::vector<std::pair<std::string, std::function<void(JsonWriter&)>>> members_;
};

// ---- What stands in for a payload

OrderedObject Params(const PavexRequest& request) {
  // The order of adding doesn't matter: these come out as game_signature, pavex_session_id, token,
  // wager, with later members sorted in between.
  OrderedObject params;
  params.Add("wager", request.Wager);
  params.Add("token", request.Token);
  params.Add("pavex_session_id", request.SessionId);
  params.Add("game_signature", request.GameSignature);
  return params;
}

void AddMissionResults(OrderedObject& params, const Text& results) {
  // Absent and empty results are treated alike: the member is left out.
  if (!results.value_or("").empty()) params.Add("mission_results", results);
}

OrderedObject ParamsOf(const PlaceBetRequest& request) {
  OrderedObject params = Params(request);
  params.Add("wager_per_level", request.WagerPerLevel);
  return params;
}

OrderedObject ParamsOf(const SettleBetRequest& request) {
  OrderedObject params = Params(request);
  params.Add("win", request.Win);
  AddMissionResults(params, request.MissionResults);
  return params;
}

OrderedObject ParamsOf(const ProcessSpinRequest& request) {
  OrderedObject params = Params(request);
  params.Add("win", request.Win);
  params.Add("wager_per_level", request.WagerPerLevel);
  AddMissionResults(params, request.MissionResults);
  return params;
}

OrderedObject ParamsOf(const JackpotsWinRequest& request) {
  OrderedObject params = Params(request);
  params.Add("tier_position", request.TierPosition);
  params.Add("bonus_win", request.BonusWin);
  params.Add("win_multiplier", request.WinMultiplier);
  return params;
}

OrderedObject ParamsOf(const FeatureTotalWinChangedRequest& request) {
  OrderedObject params = Params(request);
  params.Add("win", request.Win);
  params.Add("wager_per_level", request.WagerPerLevel);
  AddMissionResults(params, request.MissionResults);
  // Name and count come as a pair, so either both members are written or neither.
  if (const auto& feature = request.FeatureNameAndWinChangedCount) {
    params.Add("feature_name", feature->Item1());
    params.Add("feature_win_changed_count", feature->Item2());
  }
  params.Add("accumulated_win", request.AccumulatedWin);
  return params;
}

// ---- The whole body

OrderedObject UserAndGame(const PavexRequest& request) {
  OrderedObject body;
  body.Add("user_id", request.UserId);
  body.Add("game_id", request.GameId);
  return body;
}

template <class Request>
void AddParams(OrderedObject& body, const char* name, const Request& request) {
  // A payload wins over the single fields, which are then not read for this member. An empty
  // payload counts as a missing one.
  if (request.JsonPayload.value_or("").empty()) {
    body.Add(name, ParamsOf(request));
  } else {
    body.AddJson(name, *request.JsonPayload);
  }
}

template <class Request>
OrderedObject BodyOf(const Request& request) {
  OrderedObject body = UserAndGame(request);
  AddParams(body, "pavex_params", request);
  // Decided at compile time: only records that have the field get the member.
  if constexpr (requires { request.UseFreeSpins; }) body.Add("use_free_spin_items", request.UseFreeSpins);
  return body;
}

OrderedObject BodyOf(const JackpotsWinRequest& request) {
  // The explicit template argument picks the general version. Without it this overload would call
  // itself without end.
  OrderedObject body = BodyOf<JackpotsWinRequest>(request);
  body.Add("api_token", request.ApiToken);
  body.Add("client", request.Client);
  body.Add("version", request.Version);
  return body;
}

OrderedObject BodyOf(const ProcessSpinRequest& request) {
  // A spin made of a bet and its settlement sends two inner objects instead of one. The payload
  // and the values of the spin itself are then not used, apart from user, game and free spins.
  // Both parts of the pair must be set.
  if (!request.Components) return BodyOf<ProcessSpinRequest>(request);
  OrderedObject body = UserAndGame(request);
  AddParams(body, "place_bet_pavex_params", *request.Components->Item1());
  AddParams(body, "settle_bet_pavex_params", *request.Components->Item2());
  body.Add("use_free_spin_items", request.UseFreeSpins);
  return body;
}

template <class Request>
std::function<std::string()> Encoding(Ref<Request> request) {
  // The function shares ownership of the record and reads it only when it runs. The call to BodyOf
  // picks the special version for jackpots and spins, and the template for the rest.
  return [request = std::move(request)] {
    JsonWriter json(JsonWriter::Style::Spaced);
    BodyOf(*request).WriteTo(json);
    return std::move(json).Text();
  };
}

}  // namespace

PavexHttpRequest::PavexHttpRequest(Ref<PlaceBetRequest> request) : encode_(Encoding(std::move(request))) {}
PavexHttpRequest::PavexHttpRequest(Ref<SettleBetRequest> request) : encode_(Encoding(std::move(request))) {}
PavexHttpRequest::PavexHttpRequest(Ref<ProcessSpinRequest> request) : encode_(Encoding(std::move(request))) {}
PavexHttpRequest::PavexHttpRequest(Ref<JackpotsWinRequest> request) : encode_(Encoding(std::move(request))) {}
PavexHttpRequest::PavexHttpRequest(Ref<FeatureTotalWinChangedRequest> request)
    : encode_(Encoding(std::move(request))) {}

std::string PavexHttpRequest::GetData() {
  // Changes to the record count until the first call; after it the kept text is returned.
  if (!data_) data_ = encode_();
  return *data_;
}

}  // namespace Veltro
