#include "features/market/ui/ExchangeUIViewPurchase.h"
#include "game/Window.h"

COMPONENT(ExchangeUIViewBookmark);

void ExchangeUIViewBookmark::NameFields(Fields& f) {
    f("itemListScroll", itemListScroll);
}

void ExchangeUIViewBookmark::OnEnterState() {
    if (!items) {
        ui = Object().GetInParents<ExchangeUI>();
        items = itemListScroll->ToHelper<ExchangeRowView, ExchangeRow>();
        itemListScroll->SetColumnLimit(2);
    }
    ui->GoToBookMarkPage();
}

void ExchangeUIViewBookmark::OnExitState() { ShowItemGroup({}); }

void ExchangeUIViewBookmark::ShowItemGroup(const ExchangeUI::Groups& list) {
    curDataList = list;
    std::vector<ExchangeRow> rows;
    for (const auto& group : list)
        rows.push_back({group, nullptr, Bound(this, [this, group](ExchangeItemSlotEvent event) {
                            if (event == ExchangeItemSlotEvent::Clicked)
                                Object().GetInParents<ExchangeUIView>()->ShowProductShortCut(*group);
                            else Remove(group);
                        })});
    items->SetData(std::move(rows), false);
}

void ExchangeUIViewBookmark::Remove(std::shared_ptr<IGroupSlotItem> group) {
    if (!group->SetBookMark(false)) return;
    ExchangeUI::Groups rest = curDataList;
    std::erase(rest, group);
    ShowItemGroup(rest);
}
