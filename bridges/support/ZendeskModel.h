/*
 * Offers the help center to the app as a model without state of its own.
 */
#pragma once

#include "bridges/support/IZendeskModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class ZendeskModel final : public Model, public virtual IZendeskModel {
 public:
  void ShowHelpCenter() override;
};

}  // namespace Veltro
