#pragma once

// For headers that bring a ReadField or CopyField beside a type.
namespace Veltro {

class FieldContext;
class JsonValue;

}  // namespace Veltro
