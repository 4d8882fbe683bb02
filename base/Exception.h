#pragma once

#include <exception>
#include <optional>
#include <string>

#include "base/Ref.h"

namespace Veltro {

// An exception as a value. It is passed on as the same object; whoever wants its type asks with
// dynamic_pointer_cast.
using Failure = Ref<const std::exception>;

// The base of our own exceptions: a message and, where there is one, the cause behind it.
class Exception : public std::exception {
 public:
  explicit Exception(std::optional<std::string> message = {}, Failure inner = {});

  const char* what() const noexcept override;
  const std::optional<std::string>& Message() const { return message_; }
  const Failure& Inner() const { return inner_; }

 private:
  std::optional<std::string> message_;
  Failure inner_;
};

class NullReferenceException : public Exception {
 public:
  NullReferenceException();
};

class ArgumentException : public Exception {
 public:
  using Exception::Exception;
};

class InvalidOperationException : public Exception {
 public:
  using Exception::Exception;
};

class KeyNotFoundException : public Exception {
 public:
  using Exception::Exception;
};

class FormatException : public Exception {
 public:
  using Exception::Exception;
};

// The exception that is being handled, to be called in a catch block. What was thrown and is no
// std::exception becomes an Exception that says so.
Failure CurrentFailure();

// A new exception that nobody throws.
template <class E, class... Arguments>
Failure MakeFailure(Arguments&&... arguments) {
  return MakeRef<const E>(std::forward<Arguments>(arguments)...);
}

// Type and message, then those of the inner causes, one a line.
std::string FullText(const std::exception& exception);
std::string FullText(const Failure& failure);

}  // namespace Veltro
