#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

struct AbTestParameter : IJsonReadable {
  Text Name;

  void Read(const JsonValue& json) override;
};
using IAbTestParameter = const AbTestParameter;

template <class T>
struct AbTestParameterOf : AbTestParameter {
  T Value{};
};

struct AbTestParameterFactory {
  static Ref<IAbTestParameter> Create(const JsonValue& json);  // none for an unknown type
};

// A running experiment.
struct AbTest : IJsonReadable {
  Text ExperimentName;
  Text Value;  // the variant that the player is in
  List<Ref<IAbTestParameter>> Parameters;

  void Read(const JsonValue& json) override;
};
using IAbTest = const AbTest;

}  // namespace Veltro
