#pragma once
#include "features/dungeon/local/stages/StageListUI.h"

/// The day dungeon: a different dungeon for each weekday. Only today's can be entered.
class DayDungeonMainUI : public StageListUI {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnFrame() override;
    void NameFields(Fields& f) override;
    void onResetChallengeButton(); // offers to use a reset item; the button for this is never shown

private:
    PlayerLocalGameData& Own() const override;
    void OnTab(int index) override;
    void OnNewDay() override; // each day, another dungeon opens, with new entries
    bool IsQualified(const InfiniteTowerData& stage) const override;
    std::string LockText(int index) const override;
    std::string TitleOf(int index) const override;
    std::string PictureOf(const InfiniteTowerData& stage) const override;
    void ShowButtons() override;
    void EnterTheDungeon() override;

    static bool isExpired(const InfiniteTowerData& stage); // true if the dungeon isn't open today
    bool CanStart() const;
    std::string WhyNot(const InfiniteTowerData& stage) const;

    Ref<CustomTextMesh> CanntText;
};
