#include "sandbox/services/BackendServer.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <deque>
#include <fstream>
#include <mutex>
#include <set>

#include "base/Clock.h"
#include "base/Guid.h"

namespace Veltro {
namespace {

using Player = BackendServer::Player;

enum class Refusal { ParameterMissing = 2, PlayerUnknown = 1002, BalanceTooLow = 4005 };

ServerAnswer Refuse(Refusal code, std::string why) {
  return {.Headers = {{"KVN_ERROR_CODE", std::to_string(static_cast<int>(code))},
                      {"KVN_ERROR_MESSAGE", std::move(why)}}};
}

ServerAnswer Json(std::string text) {
  return {.Body = std::move(text), .Headers = {{"Content-Type", "application/json"}}};
}

// What paths without a file answer, where clients need more than an empty object.
constexpr std::pair<std::string_view, std::string_view> ShortSamples[] = {
    {"/api/install", R"({"user": "$player"})"},
    {"/api/place_bet", R"({"user": "$player"})"},
    {"/api/settle_bet", R"({"user": "$player"})"},
    {"/api/process_spin", R"({"user": "$player"})"},
    {"/api/rewards_collect_call", R"({"user": "$player"})"},
    {"/api/tournament_updates", R"({"user": "$player"})"},
    {"/api/tournament_win_collect", R"({"user": "$player"})"},
    {"/api/facebook_logout", R"({"user": "$player"})"},
    {"/api/att_facebook_logout", R"({"user": "$player"})"},
    {"/api/collect_meter_reward", R"("$player")"},
    {"/api/get_player_profile", R"({"badges": {}, "stats": {}})"},
    {"/api/leaderboard", "[]"},
};

constexpr std::pair<const char*, const char*> Pages[] = {
    {"/terms", "Terms and conditions of the sandbox"},
    {"/privacy", "Privacy policy of the sandbox"},
};

constexpr const char* SampleAddress = "https://backend.example";

KeptJson ReadFile(const std::filesystem::path& path, const std::string& address = SampleAddress) {
  std::ifstream file(path);
  const std::string text(std::istreambuf_iterator<char>(file), {});
  try {
    return KeptJson::Parse(Replace(text, SampleAddress, address));
  } catch (const JsonException&) {
    throw Exception("Can't read " + path.native(), CurrentFailure());
  }
}

KeptJson FindSample(const std::string& path, const std::filesystem::path& folder,
                    const std::string& address) {
  const std::filesystem::path file = folder / (path.substr(std::string_view("/api/").size()) + ".json");
  if (exists(file)) return ReadFile(file, address);
  for (const auto& [name, sample] : ShortSamples) {
    if (name == path) return KeptJson::Parse(sample);
  }
  return KeptJson::Parse("{}");
}

// The paths of all calls that a configuration names, be it in whole addresses.
void FindPaths(const JsonValue& json, std::set<std::string>& paths) {
  if (json.IsObject()) {
    for (const JsonValue value : json.EachItem()) FindPaths(value, paths);
  } else if (json.IsString()) {
    const std::string_view text = json.StringView();
    if (const std::size_t start = text.find("/api/"); start != text.npos) paths.emplace(text.substr(start));
  }
}

void Write(JsonWriter& json, const Player& player) {
  json.BeginObject();
  json.Key("api_token").Value(player.ApiToken);
  json.Key("platform_account_id").Value(player.PlatformAccountId);
  json.Key("game_account_id").Value(player.GameAccountId);
  json.Key("name").Value(player.Name);
  json.Key("balance").Value(player.Balance);
  json.Key("xp").Value(player.Xp);
  json.Key("level").Value(player.Level);
  json.Key("update_version").Value(player.UpdateVersion).EndObject();
}

Player ReadPlayer(const JsonValue& json) {
  return {json["api_token"].AsString(),
          json["platform_account_id"].AsString(),
          json["game_account_id"].AsString(),
          json["name"].AsString(),
          json["balance"].AsLong(),
          json["xp"].AsLong(),
          json["level"].AsInt(),
          json["update_version"].AsInt()};
}

// Samples are whole records, so that they can be read as they stand. An answer has what is true now instead.
void Fill(JsonWriter& json, const JsonValue& sample, const Player& player, const std::string& session) {
  if (sample.IsArray()) {
    json.BeginArray();
    for (const JsonValue item : sample.EachItem()) Fill(json, item, player, session);
    json.EndArray();
  } else if (sample.IsObject()) {
    json.BeginObject();
    for (const auto& [name, value] : sample.EachMember()) {
      json.Key(name);
      if (name == "user") {
        Write(json, player);
      } else if (name == "server_time") {
        json.Value(Clock::Current().UtcNow().UnixSeconds());
      } else {
        Fill(json, value, player, session);
      }
    }
    json.EndObject();
  } else if (sample.IsString() && sample.StringView() == "$player") {
    Write(json, player);
  } else if (sample.IsString() && sample.StringView() == "$session") {
    json.Value(session);
  } else {
    json.Value(sample);
  }
}

// Where rounds tell what they cost and bring.
struct Entry {
  std::string_view Path;
  std::string_view Round;
  std::string_view Amount;
  bool IsWin;
};
constexpr Entry Entries[] = {
    {"/api/place_bet", "pavex_params", "wager", false},
    {"/api/settle_bet", "pavex_params", "win", true},
    {"/api/process_spin", "pavex_params", "wager", false},
    {"/api/process_spin", "pavex_params", "win", true},
    {"/api/process_spin", "place_bet_pavex_params", "wager", false},
    {"/api/process_spin", "settle_bet_pavex_params", "win", true},
};
constexpr std::int64_t MaxAmount = 1'000'000'000'000'000;

// What payments and collections are about.
constexpr std::string_view Subjects[] = {"transaction_id", "uncollected_win_id", "uncollected_reward_id",
                                         "uncollected_reward_ids[]"};

struct Booking {
  std::string Subject;  // a second request with the same one is a repetition; empty where nothing tells
  std::int64_t Wager = 0;
  std::int64_t Win = 0;
};

Booking ReadBooking(const ServerRequest& request, const JsonValue& json) {
  Booking booking;
  const std::string path = request.Path();
  for (const Entry& entry : Entries) {
    const auto round = json.Find(entry.Round);
    if (path != entry.Path || !round) continue;
    const std::int64_t amount = ParseInteger(round->TextOf(entry.Amount)).value_or(0);
    (entry.IsWin ? booking.Win : booking.Wager) = std::clamp<std::int64_t>(amount, 0, MaxAmount);
    const std::string token = round->TextOf("token");  // the round's number in its session, if it has one
    if (token != "" && token != "0") booking.Subject = token + " " + round->TextOf("pavex_session_id");
  }
  for (const FormField& field : request.Form()) {
    if (std::ranges::count(Subjects, field.Name) > 0) booking.Subject += field.Value + " ";
  }
  if (!booking.Subject.empty()) booking.Subject = path + " " + booking.Subject;
  return booking;
}

struct Account : Player {
  struct Booked {
    std::string Subject;
    std::string Answer;
  };
  std::deque<Booked> Latest;
};
constexpr std::size_t KeptBookings = 20;

}  // namespace

struct BackendServer::State {
  explicit State(std::filesystem::path players);
  ~State() {
    if (!isSaved) Save();
  }

  void Read(const JsonValue& all);
  ServerAnswer Install(const ServerRequest& request, const JsonValue& sample);
  ServerAnswer Start(const ServerRequest& request, const JsonValue& sample);
  ServerAnswer Answer(const ServerRequest& request, const JsonValue& sample);
  Account& Add(std::string token);
  Account* Find(std::string Player::*name, const std::string& value);
  void Save();

  const std::filesystem::path file;
  std::mutex mutex;
  std::string ping = "OK";
  std::vector<Account> accounts;
  bool isSaved = true;
};

BackendServer::BackendServer(Server& server, const std::filesystem::path& answers,
                             std::filesystem::path players)
    : state_(std::make_shared<State>(std::move(players))) {
  server.Serve("/ping", [state = state_](const ServerRequest&) {
    const std::scoped_lock lock(state->mutex);
    if (!state->isSaved) state->Save();  // clients ask all the time
    return ServerAnswer{.Body = state->ping};
  });
  for (const auto& [path, text] : Pages) {
    server.Serve(path, [text](const ServerRequest&) { return ServerAnswer{.Body = text}; });
  }

  const std::string address = server.SecureUrl();
  const auto serve = [&](const std::string& path, const KeptJson& sample, auto answer) {
    server.Serve(path, [state = state_, sample, answer](const ServerRequest& request) {
      const std::scoped_lock lock(state->mutex);
      return std::invoke(answer, *state, request, *sample);
    });
  };
  const KeptJson start = ReadFile(answers / "session_start.json", address);
  serve("/api/init", start, &State::Start);
  serve("/api/install", FindSample("/api/install", answers, address), &State::Install);
  std::set<std::string> paths{"/api/missions/opt_in"};  // the only one that clients know by themselves
  FindPaths(*start, paths);
  for (const std::string& path : paths) serve(path, FindSample(path, answers, address), &State::Answer);
}

BackendServer::State::State(std::filesystem::path players) : file(std::move(players)) {
  if (!exists(file)) return;
  try {
    Read(*ReadFile(file));
  } catch (const Exception& exception) {
    std::fprintf(stderr, "%s, so there are no players yet\n", exception.what());
    accounts.clear();
    rename(file, file.native() + ".broken");
  }
}

void BackendServer::State::Read(const JsonValue& all) {
  for (const JsonValue json : all.EachItem()) {
    Account& account = accounts.emplace_back(ReadPlayer(json["player"]));
    for (const auto& [subject, answer] : json["booked"].EachMember()) {
      account.Latest.push_back({std::string(subject), answer.AsString()});
    }
  }
}

ServerAnswer BackendServer::State::Install(const ServerRequest& request, const JsonValue& sample) {
  for (const char* name : {"device_id", "client", "version"}) {
    if (request.Field(name).value_or("").empty()) {
      return Refuse(Refusal::ParameterMissing, std::string("Missing: ") + name);
    }
  }
  const Account* account = Find(&Player::ApiToken, request.Field("api_token").value_or(""));
  if (!account) {
    account = &Add(NewGuid());
  }
  JsonWriter json;
  Fill(json, sample, *account, {});
  return Json(std::move(json).Text());
}

// Where the file with the players was lost, those who still have a token begin again.
ServerAnswer BackendServer::State::Start(const ServerRequest& request, const JsonValue& sample) {
  const std::string token = request.Field("api_token").value_or("");
  if (!token.empty() && !Find(&Player::ApiToken, token)) Add(token);
  return Answer(request, sample);
}

Account& BackendServer::State::Add(std::string token) {
  const std::string number = std::to_string(accounts.size() + 1);
  Account& account =
      accounts.emplace_back(Player{std::move(token), "1" + number, "2" + number, "Player " + number});
  Save();
  return account;
}

ServerAnswer BackendServer::State::Answer(const ServerRequest& request, const JsonValue& sample) {
  const KeptJson body = request.Body.starts_with('{') ? request.Json() : KeptJson();
  const Text token = body->Has("api_token") ? body->TextOf("api_token") : request.Field("api_token");
  Account* account =
      token ? Find(&Player::ApiToken, *token) : Find(&Player::PlatformAccountId, body->TextOf("user_id"));
  if (!account) return Refuse(Refusal::PlayerUnknown, "There is no player with this token");

  const Booking booking = ReadBooking(request, *body);
  const auto booked = std::ranges::find(account->Latest, booking.Subject, &Account::Booked::Subject);
  if (booked != account->Latest.end()) return Json(booked->Answer);
  if (booking.Wager > account->Balance) return Refuse(Refusal::BalanceTooLow, "The balance is too low");

  const bool isChange = booking.Wager > 0 || booking.Win > 0 || !booking.Subject.empty();
  account->Balance += booking.Win - booking.Wager;
  account->UpdateVersion += isChange;
  JsonWriter json;
  Fill(json, sample, *account, NewGuid());
  if (!booking.Subject.empty()) account->Latest.push_back({booking.Subject, json.Text()});
  if (account->Latest.size() > KeptBookings) account->Latest.pop_front();
  if (isChange || !isSaved) Save();
  return Json(std::move(json).Text());
}

Account* BackendServer::State::Find(std::string Player::*name, const std::string& value) {
  const auto found = std::ranges::find(accounts, value, name);
  return found == accounts.end() ? nullptr : &*found;
}

// On a full disk the players are safe in memory only, until a later call finds room.
void BackendServer::State::Save() {
  JsonWriter json;
  json.BeginArray();
  for (const Account& account : accounts) {
    json.BeginObject().Key("player");
    Write(json, account);
    json.Key("booked").BeginObject();
    for (const auto& [subject, answer] : account.Latest) json.Key(subject).Value(answer);
    json.EndObject().EndObject();
  }
  json.EndArray();

  const std::string& text = json.Text();
  std::error_code ignored;
  create_directories(file.parent_path(), ignored);
  const std::filesystem::path beside = file.native() + ".new";
  const int output = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  isSaved = output >= 0 && ::write(output, text.data(), text.size()) == std::ssize(text) &&
            ::fsync(output) == 0 && ::rename(beside.c_str(), file.c_str()) == 0;
  if (!isSaved) {
    std::fprintf(stderr, "Can't write %s\n", file.c_str());
    ::unlink(beside.c_str());
  }
  if (output >= 0) ::close(output);
}

void BackendServer::SetPing(std::string text) {
  const std::scoped_lock lock(state_->mutex);
  state_->ping = std::move(text);
}

std::vector<Player> BackendServer::Players() const {
  const std::scoped_lock lock(state_->mutex);
  return {state_->accounts.begin(), state_->accounts.end()};
}

void BackendServer::Change(Player player) {
  const std::scoped_lock lock(state_->mutex);
  Account* account = state_->Find(&Player::ApiToken, player.ApiToken);
  if (!account) throw ArgumentException("There is no player with this token");
  player.UpdateVersion = account->UpdateVersion + 1;
  static_cast<Player&>(*account) = std::move(player);
  state_->Save();
}

}  // namespace Veltro
