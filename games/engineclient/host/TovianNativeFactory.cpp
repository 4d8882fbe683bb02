/*
 * Builds the one host object that the parts of the game client sit on, hands out its connection
 * and takes it all down again. The first Setup makes the host, adds the components and the camera,
 * and initializes FFMPEGLib. Later calls reuse that host and only settle which kind of connection
 * it carries and its recording mode. Destroy lets go of the host, so the next Setup builds a new
 * one.
 */
#include "games/engineclient/host/TovianNativeFactory.h"

#include <utility>

#include "base/ProcessState.h"
#include "games/engineclient/host/HaldenConnection.h"
#include "games/engineclient/packs/FFMPEGLib.h"
#include "games/engineclient/packs/MaterialsFactory.h"
#include "games/engineclient/packs/TovianDownloader.h"
#include "games/engineclient/packs/TovianFiles.h"
#include "games/engineclient/render/MaskManager.h"
#include "games/engineclient/render/TovianCamera.h"
#include "games/engineclient/render/TovianObjects.h"
#include "games/engineclient/render/TovianSoundManager.h"
#include "games/engineclient/tools/HaldenConnectionTest.h"
#include "lumen/drawing/Camera.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

Lumen::Handle<Lumen::Object> host;

const ProcessState freshFactory([] {
  TovianNativeFactory::MANIFEST_VERSION = {};
  TovianNativeFactory::RecordingMode = false;
});

// Needs host to be set already, since the camera object is made with it.
void AddCamera() {
  const auto object = Lumen::Object::Make(TovianNativeFactory::CAMERA_NAME, host);
  object->SetTag(TovianNativeFactory::CAMERA_NAME);
  const auto camera = object->Add<Lumen::Camera>();
  camera->Layers = TovianNativeFactory::CULLING_MASK;
  camera->HalfHeight = TovianCamera::InternalRenderHeight / 2;
  camera->ClearColor = Lumen::Black;
  object->Add<TovianCamera>()->Camera = camera;
}

// The host has one connection, of the wanted kind.
template <class Wanted, class Other>
Ref<IHaldenConnection> Connect() {
  // The other kind goes first, so that a change of testMode on a live host doesn't keep both.
  if (const auto other = host->Get<Other>()) other->Destroy();
  auto connection = host->Get<Wanted>();
  if (!connection) connection = host->Add<Wanted>();
  // Also done for a reused connection, so a changed RecordingMode takes effect with the next
  // Setup.
  connection->SetRecordingMode(TovianNativeFactory::RecordingMode);
  return connection->template Shared<Wanted>();
}

}  // namespace

Ref<IHaldenConnection> TovianNativeFactory::Setup(Lumen::RuntimePlatform texturePlatform, bool testMode) {
  if (!host) {
    MANIFEST_VERSION = {};
    // Set only along with a new host: another texturePlatform passed while one exists has no
    // effect.
    MaterialsFactory::SimulatedPlatform = texturePlatform;
    host = Lumen::Object::Make(ROOT_NAME);
    host->SetTag(ROOT_TAG);
    host->Add<MaterialsFactory>();
    host->Add<TovianObjects>();
    host->Add<TovianDownloader>();
    host->Add<TovianFiles>();
    host->Add<TovianSoundManager>();
    host->Add<MaskManager>();
    AddCamera();
    // Loading the decoder takes as long as a frame may, so it doesn't wait for the first pack.
    Lumen::Frames::Attempt(nullptr, [] { FFMPEGLib::initialize(); });
  }
  return testMode ? Connect<HaldenConnectionTest, HaldenConnection>()
                  : Connect<HaldenConnection, HaldenConnectionTest>();
}

bool TovianNativeFactory::Destroy() {
  // Cleared before EndGame runs, so a Destroy called from within it finds nothing and returns
  // false.
  const auto old = std::exchange(host, nullptr);
  if (!old) return false;
  if (const auto connection = old->Get<HaldenConnection>()) connection->EndGame();
  old->Destroy();
  return true;
}

}  // namespace Veltro
