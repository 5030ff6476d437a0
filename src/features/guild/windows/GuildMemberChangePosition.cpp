#include "features/guild/windows/GuildMemberChangePosition.h"

#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/FilledText.h"

COMPONENT(GuildMemberChangePosition);

using enum eGuildPosition;

std::string GuildMemberChangePosition::GetTextByPosition(eGuildPosition position) {
    static constexpr int names[] = {0, 260273, 260275, 260274};
    const auto place = static_cast<size_t>(position);
    return place > 0 && place < std::size(names) ? cText::GetText(names[place]) : "";
}

void GuildMemberChangePosition::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("pickPanel", pickPanel);
    f("confirmPanel", confirmPanel);
    f("pickButton", pickButton);
    f("toggleGroup", toggleGroup);
    f("pickText", pickText);
    f("confirmText", confirmText);
    f("currPositionTxt", currPositionTxt);
    f("nextPositionTxt", nextPositionTxt);
    f.Action("ShowPosition", &GuildMemberChangePosition::ShowPosition);
    f.Action("ConfirmPosition", &GuildMemberChangePosition::ConfirmPosition);
    f.Action("Confirm", &GuildMemberChangePosition::Confirm);
    f.Action("Cancel", &GuildMemberChangePosition::CloseIt);
}

void GuildMemberChangePosition::OnWake() {
    toggleGroup->OnChange.Add(this, [this](auto&&) {
        const int chosen = toggleGroup->SelectedIndex(); // order: member, vice master, master
        if (chosen >= 0 && chosen <= 2) newPosition = eGuildPosition(chosen + 1);
        pickButton->SetActive(newPosition != None);
    });
}

void GuildMemberChangePosition::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Game_Popup_GuildChangePosition>(data);
    position = request.position;
    uid = request.uid;
    cid = request.cid;
    charName = request.charName;
    ShowPosition();
}

void GuildMemberChangePosition::ShowPosition() {
    static constexpr int nowText = 262728;
    pickPanel->SetActive(true);
    confirmPanel->SetActive(false);
    pickButton->SetActive(newPosition != None);
    pickText->SetText(FilledText(nowText, {{ReplacingValueType::RANK_NAME, GetTextByPosition(position)}}));
}

void GuildMemberChangePosition::ConfirmPosition() {
    static constexpr int changeText = 263020;
    pickPanel->SetActive(false);
    confirmPanel->SetActive(true);
    confirmText->SetText(
        FilledText(changeText, {{ReplacingValueType::USER_NAME, CustomTextMesh::StripSymbols(charName)}}));
    currPositionTxt->SetText(GetTextByPosition(position));
    nextPositionTxt->SetText(GetTextByPosition(newPosition));
}

void GuildMemberChangePosition::Confirm() {
    static constexpr int notFreeText = 260287;
    const auto guilds = GuildManager::Instance();
    const auto close = Bound(this, [this] { CloseIt(); });
    const bool isFull = guilds->GetViceMasterCount() >= BasisType::GUILD_PART_MASTER_LIMIT->GetInt();
    if (newPosition == position || (newPosition == ViceMaster && isFull))
        return OrvaneUIManager::YesPopup(notFreeText, close);
    if (newPosition == Master) guilds->RequestGuildMasterChange(uid, cid, charName, close);
    else guilds->RequestGuildGrantPartMaster(newPosition == ViceMaster, uid, cid, close);
}

void GuildMemberChangePosition::OnDestroy() {
    OnEnd();
    OrvaneUIBase::OnDestroy();
}

void GuildMemberChangePosition::CloseIt() { Destroy(Ref(&Object())); }
