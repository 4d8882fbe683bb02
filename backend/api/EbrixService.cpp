/*
 * Starts sessions and keeps the API token in step with the player. Init completes the request and
 * the payload, Start chooses between an init with a token and an install, and Install goes on to
 * init with the token that its answer has brought. The token goes to the application before
 * client_->Init is called. Failures pass through ReportFailureOf and OnError to the router, where
 * listeners get them by kind.
 */
#include "backend/api/EbrixService.h"

#include "backend/api/EbrixException.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/DataSplitter.h"
#include "backend/routing/IUserService.h"
#include "backend/transport/HttpRequest.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseOf.h"
#include "platform/context/IApplicationContext.h"
#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {
namespace {

bool IsEmpty(const Text& text) { return !text || text->empty(); }

// Status 600 marks an answer that came with a good status but still ended in an exception: 200 is
// logged as 600, while 422 stays 422. Without a response the line has -1 and NoData.
void LogHttpException(const EbrixService* source, const Http::HttpException& exception) {
  std::int64_t status = -1;
  Text body = "NoData";
  if (const auto& response = exception.Response) {
    const bool isGood = response->HttpStatus >= 200 && response->HttpStatus < 300;
    status = isGood ? 600 : response->HttpStatus;
    body = response->RawData;
  }
  Log::Warn(source, "HttpException {0}: {1}\n{2}", status, exception.what(), body.value_or(""));
}

}  // namespace

struct EbrixService::SessionStart {
  std::string Host;
  Ref<InstallRequest> Request;
  Text ApiToken;
  bool SupportReinstall;
  Ref<TextMap> Payload;
};

EbrixService::EbrixService(Ref<IInternalClient> client, Ref<IDataRouterService> router,
                           Ref<INewRelicService> monitoring, Ref<IApplicationContext> application,
                           Ref<IUserService> user)
    : client_(std::move(client)),
      router_(std::move(router)),
      monitoring_(std::move(monitoring)),
      application_(std::move(application)),
      user_(std::move(user)) {
  DataSplitter::Instance().Setup(router_);  // the parts of a session start come before OnInit
  // Whoever hears of another player may make calls for her.
  user_->UserChanged.Add(this, [this](const Ref<IPlayer>&) { UpdateApiToken(); });
  user_->Updated.Add(this, &EbrixService::UpdateApiToken);
  router_->Subscribe<InitData>(this, &EbrixService::OnInit);
}

void EbrixService::SetTimeoutSeconds(std::int32_t seconds) { HttpRequest::GlobalTimeoutSeconds = seconds; }

void EbrixService::OnError(const Failure& exception) {
  Log::Warn(this, "Ebrix Error: {0}", exception->what());
  const auto http = dynamic_pointer_cast<const Http::HttpException>(exception);
  if (!http) return router_->Publish<std::exception>(exception);
  // The narrower kinds are tried first, and the first one that takes the exception ends the
  // search. A plain 422 is taken by neither and goes out as HttpException.
  if (!router_->TryPublish<VersionRequiredException>(http) && !router_->TryPublish<EbrixException>(http)) {
    router_->Publish<Http::HttpException>(http);
  }
  LogHttpException(this, *http);
}

void EbrixService::ReportFailureOf(const Ref<BasePromise>& call, const std::string& answer) {
  call->Fail(this, [this, answer](const Failure& exception) {
    if (dynamic_pointer_cast<const OperationAbortedException>(exception)) {
      Log::Info(this, "{0} Aborted", answer);
    } else {
      OnError(exception);
    }
  });
}

Answer<InitData> EbrixService::Init(EnvironmentType environment, std::string host,
                                    Ref<InstallRequest> request, Text apiToken, bool supportReinstall,
                                    Ref<TextMap> payload) {
  if (environment == EnvironmentType::Invalid) {
    throw ArgumentException("Bad or non configured environment");
  }
  if (!payload) payload = MakeRef<TextMap>();
  // The version replaces a given one, while a given language stays: 7 and fr become 2 and fr. A
  // payload passed in is changed in place.
  payload->Set("api_version", "2");
  if (!payload->Has("language")) payload->Set("language", user_->LanguageCode());

  const auto outcome = MakeRef<Promise<Ref<IInitData>>>();
  if (application_->IsFacebookLogoutRequired()) {
    payload->Set("facebook_logged_out", "true");
    // The flag is cleared once the start has succeeded; after a failure the next start sends it
    // again.
    outcome->Then(this, [this](const Ref<IInitData>&) { application_->SetFacebookLogoutRequired(false); });
  }

  if (!request) request = MakeRef<InstallRequest>();
  Complete(*request);
  application_->SetEnvironment(environment);
  // PromiseOf turns an exception thrown by Start, such as one from reading the token, into a
  // failed promise, so it takes the same path as a failed call.
  const auto session = PromiseOf([&] {
    return Start({host, request, std::move(apiToken), supportReinstall, payload});
  });
  ReportFailureOf(session, TypeName<IInitData>());
  // InitData is published before the outcome is fulfilled, so whoever waits for the outcome finds
  // the listeners already told.
  Follow(session, outcome, [router = router_](const Ref<IInitData>& data) {
    router->Publish<InitData>(data);
    return data;
  });

  if (host_ != host) {
    // Stored before the event, so an Init that a listener calls with the same host doesn't raise
    // it again.
    host_ = host;
    HostChanged.Raise(host);  // a listener may start the next session
  }
  return outcome;
}

void EbrixService::Complete(InstallRequest& request) const {
  const auto device = application_->Device();
  const TextMap facts = device ? device->ToDictionary() : TextMap();
  const Platform platform = application_->Platform();
  const auto fill = [](Text& member, const Text& value) {
    if (!member) member = value;
  };
  fill(request.Client, PlatformExtensions::AsString(platform));
  fill(request.Version, version_);
  fill(request.DeviceId, facts.Get("device_id"));
  fill(request.Language, facts.Get("system_language"));
  fill(request.DeviceIdThree, facts.Get("device_id_three"));
  // Other members keep what the caller gave, but on these platforms a given DeviceInfo is dropped
  // too.
  if (platform == Platform::IPad || platform == Platform::IPhone) {
    request.DeviceInfo = nullptr;
  } else if (!request.DeviceInfo) {
    request.DeviceInfo = MakeRef<TextMap>(facts);
  }
}

// The token has to be known to the application before a call is made: requests take it from there.
Answer<InitData> EbrixService::Start(const SessionStart& start) {
  const Text known = application_->ApiToken();
  if (!IsEmpty(known)) {
    // A known token wins over a given one. Reinstalling takes both SupportReinstall and a missing
    // install cookie; with the cookie present it is a plain init.
    if (!start.SupportReinstall || application_->HasInstallCookie()) {
      Log::Debug(this, "Reinitializing...");
      return client_->Init(start.Host, known, start.Payload);
    }
    Log::Debug(this, "Reinstalling...");
    // With a token in the request, Install neither joins a pending newcomer install nor records
    // this one as such.
    start.Request->ApiToken = known;
    return Install(start);
  }
  if (!IsEmpty(start.ApiToken)) {
    Log::Debug(this, "Auto-Initializing...");
    application_->SetApiToken(start.ApiToken);
    return client_->Init(start.Host, start.ApiToken, start.Payload);
  }
  Log::Debug(this, "Installing...");
  return Install(start);
}

Answer<InitData> EbrixService::Install(const SessionStart& start) {
  const auto session = MakeRef<Promise<Ref<IInitData>>>();
  const auto initialize = [this, start, session](const Ref<IInstallData>& installed) {
    // The handler runs after Install has returned, so what it throws has to reach the caller
    // through session. InstallData is then not published.
    try {
      const Text& token = installed->User->ApiToken;
      application_->SetApiToken(token);
      Log::Debug(this, "Initializing...");
      Follow(client_->Init(start.Host, token, start.Payload), session);
    } catch (...) {
      session->ReportFail(CurrentFailure());
      return;
    }
    router_->Publish<InstallData>(installed);
  };
  // A restart doesn't wait for the answer to the first start, and may not make a second player.
  const bool isShared = newcomer_ && newcomer_->State() == PromiseState::Pending && !start.Request->ApiToken;
  // Two starts that share an installation still get a session promise and an init of their own.
  const auto installation = isShared ? newcomer_ : client_->Install(start.Host, start.Request);
  if (!start.Request->ApiToken) newcomer_ = installation;
  installation->Then(this, initialize)->Fail([session](const Failure& why) { session->ReportFail(why); });
  return session;
}

// Each newer record of the player may bring another token. One that came before doesn't count again: since
// then the application may have got a newer one, or been told to forget it.
void EbrixService::UpdateApiToken() {
  Text token = user_->ApiToken();
  // The exchange stores the new token and gives back the earlier one. If both are "first" while
  // the application holds "installed since", the latter is read and set again.
  if (std::exchange(playersToken_, token) != token) {
    Log::Debug(this, "Updating the API token");
  } else {
    token = application_->ApiToken();
  }
  if (!IsEmpty(token)) application_->SetApiToken(token);  // also tries again what a full disk has refused
}

void EbrixService::OnInit(const Ref<IInitData>& session) {
  const auto& geotracking = session->Settings->Geotracking;
  if (geotracking && geotracking->Enabled) CallGeotracking();
}

}  // namespace Veltro
