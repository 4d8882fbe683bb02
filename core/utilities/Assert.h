/*
 * Offers a null check that throws an exception with the failed value in it, unless
 * SuppressAssertions is set. The switch is read at each check, so a change counts from the next
 * one on.
 */
#pragma once

#include <atomic>
#include <optional>
#include <utility>

#include "base/Exception.h"
#include "base/Format.h"

namespace Veltro {

// Checks that can be switched off for the whole process.
class Assert {
 public:
  static std::atomic<bool> SuppressAssertions;

  template <class T>
  class AssertException : public Exception {
   public:
    AssertException(std::string message, T value) : Exception(std::move(message)), value_(std::move(value)) {}

    const T& Value() const { return value_; }  // that failed
    const std::optional<T>& Expected() const { return expected_; }

    friend std::string ToText(const AssertException& exception) {
      std::string value;
      // A type without a ToText can still be checked; its value is then left blank in the text.
      if constexpr (requires { Veltro::ToText(exception.value_); }) value = Veltro::ToText(exception.value_);
      return Format("[AssertException: Message={0}, Value={1}]", exception.what(), value);
    }

   private:
    T value_;
    std::optional<T> expected_;
  };

  // Takes whatever the ! operator works on, so a number that is zero fails too. The value is
  // copied only when the check fails.
  template <class T>
  static void IsNotNull(const T& value) {
    if (!SuppressAssertions && !value) throw AssertException<T>("Expected not null", value);
  }
};

}  // namespace Veltro
