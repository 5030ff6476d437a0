#pragma once
#include "features/detail/DetailPage.h"

class CustomTextMesh;
class FittingModel;
class Kit2dSprite;
class Kit2dUIItem;

/// Shows a look from the costume book on a model of the hero, instead of the panel's usual details. The player's own
/// looks can be put on or taken off; for other players' looks, a button shows where to find them.
class CostumePreviewUI : public DetailPage {
public:
    using ViewSetting = CostumePreviewSetting;
    using PreviewType = ViewSetting::PreviewType;
    void Show(const ViewSetting& viewSetting);
    void Show(const DetailSubject& subject, const CommonDetailViewSetting&) override { Show(subject.look); }
    static std::string TradeLabel(bool canTrade);

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void SetUI(const ItemGameData& item);
    void DecideActionType(const ItemGameData& item);
    void Change();
    void ShowPlaces();

    Ref<FittingModel> modelHolder;
    Ref<Kit2dUIItem> selectBtn, obtainBtn;
    Ref<CustomTextMesh> selectBtnText, titleText, typeText, genderText, dyeText, descText;
    Ref<Kit2dSprite> dyeSprite;
    Ref<SceneObject> dyeRoot;
    ViewSetting setting;
    CostumeBookService bookService;
};
