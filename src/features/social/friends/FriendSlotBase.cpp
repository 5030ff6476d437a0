#include "features/social/friends/FriendSlotBase.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/requests/Game_Popup_FriendDetail.h"

void FriendSlotBase::NameFields(Fields& f) {
    f.Optional("onOffControl", onOffControl);
    f.Optional("offLineMessage", offLineMessage);
    f("m_textInfo", m_textInfo);
    f("jobIcon", jobIcon);
    f("m_spriteFace", m_spriteFace);
    f.Action("OnDetailPopup", &FriendSlotBase::OnDetailPopup);
}

void FriendSlotBase::Init(const Friend& Data) {
    m_FriendData = Data;
    m_textInfo->SetText(Data->GetInfoString());
    if (onOffControl) {
        onOffControl->SetActive(Data->m_bIsOn());
        UpdateOffLineMessage();
    }
    GameObjectUtils::SetJobIcon(jobIcon, Data->m_nJob);
    GameObjectUtils::SetFaceIcon(m_spriteFace, Data->m_nJob, Data->m_nGender);
}

void FriendSlotBase::OnDetailPopup() {
    Game_Popup_FriendDetail::Open(m_FriendData->m_nUid, m_FriendData->m_nCid, m_FriendData->m_strName);
}

void FriendSlotBase::UpdateOffLineMessage() {
    static constexpr int texts[] = {262782, 262782, 262783, 262784, 262785, 262786, 262787, 262788}, justNow = 262789;
    const bool isAway = !m_FriendData->m_bIsOn() && m_FriendData->m_nLastLogin != -1;
    offLineMessage->Object().SetActive(isAway);
    if (!isAway) return;
    const int64_t seconds = m_FriendData->m_nLastLogin / 1000;
    const int64_t days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
    if (seconds < 60) return offLineMessage->SetText(cText::GetText(justNow));
    offLineMessage->SetText(FilledText(
        texts[(minutes > 1) + 2 * (hours > 0) + 4 * (days > 0)],
        {{ReplacingValueType::DAY, days}, {ReplacingValueType::HOUR, hours}, {ReplacingValueType::MINUTE, minutes}}));
}
