#pragma once
#include "engine/SceneObject.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// The visible parts of a CommonSlot (Kit/Slot).
class CommonSlotUIView : public Component {
public:
    struct CenterText {
        Ref<SceneObject> root;
        Ref<CustomTextMesh> text;
        void Show(std::string_view textToShow, Color upperTextColor, Color lowerTextColor);
        void Show(std::string_view textToShow, Color color = {1, 1, 1, 1}) { Show(textToShow, color, color); }
        void Hide() { root->SetActive(false); }
    };

    Ref<SceneObject> m_MainSlot; // everything that is hidden in an empty slot
    Ref<Kit2dSlicedSprite> m_spriteBackground_Far, m_spriteBackground_Grade, m_spriteIcon_Grade, m_equip;
    Ref<Kit2dSprite> m_spriteIcon_TargetItem, lowerRightBackPanel, enchantableIcon;
    Ref<CustomTextMesh> m_textLeftBottom, m_textRightBottom, m_itemText, m_addTMesh;
    Ref<CustomTextMesh> m_wearText, m_sexText, m_jobText, m_levelText;
    Ref<SceneObject> m_objNewIcon, m_lock, m_select, m_mask, m_add, m_upArrow, m_downArrow, m_buffArrow;
    std::vector<Ref<SceneObject>> m_constraints; // indexed by CheckEquipResult
    std::vector<Ref<CustomTextMesh>> slotTexts;  // each has its own background
    CenterText centerText;
    Ref<CommonButton> m_btnCancle;

    void NameFields(Fields& f) override;
};
