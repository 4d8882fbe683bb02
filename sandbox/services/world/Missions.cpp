/*
 * Keeps the daily missions of players and clubs, counts rounds towards them and grants what they
 * pay. A settled round goes through CountRound to Advance, which first changes the values and
 * grants rewards, then tells the club and the players who were paid. TodaysMissions joins the
 * mission list with the progress stored for the player and the club, and serves both this path and
 * the list that clients ask for. Values, payments and ids all hang on the day, so everything
 * begins anew with the next one.
 */
#include "sandbox/services/world/Missions.h"

#include <algorithm>

#include "sandbox/services/world/Club.h"
#include "sandbox/services/world/Clubs.h"
#include "sandbox/services/world/Languages.h"
#include "sandbox/services/world/Rewards.h"

namespace Veltro {
namespace {

constexpr const char* MissionTexts = "missions/texts.json";

// How far somebody has come on one day. What there is to do stands in missions/list.json.
struct MissionsCorner {
  std::int64_t Day = 0;
  std::map<std::string, std::int64_t> Values;  // by objective
};
BOOST_DESCRIBE_STRUCT(MissionsCorner, (), (Day, Values))

// The same for the missions to which all members of a club add.
struct ClubMissionsCorner {
  // Entries are made when a club is first looked up, and emptied by TodaysMissions when their day
  // is not the player's.
  std::map<std::string, MissionsCorner> Clubs;  // by id
};
BOOST_DESCRIBE_STRUCT(ClubMissionsCorner, (), (Clubs))

// What a player was paid on one day, be it in clubs that they have left.
struct MissionPayCorner {
  std::int64_t Day = 0;
  // As they stand in the mission list, without the day in front, since Day already says which one
  // is meant. These ids are the same in each club, so a change of club doesn't bring the same pay
  // twice.
  std::vector<std::string> Rewards;  // ids
};
BOOST_DESCRIBE_STRUCT(MissionPayCorner, (), (Day, Rewards))

bool IsPaid(BackendWorld::Account& account, const JsonValue& reward) {
  return std::ranges::count(account.KeepToday<MissionPayCorner>().Rewards, reward.TextOf("id")) > 0;
}

bool IsOfClub(const JsonValue& mission) {
  const auto contribution = mission.Find("contribution_type");
  return contribution && contribution->AsString() == "group";
}

// Objectives are measured by their first target alone.
JsonValue TargetOf(const JsonValue& objective) { return objective["targets"][0]; }

// A player's missions as they stand today.
class TodaysMissions {
 public:
  TodaysMissions(BackendWorld& world, BackendWorld::Account& account, std::int32_t club)
      : account_(account),
        own_(account.KeepToday<MissionsCorner>()),
        ofClub_(world.Keep<ClubMissionsCorner>().Clubs[std::to_string(club)]),
        list_(world.Sample("missions/list.json")) {
    // A club's progress from another day is dropped by whoever looks at it first, be it to play or
    // to list.
    if (ofClub_.Day != own_.Day) ofClub_ = {own_.Day, {}};
  }

  auto All() const { return (*list_)["missions"].EachItem(); }
  std::int64_t Start() const { return own_.Day * BackendWorld::Day; }

  // Others have added to the club's missions before.
  std::int64_t ValueOf(const JsonValue& mission, const JsonValue& objective) const {
    // An objective that nobody has moved has no entry and stands at the value in the list, which
    // needn't be 0. One that begins at 90 of 100 takes ten more spins.
    const auto& values = IsOfClub(mission) ? ofClub_.Values : own_.Values;
    const auto found = values.find(objective.TextOf("instance_id"));
    return found == values.end() ? TargetOf(objective)["value"].AsLong() : found->second;
  }
  void Add(const JsonValue& mission, const JsonValue& objective, std::int64_t gain) {
    // Starts from ValueOf and not from the stored entry, so that the first gain is added to the
    // value in the list. The sum stops at the target: with 1,920 of 2,000 won, another 320 gives
    // 2,000 and not 2,240.
    const std::int64_t value = ValueOf(mission, objective) + gain;
    (IsOfClub(mission) ? ofClub_ : own_).Values[objective.TextOf("instance_id")] =
        std::min(value, TargetOf(objective)["target_value"].AsLong());
  }
  bool IsCompleted(const JsonValue& mission, const JsonValue& objective) const {
    return ValueOf(mission, objective) >= TargetOf(objective)["target_value"].AsLong();
  }
  std::int64_t CountCompleted(const JsonValue& mission) const {
    std::int64_t count = 0;
    for (const JsonValue objective : mission["objectives"].EachItem())
      count += IsCompleted(mission, objective);
    return count;
  }
  // Nothing is left to be done or collected.
  bool IsOver(const JsonValue& mission) const {
    const auto objectives = mission["objectives"].EachItem();
    // Rewards for a number of objectives and for the whole mission are granted under the mission's
    // own id, so asking for the mission and for each objective finds them all.
    const auto waits = [this](const JsonValue& instance) {
      return HasWaitingReward(account_, IdOf(instance));
    };
    // An objective also counts as done when one of its rewards was paid today, for instance in a
    // club that the player has left. Otherwise the next club would offer something that pays
    // nothing.
    const auto isDone = [&](const JsonValue& objective) {
      return IsCompleted(mission, objective) ||
             std::ranges::any_of(objective["rewards"].EachItem(),
                                 [this](const JsonValue& reward) { return IsPaid(account_, reward); });
    };
    return std::ranges::all_of(objectives, isDone) && !waits(mission) &&
           std::ranges::none_of(objectives, waits);
  }

  std::string IdOf(const JsonValue& instance) const {
    // The day keeps an id from meaning the same objective tomorrow: "1/12" becomes "20819/1/12" on
    // the day 20819.
    return std::to_string(own_.Day) + "/" + instance.TextOf("instance_id");
  }
  // Rewards are known by their ids, and may wait for days. So each day has its own.
  KeptJson Dated(const JsonValue& reward) const {
    JsonWriter json;
    json.BeginObject();
    for (const auto& [name, value] : reward.EachMember()) {
      if (name == "id") {
        // Puts the digits of the day before those of the id: 20819 and 1012 give 208191012. Ids in
        // the list must therefore be whole numbers, as the result is used without a check.
        json.Key(name).Value(*ParseInteger(std::to_string(own_.Day) + value.AsString()));
      } else {
        json.Key(name).Value(value);
      }
    }
    return KeptJson::Parse(std::move(json.EndObject()).Text());
  }

  // Clients may show no more than the first objective: what can be collected, then what is to be done.
  std::vector<JsonValue> InOrder(const JsonValue& mission) const {
    const auto all = mission["objectives"].EachItem();
    std::vector<JsonValue> objectives(all.begin(), all.end());
    // Waiting rewards get 0, open objectives 1 and finished ones 2. The sort is stable, so equals
    // stay in the order of the list.
    std::ranges::stable_sort(objectives, {}, [&](const JsonValue& objective) {
      if (HasWaitingReward(account_, IdOf(objective))) return 0;
      return IsCompleted(mission, objective) ? 2 : 1;
    });
    return objectives;
  }

 private:
  BackendWorld::Account& account_;
  MissionsCorner& own_;
  MissionsCorner& ofClub_;
  KeptJson list_;
};

// ---- What clients hear

const char* StatusOf(bool isCompleted) { return isCompleted ? "completed" : "in_progress"; }

void WriteRewards(JsonWriter& json, const TodaysMissions& today, const JsonValue& owner) {
  json.Key("rewards").BeginArray();
  // Written with the same dated ids under which Grant hands them out, so that clients can match
  // the two.
  for (const JsonValue reward : owner["rewards"].EachItem()) json.Value(*today.Dated(reward));
  json.EndArray();
}

void WriteObjective(JsonWriter& json, const TodaysMissions& today, const JsonValue& mission,
                    const JsonValue& objective, bool isWhole) {
  json.BeginObject().Key("instance_id").Value(today.IdOf(objective));
  json.Key("status").Value(StatusOf(today.IsCompleted(mission, objective)));
  // The short form leaves out the description, so it has nothing to translate and can go to a
  // whole club at once. Type and rewards are missing there too.
  if (isWhole) {
    for (const char* name : {"type", "description"}) json.Key(name).Value(objective[name]);
    WriteRewards(json, today, objective);
  }
  json.Key("targets").BeginArray().BeginObject().Key("type").Value("incremental");
  json.Key("value").Value(today.ValueOf(mission, objective));
  json.Key("target_value").Value(TargetOf(objective)["target_value"]).EndObject().EndArray().EndObject();
}

void WriteMission(JsonWriter& json, const TodaysMissions& today, const JsonValue& mission) {
  const auto objectives = today.InOrder(mission);
  json.BeginObject().Key("instance_id").Value(today.IdOf(mission));
  // A mission can be listed as completed, since it stays until its rewards are collected.
  json.Key("status").Value(StatusOf(today.CountCompleted(mission) == std::ssize(objectives)));
  // Day numbers times the seconds of a day: 20819 begins at 1798761600.
  json.Key("start_time").Value(today.Start()).Key("end_time").Value(today.Start() + BackendWorld::Day);
  json.Key("objectives").BeginArray();
  for (const JsonValue& objective : objectives) WriteObjective(json, today, mission, objective, true);
  json.EndArray();
  json.Key("objective_count_rewards").BeginArray();
  for (const JsonValue milestone : mission["objective_count_rewards"].EachItem()) {
    json.BeginObject().Key("count").Value(milestone["count"]);
    WriteRewards(json, today, milestone);
    json.EndObject();
  }
  json.EndArray();
  WriteRewards(json, today, mission);
  for (const char* name : {"name", "contribution_type", "game_assignment", "game_ids"}) {
    // Fields that the list doesn't have are left out, not written as empty. Clients can tell a
    // club's mission by them.
    if (mission.Has(name)) json.Key(name).Value(mission[name]);
  }
  json.EndObject();
}

void ListMissions(BackendCall& call) {
  const auto home = HomeOf(call.World, call.Account);
  JsonWriter json;
  json.BeginArray();
  // Without a home club the answer is an empty list, even for the missions that a player does
  // alone. CountRound asks the same, so nothing moves out of sight.
  if (home) {
    const TodaysMissions today(call.World, call.Account, home->Id);
    for (const JsonValue mission : today.All()) {
      if (!today.IsOver(mission)) WriteMission(json, today, mission);
    }
  }
  const std::string english = std::move(json.EndArray()).Text();
  // Translated as one text after it is complete, so the code that writes missions needs to know
  // nothing of languages.
  call.Member("missions").Value(*Translate(call.World, call.Account, MissionTexts, english));
}

// ---- Play

bool Includes(const JsonValue& mission, const std::string& game) {
  return mission.TextOf("game_assignment") == "all" ||
         std::ranges::count(mission["game_ids"].EachItem(), game, &JsonValue::AsString) > 0;
}

// Gives 0 for types it doesn't know, so such objectives never move. A round without a wager
// likewise adds nothing to an objective that counts bets.
std::int64_t GainOf(const JsonValue& objective, const BackendWorld::Round& round) {
  const std::string type = objective.TextOf("type");
  if (type == "bet_amount") return round.Wager;
  if (type == "win_amount") return round.Win;
  return type == "total_spins" ? 1 : 0;
}

// What one round has moved, and what it pays to whom.
class Advance {
 public:
  Advance(BackendCall& call, std::int32_t club)
      : call_(call), club_(club), today_(call.World, call.Account, club) {}

  void Count(const BackendWorld::Round& round) {
    for (const JsonValue mission : today_.All()) {
      if (!Includes(mission, call_.Json->TextOf("game_id"))) continue;
      for (const JsonValue objective : mission["objectives"].EachItem()) {
        const std::int64_t gain = GainOf(objective, round);
        // Skipping completed objectives is what makes Complete run once for each: it follows the
        // step that reaches the target, and no later round gets that far. Objectives without a
        // gain aren't reported as moved.
        if (gain == 0 || today_.IsCompleted(mission, objective)) continue;
        today_.Add(mission, objective, gain);
        moved_.emplace_back(mission, objective);
        if (today_.IsCompleted(mission, objective)) Complete(mission, objective);
      }
    }
  }

  void Tell() {
    if (moved_.empty()) return;
    // Everybody in the club hears of the progress, also of that in the player's own missions,
    // while the full texts and the rewards go just to those who were paid.
    TellClub(call_.World, club_, "missions_progress", [&](JsonWriter& json) {
      json.Key("club_id").Value(club_).Key("objectives").Value(*KeptJson::Parse(Moved(false)));
    });
    // The other event makes clients ask for what waits, which costs a call.
    for (const auto& [player, rewards] : rewards_) {
      call_.World.Tell(*player, "missions_progress", [&](JsonWriter& json) {
        json.Key("objectives").Value(*Translate(call_.World, *player, MissionTexts, Moved(true)));
        // The player whose round this is gets their account data along with the rewards. Other
        // members who are paid by the same round get the message without it.
        if (player == &call_.Account) json.Key("user").Value("$player");
        json.Key("rewards").BeginObject().Key("rewarded").BeginArray();
        for (const KeptJson& reward : rewards) json.Value(*reward);
        json.EndArray().EndObject();
      });
    }
  }

 private:
  void Complete(const JsonValue& mission, const JsonValue& objective) {
    // Already includes the objective that has just been finished. The count grows by one each
    // time, so comparing milestones for equality meets each of them once and misses none.
    const std::int64_t completed = today_.CountCompleted(mission);
    Grant(mission, "objective", objective, objective["rewards"]);
    for (const JsonValue milestone : mission["objective_count_rewards"].EachItem()) {
      if (milestone["count"].AsLong() == completed) {
        // Linked to the mission, as no single objective has earned it. IsOver relies on this when
        // it looks for waiting rewards.
        Grant(mission, "objective_count", mission, milestone["rewards"]);
      }
    }
    if (completed == static_cast<std::int64_t>(mission["objectives"].Size())) {
      Grant(mission, "mission", mission, mission["rewards"]);
    }
  }

  void Grant(const JsonValue& mission, std::string_view source, const JsonValue& instance,
             const JsonValue& items) {
    const bool waits = call_.World.Keep<MissionRules>().Wait;
    // What a club's mission pays goes to each of its players, not just to the one who finished it.
    const auto players = IsOfClub(mission) ? PlayersIn(call_.World, club_) : std::vector{&call_.Account};
    for (const JsonValue item : items.EachItem()) {
      const KeptJson dated = today_.Dated(item);
      for (BackendWorld::Account* player : players) {
        // Checked for each player and each item, because members may have been paid for the same
        // mission in different clubs today. The check also brings the player's pay record to
        // today, so the next line can add to it directly.
        if (IsPaid(*player, item)) continue;
        player->Keep<MissionPayCorner>().Rewards.push_back(item.TextOf("id"));
        // An entry exists just for players who got something here, and Tell sends its second
        // message to exactly these.
        rewards_[player].push_back(GrantReward(*player, {source, today_.IdOf(instance), *dated}, waits));
      }
    }
  }

  std::string Moved(bool isWhole) const {
    JsonWriter json;
    json.BeginArray();
    for (const auto& [mission, objective] : moved_) WriteObjective(json, today_, mission, objective, isWhole);
    return std::move(json.EndArray()).Text();
  }

  BackendCall& call_;
  const std::int32_t club_;
  TodaysMissions today_;
  // Taken from the list that today_ holds, which lives as long as this object.
  std::vector<std::pair<JsonValue, JsonValue>> moved_;  // mission and objective
  std::map<BackendWorld::Account*, std::vector<KeptJson>> rewards_;
};

void CountRound(BackendCall& call, const BackendWorld::Round& round) {
  const auto home = HomeOf(call.World, call.Account);
  // Switched off, missions are still listed, but rounds neither move nor pay them.
  if (!home || call.World.Keep<MissionRules>().AreOff) return;
  Advance advance(call, home->Id);
  advance.Count(round);
  advance.Tell();
}

const Row<BackendWorld> missions(90, [](BackendWorld& world) {
  world.Answer("/api/missions/list", ListMissions);
  world.RoundSettled.Add(CountRound);
});

}  // namespace
}  // namespace Veltro
