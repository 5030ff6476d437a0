#pragma once
#include "features/guild/windows/GuildTab.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
struct GuildSkillData;

/// A skill in the row of all.
class GuildSkillSlot : public Component {
public:
    void Init(const GuildSkillData& skill, bool isSelected, std::function<void()> onSelect);
    void NameFields(Fields& f) override;

private:
    void Select() { onSelect(); }
    std::function<void()> onSelect;
    Ref<SceneObject> selectCircle;
    Ref<Kit2dSprite> icon;
    Ref<CustomTextMesh> level;
};

/// What a skill does at one of its levels.
class GuildSkillInfo : public Component {
public:
    void Show(const GuildSkillData* skill); // null hides it
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> m_skillName, m_skillDesc;
};

/// What the guild has learned. Its master raises a skill for the guild's points.
class GuildSkill : public GuildTab {
public:
    void Init() override;
    void NameFields(Fields& f) override;

private:
    void Refresh();
    void SetSkillInfo(const GuildSkillData& skill);
    void OnClickUpgrade();

    Ref<GuildSkillSlot> m_slotTemplate;
    Ref<SceneObject> slotRow, upgrade; // the second: button and cost
    std::vector<Ref<GuildSkillSlot>> m_skillList;
    Ref<Kit2dSprite> m_selectSkillSprite;
    Ref<GuildSkillInfo> m_beforeSkill, m_afterSkill;
    Ref<CustomTextMesh> m_upgradeCostT, neededLevel; // the second: of the guild, which is too low
    Ref<CommonButton> m_upgradeBtn;
    size_t selected = 0;
    int nextSkill = 0; // the id that the button asks for
};
