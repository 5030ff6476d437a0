#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "features/shop/sale/SaleCandidates.h"

class CommonSlot;
class Kit2dUIScrollableArea;

/// A list of what can be sold, in which the player marks what goes. Before something precious is marked, it asks.
class SaleList : public Mortal {
public:
    using Goods = SaleCandidates::Goods;
    using Slot = Ref<CommonSlot>;
    void Fill(Kit2dUIScrollableArea& area, const std::vector<Goods>& goods, Vector2 cell = {});
    void Release(); // gives the slots back

    const std::vector<Slot>& Marked() const { return marked; } // in the order of marking
    static std::vector<Goods> GoodsOf(const std::vector<Slot>& slots);
    Signal<Slot> OnMark; // its details are to show
    Signal<> OnChange;   // of what is marked

private:
    void Touch(Slot slot);
    void Mark(const Goods& goods);
    std::vector<Slot> slots, marked;
};
