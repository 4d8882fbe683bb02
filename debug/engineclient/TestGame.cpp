#include "debug/engineclient/TestGame.h"

#include "base/Classes.h"
#include "games/engineclient/host/TovianNativeFactory.h"

namespace Veltro {

DESCRIBE(TestGame, (Lumen::Component), ())

void TestGame::WhenStarted() { TovianNativeFactory::Setup(Lumen::App::Platform(), true); }
void TestGame::WhenDestroyed() { TovianNativeFactory::Destroy(); }

}  // namespace Veltro
