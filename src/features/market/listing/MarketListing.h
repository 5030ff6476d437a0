#pragma once
#include "features/market/data/ExchangeUIModel.h"

class ExchangableItem;

/// The way of a thing to the market: how many and for how much, a last question, the request. Make it a member of the
/// window that offers things:
///     listing.Begin(std::make_shared<ExchangableItem>(pet), [this] { Refresh(); });
class MarketListing : public Mortal, private IExchangeUI {
public:
    static constexpr int MostListings = 10;
    void Begin(std::shared_ptr<ExchangableItem> thing, std::function<void()> onListed);

private:
    void ProcessMyProductDatas(const std::vector<MyProductData>& listed, bool hasNextPage) override;
    void ProcessRegProduct(bool isSuccess, int64_t itemNo) override;
    void AskForPrice();
    void AskAgain(int count, int price);

    std::shared_ptr<ExchangableItem> thing;
    std::function<void()> onListed;
    bool isOnItsWay = false;
    ExchangeUIModel model{*this};
};
