#pragma once

#include "backend/routing/DataRouterService.h"

namespace Veltro {

// Publishes the parts of each answer under their own types, so that services subscribe to the parts they need
// and open no answer.
class DataSplitter : public Tracked {
 public:
  static DataSplitter& Instance();

  void Setup(Ref<IDataRouterService> router);  // the first router stays

 private:
  template <class Record, class... Parts>
  void Split(Parts... parts);

  Ref<IDataRouterService> router_;
};

}  // namespace Veltro
