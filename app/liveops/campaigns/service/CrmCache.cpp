/*
 * Holds campaigns in a map by offer id and mirrors it in one file, as pieces of JSON with a
 * separator between them. The constructor loads the file, and each change then writes all of it
 * again. A piece that can't be read is dropped while the others are kept.
 */
#include "app/liveops/campaigns/service/CrmCache.h"

#include <algorithm>
#include <ranges>

#include "base/Json.h"
#include "contracts/registry/Registry.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

constexpr char Separator = '|';

ICrmCache::Entry ReadEntry(std::string_view text) {
  const auto json = KeptJson::Parse(text);
  Ref<const ParseException> why;
  const auto crm = Factory<ICrm>::Parse((*json)["crm"], why);
  if (why) throw *why;
  // Load uses the id as the key without looking again, so a campaign without one must not get past
  // here.
  if (!crm || !crm->OfferId) throw FormatException("The campaign has no offer id");
  return Tuple::Create(crm, DateTime::FromTicks((*json)["shownTime"].AsLong()));
}

// Within JSON the separator can only stand in texts, where it can be written in another way.
std::string WriteEntry(const ICrmCache::Entry& entry) {
  std::string text = Format(R"({{"crm":{0},"shownTime":{1}}})", entry->Item1()->Json, entry->Item2().Ticks());
  for (std::size_t at = 0; (at = text.find(Separator, at)) != std::string::npos;) {
    text.replace(at, 1, "\\u007c");
  }
  return text;
}

}  // namespace

CrmCache::CrmCache(const IFileFactory& files, const std::filesystem::path& root)
    : file_(files.CreateTransactionalFile(root, "crm_store")) {
  try {
    Load();
  } catch (...) {  // a disk that fails costs old campaigns, not the start of the app
    Log::Warn(this, "The cache at {0} stays as it is: {1}", file_->FullPath().string(), CurrentFailure());
  }
}

void CrmCache::Load() {
  if (!file_->Exists()) return;
  const std::string all = file_->ReadAsString();
  if (all.empty()) return;
  bool isDamaged = false;
  for (const auto piece : std::views::split(all, Separator)) {
    try {
      const auto entry = ReadEntry({piece.begin(), piece.end()});
      // If an offer stands in the file twice, the later piece wins.
      crms_[*entry->Item1()->OfferId] = entry;
    } catch (...) {
      Log::Warn(this, "Failed to parse crms stored in cache at {0} with exception: {1}",
                file_->FullPath().string(), CurrentFailure());
      isDamaged = true;
    }
  }
  // Writes the file without the damaged pieces, so that the next start doesn't meet them again.
  if (isDamaged) Save();
}

void CrmCache::Save() const {
  std::vector<std::string> texts;
  for (const auto& entry : std::views::values(crms_)) texts.push_back(WriteEntry(entry));
  file_->Write(Join(texts, std::string(1, Separator)));
}

void CrmCache::Store(const Ref<ICrm>& crm, DateTime shownTime) {
  if (!crm || !crm->OfferId) return;
  crms_[*crm->OfferId] = Tuple::Create(crm, shownTime);
  Save();
}

void CrmCache::Remove(const Ref<ICrm>& crm) {
  if (!crm || !crm->OfferId) return;
  crms_.erase(*crm->OfferId);
  Save();
}

void CrmCache::Clear() {
  crms_.clear();
  Save();
}

std::vector<ICrmCache::Entry> CrmCache::Crms() const {
  const auto all = std::views::values(crms_);
  std::vector<Entry> entries(all.begin(), all.end());
  // The map is ordered by id as text, and a stable sort keeps that order for equal times: "10"
  // before "9".
  std::ranges::stable_sort(entries, {}, [](const Entry& entry) { return entry->Item2(); });
  return entries;
}

}  // namespace Veltro
