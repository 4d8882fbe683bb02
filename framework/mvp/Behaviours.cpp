/*
 * Describes the base classes of prefabs, presenters and views, and lets presenters translate
 * through the locale model.
 */
#include "base/Classes.h"
#include "framework/mvp/ILocaleModel.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

DESCRIBE(PrefabBehaviour, (Lumen::Component), ())
DESCRIBE(PresenterBehaviour, (ModelLocatorBehaviour), ())
DESCRIBE(ViewBehaviour<>, (Lumen::Component), ())

ITranslator& PresenterBehaviour::Translator() { return *Get<Framework::ILocaleModel>(); }

}  // namespace Veltro
