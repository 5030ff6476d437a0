#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

class CustomTextMesh;
class FittingModel;
class SocialMotionPopup;
class SocialMotionSlot;
struct SocialMotionData;

/// A scrolling list of all motions, with the player's own first.
struct SocialMotionSlotList {
    using OnClick = std::function<void(SocialMotionSlot&)>;
    Ref<Kit2dUIScrollableArea> m_ScrollArea;
    Ref<SocialMotionSlot> m_SlotTemplate;
    std::vector<Ref<SocialMotionSlot>> slots;
    void Show(OnClick click);
    void NameFields(Fields& f);
};

/// Base class for panels of the motion window. A panel returns to that window when it closes, and uses it to play
/// motions.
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

/// Edits the quick slots; there is one for each kind of motion.
class SocialMotionPopup_Edit : public SocialMotionPanel {
public:
    enum class E_EDIT_STATE : int { READY = 0, EDITING = 1 }; // EDITING: a quick slot is selected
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

/// Shows a motion on a model of the hero, with its details.
class SocialMotionPopup_Preview : public OrvaneUIPopup {
public:
    /// Null clears the preview. `state` is a text for the player.
    void InitByData(const SocialMotionData* motion, const std::string& state = {});
    void SetScreen(const OpenRequest& data) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    Ref<FittingModel> figure;
    Ref<SceneObject> m_spriteIcon_Duo, m_spriteIcon_Loop;
    Ref<CustomTextMesh> m_textMotionName, m_textState, m_textDesc, m_textPlaceDetail;
};
