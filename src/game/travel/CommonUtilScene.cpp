#include "game/travel/CommonUtilScene.h"

#include "user/house/EnterHouse.h"

#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hub/MultiGameManager.h"
#include "game/hud/notices/TellInField.h"
#include "game/menu/BFMenuUI.h"
#include "game/party/PartyManager.h"
#include "game/quest/QuestCommands.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapInfoType.h"
#include "ground/data/tables/monsters/RandomDataManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

namespace CommonUtil {

static const GameScene* SceneOf(MapInfoType kind) {
    switch (kind) {
    case MapInfoType::FIELD:
    case MapInfoType::SAFETY_ZONE: return GameScene::Field;
    case MapInfoType::DUNGEON: return GameScene::MultiDungeon;
    case MapInfoType::HOUSE: return GameScene::House;
    case MapInfoType::PVP: return GameScene::PVP;
    case MapInfoType::LOCAL: return GameScene::LocalDungeon;
    case MapInfoType::WEDDING: return GameScene::Wedding;
    default: return nullptr;
    }
}

void OpenSceneEnterUI(MapInfoType kind, int uid) {
    if (kind == MapInfoType::DUNGEON || kind == MapInfoType::LOCAL) {
        CloseUIByType(UIControlType::MENU_POPUP_UI);
        const auto request = std::make_shared<CreateData>(UIControlType::MENU_POPUP_UI);
        request->Put("MENU_ITEM_TYPE", BFMenuUI::MenuItemType::DungeonMenu);
        OrvaneUIManager::OpenUIControl(request);
    } else if (kind == MapInfoType::PVP) {
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PVP_MAIN);
    } else if (kind == MapInfoType::HOUSE) {
        const auto own = FindOwnData();
        if (PartyManager::Instance()->g_eFollowingStep != E_PARTY_FOLLOWING_STEP::NONE) {
            TellInField(RefusalTexts::NoHouseWhileFollowing);
        } else if (own) {
            HouseCommands::EnterHouse(uid, own->CID, {});
        }
    }
}

bool CheckExitPortalGameScene(const GameScene* scene, MapInfoType exitKind) {
    return scene == GameScene::House && SceneOf(exitKind) == GameScene::Field;
}

bool CheckIsSameGameScene(MapInfoType kind) {
    return SceneOf(kind) && SceneOf(kind) == GameSceneManager::Instance()->CurScene();
}

bool IsField() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    return !GameSettingsManager::Instance()->IsTimeLimitField && scene != GameScene::MultiDungeon &&
           scene != GameScene::LocalDungeon && scene != GameScene::PVP && scene != GameScene::Wedding;
}

/// A value of another type counts as absent: the request must end whatever the reply holds.
template <class T>
static T ValueOr(const GSObject& reply, const char* key, T whenAbsent) {
    const GSDataWrapper* value = reply.Find(key);
    return value && value->Is<T>() ? value->Get<T>() : whenAbsent;
}

void ProcessChannelInfo(const std::shared_ptr<GSObject>& reply) {
    auto& channel = MultiGameManager::Instance()->channelInfo;
    channel.SetInfo(ValueOr(*reply, "1", -1), ValueOr(*reply, "4", -1), ValueOr(*reply, "6", 0));
    channel.OnResponse(true, static_cast<double>(ValueOr<int64_t>(*reply, "5", 0)));
    RandomDataManager::Instance()->Seed = channel.seedNum;
}

void ProcessAllCharacterInfo(const std::shared_ptr<GSObject>& reply, float extraDelay, const OnCharacter& onEach) {
    if (!reply->ContainsKey("2")) return;
    const float delay = NetworkManager::GetProtocolDelayedTime(reply) + extraDelay;
    MultiGameManager::Instance()->ProcessCharInfoPackets(*reply->GetGSArray("2"), false, delay, onEach);
}

void ProcessExitToField(const std::shared_ptr<GSObject>& reply) {
    const auto hub = MultiGameManager::Instance(); // without a map it connects anew, which leads to one
    hub->requestMapData = {ValueOr(*reply, "3", 0), 0, ToInt(ValueOr(*reply, "1", 0.f)),
                           ToInt(ValueOr(*reply, "2", 0.f))};
    hub->OnPlayerExit();
    const auto player = OwnCharacter();
    if (!player || !player->playerHealth)
        return OrvaneUIManager::DebugPopup("던전, 결혼식장 퇴장 중에 유저의 PlayerCharacterInit가 완전하지 못합니다.");
    player->playerHealth->ResetStatus(ValueOr(*reply, "4", -1), 0, ValueOr(*reply, "5", 0));
}

void GoToCharacterList(bool always) {
    QuestCommands::Send_REQUEST_GOTO_CHAR_LIST([always](bool isSuccess, const Record&, const ResultCode*) {
        if (!isSuccess && !always) return;
        GameSceneManager::Instance()->LoadScene(GameScene::Lobby);
        GameSettingsManager::Instance()->DeleteGameWorld(true);
    });
}

} // namespace CommonUtil
