#pragma once
#include "features/costume/shop/BeautyGoods.h"
#include "ground/net/RequestGuard.h"

#include <array>
#include <set>

class UserItemData;

/// Buys goods of the beauty shop. The account takes what each reply gives and pays for it, whatever has become of the
/// shop; a refusal is explained to the player, once for each reason.
class BeautyPurchase : public Mortal {
public:
    struct Result {
        BeautyGoods paid; // empty if all was refused
        std::vector<std::shared_ptr<UserItemData>> costumes;
        int mailed = 0; // of the costumes: there was no room for them
    };
    /// Called once, when every request has been answered.
    using Done = std::function<void(const Result& result)>;

    // Nothing happens while another purchase is under way.
    void BuyOneByOne(BeautyGoods goods, Done done);
    void BuySet(BeautyGoods goods, int price, Done done); // all of them for one price, or none
    /// Face, hair and hair colour, by their products; 0 for none.
    void BuyLooks(const std::array<int, 3>& ids, int price, Done done);
    bool IsOpen() const { return left.empty() && guard.IsOpen(); }

private:
    void BuyNext();
    void Answered(const RequestGuard::Answer& answer, const BeautyGoods& goods, const Result& gains);
    RequestGuard guard;
    BeautyGoods left; // the first of them is being bought
    Result result;
    std::set<const ResultCode*> explained; // of this purchase
    Done onDone;
};
