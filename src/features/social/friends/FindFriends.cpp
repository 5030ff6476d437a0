#include "features/social/friends/FindFriends.h"

#include "game/Window.h"
#include "game/friends/FriendManager.h"
#include "ground/core/PerHero.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/popups/TellBriefly.h"

COMPONENT(RecommendFriendSlot);
COMPONENT(FindFriends);

static constexpr int TextFoundAlready = 261525, TextNoName = 261526, TextNotFound = 260414, TextAskedAlready = 261524,
                     TextSomeAsked = 263017, TextAllAsked = 260378;

static PerHero<bool> g_bAskAllSended;

void RecommendFriendSlot::NameFields(Fields& f) {
    FriendSlotBase::NameFields(f);
    f("askFriendship", askFriendship);
    f("askedMark", askedMark);
    f("friendMark", friendMark);
    f.Action("OnAskFriendShip", &RecommendFriendSlot::OnAskFriendShip);
}

void RecommendFriendSlot::ShowWhetherFriend(bool isFriend) {
    friendMark->SetActive(isFriend);
    ShowWhetherAsked();
}

void RecommendFriendSlot::ShowWhetherAsked() {
    const bool isAsked = FriendManager::Instance()->IsAsked(Data()->m_nCid);
    askFriendship->SetActive(!isAsked && !IsFriend());
    askedMark->SetActive(isAsked && !IsFriend());
}

bool RecommendFriendSlot::IsFriend() const { return friendMark->ActiveSelf(); }
bool RecommendFriendSlot::CanBeAsked() const { return askFriendship->ActiveSelf(); }

void RecommendFriendSlot::OnAskFriendShip() {
    FriendManager::Instance()->Request_RequestFriend(Data()->m_nUid, Data()->m_nCid, Data()->m_strName, true);
}

void FindFriends::NameFields(Fields& f) {
    slots.NameFields(f);
    f("inputName", inputName);
    f("m_btnSearch", m_btnSearch);
    f("askAllButton", askAllButton);
    f("friendNum", friendNum);
    f.Action("AskAllButton", &FindFriends::AskAllButton);
}

void FindFriends::OnWake() {
    m_btnSearch->Init(this, &FindFriends::FindFriendByName);
    m_btnSearch->SetBlock(inputName->Text().empty());
    inputName->OnTextChange.Add(this, [this](auto&&) { m_btnSearch->SetBlock(inputName->Text().empty()); });

    FriendManager& friends = *FriendManager::Instance();
    friends.OnSuccess_SearchFriend.Add(this, [this](const Friend& found) { Show({found}); });
    friends.OnFail_SearchFriend.Add(this, [] { OrvaneUIManager::YesPopup(TextNotFound); });
    friends.OnAsked.Add(this, [this] {
        for (const auto& each : slots.list) each->ShowWhetherAsked();
    });
    friends.m_AllFriendList.OnUpdateTotalFriendCount.Add(this, &FindFriends::Repaint_TotalFriend);
    Repaint_TotalFriend();

    RecommendFriendList& recommended = friends.m_RecommendFriendList;
    recommended.OnUpdateList.Add(this, [this, &recommended] { Show(*recommended.MainList); });
    Show(*recommended.MainList);
    if (recommended.WasUpdated) return;
    recommended.RefreshUpdateKey();
    recommended.TryUpdate();
}

void FindFriends::Show(const std::vector<Friend>& players) {
    slots.Show(players);
    for (const auto& each : slots.list) each->ShowWhetherAsked();
    askAllButton->SetBlock(players.empty());
    if (!players.empty()) MarkFriends();
}

void FindFriends::MarkFriends() {
    const NonBlockingRequests nonBlocking;
    FriendManager::AskForFriends(Bound(this, [this](const std::set<int>& friends) {
        for (const auto& each : slots.list) each->ShowWhetherFriend(friends.contains(each->Data()->m_nCid));
        askAllButton->SetBlock(std::ranges::all_of(slots.list, [](const auto& each) { return each->IsFriend(); }));
    }));
}

/// Called when a friendship has begun or ended, or more friends have been loaded.
void FindFriends::Repaint_TotalFriend() {
    friendNum->SetText(FriendManager::Instance()->GetTotalFriendCountString());
    if (!slots.list.empty()) MarkFriends();
}

static int WhyNotToSearch(const std::string& name) {
    const Friend found = FriendManager::Instance()->m_LastSearchedFriend;
    if (found && found->m_strName == name) return TextFoundAlready;
    if (name.empty()) return TextNoName;
    if (name.find(' ') != name.npos) return RefusalTexts::NameWithSpaces;
    return CommonUtil::IsUsableName(name) ? 0 : RefusalTexts::BadWord;
}

void FindFriends::FindFriendByName() {
    const std::string name = inputName->Text();
    if (const int why = WhyNotToSearch(name)) OrvaneUIManager::YesPopup(why);
    else FriendManager::Instance()->Request_SearchFriend(name);
}

// Asking all listed players for their friendship.

namespace {
/// Counts successful requests, and reports the total once. Destroyed after the last reply or when the connection is
/// lost.
struct WholeRequest {
    int asked = 0, answered = 0, succeeded = 0;
    void Count(bool isSuccess) {
        answered++;
        succeeded += isSuccess;
        if (answered == asked) ShowResult();
    }
    void ShowResult() const {
        if (succeeded == asked) TellBriefly(TextAllAsked);
        else OrvaneUIManager::YesPopup(FilledText(TextSomeAsked, {{ReplacingValueType::COUNT, succeeded}}));
    }
};
} // namespace

void FindFriends::AskAllButton() {
    if (g_bAskAllSended || std::ranges::none_of(slots.list, [](const auto& each) { return each->CanBeAsked(); })) {
        OrvaneUIManager::YesPopup(TextAskedAlready);
        return;
    }
    const auto friends = FriendManager::Instance();
    const auto whole = std::make_shared<WholeRequest>();
    for (const auto& each : slots.list) {
        if (!each->CanBeAsked()) continue;
        const FriendData& player = *each->Data();
        whole->asked += friends->Request_RequestFriend(player.m_nUid, player.m_nCid, player.m_strName, false,
                                                       [whole](bool isSuccess) { whole->Count(isSuccess); });
        if (!friends->HasRoom()) break; // so that the message is only shown once
    }
    g_bAskAllSended = whole->asked > 0;
}
