#pragma once

#include "lumen/scene/Object.h"

namespace Lumen {

// Makes the object a screen above the app, which stays when the app loads another one. It is 720 units high,
// or as wide where it is upright. What has the greater order lies on top.
void CoverApp(const Handle<Object>& root, int order);

}  // namespace Lumen
