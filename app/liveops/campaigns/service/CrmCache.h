#pragma once

#include <map>

#include "app/liveops/campaigns/ICrmCache.h"
#include "platform/files/IFileFactory.h"

namespace Veltro {

// Keeps them in a file, which is written anew at each change.
class CrmCache final : public ICrmCache {
 public:
  CrmCache(const IFileFactory& files, const std::filesystem::path& root);

  void Store(const Ref<ICrm>& crm, DateTime shownTime) override;
  bool Exists(const Text& offerId) const override { return offerId && crms_.contains(*offerId); }
  Entry Get(const Text& offerId) const override { return crms_.at(offerId.value()); }
  void Remove(const Ref<ICrm>& crm) override;
  void Clear() override;
  std::vector<Entry> Crms() const override;

 private:
  void Load();
  void Save() const;

  const Ref<IFile> file_;
  std::map<std::string, Entry> crms_;  // by offer
};

}  // namespace Veltro
