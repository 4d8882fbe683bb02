#pragma once

#include "base/Event.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Routine.h"

namespace Veltro {

// Turns the screen step by step, one turn after the other, and knows from where it came.
class OrientationManager {
 public:
  using Orientation = Lumen::ScreenOrientation;

  virtual ~OrientationManager() = default;

  void InitializeOrientations();

  // A routine for the caller to run, for which this object must live. An orientation that isn't supported
  // ends it without the callback.
  virtual Lumen::Routine ChangeOrientation(Orientation orientation, Listener<> callback,
                                           bool saveLastOrientation);
  virtual bool IsSupportedOrientation(Orientation orientation) const;

  static bool IsPortait(Orientation orientation);
  static bool IsLandscape(Orientation orientation) { return !IsPortait(orientation); }
  static bool HasSameOrientation(Orientation a, Orientation b) { return IsPortait(a) == IsPortait(b); }

  // The one from before the last turn where that is as upright as the new one; else the new one.
  Orientation GetLastSavedOrientationIfCompatible(Orientation orientation) const;

  static void RemoveAutoRotation();
  static void SetAutoRotation(bool isPortrait);

 private:
  class Turn;

  Orientation currentOrientation_ = Orientation::Unknown;
  Orientation lastOrientation_ = Orientation::Unknown;
  bool operationInProgress_ = false;
};

}  // namespace Veltro
