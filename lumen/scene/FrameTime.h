#pragma once

#include <cstdint>

#include "base/DateTime.h"

namespace Lumen {

// Time as the game sees it. It moves between frames only.
class FrameTime {
 public:
  static constexpr double FixedStep = 0.02;

  static Veltro::TimeSpan Elapsed();  // since the start
  static double Now() { return Elapsed().TotalSeconds(); }
  static double Delta();        // length of this frame in seconds
  static double RealDelta();    // the same, whatever the scale
  static double SmoothDelta();  // goes a tenth of the way to each new one
  static std::int64_t Count();  // frames so far

  static Veltro::TimeSpan RealElapsed();  // since the start, whatever the scale
  // How long the last frame worked, without what it waited for the display.
  static Veltro::TimeSpan Work();

  // Game time runs this much faster than real time; 0 makes it stand still.
  static double Scale();
  static void SetScale(double scale);

  // Frames a second that World::Run aims at; -1: as many as the screen shows.
  static int TargetRate();
  static void SetTargetRate(int rate);
  // For how many pictures of the screen each frame waits: 0 or 1.
  static int VerticalSync();
  static void SetVerticalSync(int count);

 private:
  friend class World;

  static void Begin(double seconds);
};

}  // namespace Lumen
