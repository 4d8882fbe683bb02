#pragma once

#include "bridges/analytics/ISessionModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// The first question in each run of the process counts the start. A restart of the app is none.
class SessionModel final : public Model, public virtual ISessionModel {
 public:
  static constexpr const char* SessionCountKey = "session_count";

  std::int64_t SessionCount() override;
  bool IsFirstSession() override { return SessionCount() == 1; }
  void IncrementSessionCount() override { Keep(SessionCount() + 1); }

 private:
  void Keep(std::int64_t count);

  std::int64_t count_ = 0;  // until it is asked for
};

}  // namespace Veltro
