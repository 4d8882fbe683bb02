/*
 * Keeps the times of the current frame in one record, which Begin moves on and the getters read.
 * Game time follows the scale, while the real times take the seconds as they come. A hook late in
 * the drawing phase measures how long the frame has worked since Begin.
 */
#include "lumen/scene/FrameTime.h"

#include "base/Clock.h"
#include "base/ProcessState.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

struct {
  Veltro::TimeSpan elapsed;
  Veltro::TimeSpan delta;
  Veltro::TimeSpan realElapsed;
  Veltro::TimeSpan began;
  Veltro::TimeSpan work;
  double realDelta = 0;
  double smoothDelta = 0;
  std::int64_t count = 0;
  double scale = 1;
  int targetRate = -1;
  int verticalSync = 1;
} now;

const Veltro::ProcessState freshFrameTime([] { now = {}; });

// Just before the frame is shown, which may wait for the display.
const FrameWork endOfWork(Phase::Drawing, 999,
                          [] { now.work = Veltro::Clock::Current().Steady() - now.began; });

}  // namespace

Veltro::TimeSpan FrameTime::Elapsed() { return now.elapsed; }
double FrameTime::Delta() { return now.delta.TotalSeconds(); }
double FrameTime::RealDelta() { return now.realDelta; }
double FrameTime::SmoothDelta() { return now.smoothDelta; }
Veltro::TimeSpan FrameTime::RealElapsed() { return now.realElapsed; }
Veltro::TimeSpan FrameTime::Work() { return now.work; }
std::int64_t FrameTime::Count() { return now.count; }
double FrameTime::Scale() { return now.scale; }
void FrameTime::SetScale(double scale) { now.scale = scale; }
int FrameTime::TargetRate() { return now.targetRate; }
void FrameTime::SetTargetRate(int rate) { now.targetRate = rate; }
int FrameTime::VerticalSync() { return now.verticalSync; }
void FrameTime::SetVerticalSync(int count) { now.verticalSync = count; }

void FrameTime::Begin(double seconds) {
  now.began = Veltro::Clock::Current().Steady();
  now.realDelta = seconds;
  now.realElapsed += Veltro::TimeSpan::FromSeconds(seconds);
  // Moves a tenth of the way towards the new frame: from 0.02, a frame of 0.03 gives 0.021. The
  // first frame has nothing to start from and is taken whole, so the count may rise only after
  // this.
  now.smoothDelta = now.count == 0 ? seconds : now.smoothDelta + (seconds - now.smoothDelta) / 10;
  // At a scale of 0.5 a frame of 0.02 seconds adds 0.01 to the elapsed time; at 0 it stands still
  // while the real time goes on.
  now.delta = Veltro::TimeSpan::FromSeconds(seconds * now.scale);
  now.elapsed += now.delta;
  ++now.count;
}

}  // namespace Lumen
