#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
class Kit2dUIScrollableArea;
struct AttackEnchant;

/// A step of the basic attack's training, with the bonus for each hit.
class AttackEnchantTreeSlot : public Component {
public:
    using OnOpen = std::function<void(const AttackEnchant&)>;

    Ref<Kit2dSlicedSprite> background;
    // Only main steps have the next three members, which open and close the steps that follow.
    Ref<Kit2dUIItem> openButton;
    Ref<Kit2dSlicedSprite> openButtonBackground;
    Ref<Kit2dSprite> openButtonImg;
    Ref<CustomTextMesh> jobLevelTMesh;                                  // may be null
    std::vector<Ref<CustomTextMesh>> attackDetailGo, attackDetailTMesh; // for each hit, a label and its text

    const AttackEnchant* data = nullptr;

    void Init(const AttackEnchant& data, OnOpen onOpen = {});
    void SetBackgorund(bool isCurrent);
    /// The last bonus that isn't 0, followed by the buff on a new line.
    static std::string GetAttackEnchantOptionText(const AttackEnchant& data, int blow);
    void NameFields(Fields& f) override;

private:
    void OnClick();
    OnOpen open;
};

/// All steps of the basic attack's training. The first and every tenth are main steps: tapping one shows or hides the
/// steps after it.
class AttackEnchantTreeUI : public OrvaneUIWindow {
public:
    Ref<Kit2dUIScrollableArea> scrollableArea;
    Ref<AttackEnchantTreeSlot> myAttackEnchantTreeSlot; // the hero's current step
    Ref<AttackEnchantTreeSlot> attackEnchantTreeMainSlot, attackEnchantTreeSubSlot;
    Ref<Kit2dSprite> jobIcon; // this and the next three members may be null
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

    std::vector<const AttackEnchant*> AttackEnchantList;            // sorted by job level
    const AttackEnchant* MyAttackEnchantData = nullptr;             // null below the first step
    std::map<int, Ref<AttackEnchantTreeSlot>> AttackEnchantSlotDic; // by job level, like the next map
    std::map<int, bool> IsOpenDic;
};
