#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Veltro {

enum class ServerCallStatus : std::int32_t { Ready = 1, InProgress, Success, Failure };
enum class ServerSuccessAction : std::int32_t {
  None = 1,
  PrintUrl,
  PrintUrlAndStatusCode,
  PrintUrlAndResponse
};
enum class ServerWriteState : std::int32_t { NoChange = 1, InProgress, Success, Failure };

struct ServerCallLog {
  std::string Url;
  ServerCallStatus Status = ServerCallStatus::Ready;
};

// Sends texts of developers' tools to a server that collects them. Only one that has answered to a test gets
// any, one text at a time; all others are dropped without a word.
class ServerOutputService {
 public:
  static constexpr const char* ServerUrlPlayerPrefsKey = "Vitalwatch_ServerUrl";
  static constexpr int CommunicationTimeout = 5000;  // milliseconds
  using CallsByTitle = std::vector<std::pair<std::string, ServerCallLog>>;

  // Used while the player has stored no other address.
  static const std::string& DefaultServerUrl();
  static void SetDefaultServerUrl(std::string url);

  static std::string ServerUrl();
  static void SetServerUrl(const std::string& url);
  static void ResetServerUrl() { SetServerUrl(DefaultServerUrl()); }

  static void TestConnection();
  static bool IsTested();

  static void SendMessage(const std::string& title, std::string_view content, ServerSuccessAction action);

  // The latest call for each title. Whoever has shown a status sets it back to Ready.
  static CallsByTitle& ServiceCallLogs();
  static void Reset();
  static void Dispose() { Reset(); }

  static ServerWriteState LastServerWriteState;
};

}  // namespace Veltro
