#pragma once
#include "features/items/details/Item_Detail_Equipment_Set.h"

class CustomTextMesh;

// The costume pages of the item detail panel.

/// What a costume is, and what registering it in the costume book is worth.
class Item_Detail_Costume_Info : public DetailPage {
public:
    void Init(std::shared_ptr<UserItemData> item);
    void Show(const DetailSubject& subject, const CommonDetailViewSetting&) override { Init(subject.charItem); }
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> DefaultOption, decoPointText;
    Ref<SceneObject> bookRegistInfoRoot;
};

/// The beauty points that registering it brings: "10 ~ 15".
std::string CostumeScoreRange(const ItemGameData& costume);

class Item_Detail_Costume_Set : public Item_Detail_Equipment_Set {};
