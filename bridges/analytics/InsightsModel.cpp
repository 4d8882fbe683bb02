/*
 * Prepares an insight for monitoring: it prefixes the keys, adds the session's figures and records
 * the result under the insight's channel.
 */
#include "bridges/analytics/InsightsModel.h"

#include "base/Format.h"
#include "bridges/analytics/ISessionModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void InsightsModel::LogInsight(const IInsight& insight) {
  Attributes told;
  for (const auto& [key, value] : insight.ToDictionary()) {
    // With prefix lf, the key source becomes lf_source. The session keys below stay bare, the same
    // for every insight.
    told.Set(Format("{0}_{1}", insight.Prefix(), key), value);
  }
  const auto session = Get<ISessionModel>();
  const SessionType type = session->IsFirstSession() ? SessionType::New : SessionType::Returning;
  told.Set("session_count", session->SessionCount());
  told.Set("session_type", ToText(type));
  VeltroContext()->NewRelic()->RecordEvent(insight.Channel(), told);
}

}  // namespace Veltro
