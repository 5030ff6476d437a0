/*
 * Fills a panel with the hero's job, level, gauges and stats. Init runs the base setup and then
 * Show, which reads the current character, fills the head and the gauges, has the stats
 * recalculated and passes them to ShowStats. The values are copied into the widgets, so a later
 * change of the character needs another call of Show.
 */
#include "features/growth/sheet/Item_Info_CharStatsUI.h"

#include "game/Window.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/texts/ThingTexts.h"
#include "user/character/JobProgress.h"

COMPONENT(Item_Info_CharStatsUI);

static constexpr int HpText = 260955, JobExpText = 261893;

void Item_Info_CharStatsUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("job", job);
    f("lev", lev);
    f("name", name);
    f("joblevel", joblevel);
    f("hpBar", hpBar);
    f("mpBar", mpBar);
    f("xpBar", xpBar);
    f("jobexp", jobexp);
    f("battlePower", battlePower);
    f("armor", armor);
    f("magicArmor", magicArmor);
    f("strength", strength);
    f("intelligence", intelligence);
    f("dexterity", dexterity);
    f("luck", luck);
    f("criticalChance", criticalChance);
    f("criticalDamage", criticalDamage);
    f("damage", damage);
    f.Action("OnClickCloseButton", &Item_Info_CharStatsUI::OnClickCloseButton);
}

void Item_Info_CharStatsUI::Init(const OpenRequest& createData, bool bInitLocalPos) {
    OrvaneUIBase::Init(createData, bInitLocalPos);
    Show();
}

void Item_Info_CharStatsUI::Show() {
    const auto characters = CharacterManager::Instance();
    const auto ucd = characters->CurrentUserCharacterData();
    const auto character = characters->PlayerCharacter();
    // Without a user character or a player character in the game, the panel keeps whatever it
    // showed before.
    if (!ucd || !character) return;
    const PlayerHealth& status = *character->playerHealth;
    const int jobLevel = JobProgress::LevelOf(*ucd);
    CommonUtil::SetJobIcon(*job, ucd->Job());
    lev->SetText(Format("LV.{0}", ucd->Level()));
    name->SetText(CustomTextMesh::StripSymbols(ucd->FullName()));
    joblevel->SetText(Format("(JOB LV.{0})", jobLevel));

    hpBar->SetStatus(cText::GetText(HpText), status.HP(), status.MaxHP());
    const EnergyPoolType energy = JobType::GetJobType(ucd->Job())->energyType;
    // One gauge serves both kinds of energy: the job's energyType decides whether it shows mana or
    // fury.
    if (energy == EnergyPoolType::Mana) mpBar->SetStatus(cText::GetText(ThingTexts::Mana), status.MP(), status.MaxMP());
    if (energy == EnergyPoolType::Fury) mpBar->SetStatus(cText::GetText(ThingTexts::Fury), status.FP(), status.MaxFP());
    const int nextExp = characters->GetMyNextLevelEXP();
    // The value is capped at the maximum: 1200 points with 1000 needed are shown as 1000 of 1000.
    xpBar->SetStatus(cText::GetText(ThingTexts::Experience), std::min(ucd->EXP(), nextExp), nextExp);
    const int nextJobExp = JobBaseDataManager::Instance()->GetJobExpTable(ucd->Job(), jobLevel + 1);
    // A negative table value means that there is no requirement to show, so the current job exp
    // also serves as the maximum: 500 points give 500 of 500.
    jobexp->SetStatus(cText::GetText(JobExpText), ucd->JobExp(), nextJobExp < 0 ? ucd->JobExp() : nextJobExp);

    // Recalculates before OwnStats() is read, so that the rows show the present state of the
    // character.
    characters->CalculateStat();
    ShowStats(OwnStats());
}

void Item_Info_CharStatsUI::ShowStats(const CharacterStats& finalStats) {
    constexpr int chanceText = 260962, damageText = 260963;
    // Each row pairs a widget with the id of its label and its value; a new plain stat needs just
    // another line here. The two critical stats are set separately, since they go through
    // SetTenths.
    const std::tuple<Ref<DetailStatus>, int, int> rows[] = {
        {damage, 260953, finalStats.attack},
        {armor, 260952, finalStats.physicalDefense},
        {magicArmor, 260957, finalStats.magicalDefense},
        {strength, 260958, finalStats.strength},
        {intelligence, 260959, finalStats.intelligence},
        {dexterity, 260960, finalStats.dexterity},
        {luck, 260961, finalStats.luck},
        {battlePower, 261871, finalStats.m_BattlePower.m_nFinalBattlePower()},
    };
    for (const auto& [row, text, value] : rows) row->SetStatus(cText::GetText(text), value);
    criticalChance->SetTenths(cText::GetText(chanceText), finalStats.criticalChance);
    criticalDamage->SetTenths(cText::GetText(damageText), finalStats.criticalDamagePoint);
}
