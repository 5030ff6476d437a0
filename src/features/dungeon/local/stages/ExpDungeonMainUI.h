#pragma once
#include "features/dungeon/local/stages/StageListUI.h"

class PlayerLocalGameData_Resource;
class PriceButton;

/// The elly dungeon (tab 0) and the experience dungeon (tab 1). More entries can be bought when none are left.
class ExpDungeonMainUI : public StageListUI {
public:
    void SetScreen(const OpenRequest& data) override;
    void SetTab(int tab);
    void NameFields(Fields& f) override;

private:
    PlayerLocalGameData& Own() const override;
    PlayerLocalGameData_Resource& OwnTab() const;
    void OnTab(int index) override;
    bool IsQualified(const InfiniteTowerData& stage) const override;
    std::string LockText(int index) const override;
    void ShowButtons() override;
    void EnterTheDungeon() override;
    void BuyTrialTicket();

    Ref<PriceButton> GachaButtonActive;
    Ref<SceneObject> GachaButtonDeactive, moreText;
};
