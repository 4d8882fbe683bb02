/*
 * Translates between the kit and a game's page in both directions, and keeps no state between
 * calls. What the page tells goes through GetPayload, which rewrites the members of a few events
 * and passes the others on as they are. What the kit asks takes two steps: GetOutboundCommandName
 * turns the kit's name into the page's, and GetOutboundPayload looks that name up in a table to
 * write the arguments. The small functions that write them throw a JsonException, which leaves as
 * a FormatException that says what was wanted.
 */
#include "games/engineclient/host/CommunicationWrapper.h"

#include <algorithm>
#include <initializer_list>

#include "base/Format.h"

namespace Veltro {
namespace {

struct OutboundName {
  std::string_view Command, Name;
};
constexpr OutboundName OutboundNames[] = {
    {"setBalance", "updateBalance"},
    {"clearRecoveryData", ""},
    {"moveTouch", ""},
    {"startTouch", ""},
    {"endTouch", ""},
};

// These are accepted only without parameters. With some they go on to the table of payloads,
// aren't found there and end as unknown commands.
constexpr std::string_view WithoutPayload[] = {"incrementBet", "decrementBet", "spin"};

// ---- Arguments. What can't be read throws a JsonException.

std::string Switch(const JsonValue& parameters) {
  // The page gets 1 or 0. A number such as [1] is refused rather than taken for true.
  const std::string value = parameters[0].AsString();
  if (value != "true" && value != "false") throw JsonException("It is neither true nor false");
  return value == "true" ? "1" : "0";
}

std::string Signed(const JsonValue& parameters) { return ToText(parameters[0].AsLong()); }
std::string Unsigned(const JsonValue& parameters) { return ToText(parameters[0].AsUnsignedLong()); }

std::string PositiveReal(const JsonValue& parameters) {
  const float value = parameters[0].AsFloat();
  // Written as a negation so that NaN, for which each comparison is false, is refused as well. 0
  // passes.
  if (!(value >= 0)) throw JsonException("It is negative");
  return ToText(value);
}

std::string Integers(const JsonValue& list) {
  std::vector<std::string> numbers;
  for (const JsonValue number : list.EachItem()) numbers.push_back(ToText(number.AsLong()));
  return Join(numbers, ",");
}

// The page counts from the levels by itself.
std::string Jackpots(const JsonValue& parameters) {
  if (!parameters.Has("tickerLevels")) throw JsonException("There are no ticker levels");
  // Levels [1,2] and intervals [5,6] become the three arguments "[1,2], [], [5,6]".
  return Format("[{0}], [], [{1}]", Integers(parameters["jackpotLevels"]),
                Integers(parameters["tickingIntervals"]));
}

// Name is the page's name, so setBalance is found here as updateBalance. Wanted is pasted right
// behind "invalid input" in the error, which is why it brings its own space.
struct OutboundPayload {
  std::string_view Name;
  std::string (*Write)(const JsonValue& parameters);
  std::string_view Wanted;
};
constexpr OutboundPayload OutboundPayloads[] = {
    {"setPaused", Switch, " (bool)"},           {"setMuted", Switch, " (bool)"},
    {"setEnabled", Switch, " (bool)"},          {"triggerAutoPlay", Switch, " (bool)"},
    {"trigger", Signed, " (uint64)"},           {"updateMinBetLevel", Signed, " (uint64)"},
    {"updateMaxBetLevel", Signed, " (uint64)"}, {"updateBalance", Unsigned, " (uint64)"},
    {"updateJackpotLevels", Jackpots, ""},      {"setVolume", PositiveReal, " (positive float)"},
};

// ---- What the page tells

// The same with other members in the place of some.
template <class Add>
std::string WithOthers(const JsonValue& payload, std::initializer_list<std::string_view> names,
                       const Add& add) {
  JsonWriter json;
  json.BeginObject();
  for (const auto& [name, value] : payload.EachMember()) {
    // Members that stay keep their order, and what add writes comes after them. Leaving out the
    // names first keeps a key from appearing twice.
    if (std::ranges::find(names, name) == names.end()) json.Key(name).Value(value);
  }
  add(json);
  return json.EndObject().Text();
}

}  // namespace

std::string CommunicationWrapper::GetPayload(std::string_view command, const JsonValue& payload) {
  if (command == "stakeChanged") {
    // {"stake":200} becomes {"value":200}. Without a stake that can be read this throws, and the
    // kit hears nothing of the event.
    const std::int64_t stake = payload["stake"].AsLong();
    return WithOthers(payload, {"stake", "value"}, [=](JsonWriter& json) { json.Key("value").Value(stake); });
  }
  if (command == "roundStarted" || command == "roundEnded") {  // which the kit expects to be signed
    return WithOthers(payload, {"token", "pavex_session_id", "signature"}, [](JsonWriter& json) {
      json.Key("token").Value(0).Key("pavex_session_id").Value("").Key("signature").Value("");
    });
  }
  if (command == "playStarted" && !payload.Has("autoplayActive")) {
    return WithOthers(payload, {}, [](JsonWriter& json) { json.Key("autoplayActive").Value(false); });
  }
  if (command == "loaded" && !payload.Has("success")) {
    return WithOthers(payload, {}, [](JsonWriter& json) { json.Key("success").Value(false); });
  }
  return payload.Compact();
}

std::string_view CommunicationWrapper::GetOutboundCommandName(std::string_view command) {
  const auto other = std::ranges::find(OutboundNames, command, &OutboundName::Command);
  return other == std::end(OutboundNames) ? command : other->Name;
}

std::string CommunicationWrapper::GetOutboundPayload(std::string_view name, std::string_view parameters) {
  if (parameters.empty() && std::ranges::find(WithoutPayload, name) != std::end(WithoutPayload)) return "";
  const auto payload = std::ranges::find(OutboundPayloads, name, &OutboundPayload::Name);
  // A function of the table that comes without parameters ends here too, with the same message.
  if (payload == std::end(OutboundPayloads) || parameters.empty()) {
    throw FormatException(Format("unknown command: {0}", name));
  }
  // The host's own call is spelled "[True]".
  const KeptJson json = KeptJson::Parse(name == "setMuted" ? ToLower(parameters) : std::string(parameters));
  // A bare 7 is valid JSON, but the functions of the table read a first item or named members.
  if (!json->IsArray() && !json->IsObject()) {
    throw FormatException(Format("cannot parse payload for {0}", name));
  }
  try {
    return payload->Write(*json);
  } catch (const JsonException&) {
    throw FormatException(Format("invalid input{0} to {1}", payload->Wanted, name));
  }
}

}  // namespace Veltro
