#pragma once
#include "features/market/data/ExchangeUIModel.h"

class ExchangableItem;

/// Puts something on the market: asks for number and price, asks for confirmation, and sends the request. Make it a
/// member of the window:
///     listing.Begin(std::make_shared<ExchangableItem>(pet), [this](bool isListed) { if (isListed) Refresh(); });
/// If the thing can't be sold now, the player is told why. The callback is called after the server's reply, even if it
/// is an error.
class MarketListing : public Mortal, private IExchangeUI {
public:
    void Begin(std::shared_ptr<ExchangableItem> thing, std::function<void(bool isListed)> onAnswered);
    /// Whether the player can have another listing. If not, tells the player.
    static bool HasPlace(int listed);

private:
    void ProcessMyProductDatas(const std::vector<MyProductData>& listed, bool hasNextPage) override;
    void ProcessRegProduct(bool isSuccess, int64_t itemNo) override;
    void CountListings();
    void AskForPrice();
    void AskAgain(int count, int price);

    std::shared_ptr<ExchangableItem> thing;
    std::function<void(bool isListed)> onAnswered;
    ExchangeUIModel model{*this};
};
