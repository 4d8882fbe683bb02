/*
 * Gives the loyalty tests a table, a service, texts and a set of models to run on. The JSON is
 * turned into a LoyaltyResponse and handed to a real LoyaltyManager, so the tests see the table as
 * that manager arranges it. LoyaltyModels registers the service and adds the bonus, text and
 * loyalty models; a test then calls TakeTable and GiveCashback for the state it wants.
 */
#pragma once

#include "app/economy/bonuses/TestBonusModel.h"
#include "app/economy/loyalty/LoyaltyManager.h"
#include "app/economy/loyalty/LoyaltyModel.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/player/Loyalty.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"

namespace Veltro {

// Three tiers. The levels come in no order, nor do the cells.
inline constexpr std::string_view LoyaltyTable =
    R"({"status": true, "loyalty_levels": [{"id": 30, "name": "Gold", "points_to_unlock": 5000},
          {"id": 10, "name": "Bronze", "points_to_unlock": 0},
          {"id": 20, "name": "Silver", "points_to_unlock": 1000}],
        "loyalty_bonus_table": [
          {"bonus_name": "Cashback", "bonus_id": "cashback", "cells": [
            {"loyalty_level_id": 30, "value": "10", "type": "Percent"},
            {"loyalty_level_id": 20, "value": "5", "type": "Percent"}]},
          {"bonus_name": "Thanks", "bonus_id": "thanks", "cells": []},
          {"bonus_name": "Care", "bonus_id": "care", "cells": [
            {"loyalty_level_id": 10, "value": "0", "type": "Star"},
            {"loyalty_level_id": 20, "value": "2", "type": "Star"},
            {"loyalty_level_id": 30, "value": "7", "type": "Star"}]},
          {"bonus_name": "Gifts", "bonus_id": "gifts", "cells": [
            {"loyalty_level_id": 20, "value": "3", "type": "X"}]},
          {"bonus_name": "Parade", "bonus_id": "parade", "cells": [
            {"loyalty_level_id": 20, "value": "", "type": "Fireworks"}]},
          {"bonus_name": "Host", "bonus_id": "host", "cells": [
            {"loyalty_level_id": 20, "value": "", "type": "Tick"}]}]})";

struct TestLoyaltyService final : ILoyaltyService {
  const Ref<LoyaltyManager> Manager = MakeRef<LoyaltyManager>();
  // The same object that a test changes through Manager, so a reader sees those updates.
  Ref<ILoyaltyStoreReader> LoyaltyStoreReader() const override { return Manager; }

  // Const although it changes the manager, since only the reference is part of this object. With
  // false the table is taken all the same, but the programme counts as switched off.
  void TakeTable(bool isEnabled = true) const {
    const auto table = ToObject<LoyaltyResponse>(*KeptJson::Parse(std::string(LoyaltyTable)));
    Manager->UpdateLoyaltyMetaData(isEnabled, table->LoyaltyLevels, table->LoyaltyBonusTable);
  }
};

struct LoyaltyTexts final : Norvik::LocaleModel {
  void Initialize() override {
    // Short templates keep the argument visible in what a test reads, and tell similar keys apart:
    // 5 becomes "5 %" with the catalogue's percent key and "now 5 %" with the level-up one.
    locale_ = {{"NOT_LOCALISED", "{0}"},
               {"POPUP_LOYALTY_CATALOG_BONUS_NAME", "{0}"},
               {"POPUP_LOYALTY_CATALOG_BONUS_X", "{0} x"},
               {"POPUP_LOYALTY_CATALOG_BONUS_PERCENT", "{0} %"},
               {"POPUP_LOYALTY_LEVEL_UP_BONUS_NAME", "{0}:"},
               {"POPUP_LOYALTY_LEVEL_UP_BONUS_X", "now {0} x"},
               {"POPUP_LOYALTY_LEVEL_UP_BONUS_PERCENT", "now {0} %"},
               {"POPUP_LOYALTY_STATUS_USER_NAME", "Hello {0}"},
               {"POPUP_LOYALTY_STATUS_CASHBACK_NOT_ACHIEVED__HEADING", "From {0} on"},
               {"POPUP_LOYALTY_STATUS_PERCENT_TO_NEXT_LEVEL", "{0} %"}};
  }
};

// The models that the loyalty screens ask. The programme is what the test tells its service.
class LoyaltyModels final : public TestModels {
 public:
  const Ref<TestLoyaltyService> Loyalty = MakeRef<TestLoyaltyService>();

  // Cashback for silver and gold.
  void GiveCashback(std::int64_t amount) {
    const auto cashback = MakeRef<CashbackBonus>();
    cashback->Amount = amount;
    cashback->MinCollectValue = 1000;
    std::vector<Ref<ILoyaltyMultiplier>> multipliers;
    // The ids are those of LoyaltyTable. Level 20 comes twice, with 1 and then 0, so a reader that
    // let the last entry win would deny silver its cashback.
    for (const auto& [level, value] : {std::pair{10, 0.f}, {20, 1.f}, {20, 0.f}, {30, 2.f}}) {
      const auto multiplier = MakeRef<LoyaltyMultiplier>();
      multiplier->LoyaltyLevelId = level;
      multiplier->Value = value;
      multipliers.push_back(multiplier);
    }
    cashback->LoyaltyMultipliers = MakeList(std::move(multipliers));
    // Replaces whatever bonuses were there. The model must exist by now, so this comes after
    // CreateModels.
    Get<TestBonusModel>()->Bonuses = {cashback};
  }

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    Context->Register<ILoyaltyService>(ServiceType::Public, Loyalty);
    AddModel<TestBonusModel>();
    AddModel<LoyaltyTexts>();
    // Comes last, so the service, the bonuses and the texts are in place when it is added.
    AddModel<LoyaltyModel>();
  }
};

}  // namespace Veltro
