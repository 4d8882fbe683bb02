/*
 * Carries a refused AppsFlyer call as an exception that also knows the method's name, which ToText
 * puts straight after the message.
 */
#pragma once

#include "base/Exception.h"

namespace Veltro {

// A call that AppsFlyer has refused.
class AppsFlyerException final : public Exception {
 public:
  AppsFlyerException(std::string methodName, const std::string& message, Failure inner)
      : Exception(message, std::move(inner)), MethodName(std::move(methodName)) {}

  const std::string MethodName;
};

inline std::string ToText(const AppsFlyerException& exception) {
  return exception.what() + exception.MethodName;
}

}  // namespace Veltro
