#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Text.h"

namespace Veltro {

// The plug-ins with which players sign in to Google and Facebook. Who is signed in stays in a file beside the
// backend's players.
class SignIn {
 public:
  // Of the server that has the people's pictures.
  static void SetAddress(std::string address);

  // Each token that the app ever got, which is a secret.
  static std::vector<std::string> Issued();

  // For tests: instead of the panel of the next sign-in, its button is pressed.
  static void PressNext(std::string button);

  enum class Reply { GoogleStatus, GoogleSignIn, FacebookStatus, FacebookSignIn, FacebookDetails };
  // For tests: from now on the app isn't told such answers, until they are released.
  static void Hold(Reply kind);
  static void Release();
  // For tests: changes the next such answer, which has a result or an error.
  static void ChangeNext(Reply kind, std::function<void(Text& result, Text& error)> change);
  // For tests: the latest sign-in of this kind is answered once more, as if this button had been pressed.
  static void PressAgain(Reply kind, const std::string& button);
};

}  // namespace Veltro
