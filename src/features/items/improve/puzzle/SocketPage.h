#pragma once
#include "features/detail/DetailPage.h"

class Item_Detail_Equipment_Puzzle;
class Item_Detail_PuzzleEnchant;

/// The detail panel's page of an item's sockets, by whichever rules the edition has.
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
