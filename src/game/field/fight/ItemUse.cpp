#include "game/character/effects/PlayerEffect.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/character/player/PotionsAtOnce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/effects/EffectManager.h"
#include "game/field/fight/Fighters.h"
#include "game/field/fight/Revive.h"
#include "game/hub/FieldPush.h"
#include "game/hud/NotificationUI.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/BuffTimeData.h"
#include "user/items/UserItemData.h"
#include "user/services/PushNotificationManager.h"

using namespace Fighters;

static void AddBuff(const PlayerCharacterInit& character, int buffID, int64_t milliseconds) {
    character.CurrentCharacterData()->AddBuff(
        std::make_shared<BuffTimeData>(BuffDataManager::Instance()->GetBuffDatas(buffID), milliseconds));
}

// Items.

static void Dye(UserCharacterData& wearer, const UserItemData& costume) {
#define ROW(Costume, Color, group, baseType, ...) \
    if (costume.m_Data->m_eItemBaseType == ItemBaseType::baseType) wearer.Set##Color(costume.m_nCostumeDyeingColor());
    if (!costume.m_Data) return;
    COSTUME_SLOTS(ROW)
#undef ROW
}

// The reply to the player's own request also arrives here. It is handled by the code that sent the request.
FIELD_PUSH(REQUEST_USE_ITEM, UserItemUseEventHandler) {
    constexpr int dye = 33, randomDye = 34, buffItem = 38;
    const RecordReader read("use of an item", *push);
    const int kind = read.Get<uint8_t>("t");
    if (kind != dye && kind != randomDye && kind != buffItem) return;
    const auto user = Character(read.Get<int>("1"));
    if (!user || user->IsPlayer()) return;
    if (kind != buffItem) return Dye(*user->CurrentCharacterData(), UserItemData(push->GetGSObject("2")));

    ByteArray buffs(push->GetGSArray("6")->GetByteArray(0)->Bytes);
    buffs.ReadByte(); // skip the owner, which is the same player
    buffs.ReadInt();
    const int buffID = buffs.ReadShort();
    AddBuff(*user, buffID, buffs.ReadLong());
}

// Potions.

void FightResults::Send_Player_ConsumeHpItem() {
    const auto request = std::make_shared<GSObject>();
    request->PutByte("1", static_cast<uint8_t>(UserGameSettings::GetUsePotionCount()));
    Protocol::REQUEST_CONSUME_HP_ITEM->Send(request);
}

FIELD_RESULT(REQUEST_CONSUME_HP_ITEM, OnRequest_Player_ConsumeHpItem) {
    const auto own = OwnCharacter();
    if (!own) return;
    PlayerHPPotion& potion = *own->hpPotion;
    if (!isSuccess) {
        if (code == ResultCode::ALREADY_HP_FULL) own->playerHealth->SetHP_Max();
        if (code == ResultCode::NOT_USED_COMMAND) potion.OnNoneLeft();
        if (code == ResultCode::PLAYER_ALREADY_DIE) own->playerHealth->StartPlayDeath();
        potion.SetIsCoolTime(false);
        potion.SetIsRequesting(false);
        return;
    }
    const int left = push->GetInt("1"), seconds = push->GetInt("2"), added = push->GetInt("5");
    const int hp = push->ContainsKey("4") ? push->GetInt("4") : own->playerHealth->HP();
    potion.SetPlayerConsumeHpItem(left, seconds, push->GetByte("3"), hp, added);
    PushNotificationManager::EnlistPotion(left, static_cast<float>(seconds));
    SoundManager::Instance()->Play(E_SOUND_PLAY_CONDITION::UI_USE_POTION, SoundManager::Group::UI,
                                   SoundManager::Channel::UISE, SoundManager::Cache::UI, nullptr, false, "POTION", 1);
    EffectManager::Instance()->CreateHealText(own->characterState->characterID, added);
}

FIELD_PUSH(RESULT_CONSUME_HP_ITEM, OnResult_OtherPlayer_ConsumeHPItem) {
    const auto drinker = Character(push->GetInt("1"));
    if (!drinker || drinker->IsPlayer()) return;
    if (push->ContainsKey("4")) drinker->playerHealth->SetHP(push->GetInt("4"));
    drinker->playerEffect->OnDrinkPotion();
}

// Reviving.

void ReviveCharacter(const PlayerCharacterInit& character, std::optional<int> hp) {
    if (hp) character.playerHealth->Rebirth(*hp);
    AddBuff(character, BasisType::REVIVAL_BUFF_ID->GetInt(), BasisType::REVIVAL_BUFF_TIME->GetInt());
}

static void CloseRebirthPopup() { CommonUtil::CloseUIByType(UIControlType::GAME_POPUP_REBIRTH); }

static void ReviveTeam(const GSObject& push) {
    constexpr int revived = 69, revivedByText = 263468, fightOnText = 263469;
    constexpr float seconds = 6, worth = 10;
    const auto reviver = Character(push.GetInt("1"));
    for (const GSDataWrapper& each : *push.GetGSArray("2")) {
        ByteArray entry(each.GetByteArray()->Bytes);
        const int kind = entry.ReadByte(), cid = entry.ReadInt(), hp = entry.ReadInt();
        if (const auto member = Character(cid))
            kind == revived ? ReviveCharacter(*member, hp) : member->playerHealth->SetHP(hp);
    }
    CloseRebirthPopup();
    const std::string name = reviver ? reviver->CurrentCharacterData()->Name() : "";
    const std::string revivedBy =
        FilledText(revivedByText, {{ReplacingValueType::USER_NAME, CustomTextMesh::StripSymbols(name)}});
    NotificationInfo info{NotificationType::TEAM_REVIVAL, 0, seconds, revivedBy, cText::GetText(fightOnText)};
    info.worth = worth;
    if (const auto notifications = NotificationUI::OfField()) notifications->AddNotification(std::move(info));
}

FIELD_PUSH(RESULT_REVIVAL_PLAYER, OnResult_RevivalPlayer) {
    if (push->ContainsKey("3") && push->GetByte("3") == 0) return ReviveTeam(*push);
    const auto character = push->ContainsKey("1") ? Character(push->GetInt("1")) : nullptr;
    if (!character || !push->ContainsKey("2")) return;
    ReviveCharacter(*character, push->GetInt("2"));
    if (character->IsPlayer()) CloseRebirthPopup();
}

static const FieldPush inDungeons(Protocol::REQUEST_DUNGEON_REVIVAL_PLAYER, OnResult_RevivalPlayer);
