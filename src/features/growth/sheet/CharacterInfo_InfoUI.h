#pragma once
#include "features/growth/sheet/DetailStatus.h"
#include "ground/ui/framework/windows/OrvaneUIBase.h"

class CharacterInfo_AttackEnhance;
class CommonButton;
class CommonSlot;
class CustomUIProgressBar;
class Kit2dSprite;
class Kit2dUIItem;
class PlayerHealth;
class UserCharacterData;

/// A panel of the information tab that another feature fills.
class CharacterInfoBoard : public Component {
public:
    virtual void InitBoard() = 0; // called each time the panel opens
};

/// The first tab of the character sheet: the hero's equipment, name, experience and stats, always up to date. The
/// health and wedding boards are panels of this tab.
class CharacterInfo_InfoUI : public OrvaneUIBase {
public:
    enum class State : int { Status, Health, Wedding };
    void SetState(State state);
    void RefreshWeddingBoard();

    void Init(const OpenRequest& createData, bool bInitLocalPos) override;
    void ShowUI() override { Object().SetActive(true); }
    void HideUI() override { Object().SetActive(false); }
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void Follow(PlayerHealth& health);
    void InitInventory();
    void StatsUpdate();
    void SetStats();
    void SetName();
    void SetExp();
    void SetJobInf();
    void SetNameChangeBtn();
    void SetNameChangeAlert();
    void SetCanNameChangeTimer();
    void OnClickNameChangeBtn();
    void OnClickGuideBtn();
    void ToggleEnhanceUI();

    std::vector<Ref<SceneObject>> slotHolders, itemSetMarkArr; // indexed like the slots of WornItems
    std::vector<Ref<CommonSlot>> equipSlotList;
    std::vector<Ref<DetailStatus>> stats;
    Ref<CustomTextMesh> nameText, expValue, jobExpValue;
    Ref<CustomUIProgressBar> expProgress, jobExpProgress;
    Ref<Kit2dSprite> jobIcon;
    Ref<Kit2dUIItem> nameChangeBtn, guideBtn;
    Ref<SceneObject> nameChangeAlert, newIcon;
    Ref<CommonButton> enhanceUIToggleButton;
    Ref<CharacterInfo_AttackEnhance> enhanceUI;
    Ref<SceneObject> statusPanel, healthPanel, weddingPanel;
    std::shared_ptr<UserCharacterData> charData;
};
