/*
 * Asks the context for the help center service at each call and does nothing while there is none.
 */
#include "bridges/support/ZendeskModel.h"

#include "bridges/support/IZendeskService.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void ZendeskModel::ShowHelpCenter() {
  if (const auto support = VeltroContext()->Zendesk()) support->ShowHelpCenter();
}

}  // namespace Veltro
