/*
 * Builds exceptions, turns the one being handled into a Failure value, and writes a chain of
 * causes as text.
 */
#include "base/Exception.h"

#include "base/TypeName.h"

namespace Veltro {

Exception::Exception(std::optional<std::string> message, Failure inner)
    : message_(std::move(message)), inner_(std::move(inner)) {}

const char* Exception::what() const noexcept { return message_ ? message_->c_str() : ""; }

NullReferenceException::NullReferenceException()
    : Exception("Object reference not set to an instance of an object") {}

void ThrowNullReference() { throw NullReferenceException(); }

Failure CurrentFailure() {
  const std::exception_ptr current = std::current_exception();
  try {
    // Throwing it again is how the object behind the pointer gets a type to catch; outside a catch
    // block the pointer would be null, which rethrow_exception doesn't allow.
    std::rethrow_exception(current);
  } catch (const std::exception& exception) {
    // The exception lives as long as the pointer that keeps it.
    return std::shared_ptr<const std::exception>(std::make_shared<std::exception_ptr>(current), &exception);
  } catch (...) {
    return MakeFailure<Exception>("An object that is no exception was thrown");
  }
}

std::string FullText(const std::exception& exception) {
  std::string text = TypeName(typeid(exception));
  if (*exception.what()) text.append(": ").append(exception.what());
  // Only an Exception carries a cause, so the recursion ends at an empty Inner or at a foreign
  // exception type.
  if (const auto* ours = dynamic_cast<const Exception*>(&exception); ours && ours->Inner()) {
    text.append("\n").append(FullText(*ours->Inner()));
  }
  return text;
}

std::string FullText(const Failure& failure) { return failure ? FullText(*failure) : ""; }

}  // namespace Veltro
