#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Veltro {

// Somebody with an account at each social network of the sandbox.
struct SocialPerson {
  std::string_view FirstName;
  std::string_view LastName;
  std::string_view Email;
  std::string_view GoogleId;
  std::string_view FacebookId;
  std::string_view Picture;  // below the sandbox's address
  bool HasPlayed = false;    // on another device

  std::string Name() const;

  static std::span<const SocialPerson> All();
  static const SocialPerson* Find(std::string_view id);  // at either network, or none
};

// Google's word for it that somebody has signed in: "g1.1766600000.0f3a…".
//
//   const auto token = IdToken::Read(text);
//   if (!token || token->Person != id || token->End <= now) Refuse();
struct IdToken {
  std::string Person;    // by their id
  std::int64_t End = 0;  // in seconds since 1970

  std::string Text() const;
  // None if the signature is wrong.
  static std::optional<IdToken> Read(std::string_view text);
};

}  // namespace Veltro
