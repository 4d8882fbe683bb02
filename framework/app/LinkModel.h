#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/app/ILinkModel.h"
#include "framework/mvp/Model.h"
#include "lumen/assets/Asset.h"

namespace Veltro {

struct LinkTypeInfo {
  std::string LinkType;  // the member's name, in letters of any case
  bool Supported = false;
};

class LinkDataModel : public Lumen::Asset {
 public:
  std::vector<Veltro::LinkTypeInfo> LinkTypeInfo;  // of equal types the last one counts

  void Initialize();
  bool LinkTypeSupported(LinkType type) const;

 private:
  std::map<LinkType, bool> supported_;
};

// Without its settings no family is supported.
class LinkModel final : public Model, public virtual ILinkModel {
 public:
  static constexpr const char* LinkDataModelPath = "Assets/AppAssets/Embedded/Links/Data/LinkSettings.asset";
  static constexpr const char* UnableToLoadModelError = "Unable to load Link Data Model.";

  void Initialize() override;
  bool IsLinkTypeSupported(LinkType type) const override { return data_ && data_->LinkTypeSupported(type); }

 private:
  Ref<LinkDataModel> data_;
};

}  // namespace Veltro
