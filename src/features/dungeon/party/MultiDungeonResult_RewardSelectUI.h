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

/// The cards at the end of a party dungeon. What each member gets is settled; a pick only decides which card shows it.
/// Cards that nobody picks in time turn over by themselves.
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
    bool OpenCard(DungeonPick pick); // nothing for one who has none, or for a card that is open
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
    DungeonRewards rewardList; // by rank
    std::vector<Ref<DungeonRewardCard>> cardSlotList;
    std::vector<int> notOpenCIDList; // by rank too
    std::deque<DungeonPick> m_OpenCardList; // picks that wait, one a frame
    size_t openCount = 0;
    double startTime = 0;
    bool startCardSelect = false; // the countdown runs
    bool isCardSelect = false;    // the own pick waits for its answer, or counts
    bool isOver = false;
    Routine leaving;

    Ref<SceneObject> titleHolder, cardHolder, buttonsGO, BonusMessage;
    Ref<DungeonRewardCard> rewardCardTemplate;
    Ref<CustomTextMesh> remainTimeText, toRoomBtn;
    Ref<Kit2dUIItem> toRoomUIButton;
    Ref<GiftSlots> fixedRewards;
};
