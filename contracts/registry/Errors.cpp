/*
 * Reads the errors that answers may carry, checks the answers that have to be empty, and registers
 * the latter.
 */
#include "contracts/registry/Errors.h"

#include "contracts/registry/Records.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void DataContracts::Error::Read(const JsonValue& json) {
  Optional(json, "code", Code);
  Optional(json, "message", Message);
}

void Rest::ErrorModel::Read(const JsonValue& json) {
  Required(json, "code", Code);
  Required(json, "message", Message);
}

void ErrorableData::Read(const JsonValue& json) {
  // Without an "error" member the answer itself is read as one, so both {"error": {"code": 5}} and
  // {"code": 5} give code 5.
  const auto error = ToObject<DataContracts::Error>(json.Find("error").value_or(json));
  // Neither a code nor a message means no error, so callers can simply test Error for null.
  Error = error->Code != 0 || error->Message ? error : nullptr;
}

void EmptyData::Read(const JsonValue& json) {
  // An error in the answer counts as content too, and so throws.
  if (json.Size() > 0) throw JsonException("Non empty response");
}

void RegisterCommonRecords(Registry& registry) {
  // The records look alike, but each is a type of its own and so gets its own parser.
  registry.AddParser<GeotrackingData>();
  registry.AddParser<TutorialSeenData>();
  registry.AddParser<LogEventsData>();
  registry.AddParser<ToggleSoundData>();
  registry.AddParser<DeviceInfoSavedData>();
  registry.AddParser<FavouriteGameAddedData>();
  registry.AddParser<FavouriteGameRemovedData>();
  registry.AddParser<PermissionsUpdatedData>();
  registry.AddParser<ErrorLoggedData>();
}

}  // namespace Veltro
