#pragma once
#include "features/detail/DetailPage.h"

#include <memory>

class CommonTextLayout;
class CustomTextMesh;
class CustomUIProgressBar;

/// For food: the character's health, and how far eating brings it.
class CommonDetail_HealthInfoView : public Component {
public:
    void Init(const UserItemData& item);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> levelText, titleText, expCountText;
    Ref<CustomUIProgressBar> originHealthProgressBar, expectHealthProgressBar;
};

/// For hot-time items: how long it lasts.
class CommonDetail_HotTimeView : public Component {
public:
    void Init(const UserItemData& itemData);
    void NameFields(Fields& f) override;

private:
    Ref<CommonTextLayout> textHotTimeInfo;
};

/// The page of the detail panel for what is neither equipment nor costume.
class Item_Detail_Normal_Info : public DetailPage {
public:
    void Init(std::shared_ptr<UserItemData> item);
    void Show(const DetailSubject& subject, const CommonDetailViewSetting&) override { Init(subject.charItem); }
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> tMesh;
    Ref<CommonDetail_HotTimeView> detail_hotTimeView;
    Ref<CommonDetail_HealthInfoView> healthView;
};
