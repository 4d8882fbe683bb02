#pragma once

#include <sys/types.h>

#include <filesystem>
#include <string>
#include <vector>

namespace Lumen {

// The browser as a child process, which leads a group with its own children.
class BrowserProcess {
 public:
  // Its own sandbox doesn't work for root, who starts it as this user. That one needs no account.
  static uid_t User();

  // The folder has the socket "screen", and all that the browser keeps. Throws a std::system_error.
  BrowserProcess(const std::string& program, const std::filesystem::path& folder);
  BrowserProcess(const BrowserProcess&) = delete;
  ~BrowserProcess();

  // The app's ends of the pipes, which never block.
  int Commands() const { return commands_; }
  int Messages() const { return messages_; }
  int Complaints() const { return complaints_; }

  void SetPaused(bool paused) const;

 private:
  pid_t process_ = 0;
  int commands_ = -1;
  int messages_ = -1;
  int complaints_ = -1;
};

}  // namespace Lumen
