#include "features/dungeon/party/DungeonRewardCard.h"

#include "engine/Clock.h"
#include "game/Window.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/Gifts.h"
#include "ground/ui/widgets/effects/UIAnimations.h"

COMPONENT(DungeonRewardCard);

static constexpr int NothingText = 263381;
static constexpr float HalfTurn = 180;

void DungeonRewardCard::OnWake() {
    front->SetActive(false);
    // or else the front would be mirrored after the card has turned over
    front->SetLocalRotation(Quaternion::Euler(0, HalfTurn, 0));
}

void DungeonRewardCard::Init(int index, Action onClick) {
    Index = index;
    OnClickAction = std::move(onClick);
}

void DungeonRewardCard::Open(const DungeonRewardMember& member, Action onOpened) {
    if (std::exchange(IsOpened, true)) return;
    ShowReward(member);
    CoroutineManager::Instance()->AddCoroutine(this, Turn(std::move(onOpened)));
}

void DungeonRewardCard::ShowReward(const DungeonRewardMember& member) {
    isEmptyReward = !member.reward;
    itemName->SetText(isEmptyReward ? cText::GetText(NothingText) : Constants::GetGiftName(*member.reward));
    if (member.reward) {
        slot = Instantiate(CommonSlotTemplate(), slotPos);
        slot->Object().SetLocalPosition({});
        slot->Init(member.reward);
    }
    textNickName->SetText(
        Format("[FE2FFE2F]Lv.{0}[/c] {1}", member.level, CustomTextMesh::StripSymbols(member.nickName)));
    textNickName->ForceRebuild();
    textNickName->ForceAlpha(0);
}

Routine DungeonRewardCard::Turn(Action onOpened) {
    for (float turned = 0; turned < HalfTurn; turned += rotationSpeed * Clock::UnscaledDeltaTime()) {
        CardTrans->SetLocalRotation(Quaternion::Euler(0, turned, 0));
        front->SetActive(turned >= HalfTurn / 2);
        co_yield nullptr;
    }
    CardTrans->SetLocalRotation(Quaternion::Euler(0, HalfTurn, 0));
    front->SetActive(true);
    UIAnimationSystem::StartAnimation(this, charInfoAnim, nullptr);
    co_yield CoroutineManager::Wait(1);
    onOpened(this);
}

void DungeonRewardCard::Sparkle() { fx->SetActive(true); }

void DungeonRewardCard::NameFields(Fields& f) {
    f("rotationSpeed", rotationSpeed);
    f("CardTrans", CardTrans);
    f("front", front);
    f("slotPos", slotPos);
    f("fx", fx);
    f("textNickName", textNickName);
    f("itemName", itemName);
    f("charInfoAnim", charInfoAnim);
    f.Action("OnClick", &DungeonRewardCard::OnClick);
}
