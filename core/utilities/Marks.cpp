/*
 * Links each mark into a list as it is constructed, and searches that list. New marks go to the
 * front, so Find returns the latest first.
 */
#include "core/utilities/Marks.h"

namespace Veltro::Brum::Utilities::SystemWrappers {
namespace {

// Initialised at compile time, so it is already null when marks in any source file are
// constructed.
constinit const Mark* first = nullptr;

}  // namespace

Mark::Mark(std::type_index attribute, std::type_index type, std::string_view method)
    : Attribute(attribute), Class(type), Method(method), Next(first) {
  first = this;
}

std::vector<const Mark*> ReflectionWrapper::Find(std::type_index attribute, bool methods) {
  std::vector<const Mark*> found;
  for (const Mark* mark = first; mark; mark = mark->Next) {
    if (mark->Attribute == attribute && mark->Method.empty() != methods) found.push_back(mark);
  }
  return found;
}

}  // namespace Veltro::Brum::Utilities::SystemWrappers
