#include "lumen/scene/FrameTime.h"

#include "base/ProcessState.h"

namespace Lumen {
namespace {

struct {
  Veltro::TimeSpan elapsed;
  Veltro::TimeSpan delta;
  double realDelta = 0;
  std::int64_t count = 0;
  double scale = 1;
  int targetRate = -1;
} now;

const Veltro::ProcessState freshFrameTime([] { now = {}; });

}  // namespace

Veltro::TimeSpan FrameTime::Elapsed() { return now.elapsed; }
double FrameTime::Delta() { return now.delta.TotalSeconds(); }
double FrameTime::RealDelta() { return now.realDelta; }
std::int64_t FrameTime::Count() { return now.count; }
double FrameTime::Scale() { return now.scale; }
void FrameTime::SetScale(double scale) { now.scale = scale; }
int FrameTime::TargetRate() { return now.targetRate; }
void FrameTime::SetTargetRate(int rate) { now.targetRate = rate; }

void FrameTime::Begin(double seconds) {
  now.realDelta = seconds;
  now.delta = Veltro::TimeSpan::FromSeconds(seconds * now.scale);
  now.elapsed += now.delta;
  ++now.count;
}

}  // namespace Lumen
