#include "debug/profiling/ServerOutputService.h"

#include <algorithm>
#include <array>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "base/Text.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Preferences.h"
#include "lumen/net/WebRequest.h"
#include "lumen/scene/Frames.h"

namespace Veltro {

ServerWriteState ServerOutputService::LastServerWriteState = ServerWriteState::NoChange;

namespace {

constexpr std::string_view OwnServerUrl = "http://localhost/logger/logger.php";

std::string defaultServerUrl(OwnServerUrl);
ServerOutputService::CallsByTitle serverCalls;
Ref<Lumen::WebRequest> connectionTest;  // whose answer counts
bool isServerTested = false;
std::int32_t messageNumber = 0;

const ProcessState freshServerOutputService([] {
  defaultServerUrl = OwnServerUrl;
  serverCalls.clear();
  connectionTest = nullptr;
  isServerTested = false;
  messageNumber = 0;
  ServerOutputService::LastServerWriteState = ServerWriteState::NoChange;
});

auto FindCall(const std::string& title) {
  return std::ranges::find(serverCalls, title, &ServerOutputService::CallsByTitle::value_type::first);
}

std::string StatusName(std::int64_t status) {
  constexpr std::array Names{"OK",        "Created",      "Accepted",      "NonAuthoritativeInformation",
                             "NoContent", "ResetContent", "PartialContent"};
  const auto index = static_cast<std::size_t>(status - 200);
  return index < Names.size() ? Names[index] : std::to_string(status);
}

Lumen::Routine Test(Ref<Lumen::WebRequest> request) {
  co_yield request->Send();
  if (connectionTest == request) isServerTested = request->Status() == 200;
}

Lumen::Routine SendText(std::string title, std::string content, ServerSuccessAction action) {
  const std::int32_t number = ++messageNumber;
  const std::string url = ServerOutputService::ServerUrl() + "?title=" + EscapeUrl(title);
  if (action != ServerSuccessAction::None) {
    Lumen::EngineLog::Information(Format("Sending message {0} to {1}", number, url));
  }
  if (FindCall(title) == serverCalls.end()) serverCalls.emplace_back(title, ServerCallLog());
  FindCall(title)->second = {url, ServerCallStatus::InProgress};

  const auto answer = MakeRef<Lumen::MemoryDownload>();
  const auto request = Lumen::WebRequest::Make("POST", url, std::move(content), answer);
  request->SetTimeout(ServerOutputService::CommunicationTimeout / 1000);
  co_yield request->Send();

  const bool isSent = request->Status() / 100 == 2;
  ServerOutputService::LastServerWriteState = isSent ? ServerWriteState::Success : ServerWriteState::Failure;
  if (const auto call = FindCall(title); call != serverCalls.end()) {
    call->second.Status = isSent ? ServerCallStatus::Success : ServerCallStatus::Failure;
  }
  if (!isSent) {
    Lumen::EngineLog::Warning(
        Format("The log server hasn't taken message {0}: {1}", number,
               request->Error().empty() ? StatusName(request->Status()) : request->Error()));
  } else if (action == ServerSuccessAction::PrintUrlAndStatusCode) {
    Lumen::EngineLog::Information(
        Format("Result for message {0}: {1}", number, StatusName(request->Status())));
  } else if (action == ServerSuccessAction::PrintUrlAndResponse) {
    Lumen::EngineLog::Information(Format("Result for message {0}: {1}", number, answer->Bytes()));
  }
}

}  // namespace

const std::string& ServerOutputService::DefaultServerUrl() { return defaultServerUrl; }
void ServerOutputService::SetDefaultServerUrl(std::string url) { defaultServerUrl = std::move(url); }

std::string ServerOutputService::ServerUrl() {
  return Lumen::Preferences::GetText(ServerUrlPlayerPrefsKey).value_or(defaultServerUrl);
}

void ServerOutputService::SetServerUrl(const std::string& url) {
  isServerTested = false;
  connectionTest = nullptr;
  Lumen::Preferences::SetText(ServerUrlPlayerPrefsKey, url);
  Lumen::Frames::Attempt(nullptr, &Lumen::Preferences::Save);
}

void ServerOutputService::TestConnection() {
  connectionTest = Lumen::WebRequest::Make("POST", ServerUrl());
  connectionTest->SetHeader("Content-Type", "application/json");
  Scheduler::Instance()->SubmitCoroutine(Test(connectionTest));
}

bool ServerOutputService::IsTested() { return isServerTested; }

void ServerOutputService::SendMessage(const std::string& title, std::string_view content,
                                      ServerSuccessAction action) {
  if (!isServerTested || LastServerWriteState == ServerWriteState::InProgress) return;
  LastServerWriteState = ServerWriteState::InProgress;
  Scheduler::Instance()->SubmitCoroutine(SendText(title, std::string(content), action));
}

ServerOutputService::CallsByTitle& ServerOutputService::ServiceCallLogs() { return serverCalls; }
void ServerOutputService::Reset() { serverCalls.clear(); }

}  // namespace Veltro
