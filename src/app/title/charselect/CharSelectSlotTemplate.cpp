#include "app/title/charselect/CharSelectUI.h"
#include "app/title/charselect/SelectStateViewData.h"
#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "user/account/AccountDataManager.h"
#include "user/character/CharacterNames.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharSimpleInfo.h"

static constexpr int BeingDeletedText = 262191, DeleteText = 262722;
static constexpr int IsMainCharacterText = 261514, IsInGuildText = 261517, WearsPetsText = 261518;

COMPONENT(CharSelectSlotTemplate);

using enum CharacterSlotState;
using ClientTextExtensions::GetText;

void CharSelectSlotTemplate::NameFields(Fields& f) {
    f("rootObject", rootObject);
    f("mask", mask);
    f("jobIcon", jobIcon);
    f("outLine", outLine);
    f("addIcon", addIcon);
    f("deleteTimerBG", deleteTimerBG);
    f("mainCharIcon", mainCharIcon);
    f("lvTxt", lvTxt);
    f("nickName", nickName);
    f("deleteTimer", deleteTimer);
    f("addTxt", addTxt);
    f("selectBtn", selectBtn);
    f("deleteBtn", deleteBtn);
}

void CharSelectSlotTemplate::SetData(Ref<SelectStateViewData> entry) {
    data = entry;
    selectBtn->Init(this, &CharSelectSlotTemplate::OnClickSelectBtn);
    deleteBtn->Init(this, &CharSelectSlotTemplate::OnClickDeleteBtn);
    SelectStateViewData::selData->Subscribe(this, [this](const Ref<SelectStateViewData>& selected) {
        if (!selected) return;
        TweenOnSelect(selected->slot->slotIndex);
        EnableOutLine(selected == data);
    });
}

void CharSelectSlotTemplate::OnClickSelectBtn() {
    if (data->state != EMPTY) return SelectStateViewData::selData->SetValueAndNotify(data);
    if (const int refusal = CharacterNames::RefusalOfAnother()) return OrvaneUIManager::YesPopup(refusal);
    data->parentUI->ChangeUIView(uiViewType::CREATE);
}

void CharSelectSlotTemplate::OnClickDeleteBtn() {
    if (data->state != PLAYABLE && data->state != DELETABLE) return;
    const int cid = data->info->cid;
    const int refusal = cid == AccountDataManager::Instance()->MainCharCID ? IsMainCharacterText
                        : data->info->m_bOnGuild()                         ? IsInGuildText
                        : !data->ucd->UserPetList.empty()                  ? WearsPetsText
                                                                           : 0;
    if (refusal) OrvaneUIManager::YesPopup(refusal);
    else if (data->state == DELETABLE) data->AskToCompleteDeletion();
    else
        OrvaneUIManager::YesNoPopup(FilledText(DeleteText, {{ReplacingValueType::USER_NAME, data->info->name}}),
                                    [cid] { AccountDataManager::Instance()->RequestCharDelete_Pre(cid); });
}

static Tween Enable(Ref<Kit2dSprite> sprite, bool enable) {
    return Tweens::Fade(sprite, enable ? 1 : 0, enable ? 0.3f : 0.15f);
}

void CharSelectSlotTemplate::Refresh() {
    SetText();
    refreshSeq.JumpToEnd();
    const CharacterSlotState state = data->state;
    deleteBtn->m_collButton->SetEnabled(state == PLAYABLE);
    if (data->ucd) {
        GameObjectUtils::SetJobSelectIcon(jobIcon, data->ucd->Job(), data->ucd->Gender);
        jobIcon->SetAlpha(0);
    }
    refreshSeq = Tweens::Sequence(this)
                     .Append(Enable(mask, state == LOCKED || state == DELETABLE))
                     .Join(Enable(jobIcon, state != EMPTY))
                     .Join(Enable(deleteTimerBG, state == LOCKED))
                     .Join(Enable(addIcon, state == EMPTY))
                     .Join(Enable(mainCharIcon, data->IsMainChar))
                     .Join(Enable(deleteBtn->m_spriteButton, state == PLAYABLE));
}

void CharSelectSlotTemplate::SetText() {
    const auto& ucd = data->ucd;
    addTxt->Object().SetActive(!ucd);
    lvTxt->SetText(ucd ? Format("LV.{0}", data->info->level) : "");
    nickName->SetText(!ucd                                ? ""
                      : SelectStateViewData::HidesNames() ? GetText(ClientText::UNKNOWN_PLAYER_NAME_001)
                                                          : ucd->FullName());
}

void CharSelectSlotTemplate::OnLateFrame() {
    std::string text = data->state == LOCKED || data->state == DELETABLE ? cText::GetText(BeingDeletedText) : "";
    if (data->state == LOCKED)
        text = Format("{0} {1}:{2}", text, data->info->m_nDeleteWaitingTime() / 3'600'000,
                      data->info->m_strWaitingTime_Minute());
    if (text != deleteTimer->g_TextMesh->Text()) deleteTimer->SetText(text);
}

// The other slots move aside for the selected one.
void CharSelectSlotTemplate::TweenOnSelect(int selectedIndex) {
    const bool isSelected = selectedIndex == slotIndex;
    const float size = isSelected && data->info ? 1.05f : 1;
    const Vector3 place{isSelected ? -1.f : 0.f, static_cast<float>(selectedIndex - slotIndex), 0};
    mainSeq.Kill();
    mainSeq = Tweens::Sequence(this)
                  .Append(Tweens::Move(rootObject, place, 0.2f))
                  .Join(Tweens::Scale(rootObject, {size, size, size}, 0.3f).SetDelay(0.1f));
}

void CharSelectSlotTemplate::EnableOutLine(bool enable) {
    outLineSeq.Kill();
    if (!enable) {
        outLineSeq = Tweens::Fade(outLine, 0, 0.4f);
        return;
    }
    outLine->SetColor({1, 1, 1, 0.5f});
    outLineSeq = Tweens::Sequence(this)
                     .Append(Tweens::Fade(outLine, 1, 1.2f).SetEase(Ease::InQuad))
                     .AppendInterval(1)
                     .Append(Tweens::Fade(outLine, 0.5f, 2))
                     .AppendInterval(0.3f)
                     .SetLoops(Tween::Endless);
}
