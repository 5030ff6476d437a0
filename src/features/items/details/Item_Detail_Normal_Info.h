#pragma once
#include "features/detail/DetailPage.h"

#include <memory>

class CommonTextLayout;
class CustomTextMesh;
class CustomUIProgressBar;

/// For food: the hero's health, and how much eating it adds.
class CommonDetail_HealthInfoView : public Component {
public:
    void Init(const UserItemData& item);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> levelText, titleText, expCountText;
    Ref<CustomUIProgressBar> originHealthProgressBar, expectHealthProgressBar;
};

/// For hot-time items: how long the effect lasts.
class CommonDetail_HotTimeView : public Component {
public:
    void Init(const UserItemData& itemData);
    void NameFields(Fields& f) override;

private:
    Ref<CommonTextLayout> textHotTimeInfo;
};

/// The detail panel's page for items that are neither equipment nor costumes.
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
