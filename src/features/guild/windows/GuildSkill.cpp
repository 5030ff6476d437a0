/*
 * Paints the tab of guild skills and asks the server to raise the selected one. Refresh fills the
 * row of slots and passes the selected skill to SetSkillInfo, which shows it beside its next level
 * and keeps that level's id in nextSkill. OnClickUpgrade sends this id once the player has
 * confirmed, and TakeLevel stores the outcome in the guild data.
 */
#include "features/guild/windows/GuildSkill.h"

#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildTexts.h"
#include "ground/core/Resubscribe.h"
#include "ground/data/texts/ThingTexts.h"

COMPONENT(GuildSkillSlot);
COMPONENT(GuildSkillInfo);
COMPONENT(GuildSkill);

static std::string IconOf(const GuildSkillData& skill) { return Format("guild_icon_{0}", skill.icon); }

void GuildSkillSlot::NameFields(Fields& f) {
    f("selectCircle", selectCircle);
    f("icon", icon);
    f("level", level);
    f.Action("Select", &GuildSkillSlot::Select);
}

void GuildSkillSlot::Init(const GuildSkillData& skill, bool isSelected, std::function<void()> select) {
    onSelect = std::move(select);
    selectCircle->SetActive(isSelected);
    icon->SetSprite(IconOf(skill));
    level->SetText(Format("LV.{0}", skill.guild_skill_level));
}

void GuildSkillInfo::NameFields(Fields& f) {
    f("m_skillName", m_skillName);
    f("m_skillDesc", m_skillDesc);
}

// SetSkillInfo passes null as the next level of a skill that has none.
void GuildSkillInfo::Show(const GuildSkillData* skill) {
    Object().SetActive(skill != nullptr);
    if (!skill) return;
    m_skillName->SetText(Format("{0}  LV.{1}", cText::GetText(skill->name_id, "TEXT_ERROR"), skill->guild_skill_level));
    m_skillDesc->SetText(GuildManager::GetSkillEffectStr(skill->SkillType(), skill->value));
}

void GuildSkill::NameFields(Fields& f) {
    f("m_slotTemplate", m_slotTemplate);
    f("slotRow", slotRow);
    f("upgrade", upgrade);
    f("m_selectSkillSprite", m_selectSkillSprite);
    f("m_beforeSkill", m_beforeSkill);
    f("m_afterSkill", m_afterSkill);
    f("m_upgradeCostT", m_upgradeCostT);
    f("neededLevel", neededLevel);
    f("m_upgradeBtn", m_upgradeBtn);
    f.Action("OnClickUpgrade", &GuildSkill::OnClickUpgrade);
}

void GuildSkill::Init() {
    selected = 0;
    Resubscribe(Guilds()->OnRefreshSkill, Ref(this), &GuildSkill::Refresh);
    // Paints what is already known before asking for the list, so the tab isn't empty until the
    // answer arrives.
    Refresh();
    Guilds()->RequestGuildSkillList();
}

// The selection is a position in the row, not a skill id, so it stays on the same slot whatever
// skill the list holds there after a refresh.
void GuildSkill::Refresh() {
    // The default skills stand in as long as the guild's own list is empty.
    const auto skills = Guilds()->SkillList().empty() ? Guilds()->GetDefaultGuildSkillList() : Guilds()->SkillList();
    for (size_t i = 0; i < skills.size(); i++) {
        if (i == m_skillList.size()) m_skillList.push_back(Instantiate(m_slotTemplate, slotRow));
        m_skillList[i]->Init(*skills[i], i == selected, Bound(this, [this, i] {
            selected = i;
            Refresh();
        }));
    }
    // If the list is empty or shorter than the selection, the details are left as they were.
    if (selected < skills.size()) SetSkillInfo(*skills[selected]);
}

void GuildSkill::SetSkillInfo(const GuildSkillData& skill) {
    const GuildSkillData* next = Guilds()->GetGuildSkillData(skill.next_guild_skill_id);
    const GuildData* guild = Guilds()->MyGuild();
    m_selectSkillSprite->SetSprite(IconOf(skill));
    m_beforeSkill->Show(&skill);
    m_afterSkill->Show(next);
    upgrade->SetActive(Guilds()->g_bIsClientMaster());
    m_upgradeCostT->SetText(Format("{0:n0}", next ? next->need_guild_point : 0));
    // Reaching the required level exactly is enough: a next level that needs guild level 5 is too
    // high at 4, but not at 5.
    const bool isTooLow = next && guild && guild->GuildInfo.level < next->limit_min_level;
    neededLevel->SetText(isTooLow ? Format("{0} LV.{1} {2}", cText::GetText(ThingTexts::Guild), next->limit_min_level,
                                           cText::GetText(GuildTexts::Needed))
                                  : "");
    // The null tests must stay in front, since the last comparison reads both the guild and the
    // next level. Points equal to the cost are enough: with a cost of 500, the button is blocked
    // at 499 and free at 500.
    m_upgradeBtn->SetBlock(!next || !guild || isTooLow || guild->useable_accrue_donate < next->need_guild_point);
    nextSkill = next ? next->guild_skill_id : 0;
}

// The mere presence of "1" means that the skill was learnt; its value isn't read. "2" holds the
// guild points that are left, and replaces the stored number.
static void TakeLevel(const Record& reply, int skillId) {
    Guilds()->m_requestSkillTime.LetThrough();
    if (reply->ContainsKey("1")) Guilds()->Learn({skillId});
    if (GuildData* guild = Guilds()->MyGuild(); guild && reply->ContainsKey("2"))
        guild->useable_accrue_donate = reply->GetInt("2");
    Guilds()->OnRefreshInfo();
}

void GuildSkill::OnClickUpgrade() {
    static constexpr int sureText = 262045;
    // The id is copied when the button is clicked, so a repaint while the question is open can't
    // change which level is requested and then learnt.
    OrvaneUIManager::YesNoPopup(cText::GetText(sureText), [asked = nextSkill] {
        GuildCommands::Guild_RequestSkillUp(asked, [asked](const Record& reply) { TakeLevel(reply, asked); });
    });
}
