/*
 * Loads the link settings once, when the model is initialized, and turns their rows into a map
 * from link type to a flag. Later questions are answered from that map.
 */
#include "framework/app/LinkModel.h"

#include "base/Classes.h"
#include "core/log/Log.h"
#include "framework/mvp/IAssetsModel.h"

namespace Veltro {

DESCRIBE(LinkTypeInfo, (), (LinkType, Supported))
DESCRIBE(LinkDataModel, (Lumen::Asset), (LinkTypeInfo))

void LinkDataModel::Initialize() {
  for (const auto& info : LinkTypeInfo) {
    if (const auto type = LinkTypeFactory.FindIgnoringCase(info.LinkType)) {
      // Assigns rather than inserts, so a later row for the same type replaces the earlier one.
      supported_[*type] = info.Supported;
    } else {
      Log::Warn(this, "Unknown link type: {0}", info.LinkType);
    }
  }
}

bool LinkDataModel::LinkTypeSupported(LinkType type) const {
  const auto found = supported_.find(type);
  // A type without a row counts as unsupported, just like one whose row says false.
  return found != supported_.end() && found->second;
}

void LinkModel::Initialize() {
  data_ = Get<Norvik::IAssetsModel>()->LoadFromCache<LinkDataModel>(LinkDataModelPath);
  // Without the asset data_ stays null, which IsLinkTypeSupported answers with false.
  if (data_) {
    data_->Initialize();
  } else {
    Log::Warn(this, UnableToLoadModelError);
  }
}

}  // namespace Veltro
