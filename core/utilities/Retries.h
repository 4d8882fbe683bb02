#pragma once

#include <cstdint>

#include "base/DateTime.h"

namespace Veltro {

// Whether another attempt may be made. Attempts count from 0.
class IRetryStrategy {
 public:
  virtual ~IRetryStrategy() = default;
  virtual bool ShouldRetry(std::int32_t attempt) const = 0;
};

// How long to wait before it.
class IEscalationStrategy {
 public:
  virtual ~IEscalationStrategy() = default;
  virtual TimeSpan TimeForRetry(std::int32_t attempt) const = 0;
};

class MaxRetriesStrategy final : public IRetryStrategy {
 public:
  explicit MaxRetriesStrategy(std::int32_t maxRetries) : maxRetries_(maxRetries) {}
  bool ShouldRetry(std::int32_t attempt) const override { return attempt <= maxRetries_; }

 private:
  std::int32_t maxRetries_;
};

class InfiniteRetriesStrategy final : public IRetryStrategy {
 public:
  bool ShouldRetry(std::int32_t) const override { return true; }
};

// Nothing, the base time, and twice as long from attempt to attempt, up to the clamp.
class ExponentialEscalationStrategy final : public IEscalationStrategy {
 public:
  ExponentialEscalationStrategy(double baseTimeSec, std::int32_t clamp)
      : baseTimeSec_(baseTimeSec), clamp_(clamp) {}
  TimeSpan TimeForRetry(std::int32_t attempt) const override;

 private:
  double baseTimeSec_;
  std::int32_t clamp_;
};

class IRequestTimeoutPolicy {
 public:
  virtual ~IRequestTimeoutPolicy() = default;
  virtual TimeSpan Timeout() const = 0;
};

class RequestTimeoutPolicy final : public IRequestTimeoutPolicy {
 public:
  explicit RequestTimeoutPolicy(TimeSpan timeout) : timeout_(timeout) {}
  TimeSpan Timeout() const override { return timeout_; }

 private:
  TimeSpan timeout_;
};

}  // namespace Veltro
