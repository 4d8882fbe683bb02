/*
 * Runs the sandbox's backend: it holds accounts and other state in memory, finds the caller and
 * the handlers for a request and makes the answer. Serve puts each call under a Trial, which ends
 * either with a new stored text or by reading the last one back. Handlers add just the members
 * they care about, and the rest of the answer comes from a sample filled with present values.
 * Refusals and repetitions leave a handler as exceptions, which undoes what it has changed.
 */
#include "sandbox/services/world/BackendWorld.h"

#include <algorithm>

#include "base/Clock.h"

namespace Veltro {
namespace {

using Account = BackendWorld::Account;

struct Refusal {
  int Code;
  std::string Text;
};

struct FieldRefusal {
  std::vector<BackendCall::RefusedField> Fields;
};

// Thrown by Once for a call that was answered before. The trial is undone, so the repetition
// changes nothing and gets the earlier answer word for word.
struct Repetition {
  std::string Answer;
};

ServerAnswer JsonAnswer(std::string text) {
  return {.Body = std::move(text), .Headers = {{"Content-Type", "application/json"}}};
}

Account& Known(Account* account) {
  if (!account) BackendCall::Refuse(BackendWorld::PlayerUnknown, "There is no player with this token");
  return *account;
}

// The latest answers to what is paid or collected, so many for each path.
struct AnswersCorner {
  static constexpr bool IsSecret = true;  // they hold the token
  static constexpr std::ptrdiff_t Most = 20;
  struct Given {
    std::string Key;
    std::string Answer;
  };
  std::vector<Given> Latest;
};
BOOST_DESCRIBE_STRUCT(AnswersCorner::Given, (), (Key, Answer))
BOOST_DESCRIBE_STRUCT(AnswersCorner, (), (Latest))

struct Name {
  std::string_view Key;
  std::string Account::*Member;
};
// Reading and writing share this table, so a member added here is both stored and shown to the
// client. Its order is the order in the JSON.
constexpr Name Names[] = {{"api_token", &Account::ApiToken},
                          {"platform_account_id", &Account::PlatformAccountId},
                          {"game_account_id", &Account::GameAccountId},
                          {"name", &Account::Name}};

void WriteAccount(JsonWriter& json, const Account& account, bool hidesToken = false) {
  for (const auto& [key, member] : Names) {
    if (!hidesToken || member != &Account::ApiToken) json.Key(key).Value(account.*member);
  }
  json.Key("balance").Value(account.Balance.Coins()).Key("update_version").Value(account.UpdateVersion);
}

void ReadAccount(const KeptJson& document, const JsonValue& json, Account& account, bool hidesToken = false) {
  for (const auto& [key, member] : Names) {
    if (!hidesToken || member != &Account::ApiToken) account.*member = json[key].AsString();
  }
  const std::int64_t balance = json["balance"].AsLong();
  // For a text without notes, the whole balance stands as one earlier change.
  Purse::Notes changes = {{Purse::Earlier, balance}};
  if (const auto notes = json.Find("balance_notes")) Stored::Read(*notes, changes);
  account.Balance = Purse(std::move(changes));
  // The balance has its own member in the text, and that decides, whatever the notes add up to.
  account.Balance = balance;
  account.UpdateVersion = json["update_version"].AsInt();
  const auto since = json.Find("since");
  // A text without this member counts the account as new.
  account.Since = since ? since->AsLong() : BackendWorld::Now();
  if (const auto corners = json.Find("corners")) account.Read(document, *corners);
}

bool IsPlayer(const JsonValue& value) { return value.IsString() && value.StringView() == "$player"; }

// Must write what ReadAccount reads: a failed call is undone by reading this text, and a member
// missing from it would be lost.
void Store(JsonWriter& json, const Account& account, bool hidesToken = false) {
  json.BeginObject();
  WriteAccount(json, account, hidesToken);
  json.Key("since").Value(account.Since);
  Stored::Write(json.Key("balance_notes"), account.Balance.Changes());
  account.Write(json.Key("corners"));
  json.EndObject();
}

std::string StoredText(const Account& account) {
  JsonWriter json;
  Store(json, account);
  return std::move(json).Text();
}

}  // namespace

std::int64_t BackendWorld::Now() { return Clock::Current().UtcNow().UnixSeconds(); }

BackendWorld::BackendWorld() {
  Row<BackendWorld>::AddAll(*this);
  // Gives text_ its first content. A Trial that fails reads it back, and even the very first call
  // may fail.
  Trial(*this).Finish();
}

Account& BackendWorld::AddAccount(std::string token) {
  // The first account gets 11 and 21, the tenth 110 and 210. The number comes from the count, so
  // ids stay unique only as long as no account is removed.
  const std::string number = std::to_string(Accounts.size() + 1);
  // Accounts is a deque, so that adding one leaves references to the others valid, such as the
  // caller's during a call.
  Account& account = Accounts.emplace_back();
  account.ApiToken = std::move(token);
  account.PlatformAccountId = "1" + number;
  account.GameAccountId = "2" + number;
  account.Name = "Player " + number;
  account.Since = Now();
  // Comes last, because listeners use the ids and the name.
  Arrived.Raise(account);
  return account;
}

Account* BackendWorld::FindAccount(std::string Account::*member, std::string_view value) {
  const auto found = std::ranges::find(Accounts, value, member);
  return found == Accounts.end() ? nullptr : &*found;
}

std::string BackendWorld::TextOf(Account account) {
  // The account is a copy, so the secrets are taken from that and not from the world.
  account.TakeSecrets();
  JsonWriter json(JsonWriter::Style::Indented);
  Store(json, account, true);
  return std::move(json).Text();
}

void BackendWorld::Read(const std::string& text, Account& account) {
  const KeptJson json = KeptJson::Parse(text);
  // Everything is read into a new account first; whatever throws up to the check of the ids leaves
  // the present one untouched.
  Account changed;
  ReadAccount(json, *json, changed, true);
  changed.ReadAll();
  if (changed.PlatformAccountId != account.PlatformAccountId ||
      changed.GameAccountId != account.GameAccountId) {
    throw JsonException("This is another account");
  }
  // Token, version and secrets aren't in the text that TextOf gives, so they come from the present
  // account. Secrets that somebody has written into the text are dropped before the real ones are
  // added.
  changed.ApiToken = account.ApiToken;
  changed.UpdateVersion = account.UpdateVersion;
  changed.TakeSecrets();
  changed.Add(account.TakeSecrets());
  account = std::move(changed);
}

void BackendWorld::Answer(std::string path, std::function<void(BackendCall&)> handler) {
  // A path can have several handlers. Serve runs them in the order in which they were added, so
  // different parts can each do their share of one call.
  routes_[std::move(path)].Handlers.push_back(std::move(handler));
}
void BackendWorld::AnswerService(std::string path, std::function<void(BackendCall&)> handler,
                                 std::string tokenName) {
  Route& route = routes_[std::move(path)];
  // A service's caller is found by the token in the query alone, not by one in the body.
  route.Find = [tokenName = std::move(tokenName)](BackendWorld& world,
                                                  const ServerRequest& request) -> Account& {
    const auto query = request.Query();
    const auto token = std::ranges::find(query, tokenName, &FormField::Name);
    return Known(token == query.end() ? nullptr : world.FindAccount(&Account::ApiToken, token->Value));
  };
  route.Handlers.push_back(std::move(handler));
  route.IsService = true;
}
void BackendWorld::Admit(std::string path,
                         std::function<Account&(BackendWorld&, const ServerRequest&)> find) {
  // Replaces the usual search for the caller on this path. The function given must return an
  // account or refuse.
  routes_[std::move(path)].Find = std::move(find);
}
void BackendWorld::Show(std::string path, std::function<std::string(BackendWorld&)> page) {
  pages_[std::move(path)] = std::move(page);
}

void BackendWorld::Every(TimeSpan pause, std::function<void(BackendWorld&)> work) {
  repeated_.push_back({pause, std::move(work)});
}
void BackendWorld::Push(std::string channel, std::string message) {
  // Messages wait in this list during a call, and a trial that fails empties it, so nobody is told
  // of what was undone.
  messages_.push_back({std::move(channel), std::move(message)});
}
void BackendWorld::Publish(std::string channel, std::string data) {
  messages_.push_back({std::move(channel), std::move(data), true});
}
void BackendWorld::Tell(const Account& account, std::string_view event,
                        const std::function<void(JsonWriter&)>& write) {
  // The event is composed at once, but a "$player" in it is filled in by CompleteEvents when the
  // handlers are done.
  JsonWriter json;
  json.BeginObject().Key("event").Value(event);
  json.Key("platform_account_id").Value(account.PlatformAccountId);
  write(json);
  const KeptJson session = Sample("session_start.json");
  Push((*session)["settings"]["faye"]["channel"].AsString(), std::move(json.EndObject()).Text());
}

std::vector<std::string> BackendWorld::Paths() const {
  std::vector<std::string> paths;
  for (const auto& [path, route] : routes_) paths.push_back(path);
  return paths;
}
std::vector<std::string> BackendWorld::Pages() const {
  std::vector<std::string> paths;
  for (const auto& [path, page] : pages_) paths.push_back(path);
  return paths;
}

ServerAnswer BackendWorld::Page(const std::string& path) {
  // The path must be one of Pages(), as at() throws for any other.
  return {.Body = Change([&](BackendWorld& world) { return pages_.at(path)(world); }),
          .Headers = {{"Content-Type", "text/plain; charset=utf-8"}}};
}

const BackendWorld::Route& BackendWorld::RouteOf(const std::string& path) const {
  if (const auto route = routes_.find(path); route != routes_.end()) return route->second;
  const Route* longest = nullptr;  // a longer beginning comes later
  for (const auto& [start, route] : routes_) {
    if (start.ends_with('*') && path.starts_with(std::string_view(start).substr(0, start.size() - 1))) {
      longest = &route;
    }
  }
  // A path without a route has no handlers, so its answer is the sample alone. It is static
  // because a reference to it is returned.
  static const Route none;
  return longest ? *longest : none;
}

Account& BackendWorld::Caller(const ServerRequest& request, const KeptJson& json) {
  if (const auto& find = RouteOf(request.Path()).Find) return find(*this, request);
  // A token in the body comes before one among the fields, and the player's id is used only
  // without either. Text needs its namespace here, as the world has a method of that name.
  const Veltro::Text token = json->Has("api_token") ? json->TextOf("api_token") : request.Field("api_token");
  return Known(token ? FindAccount(&Account::ApiToken, *token)
                     : FindAccount(&Account::PlatformAccountId, json->TextOf("user_id")));
}

ServerAnswer BackendWorld::Serve(const ServerRequest& request, const JsonValue& sample) {
  // Stands outside the try block, so its destructor runs after the catch clauses too and undoes
  // what the call, and BeforeCall before it, has changed.
  Trial trial(*this);
  try {
    BeforeCall.Raise();
    const KeptJson json = request.Body.starts_with('{') ? request.Json() : KeptJson();
    BackendCall call(*this, Caller(request, json), request, json);
    for (const auto& handler : RouteOf(request.Path()).Handlers) handler(call);
    // Must come before the answer is written, as that contains the new update_version.
    trial.RaiseVersions();
    std::string answer = call.Answer(sample);
    // Must follow Answer, because it lifts the rule that may hide the token.
    call.CompleteEvents();
    // The answer is kept after the versions were raised, and they are raised once in a trial.
    // Keeping it therefore doesn't make the version differ from the one just told.
    if (!call.key_.empty()) {
      auto& latest = call.Account.Keep<AnswersCorner>().Latest;
      // The space ends the path, so that the keys of "/a" don't include those of "/ab".
      const auto isAlike = [path = request.Path() + " "](const auto& given) {
        return given.Key.starts_with(path);
      };
      if (std::ranges::count_if(latest, isAlike) == AnswersCorner::Most) {
        // New answers are put at the end, so the first one found is the path's oldest: the 21st
        // drops the first.
        latest.erase(std::ranges::find_if(latest, isAlike));
      }
      latest.push_back({call.key_, answer});
    }
    // From here on the change stands; any way out before this undoes it.
    trial.Finish(call.savesAtOnce_);
    return JsonAnswer(std::move(answer));
  } catch (const Refusal& refusal) {
    // Clients of services expect a refusal in the body with status 422, the others in two headers.
    if (RouteOf(request.Path()).IsService) {
      JsonWriter json;
      json.BeginObject().Key("code").Value(refusal.Code).Key("message").Value(refusal.Text).EndObject();
      ServerAnswer answer = JsonAnswer(std::move(json).Text());
      answer.Status = 422;
      return answer;
    }
    return {
        .Headers = {{"KVN_ERROR_CODE", std::to_string(refusal.Code)}, {"KVN_ERROR_MESSAGE", refusal.Text}}};
  } catch (const FieldRefusal& refusal) {
    JsonWriter json;
    json.BeginObject().Key("errors").BeginArray();
    for (const auto& [name, message] : refusal.Fields) {
      json.BeginObject().Key("field").Value(name);
      json.Key("messages").BeginArray().Value(message).EndArray().EndObject();
    }
    json.EndArray().EndObject();
    ServerAnswer answer = JsonAnswer(std::move(json).Text());
    answer.Status = 422;
    return answer;
  } catch (const Repetition& repetition) {
    // The earlier answer is sent as it was, with the balance and version of that time.
    return JsonAnswer(repetition.Answer);
  }
}

// Up to now the file was a list of accounts.
void BackendWorld::Read(const std::string& text) {
  const KeptJson document = KeptJson::Parse(text);
  // Read into a list of its own, so that an account which can't be read throws before any present
  // one is replaced. Afterwards references to the earlier accounts are no longer valid.
  std::deque<Account> accounts;
  const auto read = [&](const JsonValue& json) { ReadAccount(document, json, accounts.emplace_back()); };
  if (document->IsArray()) {
    // In the old form, each item has the account one level deeper, under "player".
    for (const JsonValue item : document->EachItem()) read(item["player"]);
  } else {
    for (const JsonValue item : (*document)["accounts"].EachItem()) read(item);
  }
  // Resets just the part of the world that is stored; routes and pages, which come from the rows,
  // stay.
  static_cast<Corners&>(*this) = {};
  if (document->IsObject()) Corners::Read(document, (*document)["corners"]);
  Accounts = std::move(accounts);
  text_ = text;
}

BackendWorld::Trial::Trial(BackendWorld& world) : world_(world) {
  // Kept to find out later which accounts the call has changed.
  for (const Account& account : world.Accounts) accounts_.push_back(StoredText(account));
}

BackendWorld::Trial::~Trial() {
  if (finished_) return;
  // Goes back to the text of the last finished trial, whether or not that was saved.
  world_.Read(world_.text_);
  world_.messages_.clear();
}

void BackendWorld::Trial::RaiseVersions() {
  // An account added during the call has no earlier text to compare with and keeps its version.
  // One that has changed goes up by one, however much has changed in it.
  for (std::size_t i = 0; !raised_ && i < std::min(accounts_.size(), world_.Accounts.size()); ++i) {
    Account& account = world_.Accounts[i];
    if (StoredText(account) != accounts_[i]) ++account.UpdateVersion;
  }
  raised_ = true;
}

void BackendWorld::Trial::Finish(bool saves) {
  // For trials in which Serve hasn't done so already; a second time has no effect.
  RaiseVersions();
  JsonWriter json;
  json.BeginObject().Key("accounts").BeginArray();
  for (const Account& account : world_.Accounts) Store(json, account);
  world_.Write(json.EndArray().Key("corners"));
  json.EndObject();
  // Without saving, the change is only in memory. The text holds the whole world, so the next
  // trial that saves takes it along.
  if (saves) world_.Save(json.Text());
  world_.text_ = std::move(json).Text();
  finished_ = true;
}

BackendCall::BackendCall(BackendWorld& world, BackendWorld::Account& account, const ServerRequest& request,
                         KeptJson json)
    : World(world), Account(account), Request(request), Json(std::move(json)) {}

JsonWriter& BackendCall::Member(std::string name) {
  // The value is what the caller writes to the returned writer. Own members follow those of the
  // sample, in the order in which they were asked for.
  return members_.emplace_back(std::move(name), JsonWriter()).second;
}

void BackendCall::Refuse(int code, std::string text) { throw Refusal{code, std::move(text)}; }

void BackendCall::RefuseFields(std::vector<RefusedField> fields) { throw FieldRefusal{std::move(fields)}; }

void BackendCall::RefuseField(std::string field, std::string message) {
  RefuseFields({{std::move(field), std::move(message)}});
}

void BackendCall::Once(std::string key) {
  // Answers are kept for each account, and the path is part of the key, as in "/adverts/watched
  // first", so the same id may be used on two paths.
  key_ = Request.Path() + " " + key;
  const auto& latest = Account.Keep<AnswersCorner>().Latest;
  const auto given = std::ranges::find(latest, key_, &AnswersCorner::Given::Key);
  if (given != latest.end()) throw Repetition{given->Answer};
}

std::string BackendCall::Answer(const JsonValue& sample) {
  if (answersNothing_) return "{}";
  JsonWriter json;
  if (members_.empty()) {
    Fill(json, sample);
    return std::move(json).Text();
  }
  json.BeginObject();
  for (const auto& [name, value] : sample.EachMember()) {
    const std::string_view key = name;
    // A handler's own member takes the place of the sample's with that name.
    if (std::ranges::none_of(members_, [key](const auto& own) { return own.first == key; })) {
      FillMember(json, name, value);
    }
  }
  for (const auto& [name, value] : members_) {
    // A member that was asked for but never written is left out, and the sample's is skipped as
    // well. So a handler can drop a member of the sample.
    if (value.Text().empty()) continue;
    const KeptJson own = KeptJson::Parse(value.Text());
    json.Key(name);
    // Handlers write just the mark, and the record is made here, when their changes and the new
    // version are in.
    if (IsPlayer(*own)) {
      WriteUser(json);
    } else {
      json.Value(*own);
    }
  }
  return std::move(json.EndObject()).Text();
}

void BackendCall::CompleteEvents() {
  // Found as plain text, so the event must have it in exactly this form, without spaces. It stands
  // for the player who made the call.
  constexpr std::string_view Mark = R"("user":"$player")";
  hidesToken_ = false;  // they go to the player's own app
  for (auto& message : World.messages_) {
    if (message.Text.find(Mark) == message.Text.npos) continue;
    JsonWriter json;
    WriteUser(json);
    message.Text = Replace(std::move(message.Text), Mark, R"("user":)" + json.Text());
  }
}

void BackendCall::FillMember(JsonWriter& json, std::string_view name, const JsonValue& value) {
  json.Key(name);
  // Fill comes back here for objects at every depth, so these two names get present values
  // wherever they occur in a sample.
  if (name == "user") {
    WriteUser(json);
  } else if (name == "server_time") {
    json.Value(BackendWorld::Now());
  } else {
    Fill(json, value);
  }
}

// Samples are whole records, so that they can be read as they stand. An answer has what is true now instead.
void BackendCall::Fill(JsonWriter& json, const JsonValue& sample) {
  if (sample.IsArray()) {
    json.BeginArray();
    for (const JsonValue item : sample.EachItem()) Fill(json, item);
    json.EndArray();
  } else if (sample.IsObject()) {
    json.BeginObject();
    for (const auto& [name, value] : sample.EachMember()) FillMember(json, name, value);
    json.EndObject();
  } else if (IsPlayer(sample)) {
    WriteUser(json);
  } else {
    json.Value(sample);
  }
}

void BackendCall::WriteUser(JsonWriter& json) {
  json.BeginObject();
  WriteAccount(json, Account, hidesToken_);
  // Listeners add further members of the record here, so the object must still be open.
  World.WritingUser.Raise(Account, json);
  json.EndObject();
}

}  // namespace Veltro
