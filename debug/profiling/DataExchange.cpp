/*
 * Holds the shared game state text and registers a ProcessState callback that empties it.
 */
#include "debug/profiling/DataExchange.h"

#include "base/ProcessState.h"

namespace Veltro {

std::string DataExchange::CurrentGameState;

namespace {

const ProcessState freshDataExchange([] { DataExchange::CurrentGameState.clear(); });

}  // namespace
}  // namespace Veltro
