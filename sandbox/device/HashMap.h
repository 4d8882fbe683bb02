#pragma once

#include "lumen/device/Java.h"

namespace Veltro {

// A java.util.HashMap, whose entries a plug-in can read.
class HashMap final : public Lumen::Java::Object {
 public:
  NamedValues<Lumen::Java::Value> Entries;

  // Of an argument that is one.
  static const HashMap& Of(const Lumen::Java::Value& value);

 private:
  Lumen::Java::Value Answer(std::string_view method, std::span<const Lumen::Java::Value> arguments) override;
};

}  // namespace Veltro
