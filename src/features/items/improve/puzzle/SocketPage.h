#pragma once
#include "features/detail/DetailPage.h"

class Item_Detail_Equipment_Puzzle;
class Item_Detail_PuzzleEnchant;

/// The detail panel's page for an item's sockets, for either of the two socket systems.
class SocketPage : public DetailPage {
public:
    void Show(const DetailSubject& subject, const CommonDetailViewSetting& setting) override;
    void Refresh() override;
    void Release() override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    Ref<Item_Detail_Equipment_Puzzle> itemDetailPuzzle;
    Ref<Item_Detail_PuzzleEnchant> itemDetailPuzzleEnchant;
};
