/*
 * Asks a local server for the loyalty table twice, once with a complete level and once with one
 * that lacks a field, and compares what the client makes of them.
 */
#include "app/economy/rest/LoyaltyApi.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

TEST(LoyaltyApiTest, ReadsTheTableWholeOrNotAtAll) {
  Server server;
  LoyaltyApi api{MakeRef<Networking::LumenRequestExecutor>()};
  api.Host = server.Url();
  // Takes the place of the service's own base path, so the request goes to /api/loyalty.
  api.OverrideBasePath = "/api";
  const auto ask = [&](const std::string& level) {
    server.AnswerNext("/api/loyalty",
                      {200, R"({"status": true, "loyalty_levels": [)" + level + R"(], "loyalty_bonus_table": [
          {"bonus_name": "Cashback", "bonus_id": "cashback", "cells": [
            {"loyalty_level_id": 20, "value": "5", "type": "Percent"}]}]})"});
    Ref<ILoyaltyResponse> table;
    const auto call = api.Loyalty("T");
    call->Then([&](const auto& answer) { table = answer; });
    // Waits for the state and not for the table, which a failed call never sets.
    Lumen::StepUntil([&] { return call->State() != PromiseState::Pending; }, 1);
    return table;
  };
  const auto table = ask(R"({"id": 20, "name": "Silver", "points_to_unlock": 1000})");
  EXPECT_EQ(table->LoyaltyLevels->front()->PointsToUnlock, 1000);
  EXPECT_EQ(table->LoyaltyBonusTable->front()->Cells->front()->Value, "5");
  // Without points_to_unlock the whole answer is given up, not just the level.
  EXPECT_FALSE(ask(R"({"id": 20, "name": "Silver"})"));
  const auto requests = server.Requests("/api/loyalty");
  // Both requests arrived, so the missing table comes from reading the answer.
  ASSERT_EQ(requests.size(), 2);
  EXPECT_EQ(requests.back().Method + " " + requests.back().Target, "GET /api/loyalty?api_token=T");
}

}  // namespace
}  // namespace Veltro
