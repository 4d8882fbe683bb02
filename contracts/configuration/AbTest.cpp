/*
 * Reads an experiment with its parameters. For each parameter the factory picks a Make by the word
 * in "type", and Make builds the record with a value of that type. An unknown word gives none, and
 * that item is left out.
 */
#include "contracts/configuration/AbTest.h"

namespace Veltro {
namespace {

template <class T>
Ref<IAbTestParameter> Make(const JsonValue& json) {
  const auto parameter = MakeRef<AbTestParameterOf<T>>();
  parameter->Read(json);
  // AbTestParameter::Read takes only the name, so the value is read here, where T is known.
  Required(json, "value", parameter->Value);
  return parameter;
}

}  // namespace

void AbTestParameter::Read(const JsonValue& json) { Required(json, "name", Name); }

Ref<IAbTestParameter> AbTestParameterFactory::Create(const JsonValue& json) {
  static constexpr std::array Kinds{Kind<IAbTestParameter>{"string", &Make<Text>},
                                    Kind<IAbTestParameter>{"int", &Make<std::int32_t>},
                                    Kind<IAbTestParameter>{"float", &Make<float>}};
  return ReadKind(Kinds, json["type"].AsText(), json);
}

void AbTest::Read(const JsonValue& json) {
  Required(json, "experiment_name", ExperimentName);
  Required(json, "value", Value);
  EachKnownItem(json, "parameters", Parameters, &AbTestParameterFactory::Create, Absent::AlsoNull);
}

}  // namespace Veltro
