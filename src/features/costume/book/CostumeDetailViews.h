#pragma once
#include "features/items/details/Item_Detail_Equipment_Set.h"

class CustomTextMesh;

// The detail panel's pages for costumes.

/// A costume's description, and the points for registering it in the costume book.
class Item_Detail_Costume_Info : public DetailPage {
public:
    void Init(std::shared_ptr<UserItemData> item);
    void Show(const DetailSubject& subject, const CommonDetailViewSetting&) override { Init(subject.charItem); }
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> DefaultOption, decoPointText;
    Ref<SceneObject> bookRegistInfoRoot;
};

/// The beauty points for registering the costume: "10 ~ 15".
std::string CostumeScoreRange(const ItemGameData& costume);

class Item_Detail_Costume_Set : public Item_Detail_Equipment_Set {};
