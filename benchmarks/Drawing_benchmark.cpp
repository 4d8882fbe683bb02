#include <benchmark/benchmark.h>

#include "base/ProcessState.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Camera.h"
#include "lumen/drawing/MeshRenderer.h"
#include "lumen/drawing/Painter.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using Lumen::Handle;
using Lumen::Object;

// What a frame of 500 objects costs before their pixels are drawn. Each lies below three others, all of which
// move.
void PlaceMeshes(benchmark::State& state) {
  Lumen::Screen::Open(1280, 720, false);
  Lumen::Screen::Painter()->Blind = true;
  const auto camera = Object::Make("Camera")->Add<Lumen::Camera>();
  std::vector<Handle<Object>> moving;
  for (int i = 0; i < 500; ++i) {
    Handle<Object> object = &camera->Owner();
    for (int level = 0; level < 4; ++level) moving.push_back(object = Object::Make("Level", object));
    const auto renderer = object->Add<Lumen::MeshRenderer>();
    renderer->Meshes.resize(1);
    renderer->Meshes[0].Add({0, 0, 1, 1}, {0, 0, 1, 1}, Lumen::White);
  }
  float angle = 0;
  for (auto _ : state) {
    state.PauseTiming();
    ++angle;
    for (const auto& object : moving) object->Transform().SetLocalAngle(angle);
    state.ResumeTiming();
    camera->Draw(*Lumen::Screen::Painter());
  }
  ResetForTests();
}
BENCHMARK(PlaceMeshes)->Unit(benchmark::kMicrosecond);

// A picture as large as they come, from its compressed bytes.
void DecodeEtc1(benchmark::State& state) {
  constexpr int Side = 2048;
  Lumen::Texture texture(Side, Side);
  std::string bytes;
  for (int i = 0; i < Side * Side / 2; ++i) bytes += static_cast<char>(i * 2654435761u >> 24);
  for (auto _ : state) texture.SetCompressedPixels(bytes, bytes);
}
BENCHMARK(DecodeEtc1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
