#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/db/Record.h"
#include "ground/data/texts/cText.h"

enum class E_SOCIAL_MOTION_INTERACTION_TYPE : int { SOLO = 0, DUO = 1 };
enum class E_SOCIAL_MOTION_LOOP_TYPE : int { ONCE = 0, LOOP = 1 };
enum class E_SOCIAL_MOTION_PLAY_TYPE : int { WAIT = 0, MAIN = 1 }; // WAIT: waiting for a partner
enum class E_SOCIAL_MOTION_KIND : int {
    NONE = 0, GREETING = 1, SMILE = 2, SADNESS = 3, RAGE = 4, ENJOYMENT = 5, DANCE_1 = 6, DANCE_2 = 7, DANCE_3 = 8,
    MAX = 9,
};

/// An emote, played alone or with a partner. The table is "NewSocialMotionData". In column names, "main" is the
/// character who starts it (the caster), and "sub" the partner (the target).
struct SocialMotionData {
    int id; // the id's range shows whether the motion needs a partner, and whether it loops
    int name_id, desc_id, sale_desc_id;
    int social_group;
    std::string icon;
    std::string social_file_main;
    int social_file_main_angle;
    bool social_file_main_flg;
    std::string social_file_main_2;
    std::string social_file_sub;
    int social_file_sub_angle;
    bool social_file_sub_flg;
    std::string social_file_sub_2;
    std::string social_file_interidle;
    int effect_group_id, effect_group_id_sub;
    int sound_group_id, effect_sound_group_id_main, effect_sound_group_id_sub;
    int job, gender;
    int social_goods_type; // 0 basic, 1 bought in the shop, 2 unlocked by an item
    static constexpr const char* TableName = "NewSocialMotionData";
    COLUMNS(id, name_id, desc_id, sale_desc_id, social_group, icon, social_file_main, social_file_main_angle,
            social_file_main_flg, social_file_main_2, social_file_sub, social_file_sub_angle, social_file_sub_flg,
            social_file_sub_2, social_file_interidle, effect_group_id, effect_group_id_sub, sound_group_id,
            effect_sound_group_id_main, effect_sound_group_id_sub, job, gender, social_goods_type)

    // The columns under meaningful names.
    int m_nId() const { return id; }
    int m_nNameId() const { return name_id; }
    int m_nDescId() const { return desc_id; }
    int m_nSaleDescId() const { return sale_desc_id; }
    int m_nSocialGroup() const { return social_group; }
    const std::string& m_strSpriteName() const { return icon; }
    const std::string& m_strAnimationClip_Caster_1() const { return social_file_main; }
    int m_nAngle_Caster() const { return social_file_main_angle; }
    bool m_bRotateClip_1_Catser() const { return social_file_main_flg; }
    const std::string& m_strAnimationClip_Caster_2() const { return social_file_main_2; }
    const std::string& m_strAnimationClip_Target_1() const { return social_file_sub; }
    int m_nAngle_Target() const { return social_file_sub_angle; }
    bool m_bRotateClip_1_Target() const { return social_file_sub_flg; }
    const std::string& m_strAnimationClip_Target_2() const { return social_file_sub_2; }
    const std::string& m_strAnimationClip_Interidle_1() const { return social_file_interidle; }
    int m_nEffectGroupId_Casting() const { return effect_group_id; }
    int m_nEffectGroupId_Target() const { return effect_group_id_sub; }
    int m_nSoundConditionGroupId() const { return sound_group_id; }
    int m_nSoundConditionId_Caster() const { return effect_sound_group_id_main; }
    int m_nSoundConditionId_Target() const { return effect_sound_group_id_sub; }
    JobBaseType m_eJob() const { return JobBaseType{job}; }
    GenderType m_eGender() const { return GenderType{gender}; }

    std::string m_strSocialName() const { return cText::GetText(name_id); }
    std::string m_strDesc() const { return cText::GetText(desc_id); }
    std::string m_strPlace() const { return cText::GetText(sale_desc_id); } // where the player can get it

    bool m_bHasMotion() const; // whether the player owns it
    bool CheckAvaliable(GenderType eGenderType) const { return gender == 0 || m_eGender() == eGenderType; }

    E_SOCIAL_MOTION_KIND m_eSocialType() const { return E_SOCIAL_MOTION_KIND::NONE; } // the table has no such column
    E_SOCIAL_MOTION_INTERACTION_TYPE m_eInteractionType() const;
    E_SOCIAL_MOTION_LOOP_TYPE m_eLoopType() const;
    E_SOCIAL_MOTION_LOOP_TYPE GetLoopAnimation(E_SOCIAL_MOTION_PLAY_TYPE ePlayType) const;
    /// The clip of the caster (`bPlayerSelf`) or of the partner.
    std::string GetAnimationString(E_SOCIAL_MOTION_PLAY_TYPE ePlayType, bool bPlayerSelf) const;
};
