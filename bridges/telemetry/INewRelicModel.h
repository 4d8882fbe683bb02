#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string_view>

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The steps of the start.
enum class NewRelicInteraction : std::int32_t {
  InitializeApplication,
  InitializeFacebook,
  SignInToFacebook,
  DownloadLobbyAssets,
  DownloadProviderAssets,
  DownloadGameAssets,
  LoadLobbyAssets,
  InitializeJackpots,
  InitializeFaye
};
BOOST_DESCRIBE_ENUM(NewRelicInteraction, InitializeApplication, InitializeFacebook, SignInToFacebook,
                    DownloadLobbyAssets, DownloadProviderAssets, DownloadGameAssets, LoadLobbyAssets,
                    InitializeJackpots, InitializeFaye)

// How far a step is.
enum class NewRelicMethod : std::int32_t { Started, Completed, Failed };
BOOST_DESCRIBE_ENUM(NewRelicMethod, Started, Completed, Failed)

// Reports to the monitoring what goes wrong, and how long the start takes.
class INewRelicModel : public virtual IModel {
 public:
  virtual void StartInteraction(NewRelicInteraction interaction) = 0;
  // Ends with the promise. One that fails leaves the interaction open until the next.
  virtual void StartInteraction(NewRelicInteraction interaction, const Ref<Promise<>>& step) = 0;
  virtual void CompleteInteraction() = 0;
  virtual void TraceMethod(NewRelicMethod method) = 0;

  virtual void ReportException(std::string_view message, std::string_view trace) = 0;
};

}  // namespace Veltro
