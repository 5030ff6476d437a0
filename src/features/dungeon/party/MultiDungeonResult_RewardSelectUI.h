#pragma once
#include "engine/net/GSObject.h"
#include "features/dungeon/party/DungeonMember.h"
#include "ground/ui/framework/windows/OrvaneUIBase.h"

#include <deque>

class CustomTextMesh;
class DungeonRewardCard;
class GameScene_PlayDungeon;
class GiftSlots;
class Kit2dUIItem;
struct ResultCode;

/// The reward cards at the end of a party dungeon. The rewards are already fixed: choosing a card only decides where a
/// member's reward is shown. The remaining cards open automatically after a while.
class MultiDungeonResult_RewardSelectUI : public OrvaneUIBase {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnFrame() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void ShowFixedRewards();
    void MakeCards();
    Routine SlideIn();

    void OnPlayerSelect(const DungeonRewardCard& card);
    void OnResult_PlayerSelect(bool isSuccess, const Record& reply, const ResultCode* code);
    bool OpenCard(DungeonPick pick); // does nothing if the card is open, or the member already has one
    Routine SparkleLater(Ref<DungeonRewardCard> card);
    Routine OpenTheRest();
    void OnCardOpen();
    Routine LeaveLater();

    void OnClickExit();
    void OnClickGoToRoom();
    void ExitDungeon();
    void GoToRoom();
    void CloseResult();

    Ref<class MultiDungeonResultUI> resultUI;
    Ref<GameScene_PlayDungeon> dungeonScene;
    DungeonRewards rewardList; // sorted by rank
    std::vector<Ref<DungeonRewardCard>> cardSlotList;
    std::vector<int> notOpenCIDList;        // also sorted by rank
    std::deque<DungeonPick> m_OpenCardList; // waiting picks; one is shown per frame
    size_t openCount = 0;
    double startTime = 0;
    bool startCardSelect = false; // during the countdown
    bool isCardSelect = false;    // the player has picked, even if the reply is pending
    bool isOver = false;
    Routine leaving;

    Ref<SceneObject> titleHolder, cardHolder, buttonsGO, BonusMessage;
    Ref<DungeonRewardCard> rewardCardTemplate;
    Ref<CustomTextMesh> remainTimeText, toRoomBtn;
    Ref<Kit2dUIItem> toRoomUIButton;
    Ref<GiftSlots> fixedRewards;
};
