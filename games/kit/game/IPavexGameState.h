#pragma once

namespace Veltro {

// What a game of the kit is doing.
class IPavexGameState {
 public:
  virtual ~IPavexGameState() = default;

  virtual bool IsAutoPlaying() const = 0;
  virtual bool IsLoaded() const = 0;
  virtual bool IsPlaying() const = 0;
  virtual bool IsPendingRestart() const = 0;  // it starts anew after the present round
};

}  // namespace Veltro
