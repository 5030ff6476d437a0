#include "game/character/player/controls/AutoButtonUI.h"

#include "engine/Fields.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/Gathering.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hub/GameScene_Base.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/requests/Game_Popup_NPC_Auto.h"
#include "user/saved/PlayerPrefsManager.h"

COMPONENT(AutoButtonUI);

static constexpr int FindNpcText = 261979, AutoText = 260923;

void AutoButtonUI::NameFields(Fields& f) {
    f("autoButton", autoButton);
    f("autoImageAnim", autoImageAnim);
    f("autoMoveText", autoMoveText);
}

void AutoButtonUI::Init() {
    autoImageAnim->SetActive(false);
    const auto characters = CharacterManager::Instance();
    characters->OnCreatePlayerCharacter.Add(this, &AutoButtonUI::StartToListenAutoSystemEvent);
    characters->OnRemoveCharEvent.Add(this, [this](int cid) {
        const auto leaving = CharacterManager::Instance()->GetPlayerCharacterInit(cid);
        if (!leaving || !leaving->IsPlayer()) return;
        StopToListenAutoSystemEvent();
        DeactivateAutoButton();
    });
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, &AutoButtonUI::SetAutoBtnText);
    autoButton->OnClick.Add(this, &AutoButtonUI::HandleAutoClickEvent);
    StartToListenAutoSystemEvent(); // the HUD may be rebuilt while the hero exists
    SetAutoBtnText();
}

void AutoButtonUI::BeforePlacementDestroy() {
    CharacterManager::Instance()->OnCreatePlayerCharacter.RemoveOwner(this);
    CharacterManager::Instance()->OnRemoveCharEvent.RemoveOwner(this);
    StopToListenAutoSystemEvent();
}

void AutoButtonUI::StartToListenAutoSystemEvent() {
    StopToListenAutoSystemEvent();
    const auto player = OwnCharacter();
    if (!player) return;
    heard = player->playerAI;
    heard->OnAutoStart.Add(this, &AutoButtonUI::ActivateAutoButton);
    heard->OnAutoEnd.Add(this, &AutoButtonUI::DeactivateAutoButton);
}

void AutoButtonUI::StopToListenAutoSystemEvent() {
    if (!heard) return;
    heard->OnAutoStart.RemoveOwner(this);
    heard->OnAutoEnd.RemoveOwner(this);
    heard = nullptr;
}

void AutoButtonUI::Show(bool on, AUTO_TYPE type) {
    autoType = type;
    if (std::exchange(_isAutoMode, on) == on) return;
    autoImageAnim->SetActive(on);
    OnChangeAutoMove(on);
}

void AutoButtonUI::SetAutoBtnText() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    const bool inTown = map && map->eMapInfoType == MapInfoType::SAFETY_ZONE;
    autoMoveText->SetText(cText::GetText(inTown ? FindNpcText : AutoText));
}

void AutoButtonUI::StopAutoMode() {
    OnPlayerRequestStopAuto();
    if (const auto player = OwnCharacter(); player && _isAutoMode) player->playerAI->StopAuto();
}

void StopAutoPlay() {
    const auto hud = BattleFieldUI::Instance();
    if (hud && hud->autoButtonUI) hud->autoButtonUI->StopAutoMode();
}

void AutoButtonUI::HandleAutoClickEvent() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    const auto player = OwnCharacter();
    if (IsHeroGathering() || !map || DoubleTap::IsSecondHalf()) return;
    if (player && player->CharacterState().isAttacking && !_isAutoMode) return;
    if (player && player->CharacterState().IsProposing) return OrvaneUIManager::YesPopup(AutoPlay::ProposingText);
    if (map->eMapInfoType == MapInfoType::SAFETY_ZONE && !_isAutoMode)
        return void(OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_NPC_Auto>()));
    if (!player) return;

    const bool inDungeon = map->eMapInfoType == MapInfoType::DUNGEON;
    if (inDungeon) PlayerPrefsManager::SetMultiDungeonStateAuto(!_isAutoMode);
    if (_isAutoMode) return StopAutoMode();
    if (map->eMapInfoType == MapInfoType::HOUSE) return;
    const auto scene = GameScene_Base::Current();
    if (!scene || !scene->MoveOn()) player->playerAI->StartAutoFight(AutoPlay::AnyMonster);
}
