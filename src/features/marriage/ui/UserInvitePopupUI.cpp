#include "features/marriage/ui/UserInvitePopupUI.h"

#include "engine/Format.h"
#include "game/Window.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/controls/CommonButton.h"

COMPONENT(UserInviteSlot);
COMPONENT(UserInvitePopupUI);

static constexpr float TabWidth = 363, TabSpace = 33;

void UserInviteSlot::NameFields(Fields& f) {
    f("jobIcon", jobIcon);
    f("characterIcon", characterIcon);
    f("infoText", infoText);
    f("battlePowerText", battlePowerText);
    f("detailButton", detailButton);
    f("inviteButton", inviteButton);
}

void UserInviteSlot::SetData(const UserInviteData& player) {
    currentInviteData = player;
    infoText->SetText(player.InfoText());
    GameObjectUtils::SetJobIcon(jobIcon, player.JobType);
    GameObjectUtils::SetFaceIcon(characterIcon, player.JobType, player.GenderType);
    battlePowerText->Object().SetActive(player.BattlePower > 0); // unknown if the player has just left
    battlePowerText->SetText(FilledText(ValueTexts::BattlePower, {{ReplacingValueType::VALUE, player.BattlePower}}));
    const auto wire = [this](const Ref<CommonButton>& button, OnInvite UserInviteSlot::*handler) {
        button->Init(this, [this, handler] {
            if (const OnInvite call = this->*handler) call(UserInviteData(currentInviteData));
        });
    };
    wire(detailButton, &UserInviteSlot::OnDetailButtonClick);
    wire(inviteButton, &UserInviteSlot::OnInviteButtonClick);
}

void UserInvitePopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("tabs", tabs);
    f("wrapContent", wrapContent);
    f("playerCountText", playerCountText);
}

void UserInvitePopupUI::SetScreen(const OpenRequest& data) {
    OrvaneUIPopup::SetScreen(data);
    const auto& request = RequestAs<CreateData>(data);
    onDetail = request.Get<OnInvite>(OnDetail);
    onInvite = request.Get<OnInvite>(OnInviteClick);
    maxCount = request.Get<int>(MaxCount);
    if (!wrapContentHelper) {
        wrapContentHelper = wrapContent->ToHelper<UserInviteSlot, UserInviteData>();
        tabs->OnChange.Add(this, [this](const auto&) { OnTabChanged(); });
    }
    SetUserCount(0);
    userInvites.clear();
    SetUserInviteDictionary(request.Get<UserInviteLists>(Lists));
}

void UserInvitePopupUI::SetUserInviteDictionary(UserInviteLists lists) {
    const int tab = userInvites.size() == lists.size() ? std::max(tabs->SelectedIndex(), 0) : 0;
    userInvites = std::move(lists);
    if (userInvites.empty()) {
        OrvaneUIManager::DebugPopup("Key가 비어있어 탭을 만들 수 없습니다.");
        return Close();
    }
    tabs->SetDynamicTab(static_cast<int>(userInvites.size()), TabWidth, TabSpace, false);
    for (int i = 0; const auto& each : userInvites) tabs->SetText(i++, each.first);
    tabs->SetSelectedIndex(tab);
    OnTabChanged();
}

/// The list creates its rows when they are first needed, so set their callbacks here.
void UserInvitePopupUI::OnTabChanged() {
    const int tab = tabs->SelectedIndex();
    if (tab < 0 || tab >= std::ssize(userInvites)) return;
    const auto& players = userInvites[static_cast<size_t>(tab)].second;
    wrapContentHelper->SetData(players, false);
    for (const auto& slot : wrapContentHelper->GetCompList()) {
        slot->OnDetailButtonClick = onDetail;
        slot->OnInviteButtonClick = onInvite;
    }
}

void UserInvitePopupUI::SetUserCount(int count) {
    playerCountText->SetText(Format("[f40]{0}[/f]/{1}", std::min(count, maxCount), maxCount));
}
