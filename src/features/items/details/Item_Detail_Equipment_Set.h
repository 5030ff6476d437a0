#pragma once
#include "features/detail/DetailPage.h"

#include <memory>
#include <vector>

class CommonSlot;
class CustomTextMesh;

/// The detail panel's page for an item's set: the pieces, and the bonuses for wearing them.
class Item_Detail_Equipment_Set : public DetailPage {
public:
    void Init(std::shared_ptr<UserItemData> data);

    /// How many pieces of a set the hero wears. Returns 0 for a single piece.
    static int CalculateSetCount(int setID);

    void Show(const DetailSubject& subject, const CommonDetailViewSetting&) override { Init(subject.charItem); }
    void Release() override;
    void NameFields(Fields& f) override;

private:
    void ShowPieces(const ItemGameData& item);
    void ShowBonuses(const ItemGameData& item);
    Ref<CommonSlot> Slot(size_t place);

    std::vector<Ref<SceneObject>> m_trCommonSlotPos; // one for each piece shown
    std::vector<Ref<CommonSlot>> m_CommonSlotList;
    Ref<CustomTextMesh> SetDetailOptionName;
    std::vector<Ref<CustomTextMesh>> SetOption;
    Ref<SceneObject> SetExistGO;
};
