/*
 * Declares one reading routine with a variant per platform, and the two factories in front of it.
 * Parse is not virtual: it fixes the steps and calls the four protected virtuals for what differs.
 * The parsers hold no state, so a fresh one can be made for each error.
 */
#pragma once

#include "base/Json.h"
#include "bridges/social/FacebookException.h"

namespace Veltro {

// Reads an error as the plug-in of a platform tells it.
class AbstractFacebookExceptionParser {
 public:
  virtual ~AbstractFacebookExceptionParser() = default;

  Ref<const FacebookException> Parse(const JsonValue& json) const;

 protected:
  static constexpr std::int32_t UserNotSignedInCode = 9999;

  virtual std::string_view DescriptionKey() const = 0;
  virtual std::string_view CodeKey() const = 0;
  virtual std::string GetExceptionType(const JsonValue& json) const = 0;
  // Gets the code Parse has already read, -1 if there was none, so that an override needn't read
  // it again.
  virtual bool GetIsUserNotSignedInError(const JsonValue& json, std::int32_t code) const = 0;
};

// The overrides are private here and are reached through Parse of the base class. This plug-in's
// errors are flat, with the type at the top level.
class FacebookExceptionParserAndroid final : public AbstractFacebookExceptionParser {
  std::string_view DescriptionKey() const override { return "errorMessage"; }
  std::string_view CodeKey() const override { return "errorCode"; }
  std::string GetExceptionType(const JsonValue& json) const override;
  bool GetIsUserNotSignedInError(const JsonValue& json, std::int32_t code) const override;
};

// Here the type lies five names deep in the answer of the failed request.
class FacebookExceptionParserIos final : public AbstractFacebookExceptionParser {
  std::string_view DescriptionKey() const override { return "description"; }
  std::string_view CodeKey() const override { return "code"; }
  std::string GetExceptionType(const JsonValue& json) const override;
  bool GetIsUserNotSignedInError(const JsonValue& json, std::int32_t code) const override;
};

class FacebookExceptionParserFactory {
 public:
  static Ref<AbstractFacebookExceptionParser> Create();  // the one of this platform
};

class FacebookExceptionFactory {
 public:
  // What can't be read becomes an error of an unknown kind.
  static Ref<const FacebookException> Create(std::string_view errorText);
};

}  // namespace Veltro
