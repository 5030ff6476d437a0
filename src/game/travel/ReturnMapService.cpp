#include "game/travel/ReturnMapService.h"

#include "game/quest/QuestCommands.h"
#include "user/character/OwnData.h"

#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hub/Channel.h"
#include "game/hub/FieldEvents.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "user/account/Gains.h"
#include "user/character/UserCharacterData.h"
#include "user/character/WholeGold.h"

using enum ReturnMapServiceResult;

static constexpr int FreeReturnText = 262910, PaidReturnText = 262911;

// Returns the town of the current map. Doesn't use the hero's own pointer to the map, which is replaced when signing
// in.
static const MAPDATA* ReturnTown() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    return map ? MapDataManager::Instance()->GetMAPDataByMapIndex(map->ReturnMapIndex) : nullptr;
}

static void ShowLoading(bool on) {
    if (const auto page = GameSceneManager::Instance()->mapLoadingPageScreen) page->Show(on);
}

bool ReturnMapService::IsFree() const { return OwnData().IsRecallable(); }

int ReturnMapService::GetRemainTime() const {
    return IsFree() ? 0 : static_cast<int>(OwnData().RemainRecallableTime() / 1000);
}

int ReturnMapService::Price() const {
    return IsFree() ? 0 : BasisDataManager::Instance()->GetInt(BasisType::DEFINE_RETURN_PRICE);
}

ReturnMapServiceResult ReturnMapService::Check() const {
    if (character->CharacterState().isDying) return DeadState;
    if (OwnData().Gold() < Price()) return NoGold;
    return OwnChannel().IsMoving() ? MapChanging : Success;
}

ReturnMapServiceResult ReturnMapService::RequestReturnMap() const {
    const ReturnMapServiceResult result = Check();
    if (result == Success) Ask([*this] { SendRequest(); });
    return result;
}

void ReturnMapService::Ask(std::function<void()> onYes) const {
    const MAPDATA* town = ReturnTown();
    if (!town) return;
    if (IsFree())
        OrvaneUIManager::OpenUIControl(
            UIControlType::COMMON_POPUP_YESorNO_NORMAL,
            std::make_shared<CommonPopup_YesOrNo_Normal>(cText::GetText(FreeReturnText), town->Name, onYes));
    else if (const auto question = OrvaneUIManager::OpenUIControl(
                 UIControlType::COMMON_POPUP_YESorNO_SHOW_PRICE,
                 std::make_shared<CommonPopup_YesOrNo_Show_Price>(cText::GetText(PaidReturnText), town->Name, onYes,
                                                                  TextOf(Price()), PayType::ELLY)))
        Follow(question.Get(), [] { return OwnData().IsRecallable(); }, [*this, question, onYes] {
            question->Close();
            Ask(onYes); // the return has become free: ask again, without a price
        });
}

static void EndAsFailed() {
    OwnChannel().OnResponse(false);
    ShowLoading(false);
}

void ReturnMapService::SendRequest() const {
    if (!character || !OwnChannel().OnChoice()) return;
    const auto request = std::make_shared<GSObject>();
    request->PutInt("1", Price());
    StopAutoPlay();
    ShowLoading(true);
    const auto onReply = [*this](bool isSuccess, const std::shared_ptr<GSObject>& reply, const ResultCode* code) {
        if (isSuccess) return OnReturned(*reply);
        EndAsFailed();
        if (code == ResultCode::PLAYER_ALREADY_DIE && character) character->playerHealth->StartPlayDeath(0);
    };
    if (!Protocol::REQUEST_RETURN_TOWN->Send(request, onReply)) EndAsFailed();
}

// The map itself changes later, when its data arrives.
void ReturnMapService::OnReturned(const GSObject& reply) const {
    OwnData().SetRemainRecallableTime(BasisDataManager::Instance()->GetInt(BasisType::DEFINE_RETURN_TIME));
    if (character && reply.ContainsKey("2")) character->playerHealth->SetHP(reply.GetInt("2"));
    if (reply.ContainsKey("8")) SetWholeGold(reply.GetInt("8"));

    if (reply.ContainsKey("3") && reply.ContainsKey("4") && reply.ContainsKey("5"))
        NextMap() = {reply.GetInt("3"), 0, reply.GetInt("4"), reply.GetInt("5")};
    else if (const MAPDATA* town = ReturnTown()) NextMap() = RequestMapData(*town);
    if (reply.ContainsKey("pq")) QuestCommands::NewFieldOpenMissionProcess(reply.GetInt("pq"), NextMap().mapIndex);
    InField().OnPlayerExit();
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_USE_RETURN, E_AUDIO_CLIP_GROUP::Stop);
}
