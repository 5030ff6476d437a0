#pragma once
#include "engine/Pending.h"
#include "ground/core/Singleton.h"

class IapPriceRepository;

/// The store's prices.
namespace IapPrice {
inline bool IsInited() { return PENDING("the app store", false); }
inline void InitPriceService(std::shared_ptr<IapPriceRepository> repository) { PENDING("the app store"); }
} // namespace IapPrice

/// Buying through the app store.
class PurchaseManager : public SingletonGameObject<PurchaseManager> {
public:
    void Initialize(std::function<void()> onDone) { PENDING("the app store"); }
    void CreateIapPriceAndLoadNotConsumedPurchases(std::function<void(std::shared_ptr<IapPriceRepository>)> onDone) {
        PENDING("the app store");
    }
};
