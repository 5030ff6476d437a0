// Level-ups. The server decides on them; the client applies and shows them.
#include "engine/PerRun.h"
#include "game/character/effects/PlayerEffect.h"
#include "game/character/player/LevelUp.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/effects/EffectManager.h"
#include "game/hud/PushBarOrder.h"
#include "game/hud/notices/NoticeTurn.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/jobs/AttackEnchant.h"
#include "ground/data/tables/quests/TitleDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/services/AppsFlyerPlugin.h"
#include "user/services/InAppTracker.h"

namespace {

LevelUp::Figures FiguresOf(const CharacterStats& stats) {
    return {stats.attack, stats.physicalDefense, stats.m_BattlePower.m_nFinalBattlePower()};
}

constexpr float Shown = -NewsWorth::Forever;
PerRun<NewsWorth> due(Shown);

void ShowLevelUpUI(const LevelUp& gain) {
    *due = LevelUp::Worth();
    const auto show = [=, own = FindOwnData()] {
        *due = Shown;
        if (FindOwnData() == own) ShowLevelUp(gain);
    };
    CoroutineManager::Instance()->AddGlobalCoroutine(ShowInTurn(UIControlType::LEVELUP_POPUP, show, LevelUp::Worth()));

    for (const TitleData& title : TitleDataManager::Instance()->titleDataList())
        if (TitleData::Condition{title.title_type} == TitleData::Condition::Level &&
            title.title_limit_value > gain.from && title.title_limit_value <= gain.to)
            AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::CALLNAME, {title.title_id}});
}

/// Plays the effect as soon as no window covers the hero, such as the dialog after a quest.
Routine PlayEffect(Ref<PlayerEffect> effect) {
    const auto isCard = [](const OrvaneUIControl& each) { return each.UIType == UIControlType::LEVELUP_POPUP; };
    while (IsReading(isCard)) co_yield nullptr;
    effect->OnLevelUp();
}

} // namespace

bool LevelUp::IsDue() {
    return due->IsWorthTelling() || OrvaneUIManager::CheckUIControl(UIControlType::LEVELUP_POPUP);
}
NewsWorth LevelUp::Worth() { return Lessons::isPlayingMainTutorial() ? 60 : NewsWorth::Forever; }

void CharacterManager::CharacterLevelUp(int cid, int16_t newLV, int newEXP, int newHP) {
    if (cid == MyCid()) PlayerMineCharacterLevelUp(newLV, newEXP);
    else OtherPlayerCharacterLevelUp(cid, newHP, newLV);
}

void CharacterManager::PlayerMineCharacterLevelUp(int16_t newLV, int newEXP) {
    const Data own = FindOwnData();
    if (!own) return;
    const auto root = PlayerCharacter();
    AccountDataManager::Instance()->characterLevelInfo[own->CID] =
        newLV; // must come first: event handlers read the account's highest level
    if (newLV == own->Level()) {
        Debugs::LogError("Prev level and next level is same. Ignoring..");
    } else if (!root || !myStats) {
        own->SetLevel(newLV); // nothing to show yet: the hero's object will be created with this level
    } else {
        const LevelUp::Figures before = FiguresOf(myStats->RealStat());
        own->SetLevel(newLV);
        myStats->UpdateBaseStat();
        root->playerHealth->SetHP_Max();
        ShowLevelUpUI({own->Job(), own->LevelBefore(), newLV, before, FiguresOf(myStats->RealStat())});
        CoroutineManager::Instance()->AddCoroutine(root, PlayEffect(root->playerEffect));
        InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::SKILLTREE);
        OnLevelUp();
        AppsFlyerPlugin::LevelUp(newLV);
        InAppTracker::LevelUp(newLV);
    }
    own->SetEXP(newEXP); // must come last: event handlers need the XP limits of the new level
}

void CharacterManager::OtherPlayerCharacterLevelUp(int cid, int newHP, int16_t newLv) {
    const Data data = GetPlayerCharacterData(cid);
    const auto root = GetPlayerCharacterInit(cid);
    if (!data || !root || !StatsOf(cid)) return;
    if (newHP != 0) {
        data->SetMaxHP(newHP);
        root->playerHealth->SetMaxHP(data->MaxHP());
        if (!root->characterState->isDying) root->playerHealth->SetHP_Max();
    }
    data->SetLevel(newLv);
    StatsOf(cid)->CalculateStats();
    EffectManager::Instance()->CharacterLevelUp(cid);
}

void CharacterManager::ApplyCharacterLevelExp(UserCharacterData& character) {
    EffectManager::Instance()->CharacterLevelUp(character.CID);
    character.OnLevelUp();
}

void CharacterManager::SetOtherPlayerCharacterHP(int cid, int newHP) {
    const auto root = GetPlayerCharacterInit(cid);
    if (!root || !StatsOf(cid) || newHP < 1) return;
    root->playerHealth->SetMaxHP(newHP);
    root->userCharacterData->SetMaxHP(newHP);
    StatsOf(cid)->CalculateStats();
}

void CharacterManager::PlayerCharacterJobLevelUp() {
    const AttackEnchant* step = FindOwnData() ? FindOwnData()->AttackEnchantData() : nullptr;
    if (step && step->job_level > 1) AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::JOBLVUP});
    OnJobLevelUp();
}
