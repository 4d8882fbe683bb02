/*
 * Carries the reason for a failed load as a code next to the message, so that callers can tell the
 * cases apart without reading text.
 */
#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

#include "base/Exception.h"
#include "base/Format.h"

namespace Veltro {

// Describes its enumerators too, so that logs show LoadInProgress, not 1.
BOOST_DEFINE_FIXED_ENUM_CLASS(WebViewErrorCode, std::int32_t, Unknown, LoadInProgress, NullConfiguration,
                              NullOrEmptyUrl, InternalWebView, NetworkLoss)

// Why a page hasn't been loaded.
class WebViewException final : public Exception {
 public:
  WebViewException(WebViewErrorCode code, std::string message)
      : Exception(std::move(message)), ViewErrorCode(code) {}

  const WebViewErrorCode ViewErrorCode;
};

inline std::string ToText(const WebViewException& exception) {
  return Format("ViewErrorCode: {0} ErrorMessage:{1}", exception.ViewErrorCode, FullText(exception));
}

}  // namespace Veltro
