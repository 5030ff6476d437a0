#include "features/dungeon/party/MultiDungeonResult_RankingUI.h"

#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "features/dungeon/party/MultiDungeonResultUI.h"
#include "game/Window.h"
#include "ground/ui/widgets/text/CountdownText.h"
#include "user/character/OwnData.h"
#include "user/chat/ChatData.h"

#include <algorithm>

COMPONENT(Dungeon_Result_Slot);
COMPONENT(MultiDungeonResult_RankingUI);

static constexpr int LeavingInText = 260195;
static constexpr const char* CountdownSound = "TextChangeAnimation";

void Dungeon_Result_Slot::Init(const DungeonRewardMember& member) {
    rank->SetText(std::to_string(member.rank));
    playerName->SetText(ChatText::ShownName(member.nickName));
    killCount->SetText(std::to_string(member.killCount));
    Damage->SetText(Format("{0:n0}", member.accrueDamage));
    myEffect->SetActive(IsOwnCharacter(member.cid));
}

void Dungeon_Result_Slot::NameFields(Fields& f) {
    f("rank", rank);
    f("playerName", playerName);
    f("killCount", killCount);
    f("Damage", Damage);
    f("myEffect", myEffect);
}

void MultiDungeonResult_RankingUI::SetScreen(const OpenRequest& data) {
    resultUI = Object().GetInParents<MultiDungeonResultUI>();
    remainTimeAnimation->animationName = CountdownSound;
    remainTimeAnimation->contents = cText::GetText(LeavingInText);
    remainTimeText->SetText(Format(remainTimeAnimation->contents, static_cast<int>(remainTimeAnimation->time) + 1));

    rewardMemberList = RequestAs<Window_MultiDungeonResult_Ranking>(data).rewardList;
    std::ranges::stable_sort(rewardMemberList, std::greater(), &DungeonRewardMember::accrueDamage);
    for (size_t i = 0; i < rewardMemberList.size(); i++) rewardMemberList[i].rank = static_cast<int>(i) + 1;
    for (size_t i = 0; i < resultSlotArr.size(); i++) {
        resultSlotArr[i]->Object().SetActive(i < rewardMemberList.size());
        if (i < rewardMemberList.size()) resultSlotArr[i]->Init(rewardMemberList[i]);
    }
    ShowGameTime();
    for (const auto& each : titleShowingAnimation->targetSprites) each->SetAlpha(0);
    for (const auto& each : titleShowingAnimation->targetTexts) {
        each->ForceRebuild();
        each->ForceAlpha(0);
    }
    UIAnimationSystem::StartAnimation(this, titleShowingAnimation, this);
}

void MultiDungeonResult_RankingUI::ShowGameTime() {
    const auto scene = GameScene_PlayDungeon::Current();
    if (!scene) return;
    const int seconds = static_cast<int>(scene->dungeonFinishTime - scene->dungeonStartTime);
    GameTimeText->SetText(Format("{0}:{1:00}", seconds / 60, seconds % 60));
}

void MultiDungeonResult_RankingUI::SendAnimationMessage(const std::string& animationName, const std::string& message) {
    if (animationName == CountdownSound && message == "Finished")
        resultUI->GotoState(&resultUI->UIState_RewardSelect,
                            std::make_shared<Window_MultiDungeonResult_RewardSelect>(rewardMemberList));
}

void MultiDungeonResult_RankingUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("titleText", titleText);
    f("GameTimeText", GameTimeText);
    f("remainTimeText", remainTimeText);
    f("resultSlotArr", resultSlotArr);
    f("titleShowingAnimation", titleShowingAnimation);
    f("remainTimeAnimation", remainTimeAnimation);
}
