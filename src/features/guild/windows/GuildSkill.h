#pragma once
#include "features/guild/windows/GuildTab.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
struct GuildSkillData;

/// A skill in the row of skills.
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

/// The effect that a skill has at a particular level.
class GuildSkillInfo : public Component {
public:
    void Show(const GuildSkillData* skill); // null hides it
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> m_skillName, m_skillDesc;
};

/// The guild's skills. The master can raise them for guild points.
class GuildSkill : public GuildTab {
public:
    void Init() override;
    void NameFields(Fields& f) override;

private:
    void Refresh();
    void SetSkillInfo(const GuildSkillData& skill);
    void OnClickUpgrade();

    Ref<GuildSkillSlot> m_slotTemplate;
    Ref<SceneObject> slotRow, upgrade; // upgrade: parent of the button and the cost
    std::vector<Ref<GuildSkillSlot>> m_skillList;
    Ref<Kit2dSprite> m_selectSkillSprite;
    Ref<GuildSkillInfo> m_beforeSkill, m_afterSkill;
    // neededLevel: required guild level, shown if the guild's is too low
    Ref<CustomTextMesh> m_upgradeCostT, neededLevel;
    Ref<CommonButton> m_upgradeBtn;
    size_t selected = 0;
    int nextSkill = 0; // id of the next level, for the request
};
