/*
 * Times the search for links in a notice whose length grows with the number of links.
 */
#include <benchmark/benchmark.h>

#include "base/Format.h"
#include "bridges/notices/HyperlinkUtil.h"

namespace Veltro {
namespace {

// A notice with a link in each 100 bytes.
void FindLinks(benchmark::State& state) {
  std::string notice;
  for (std::int64_t link = 0; link < state.range(0); ++link) {
    notice += Format("[Chapter {0}](https://backend.example/terms/{0}) ", link);
    // Fills up with dots, so link 0 ends at byte 100 and link 1 at byte 200.
    notice.resize(static_cast<std::size_t>(100 * (link + 1)), '.');
  }
  for (auto _ : state) benchmark::DoNotOptimize(HyperlinkUtil::GetHyperlinks(notice));
}
BENCHMARK(FindLinks)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veltro
