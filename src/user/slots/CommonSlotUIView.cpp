#include "user/slots/CommonSlotUIView.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(CommonSlotUIView);

void CommonSlotUIView::NameFields(Fields& f) {
    f("MainSlot", m_MainSlot);
    f("Frame", m_spriteBackground_Far);
    f("GradeFrame", m_spriteBackground_Grade);
    f("Badge", m_spriteIcon_Grade);
    f("Icon", m_spriteIcon_TargetItem);
    f("Level", m_textLeftBottom);
    f("Count", m_textRightBottom);
    f("CountPlate", lowerRightBackPanel);
    f("Name", m_itemText);
    f("New", m_objNewIcon);
    f("Lock", m_lock);
    f("Equipped", m_equip);
    f("Enchantable", enchantableIcon);
    f("Selected", m_select);
    f("Mask", m_mask);
    f("Add", m_add);
    f("AddText", m_addTMesh);
    f("Better", m_upArrow);
    f("Worse", m_downArrow);
    f("Bonus", m_buffArrow);
    f("Remove", m_btnCancle);
    f("Center", centerText.root);
    f("CenterText", centerText.text);
    f("WearText", m_wearText);
    f("GenderText", m_sexText);
    f("JobText", m_jobText);
    f("LevelText", m_levelText);
    f("constraints", m_constraints);
    f("slotTexts", slotTexts);
}

void CommonSlotUIView::CenterText::Show(std::string_view textToShow, Color upperTextColor, Color lowerTextColor) {
    root->SetActive(true);
    text->SetText(textToShow);
    text->SetColor(upperTextColor, lowerTextColor);
}
