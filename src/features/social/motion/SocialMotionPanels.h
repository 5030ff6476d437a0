#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

class CustomTextMesh;
class FittingModel;
class SocialMotionPopup;
class SocialMotionSlot;
struct SocialMotionData;

/// All motions there are in a scrolling list, those that the player has first.
struct SocialMotionSlotList {
    using OnClick = std::function<void(SocialMotionSlot&)>;
    Ref<Kit2dUIScrollableArea> m_ScrollArea;
    Ref<SocialMotionSlot> m_SlotTemplate;
    std::vector<Ref<SocialMotionSlot>> slots;
    void Show(OnClick click);
    void NameFields(Fields& f);
};

/// A panel of the motions' window: it goes back there, and has its motions played there.
class SocialMotionPanel : public OrvaneUIPopup {
public:
    Ref<SocialMotionPopup> m_RootPopup;
    void ShowUI() override;
    void HideUI() override;
    void NameFields(Fields& f) override;

protected:
    virtual void HidePanel();
};

/// The list of all motions.
class SocialMotionPopup_List : public SocialMotionPanel {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void OnClickSlot(SocialMotionSlot& slot);
    SocialMotionSlotList m_InventorySlot;
};

/// The editor of the quick slots, one for each kind of motion.
class SocialMotionPopup_Edit : public SocialMotionPanel {
public:
    enum class E_EDIT_STATE : int { READY = 0, EDITING = 1 }; // EDITING: a quick slot is chosen
    E_EDIT_STATE m_eEditState{};
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

protected:
    void HidePanel() override;

private:
    void SetEditState(E_EDIT_STATE state);
    void MakeQuickSlots();
    void SelectQuickSlot(Ref<SocialMotionSlot> slot);
    void OnClickInventorySlot(SocialMotionSlot& slot);

    SocialMotionSlotList m_InventorySlot;
    Ref<SceneObject> quickSlots;
    std::vector<Ref<SocialMotionSlot>> m_QuickSlot;
    Ref<SocialMotionSlot> m_LastSelectedSlot;
    Ref<CustomTextMesh> m_textEditHelp;
};

/// One motion on a model of the player, with what there is to know of it.
class SocialMotionPopup_Preview : public OrvaneUIPopup {
public:
    /// None clears it. The state is in words.
    void InitByData(const SocialMotionData* motion, const std::string& state = {});
    void SetScreen(const OpenRequest& data) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    Ref<FittingModel> figure;
    Ref<SceneObject> m_spriteIcon_Duo, m_spriteIcon_Loop;
    Ref<CustomTextMesh> m_textMotionName, m_textState, m_textDesc, m_textPlaceDetail;
};
