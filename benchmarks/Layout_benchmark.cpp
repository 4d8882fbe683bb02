/*
 * Measures how long a column of rows takes to lay itself out after heights have changed. Row is a
 * component with a settable height; the column stands in an object whose ContentFitter leaves the
 * width alone. Both benchmarks change heights and then read that of the content, one after a
 * single change and the other after changing every row.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "base/ProcessState.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/LineLayout.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
namespace {

class Row : public Component, public LayoutSource {
 public:
  void SetHeight(float height) {
    height_ = height;
    // The layout learns the height by asking PreferredHeight, so a change has to be announced.
    Owner().Rectangle().Remeasure();
  }
  float PreferredHeight(float) const override { return height_; }

 private:
  float height_ = 20;
};

// A list as in a scroll view. The argument is its number of rows; one in the middle changes, and its height
// is read back.
void ChangeOneRow(benchmark::State& state) {
  const auto content = Object::Make("Content");
  content->Add<ColumnLayout>();
  content->Add<ContentFitter>()->SetWidth(false);
  std::vector<Handle<Row>> rows;
  for (int i = 0; i < state.range(0); ++i) rows.push_back(Object::Make("Row", content)->Add<Row>());
  const Handle<Row> changing = rows[rows.size() / 2];
  float height = 20;
  for (auto _ : state) {
    // Switches between 20 and 30, so that every iteration brings a real change: 50 - 20 = 30, then
    // 50 - 30 = 20.
    changing->SetHeight(height = 50 - height);
    benchmark::DoNotOptimize(content->Rectangle().Rect().Height);
  }
  Veltro::ResetForTests();
}
BENCHMARK(ChangeOneRow)->Arg(10)->Arg(1000);

void ChangeAllRows(benchmark::State& state) {
  const auto content = Object::Make("Content");
  content->Add<ColumnLayout>();
  content->Add<ContentFitter>()->SetWidth(false);
  std::vector<Handle<Row>> rows;
  for (int i = 0; i < state.range(0); ++i) rows.push_back(Object::Make("Row", content)->Add<Row>());
  float height = 20;
  for (auto _ : state) {
    height = 50 - height;
    for (const auto& row : rows) row->SetHeight(height);
    // Read once after all rows have changed, not after each of them.
    benchmark::DoNotOptimize(content->Rectangle().Rect().Height);
  }
  Veltro::ResetForTests();
}
BENCHMARK(ChangeAllRows)->Arg(1000);

}  // namespace
}  // namespace Lumen
