/*
 * Credits coins for a promotion code that comes with a mobile payload call, one time per account
 * and code. The used codes are kept with the account.
 */
#include <algorithm>

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

struct Promotion {
  std::string_view Code;
  std::int64_t Coins;
};
constexpr Promotion Promotions[] = {{"WELCOME500", 500}};

struct PromotionsCorner {
  std::vector<std::string> UsedCodes;
};
BOOST_DESCRIBE_STRUCT(PromotionsCorner, (), (UsedCodes))

const Row<BackendWorld> promotions(82, [](BackendWorld& world) {
  world.Answer("/api/mobile_payload", [](BackendCall& call) {
    const auto promotion =
        std::ranges::find(Promotions, call.Request.Field("payload[promo]").value_or(""), &Promotion::Code);
    auto& used = call.Account.Keep<PromotionsCorner>().UsedCodes;
    // An unknown or used code ends here without an error, so a call that comes again pays nothing.
    if (promotion == std::end(Promotions) || std::ranges::count(used, promotion->Code) > 0) return;
    used.emplace_back(promotion->Code);
    call.Account.Balance.Add(promotion->Coins, "promotion");
  });
});

}  // namespace
}  // namespace Veltro
