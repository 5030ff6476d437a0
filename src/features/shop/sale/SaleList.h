#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "features/shop/sale/SaleCandidates.h"

class CommonSlot;
class Kit2dUIScrollableArea;

/// A list in which the player marks things to sell. Asks for confirmation before something valuable is marked.
class SaleList : public Mortal {
public:
    using Goods = SaleCandidates::Goods;
    using Slot = Ref<CommonSlot>;
    void Fill(Kit2dUIScrollableArea& area, const std::vector<Goods>& goods, Vector2 cell = {});
    void Release(); // returns the slots to their pool

    const std::vector<Slot>& Marked() const { return marked; } // in the order in which the player marked them
    static std::vector<Goods> GoodsOf(const std::vector<Slot>& slots);
    Signal<Slot> OnMark; // raised when the details of a slot should be shown
    Signal<> OnChange;   // raised when the marked slots have changed

private:
    void Touch(Slot slot);
    void Mark(const Goods& goods);
    std::vector<Slot> slots, marked;
};
