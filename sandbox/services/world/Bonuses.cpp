/*
 * Shows, pays and refills the bonuses of players. A bonus is described by the sample or by
 * LaterBonuses, while the account's corner holds what has changed since. HeldBonus joins the two
 * in a copy, and HeldBonuses looks such copies up, changes them and puts them back with Keep,
 * without which a change is lost. Calls write and collect bonuses, settled rounds feed the
 * cashback, and work repeated each second hands out gifts that are due. Other features come in
 * through the functions at the end.
 */
#include "sandbox/services/world/Bonuses.h"

#include <algorithm>

#include "base/Format.h"
#include "sandbox/services/world/Clubs.h"
#include "sandbox/services/world/Languages.h"
#include "sandbox/services/world/Loyalty.h"

namespace Veltro {
namespace {

constexpr std::int64_t MostForAVisit = 7'000;
constexpr std::int64_t CashbackPart = 20;  // one of so many lost coins comes back
constexpr std::int64_t GiftForTimeBonus = 2'500;
constexpr std::string_view CashbackType = "cashback_bonus";
constexpr std::string_view ClubType = "club_participation_bonus";
constexpr std::string_view ConnectionType = "social_connect_bonus";

// What a player's bonuses have become. What they are at first stands in session_start.json.
struct BonusesCorner {
  // Overrides for one type. A type without an entry is still as its description says.
  struct Bonus {
    std::map<std::string, std::int64_t> Numbers;  // members that have changed
    std::int64_t ReadyAt = 0;                     // in seconds since 1970
    bool IsCollected = false;
  };
  std::map<std::string, Bonus> Bonuses;  // by type
  std::int64_t CashbackRest = 0;         // parts of a coin beyond the amount; below 0 after wins
  std::int64_t GiftAt = 0;               // in seconds since 1970; 0 while none is on its way
};
BOOST_DESCRIBE_STRUCT(BonusesCorner::Bonus, (), (Numbers, ReadyAt, IsCollected))
BOOST_DESCRIBE_STRUCT(BonusesCorner, (), (Bonuses, CashbackRest, GiftAt))

// Those that players get only in the course of time.
constexpr const char* LaterBonuses = R"([
  {"id": 8, "type": "level_up_bonus", "amount": 0},
  {"id": 9, "type": "manual_other_bonus", "amount": 0, "notification_text": "A gift from all of us"},
  {"id": 10, "type": "manual_vip_discretionary_bonus", "amount": 0, "notification_text": "For 20 spins in a day"}
])";

// One bonus of a player as it is now.
class HeldBonus {
 public:
  // Works on a copy of the stored state, so whatever is set here or later reaches the account only
  // through HeldBonuses::Keep.
  HeldBonus(BackendWorld& world, BackendWorld::Account& account, const JsonValue& description)
      : description_(description), now_(BackendWorld::Now()) {
    const auto& changed = account.Keep<BonusesCorner>().Bonuses;
    if (const auto found = changed.find(Type()); found != changed.end()) state_ = found->second;
    // The description's time counts from the player's arrival, and only until a wait of its own
    // has been stored. With time_left 3600 and Since 1000 the bonus is ready at 4600.
    if (const auto left = description.Find("time_left"); left && state_.ReadyAt == 0) {
      state_.ReadyAt = account.Since + left->AsLong();
    }
    // The wait is set anew each time the bonus is looked up, so while the rule holds the wheel
    // shows a full day and can't be collected.
    if (Type() == "spin_wheel_bonus" && world.Keep<BonusRules>().WheelWaits) WaitFor(BackendWorld::Day);
    // With the amount at 0, CollectOnce pays nothing for a bonus that was paid before.
    if (Type() == ConnectionType && account.Keep<ConnectionCorner>().IsBonusPaid) {
      Set("amount", 0);
      SetCollected(true);
    }
  }

  std::string Type() const { return description_.TextOf("type"); }
  const JsonValue& Description() const { return description_; }
  const BonusesCorner::Bonus& State() const { return state_; }

  // A changed number hides the one in the description.
  std::int64_t operator[](const std::string& name) const {
    const auto changed = state_.Numbers.find(name);
    return changed == state_.Numbers.end() ? description_[name].AsLong() : changed->second;
  }
  void Set(const std::string& name, std::int64_t value) { state_.Numbers[name] = value; }

  std::int64_t TimeLeft() const { return std::max<std::int64_t>(state_.ReadyAt - now_, 0); }
  void WaitFor(std::int64_t seconds) { state_.ReadyAt = now_ + seconds; }
  void SetCollected(bool isCollected) { state_.IsCollected = isCollected; }

  void Write(JsonWriter& json) const {
    json.BeginObject();
    for (const auto& [name, value] : description_.EachMember()) {
      // Both members are written after the loop from the current state; copying them here as well
      // would give the object the same key twice. Since the loop follows the description, a
      // changed number whose name the description lacks isn't written.
      if (name == "time_left" || (name == "collected" && state_.IsCollected)) continue;
      json.Key(name);
      if (const auto changed = state_.Numbers.find(std::string(name)); changed != state_.Numbers.end()) {
        json.Value(changed->second);
      } else {
        json.Value(value);
      }
    }
    if (TimeLeft() > 0) json.Key("time_left").Value(TimeLeft());
    if (state_.IsCollected) json.Key("collected").Value(true);
    json.EndObject();
  }

 private:
  JsonValue description_;
  std::int64_t now_;
  BonusesCorner::Bonus state_;
};

// ---- What collecting pays. A bonus that isn't ready pays nothing and stays as it is.

std::int64_t CollectWheel(HeldBonus& wheel) {
  if (wheel.TimeLeft() > 0) return 0;
  const std::int64_t coins = wheel["amount"];
  const JsonValue prizes = wheel.Description()["prizes"];
  const std::size_t next = (static_cast<std::size_t>(wheel["selected_prize_index"]) + 7) % prizes.Size();
  wheel.Set("selected_prize_index", static_cast<std::int64_t>(next));
  wheel.Set("amount", prizes[next].AsLong());
  wheel.WaitFor(BackendWorld::Day);
  return coins;
}

// Pays the present amount and sets the next one from the number of visits. With 1000 in the
// description, the fourth visit sets 4000, and from the seventh on it stays at 7000.
std::int64_t CollectVisit(HeldBonus& daily) {
  if (daily.TimeLeft() > 0) return 0;
  const std::int64_t coins = daily["amount"];
  const std::int64_t visits = daily["visits"] + 1;
  daily.Set("visits", visits);
  // The factor is the amount in the description, not the changed one, which would multiply the
  // growth of earlier visits again.
  daily.Set("amount", std::min(daily.Description()["amount"].AsLong() * visits, MostForAVisit));
  daily.WaitFor(BackendWorld::Day);
  return coins;
}

// Waits for no time, only for the least amount worth paying; below it the coins go on gathering.
std::int64_t CollectCashback(HeldBonus& cashback) {
  const std::int64_t coins = cashback["amount"];
  if (coins < cashback["min_value"]) return 0;
  cashback.Set("amount", 0);
  return coins;
}

std::int64_t CollectBars(HeldBonus& time) {
  const std::int64_t interval = time["recurrence_interval"];
  // Only full bars count. With an interval of 3600, 4 bars and 1800 seconds left, 1800 * 4 / 3600
  // gives 2 bars, and an amount of 1000 pays 250 * 2 = 500. When no time is left, all bars are
  // full.
  const std::int64_t bars = (interval - time.TimeLeft()) * time["bars_count"] / interval;
  if (bars <= 0) return 0;
  // The whole interval begins again, so a bar that was partly filled is given up.
  time.WaitFor(interval);
  const std::int64_t coins = time["amount"] / time["bars_count"] * bars;
  time.Set("collected_amount", coins);
  return coins;
}

// Pays what has gathered and leaves 0, so a second collection pays nothing until Grant adds coins.
std::int64_t CollectOnce(HeldBonus& bonus) {
  const std::int64_t coins = bonus["amount"];
  if (coins == 0) return 0;
  bonus.Set("amount", 0);
  bonus.SetCollected(true);
  return coins;
}

// Ties a type to the function that works out its coins and moves the bonus on. That function
// changes only the copy; paying and keeping are up to the caller.
struct Collection {
  std::string_view Type;
  std::int64_t (*Collect)(HeldBonus&);
};
constexpr Collection Collections[] = {{"spin_wheel_bonus", CollectWheel}, {"daily_bonus", CollectVisit},
                                      {CashbackType, CollectCashback},    {"time_bonus", CollectBars},
                                      {LevelUpBonusType, CollectOnce},    {GiftBonusType, CollectOnce},
                                      {MeterBonusType, CollectOnce},      {ConnectionType, CollectOnce}};

// ---- All bonuses of a player

class HeldBonuses {
 public:
  HeldBonuses(BackendWorld& world, BackendWorld::Account& account)
      : world_(world), account_(account), corner_(account.Keep<BonusesCorner>()) {}

  void Write(JsonWriter& json) const {
    std::vector<HeldBonus> all;
    for (const JsonValue bonus : (*first_)["bonuses"].EachItem()) {
      if (bonus.TextOf("type") != ClubType || isClubBonusOpen_) all.push_back(Find(bonus));
    }
    // Later bonuses show only once something has been kept for them, which Grant does with the
    // first coins.
    for (const JsonValue bonus : later_->EachItem()) {
      if (corner_.Bonuses.contains(bonus.TextOf("type"))) all.push_back(Find(bonus));
    }
    Write(json, all);
  }

  void Collect(const std::string& type) {
    if (type == ClubType) return CollectClubBonus();
    const auto collection = std::ranges::find(Collections, type, &Collection::Type);
    // Types without a row in the table are passed over, not refused.
    if (collection == std::end(Collections)) return;
    if (type == ConnectionType && !account_.Keep<ConnectionCorner>().IsConnected) return;
    HeldBonus bonus = Find(type);
    const std::int64_t coins = collection->Collect(bonus);
    // Nothing was paid, so the copy is dropped and the stored state stays as it is.
    if (coins == 0) return;
    // This has to be asked before Keep, which makes the entry.
    const bool isFirst = !corner_.Bonuses.contains(type);
    account_.Balance.Add(coins, type);
    Keep(bonus);
    // The parts beyond the amount go too, including those that gathered above max_value. Otherwise
    // the next loss would turn them into coins.
    if (type == CashbackType) corner_.CashbackRest = 0;
    // Only the first time bonus sends a gift on its way. An entry that Empty has kept counts as a
    // first one too.
    if (type == "time_bonus" && isFirst) {
      corner_.GiftAt = BackendWorld::Now() + world_.Keep<BonusRules>().SecondsToGift;
    }
  }

  // Adds to what still waits to be collected: 300 waiting and 200 granted make 500. The mark of an
  // earlier collection is removed, since there is something to collect again.
  void Grant(std::string_view type, std::int64_t coins) {
    HeldBonus bonus = Find(type);
    const std::int64_t amount = bonus["amount"] + coins;
    if (amount == 0) return;
    bonus.Set("amount", amount);
    bonus.SetCollected(false);
    KeepAndTell(bonus);
  }

  // Runs the same collections but drops the coins, so the bonuses look as if the player had just
  // taken them. Those from LaterBonuses are left alone.
  void Empty() {
    for (const JsonValue each : (*first_)["bonuses"].EachItem()) {
      HeldBonus bonus = Find(each);
      const auto collection = std::ranges::find(Collections, bonus.Type(), &Collection::Type);
      if (collection != std::end(Collections) && collection->Collect(bonus) > 0) Keep(bonus);
    }
  }

  // What was won has to be lost again before anything comes back.
  void CountLoss(std::int64_t coins) {
    HeldBonus cashback = Find(CashbackType);
    const std::int64_t before = cashback["amount"];
    // Counts in twentieths of a coin, so small losses add up without rounding. With 10 coins, a
    // rest of 5, a loss of 100 and a multiplier of 1, it is 200 + 5 + 100 = 305: 15 coins and a
    // rest of 5. A win of 400 instead gives -195: 0 coins and a rest of -195, which later losses
    // have to fill first.
    const std::int64_t parts = before * CashbackPart + corner_.CashbackRest + coins * MultiplierOf(cashback);
    const std::int64_t amount = std::clamp<std::int64_t>(parts / CashbackPart, 0, cashback["max_value"]);
    // Stored even when the amount stays the same, or losses too small for a whole coin would be
    // forgotten.
    corner_.CashbackRest = parts - amount * CashbackPart;
    if (amount == before) return;
    cashback.Set("amount", amount);
    KeepAndTell(cashback);
  }

 private:
  // The list is written in English first, so that Translate gets it as one text.
  void Write(JsonWriter& json, const std::vector<HeldBonus>& bonuses) const {
    JsonWriter english;
    english.BeginArray();
    for (const HeldBonus& bonus : bonuses) bonus.Write(english);
    json.Value(*Translate(world_, account_, "bonus_texts.json", std::move(english.EndArray()).Text()));
  }

  HeldBonus Find(const JsonValue& description) const { return {world_, account_, description}; }
  HeldBonus Find(std::string_view type) const {
    for (const JsonValue& all : {(*first_)["bonuses"], *later_}) {
      for (const JsonValue bonus : all.EachItem()) {
        if (bonus.TextOf("type") == type) return Find(bonus);
      }
    }
    // A type that is in neither list ends the work with an exception, so each type in Collections
    // needs a description.
    throw Exception("There is no bonus " + std::string(type));
  }
  // Replaces the whole entry, including a wait that the constructor of HeldBonus worked out.
  void Keep(const HeldBonus& bonus) { corner_.Bonuses[bonus.Type()] = bonus.State(); }
  void KeepAndTell(const HeldBonus& bonus) {
    Keep(bonus);
    // The event carries the changed bonus alone, not the whole list.
    world_.Tell(account_, "bonuses_updated", [&](JsonWriter& json) { Write(json.Key("bonuses"), {bonus}); });
  }

  std::int64_t MultiplierOf(const HeldBonus& cashback) const {
    const std::int64_t tier = LoyaltyTierOf(world_, account_);
    for (const JsonValue multiplier : cashback.Description()["loyalty_multipliers"].EachItem()) {
      if (multiplier["loyalty_level_id"].AsLong() == tier) return multiplier["value"].AsLong();
    }
    // Without a multiplier for the player's tier, neither losses nor wins move the cashback.
    return 0;
  }

  // This answer alone tells that it was collected, and how much it was.
  void CollectClubBonus() {
    if (!TakeClubBonus(world_, account_)) return;
    HeldBonus bonus = Find(ClubType);
    account_.Balance.Add(bonus["amount"], ClubType);
    bonus.SetCollected(true);
    Keep(bonus);
  }

  BackendWorld& world_;
  BackendWorld::Account& account_;
  BonusesCorner& corner_;
  // Asked once, when the object is made. So a club bonus that is collected through it is still
  // written afterwards. The initializer uses the world and the account, which therefore have to be
  // declared before it.
  const bool isClubBonusOpen_ = IsClubBonusOpen(world_, account_);
  const KeptJson first_ = world_.Sample("session_start.json");
  const KeptJson later_ = KeptJson::Parse(LaterBonuses);
};

void WriteBonuses(BackendCall& call) { HeldBonuses(call.World, call.Account).Write(call.Member("bonuses")); }

// Clients name only bonuses that they hold. So a call without any is for a level that was reached just now.
void CollectBonuses(BackendCall& call) {
  std::vector<std::string> types = call.Request.Fields("bonus_type[]");
  if (types.empty()) types.emplace_back(LevelUpBonusType);
  HeldBonuses bonuses(call.World, call.Account);
  for (const std::string& type : types) bonuses.Collect(type);
  // The same object writes after all collections, so the answer shows the amounts and waits that
  // they left.
  bonuses.Write(call.Member("bonuses"));
  call.Member("user").Value("$player");
}

const Row<BackendWorld> bonuses(60, [](BackendWorld& world) {
  world.ListingDebts.Add([](BackendWorld::Account& account, std::vector<std::string>& debts) {
    const auto& bonuses = account.Keep<BonusesCorner>().Bonuses;
    for (const auto& [type, earnedBy] : {std::pair(LevelUpBonusType, "levels"), {MeterBonusType, "spins"}}) {
      const auto bonus = bonuses.find(std::string(type));
      if (bonus == bonuses.end()) continue;
      const auto amount = bonus->second.Numbers.find("amount");
      // The amount is missing while nothing has changed it and 0 after a collection; neither is a
      // debt.
      if (amount != bonus->second.Numbers.end() && amount->second > 0) {
        debts.push_back(Format("Uncollected {0}: {1} coins", earnedBy, amount->second));
      }
    }
  });
  world.Answer("/api/init", WriteBonuses);
  world.AnswerService("/api/bonuses/status", WriteBonuses);
  world.AnswerService("/api/bonuses/collect", CollectBonuses);
  world.Answer("/api/facebook_api_connect", [](BackendCall& call) {
    // A call without a user id leaves the connection as it was, and none takes it back. Collect
    // asks for it before it pays the bonus.
    if (!call.Request.Field("network_user_id").value_or("").empty()) {
      call.Account.Keep<ConnectionCorner>().IsConnected = true;
    }
  });
  world.Settled.Add([](BackendWorld::Account& account) {
    // Marks the bonus as paid without paying it.
    account.Keep<ConnectionCorner>() = {.IsConnected = true, .IsBonusPaid = true};
  });
  world.Every(TimeSpan::FromSeconds(1), [](BackendWorld& world) {
    const std::int64_t now = BackendWorld::Now();
    for (BackendWorld::Account& account : world.Accounts) {
      auto& corner = account.Keep<BonusesCorner>();
      // A gift whose time passed while nothing ran is still due and comes with the next run.
      if (corner.GiftAt == 0 || corner.GiftAt > now) continue;
      // Cleared with the grant, or the gift would come again each second.
      corner.GiftAt = 0;
      HeldBonuses(world, account).Grant(GiftBonusType, GiftForTimeBonus);
    }
  });
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round& round) {
    // A wager of 100 with a win of 250 counts as a loss of -150.
    CountLoss(call.World, call.Account, round.Wager - round.Win);
  });
});

}  // namespace

// The coins wait in the bonus until the player collects them; the balance doesn't change here.
void GrantBonus(BackendWorld& world, BackendWorld::Account& account, std::string_view type,
                std::int64_t coins) {
  HeldBonuses(world, account).Grant(type, coins);
}

void CountLoss(BackendWorld& world, BackendWorld::Account& account, std::int64_t coins) {
  HeldBonuses(world, account).CountLoss(coins);
}

// Leaves the balance alone, since Empty pays nothing out.
void EmptyBonuses(BackendWorld& world, BackendWorld::Account& account) {
  HeldBonuses(world, account).Empty();
}

}  // namespace Veltro
