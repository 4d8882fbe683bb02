/*
 * Finds the function registered for a type and runs it, turning whatever it throws into an empty
 * result and a report. The registry is filled once and const from then on, so callers share it
 * without changing it. One Parse reports through the event and also tries creators; the other
 * hands the failure to its caller and knows parsers only.
 */
#include "contracts/registry/Registry.h"

#include "base/Format.h"
#include "base/ProcessState.h"
#include "contracts/registry/Records.h"

namespace Veltro {

Event<std::string, std::string> DataContracts::Logger::Warn;
Event<Failure, std::string, std::string> Registry::DataContractsErrors;

namespace {

const ProcessState freshRegistry([] {
  DataContracts::Logger::Warn.RemoveAll();
  Registry::DataContractsErrors.RemoveAll();
});

}  // namespace

// The base is initialised before the members, so Format reads the type before it is moved away.
ParseException::ParseException(std::string type, std::string json, Failure cause)
    : Exception(Format("Unable to parse data contract of type: {0} with {1}", type, cause->what()), cause),
      Type(std::move(type)),
      Json(std::move(json)) {}

const Registry& Registry::Instance() {
  // A local static is built once, even when several threads come first together.
  static const Registry registry = [] {
    Registry made;
    RegisterRecords(made);
    return made;
  }();
  return registry;
}

namespace {

// None when there is nobody who reads that type.
template <class Readers>
Registry::Reader FindReader(const Readers& readers, std::type_index key) {
  const auto reader = readers.find(key);
  return reader == readers.end() ? nullptr : reader->second;
}

Registry::Record ReadWith(Registry::Reader reader, const JsonValue& json) {
  // Thrown and not returned, so that the catch blocks below report a missing reader like a failed
  // read.
  if (!reader) throw Exception("No parser registered for type");
  return reader(json);
}

}  // namespace

Registry::Record Registry::Parse(std::type_index key, const std::string& type, const JsonValue& json) const {
  if (json.IsNull()) return nullptr;
  try {
    const Reader parser = FindReader(parsers_, key);
    return ReadWith(parser ? parser : FindReader(creators_, key), json);
  } catch (...) {
    DataContractsErrors.Raise(CurrentFailure(), type, json.Compact());
    return nullptr;
  }
}

Registry::Record Registry::Parse(std::type_index key, const std::string& type, const JsonValue& json,
                                 Ref<const ParseException>& exception) const {
  // Cleared first, so that a reused variable doesn't show an earlier failure.
  exception = nullptr;
  if (json.IsNull()) return nullptr;
  try {
    return ReadWith(FindReader(parsers_, key), json);
  } catch (...) {
    exception = MakeRef<const ParseException>(type, json.Compact(), CurrentFailure());
    return nullptr;
  }
}

Registry::Record Registry::Create(std::type_index key) const {
  const auto maker = makers_.find(key);
  return maker == makers_.end() ? nullptr : maker->second();
}

}  // namespace Veltro
