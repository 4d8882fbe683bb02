/*
 * Answers payment requests at once, with no store behind them: loading a catalogue succeeds, while
 * buying and resuming fail with an InvalidOperationException. The promises leave PromiseFactory
 * already settled, so no caller is left waiting. No state is kept between calls, so they may come
 * in whatever order. After a successful load a caller finds no products rather than an error.
 */
#include "app/payments/ClosedShop.h"

#include "core/promises/PromiseFactory.h"

namespace Veltro {
namespace {

class EmptyShelves final : public IStoreReader {
 public:
  Ref<IStoreProduct> GetProductWithStoreAndCatalogId(const Text&, const Text&) const override {
    return nullptr;
  }
  Ref<IStoreProduct> GetProduct(const Text&) const override { return nullptr; }
  std::vector<Ref<IStoreProduct>> GetProductsFromCatalog(CatalogType) const override { return {}; }
};

// T can't be deduced from the argument, so each caller names the value that its promise would have
// carried.
template <class T>
Ref<Promise<T>> Refuse(const char* why) {
  return PromiseFactory::CreateFailedPromise<T>(MakeFailure<InvalidOperationException>(why));
}

}  // namespace

// A new reader for each call: a handler added to the events of one isn't known to the next.
Ref<IStoreReader> ClosedShop::StoreReader() const { return MakeRef<EmptyShelves>(); }

Ref<Promise<>> ClosedShop::Initialize() { return PromiseFactory::CreateFulfilledPromise(); }
Ref<Promise<>> ClosedShop::ReloadCatalogs(const Text&, const std::vector<CatalogType>&,
                                          const List<std::string>&) {
  return PromiseFactory::CreateFulfilledPromise();
}
Ref<Promise<>> ClosedShop::LoadCatalog(const Ref<ICatalogData>&, const Text&, const List<CatalogType>&) {
  return PromiseFactory::CreateFulfilledPromise();
}

Ref<Promise<Ref<IPaymentTransaction>>> ClosedShop::Purchase(const Ref<IStoreProduct>&) {
  return Refuse<Ref<IPaymentTransaction>>("There is no shop");
}
Ref<Promise<Ref<IPaymentTransaction>>> ClosedShop::Purchase(const Ref<IProduct>&, const Ref<ICatalog>&,
                                                            const Ref<ICatalog>&, const Text&) {
  return Refuse<Ref<IPaymentTransaction>>("There is no shop");
}
Ref<Promise<Ref<IResumeResult>>> ClosedShop::Resume() {
  return Refuse<Ref<IResumeResult>>("No purchase waits to be finished");
}

}  // namespace Veltro
