/*
 * Defines two insights for monitoring, one for a loading step and one for the current screen. Each
 * is filled once by its constructor and then only read, through the channel, the key prefix and
 * the attributes that IInsight asks for.
 */
#pragma once

#include <boost/describe/enum.hpp>

#include "bridges/analytics/IInsightsModel.h"

namespace Veltro {

enum class LoadingFunnelStatus { Beginning, Success, Failure };
// Lists the enumerators again for Boost.Describe, so a new one must be added in both places.
BOOST_DESCRIBE_ENUM(LoadingFunnelStatus, Beginning, Success, Failure)

// How a step of loading goes.
class LoadingFunnelInsight final : public IInsight {
 public:
  // Below zero, so that it can't be mistaken for progress that stopped at 0.
  static constexpr float NoProgressReported = -1;

  // The defaults suit a beginning, which has only a source and a status.
  LoadingFunnelInsight(std::string source, LoadingFunnelStatus status, Text message = {},
                       float progress = NoProgressReported, std::int64_t secondsTaken = 0)
      : source_(std::move(source)),
        status_(status),
        message_(std::move(message)),
        progress_(progress),
        secondsTaken_(secondsTaken) {}

  std::string Channel() const override { return "LoadingFunnel"; }
  std::string Prefix() const override { return "lf"; }
  Attributes ToDictionary() const override;

 private:
  const std::string source_;
  const LoadingFunnelStatus status_;
  const Text message_;
  const float progress_;
  const std::int64_t secondsTaken_;
};

// Which screen the player is at.
class StateMachineInsight final : public IInsight {
 public:
  explicit StateMachineInsight(std::string state);

  std::string Channel() const override { return "StateMachine"; }
  std::string Prefix() const override { return "sm"; }
  Attributes ToDictionary() const override { return {{"state", state_}}; }

 private:
  const std::string state_;
};

}  // namespace Veltro
