#include "game/travel/CommonUtilScene.h"

#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hub/Channel.h"
#include "game/hub/FieldEvents.h"
#include "game/hub/OtherPlayers.h"
#include "game/quest/QuestCommands.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/monsters/RandomDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

namespace CommonUtil {

/// Returns a value of the reply. A value of the wrong type counts as missing: the request must be ended even if the
/// reply is malformed.
template <class T>
static T ValueOr(const GSObject& reply, const char* key, T whenAbsent) {
    const GSDataWrapper* value = reply.Find(key);
    return value && value->Is<T>() ? value->Get<T>() : whenAbsent;
}

void ProcessChannelInfo(const std::shared_ptr<GSObject>& reply) {
    auto& channel = OwnChannel();
    channel.SetInfo(ValueOr(*reply, "1", -1), ValueOr(*reply, "4", -1), ValueOr(*reply, "6", 0));
    channel.OnResponse(true, static_cast<double>(ValueOr<int64_t>(*reply, "5", 0)));
    RandomDataManager::Instance()->Seed = channel.seedNum;
}

void ProcessAllCharacterInfo(const std::shared_ptr<GSObject>& reply, float extraDelay, const OnCharacter& onEach) {
    if (!reply->ContainsKey("2")) return;
    const float delay = NetworkManager::GetProtocolDelayedTime(reply) + extraDelay;
    OtherPlayers::ProcessCharInfoPackets(*reply->GetGSArray("2"), false, delay, onEach);
}

void ProcessExitToField(const std::shared_ptr<GSObject>& reply) {
    NextMap() = {ValueOr(*reply, "3", 0), 0, ToInt(ValueOr(*reply, "1", 0.f)), ToInt(ValueOr(*reply, "2", 0.f))};
    InField().OnPlayerExit();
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
