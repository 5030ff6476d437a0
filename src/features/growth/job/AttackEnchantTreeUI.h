#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
class Kit2dUIScrollableArea;
struct AttackEnchant;

/// A step of the basic attack's training, and what each blow gains with it.
class AttackEnchantTreeSlot : public Component {
public:
    using OnOpen = std::function<void(const AttackEnchant&)>;

    Ref<Kit2dSlicedSprite> background;
    // Only main steps have these three: they open and close the steps after them.
    Ref<Kit2dUIItem> openButton;
    Ref<Kit2dSlicedSprite> openButtonBackground;
    Ref<Kit2dSprite> openButtonImg;
    Ref<CustomTextMesh> jobLevelTMesh;                                  // may be absent
    std::vector<Ref<CustomTextMesh>> attackDetailGo, attackDetailTMesh; // a label and its text for each blow

    const AttackEnchant* data = nullptr;

    void Init(const AttackEnchant& data, OnOpen onOpen = {});
    void SetBackgorund(bool isCurrent);
    /// The last of its values that isn't 0, and a buff below it.
    static std::string GetAttackEnchantOptionText(const AttackEnchant& data, int blow);
    void NameFields(Fields& f) override;

private:
    void OnClick();
    OnOpen open;
};

/// All steps of the training of the basic attack. Those after every tenth open with a touch on it.
class AttackEnchantTreeUI : public OrvaneUIWindow {
public:
    Ref<Kit2dUIScrollableArea> scrollableArea;
    Ref<AttackEnchantTreeSlot> myAttackEnchantTreeSlot; // the step that the character has reached
    Ref<AttackEnchantTreeSlot> attackEnchantTreeMainSlot, attackEnchantTreeSubSlot;
    Ref<Kit2dSprite> jobIcon; // these four may be absent
    Ref<CustomTextMesh> jobLevelNameTMesh, jobExpTMesh;
    Ref<CustomUIProgressBar> jobExpProgressBar;

    void SetScreen(const OpenRequest& data) override;
    void OnOpen(const AttackEnchant& step);
    void OnGuideTooltip() {}
    void NameFields(Fields& f) override;

private:
    void SetJobInf();
    void SetDisplay();
    void ShowStep(const AttackEnchant& step, bool isMain);

    std::vector<const AttackEnchant*> AttackEnchantList;            // by job level
    const AttackEnchant* MyAttackEnchantData = nullptr;             // null below the first
    std::map<int, Ref<AttackEnchantTreeSlot>> AttackEnchantSlotDic; // by job level, as the next
    std::map<int, bool> IsOpenDic;
};
