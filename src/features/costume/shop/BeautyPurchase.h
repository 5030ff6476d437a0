#pragma once
#include "features/costume/shop/BeautyGoods.h"
#include "ground/net/RequestGuard.h"

#include <array>
#include <set>

class UserItemData;

/// Buys goods of the beauty shop. Each reply updates the account, even if the shop has closed. If purchases are
/// refused, the player sees each reason once.
class BeautyPurchase : public Mortal {
public:
    struct Result {
        BeautyGoods paid; // empty if everything was refused
        std::vector<std::shared_ptr<UserItemData>> costumes;
        int mailed = 0; // number of costumes sent by mail because the bag was full
    };
    /// Called once, after the last reply.
    using Done = std::function<void(const Result& result)>;

    // The next three functions do nothing while another purchase is in progress.
    void BuyOneByOne(BeautyGoods goods, Done done);
    void BuySet(BeautyGoods goods, int price, Done done); // buys all goods together for one price, or none of them
    /// `ids`: the products for face, hair and hair colour; 0 for none.
    void BuyLooks(const std::array<int, 3>& ids, int price, Done done);
    bool IsOpen() const { return left.empty() && guard.IsOpen(); }

private:
    void BuyNext();
    void Answered(const RequestGuard::Answer& answer, const BeautyGoods& goods, const Result& gains);
    RequestGuard guard;
    BeautyGoods left; // goods still to buy; the first one is being bought now
    Result result;
    std::set<const ResultCode*> explained; // reasons shown during this purchase
    Done onDone;
};
