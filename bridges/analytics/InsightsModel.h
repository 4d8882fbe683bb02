#pragma once

#include <boost/describe/enum.hpp>

#include "bridges/analytics/IInsightsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

enum class SessionType { New, Returning };
BOOST_DESCRIBE_ENUM(SessionType, New, Returning)

// Adds how often the player has been here.
class InsightsModel final : public Model, public virtual IInsightsModel {
 public:
  void LogInsight(const IInsight& insight) override;
};

}  // namespace Veltro
