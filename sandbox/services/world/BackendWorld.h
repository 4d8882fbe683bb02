#pragma once

#include <algorithm>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Event.h"
#include "base/Rows.h"
#include "sandbox/server/Server.h"
#include "sandbox/services/world/Corners.h"
#include "sandbox/services/world/Purse.h"

namespace Veltro {

class BackendCall;

// What is true behind the backend's answers. Each feature has its corner, in a file of its own:
//
//   struct LevelsCorner { std::int64_t Xp = 0; };
//   BOOST_DESCRIBE_STRUCT(LevelsCorner, (), (Xp))
//
//   const Row<BackendWorld> levels(40, [](BackendWorld& world) {
//     world.Answer("/api/init", [](BackendCall& call) { WriteTable(call.Member("levels")); });
//     world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round& round) {
//       call.Account.Keep<LevelsCorner>().Xp += round.Wager;
//     });
//   });
//
// Whoever owns it lends it to one call at a time.
class BackendWorld : public Corners {
 public:
  struct Account : Corners {
    std::string ApiToken;
    std::string PlatformAccountId;
    std::string GameAccountId;
    std::string Name;
    Purse Balance;
    std::int64_t Since = 0;          // when they came, in seconds since 1970
    std::int32_t UpdateVersion = 1;  // grows with each change

    // A corner that begins anew each midnight, UTC. Its Day counts from 1970 on.
    template <class T>
    T& KeepToday() {
      T& corner = Keep<T>();
      if (const std::int64_t day = Now() / BackendWorld::Day; corner.Day != day) {
        corner = T();
        corner.Day = day;
      }
      return corner;
    }
  };

  static constexpr int PlayerUnknown = 1002;  // the code of a refusal

  // All times are kept in seconds since 1970.
  static constexpr std::int64_t Day = 86'400;
  static std::int64_t Now();

  BackendWorld();

  std::deque<Account> Accounts;  // in the order of their installation
  Account& AddAccount(std::string token);
  Account* FindAccount(std::string Account::*member, std::string_view value);
  // An account as it is stored, for people who look after players. It lacks the token and secret corners.
  // Both stay when what those people have written is read back, which throws a JsonException for what is no
  // account, or another one.
  static std::string TextOf(Account account);
  static void Read(const std::string& text, Account& account);

  // Handlers of one path run in the order of their rows. What they don't write comes from the path's sample.
  // A path that ends in "*" stands for all that begin like it and have no handlers of their own.
  void Answer(std::string path, std::function<void(BackendCall&)> handler);
  // One of the small services beside the backend. Those who call it name themselves in the query alone, by
  // the member of that name, and hear of a refusal by the status 422.
  void AnswerService(
      std::string path, std::function<void(BackendCall&)> handler = [](BackendCall&) {},
      std::string tokenName = "api_token");
  // Finds or makes the account of a call that may come without one.
  void Admit(std::string path, std::function<Account&(BackendWorld&, const ServerRequest&)> find);
  // What happens again and again without a call.
  void Every(TimeSpan pause, std::function<void(BackendWorld&)> work);
  // To all who listen to the channel, once the call or change that runs has been answered.
  void Push(std::string channel, std::string message);
  void Publish(std::string channel, std::string data);  // the same for the channels of live events
  // An event for one player, whose other members the function writes. During a call of theirs, "$player" as
  // its "user" stands for the player as they are after the call.
  void Tell(const Account& account, std::string_view event, const std::function<void(JsonWriter&)>& write);
  // Something that browsers look at.
  void Show(std::string path, std::function<std::string(BackendWorld&)> page);

  Event<> BeforeCall;  // whatever its time has brought about happens first

  struct Round {
    std::string Id;
    std::int64_t Wager = 0;
    std::int64_t Win = 0;
  };
  Event<BackendCall&, const Round&> RoundSettled;
  Event<BackendCall&, const Round&> AnsweringRound;  // also when it was settled before; adds to the answer
  Event<Account&, JsonWriter&> WritingUser;          // adds to the record of a player
  // Names what the player has bet or won and not got yet, where their app is to fetch it by itself.
  Event<Account&, std::vector<std::string>&> ListingDebts;
  Event<Account&> Arrived;  // a new player
  Event<Account&> Settled;  // one who has played before: what newcomers see first doesn't wait for them

  std::string Address;          // where browsers find the pages
  std::filesystem::path Files;  // what clients download

  // Reads a file that lies beside the paths' samples. The addresses in it are this backend's.
  std::function<KeptJson(const std::string& name)> Sample;

  // ---- For the server

  std::vector<std::string> Paths() const;
  std::vector<std::string> Pages() const;
  struct Repeated {
    TimeSpan Pause;
    std::function<void(BackendWorld&)> Work;
  };
  const std::vector<Repeated>& RepeatedWork() const { return repeated_; }
  struct Message {
    std::string Channel;
    std::string Text;  // JSON
    bool IsPublished = false;
  };
  std::vector<Message> TakeMessages() { return std::exchange(messages_, {}); }
  ServerAnswer Serve(const ServerRequest& request, const JsonValue& sample);
  ServerAnswer Page(const std::string& path);
  // Either all that the work does happens, or nothing.
  template <class Work>
  auto Change(const Work& work) {
    Trial trial(*this);
    if constexpr (std::is_void_v<std::invoke_result_t<const Work&, BackendWorld&>>) {
      work(*this);
      trial.Finish();
    } else {
      auto result = work(*this);
      trial.Finish();
      return result;
    }
  }

  // All of it, after the last change. Reading throws a JsonException for what isn't that.
  const std::string& Text() const { return text_; }
  void Read(const std::string& text);
  // Puts that text where it outlives the process, or throws.
  std::function<void(const std::string& text)> Save = [](const std::string&) {};

 private:
  friend class BackendCall;

  struct Route {
    std::function<Account&(BackendWorld&, const ServerRequest&)> Find;
    std::vector<std::function<void(BackendCall&)>> Handlers;
    bool IsService = false;
  };

  // Goes back to the state at its beginning, unless it is finished.
  class Trial {
   public:
    explicit Trial(BackendWorld& world);
    ~Trial();

    void RaiseVersions();  // of the accounts that have changed
    void Finish(bool saves = false);

   private:
    BackendWorld& world_;
    std::vector<std::string> accounts_;
    bool raised_ = false;
    bool finished_ = false;
  };

  const Route& RouteOf(const std::string& path) const;
  Account& Caller(const ServerRequest& request, const KeptJson& json);

  std::map<std::string, Route> routes_;
  std::map<std::string, std::function<std::string(BackendWorld&)>> pages_;
  std::vector<Repeated> repeated_;
  std::vector<Message> messages_;
  std::string text_;
};

// One call that a player makes.
class BackendCall {
 public:
  BackendCall(BackendWorld& world, BackendWorld::Account& account, const ServerRequest& request,
              KeptJson json);

  BackendWorld& World;
  BackendWorld::Account& Account;
  const ServerRequest& Request;
  const KeptJson Json;  // its body, if that is an object

  // Writes a member of the answer. "$player" stands for the player as they are after the call, and one that
  // stays empty is left out.
  JsonWriter& Member(std::string name);
  void HideToken() { hidesToken_ = true; }          // from a caller who isn't to act for the player elsewhere
  void AnswerNothing() { answersNothing_ = true; }  // but an empty object
  // Ends the call, and nothing has happened.
  [[noreturn]] static void Refuse(int code, std::string text);
  // The same because of fields of what was sent.
  struct RefusedField {
    std::string Name;
    std::string Message;
  };
  [[noreturn]] static void RefuseFields(std::vector<RefusedField> fields);
  [[noreturn]] static void RefuseField(std::string field, std::string message);
  // What is paid or collected. Ends a repetition with the first answer.
  void Once(std::string key);
  // What the call changes is saved before its answer leaves. If that fails, nothing has happened.
  void SaveAtOnce() { savesAtOnce_ = true; }

 private:
  friend class BackendWorld;

  std::string Answer(const JsonValue& sample);
  void CompleteEvents();
  void Fill(JsonWriter& json, const JsonValue& sample);
  void FillMember(JsonWriter& json, std::string_view name, const JsonValue& value);
  void WriteUser(JsonWriter& json);

  std::deque<std::pair<std::string, JsonWriter>> members_;  // which stay in place while others are added
  std::string key_;
  bool savesAtOnce_ = false;
  bool answersNothing_ = false;
  bool hidesToken_ = false;
};

}  // namespace Veltro
