#pragma once
#include "features/market/data/ExchangeUIModel.h"

class ExchangableItem;

/// The way of a thing to the market: how many and for how much, a last question, the request. Make it a member of the
/// window that offers things:
///     listing.Begin(std::make_shared<ExchangableItem>(pet), [this] { Refresh(); });
/// What can't be sold just now is refused with the reason. The callback runs once the server has answered, however it
/// did.
class MarketListing : public Mortal, private IExchangeUI {
public:
    void Begin(std::shared_ptr<ExchangableItem> thing, std::function<void()> onAnswered);
    /// Whether another can be added to so many; it says so if not.
    static bool HasPlace(int listed);

private:
    void ProcessMyProductDatas(const std::vector<MyProductData>& listed, bool hasNextPage) override;
    void ProcessRegProduct(bool isSuccess, int64_t itemNo) override;
    void CountListings();
    void AskForPrice();
    void AskAgain(int count, int price);

    std::shared_ptr<ExchangableItem> thing;
    std::function<void()> onAnswered;
    ExchangeUIModel model{*this};
};
