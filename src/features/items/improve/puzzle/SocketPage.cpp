/*
 * Shows an item's sockets in one of two child views, chosen by UsesSocketEnchant, and keeps the
 * other one hidden. Requests from the stone view go the opposite way: the callbacks set in OnWake
 * wrap them in events for the detail panel, which is looked up at that moment. Release reaches
 * both views, whichever was shown.
 */
#include "features/items/improve/puzzle/SocketPage.h"

#include "features/detail/CommonDetail.h"
#include "features/items/improve/puzzle/Item_Detail_Equipment_Puzzle.h"
#include "features/items/improve/puzzle/Item_Detail_PuzzleEnchant.h"
#include "user/items/ItemSockets.h"

COMPONENT(SocketPage);

void SocketPage::NameFields(Fields& f) {
    f("itemDetailPuzzle", itemDetailPuzzle);
    f("itemDetailPuzzleEnchant", itemDetailPuzzleEnchant);
}

void SocketPage::OnWake() {
    using enum CommonDetailEventType;
    using enum CommonDetailSpecificEventType;
    itemDetailPuzzle->onUserReqExtract = [](const CommonDetail::Item& item, const PetGradeData* price) {
        CommonDetail::Instance()->Tell({TypeSpecific, ItemPuzzleExtract, CDEventExtractPuzzle{item, price}});
    };
    itemDetailPuzzle->onUserReqEquip = [](const CommonDetail::Item& item, const CommonDetail::Item& stone) {
        CommonDetail::Instance()->Tell({TypeSpecific, ItemPuzzleEquip, CDEventEquipPuzzle{item, stone}});
    };
}

void SocketPage::Show(const DetailSubject& subject, const CommonDetailViewSetting& setting) {
    // Both are set on every call, so a view left active earlier is hidden again.
    itemDetailPuzzle->Object().SetActive(!UsesSocketEnchant());
    itemDetailPuzzleEnchant->Object().SetActive(UsesSocketEnchant());
    if (UsesSocketEnchant()) itemDetailPuzzleEnchant->Init(subject.charItem, setting.enableDataHandling);
    else itemDetailPuzzle->Init(subject.charItem, setting.enableDataHandling);
}

void SocketPage::Refresh() {
    // The other view takes new data through Show alone.
    if (!UsesSocketEnchant()) itemDetailPuzzle->Refresh();
}

void SocketPage::Release() {
    itemDetailPuzzle->Release();
    itemDetailPuzzleEnchant->Release();
}
