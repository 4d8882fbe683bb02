/*
 * Holds won jackpots in groups by kind and hands them out by the interface they are asked for. One
 * interface can stand for several kinds, so a query joins all groups that match.
 */
#include "app/ingame/jackpots/JackpotWinCollection.h"

#include <algorithm>
#include <typeindex>

namespace Veltro {
namespace {

using Kinds = std::vector<JackpotWinType>;

const Kinds& KindsOf(const std::type_info& type) {
  using enum JackpotWinType;
  static const std::pair<std::type_index, Kinds> all[] = {
      {typeid(IJackpotSingleWin), {Single}},
      {typeid(IJackpotMultiTierWin), {Multi}},
      {typeid(IInGameProgressiveJackpotWin), {Sap, Wap, Fixed}}};
  const auto found = std::ranges::find(all, std::type_index(type), &std::pair<std::type_index, Kinds>::first);
  // The common base IJackpotWin ends up here too, since the lookup wants the exact type and knows
  // nothing of inheritance.
  if (found == std::end(all)) throw KeyNotFoundException("No jackpot is won like that");
  return found->second;
}

}  // namespace

std::vector<Ref<IJackpotWin>> JackpotWinCollection::GetJackpotWins(const std::type_info& type) const {
  const Kinds& kinds = KindsOf(type);
  std::vector<Ref<IJackpotWin>> found;
  for (const auto& [kind, wins] : wins_) {
    // The order follows the groups, not the arrival: Sap, Wap, Sap comes out as Sap, Sap, Wap.
    if (std::ranges::find(kinds, kind) != kinds.end()) found.insert(found.end(), wins.begin(), wins.end());
  }
  return found;
}

void JackpotWinCollection::Add(const std::vector<Ref<IJackpotWin>>& wins) {
  for (const auto& win : wins) {
    auto kind = std::ranges::find(wins_, win->Type, [](const auto& each) { return each.first; });
    if (kind == wins_.end()) kind = wins_.insert(kind, {win->Type, {}});
    kind->second.push_back(win);
  }
}

void JackpotWinCollection::ConsumeWin(const Ref<IJackpotWin>& win) {
  for (auto& [kind, wins] : wins_) {
    const auto found = std::ranges::find(wins, win);
    if (found != wins.end()) {
      // Takes out one entry per call. A win that isn't held changes nothing.
      wins.erase(found);
      return;
    }
  }
}

}  // namespace Veltro
