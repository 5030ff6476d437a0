#pragma once
#include "features/detail/DetailPage.h"

#include <memory>

class CommonTextLayout;
class CustomTextMesh;
class Item_Detail_PuzzleInfo;
class Kit2dSprite;
class Kit2dUIScrollableArea;
class StyleView;

/// The detail panel's page for equipment. The description and options scroll, with a comparison to the equipped item;
/// grinding and sockets are below.
class Item_Detail_Equipment_Equip : public DetailPage {
public:
    /// `showUsage` lists the item's own options, and removes expired ones; otherwise lists all options that this kind
    /// of item can get.
    void Init(std::shared_ptr<UserItemData> data, bool showUsage);

    void Show(const DetailSubject& subject, const CommonDetailViewSetting& setting) override {
        Init(subject.charItem, setting.showUsage);
    }
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;

private:
    void SetDisplay();
    void ShowValue();
    void ShowGrinding();
    void ShowSockets();
    void FitList();
    std::string OptionText();
    int CountOptions() const;

    std::shared_ptr<UserItemData> m_Data;
    bool showUsage = false;
    float monitoringTimer = 0, listHeight = 0;
    int curOptionCount = 0; // number of valid options when the page was last updated

    Ref<Kit2dUIScrollableArea> ScrollableArea;
    Ref<CustomTextMesh> m_textMain, m_textDesc, m_textPuzzle;
    Ref<Kit2dSprite> m_spriteArrow;
    Ref<SceneObject> lowerRoot, usagePanelSpaceRoot, m_StyleView_Grinding;
    Ref<CommonTextLayout> m_textGrindingCount, m_textGrindingDur;
    Ref<StyleView> m_StyleView_Puzzle;
    Ref<CommonTextLayout> m_textPuzzleOption;
    Ref<Item_Detail_PuzzleInfo> puzzleInfo;
};
