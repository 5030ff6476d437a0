#include "user/records/DCharSimpleInfo.h"

#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/net/wire/RecordReader.h"
#include "user/records/AppearanceValue.h"

DCharSimpleInfo::DCharSimpleInfo(const GSObject& record) {
    const RecordReader read("listed character", record);
    read("1", cid)("2", name)("3", job)("4", gender)("5", level)("6", exp)("7", map_index);
    read("8", face)("9", hair)("a", hair_color)("k", primary_weapon_grind)("l", secondary_weapon_grind);
    primary_weapon = read.Get<int16_t>("b");
    secondary_weapon = read.Get<int16_t>("c");
    const auto readCostume = [&](std::string_view key, int16_t& id, int16_t& color) {
        const AppearanceValue worn = AppearanceValue::Of(read.Get<int>(key));
        id = worn.code;
        color = worn.color;
    };
    readCostume("d", c_helmet, m_nCostume_Helmet_Color);
    readCostume("e", c_cape, m_nCostume_Cape_Color);
    readCostume("f", c_armor, m_nCostume_Armoe_Color);
    readCostume("g", c_pants, m_nCostume_Pants_Color);
    readCostume("w", c_weapon, m_nCostume_Weapon_Color);
    read("h", equip_pet_id[0])("i", equip_pet_id[1])("j", equip_pet_id[2]);
    read("z", insert_dt)("gi", guild_id)("gn", guild_name)("je", job_exp)("wd", deleteWaitingTime);

    const AttackEnchant* step = JobBaseDataManager::Instance()->GetAttackEnchant(m_eJobBaseType(), job_exp);
    m_nJobLevel = step ? step->job_level : 100;
}

E_DELETE_WAITING_STATE DCharSimpleInfo::m_eWaitingState() const {
    using enum E_DELETE_WAITING_STATE;
    return deleteWaitingTime < 0 ? NONE : deleteWaitingTime > 0 ? WAITING : CLOSING;
}

void DCharSimpleInfo::SetWaitingState(E_DELETE_WAITING_STATE state) {
    if (state == E_DELETE_WAITING_STATE::NONE) deleteWaitingTime = -1;
}

std::string DCharSimpleInfo::m_strWaitingTime_Hour() const { return TextOf(deleteWaitingTime / 3'600'000); }

std::string DCharSimpleInfo::m_strWaitingTime_Minute() const {
    const int64_t minutes = deleteWaitingTime / 60'000 % 60;
    return FormatNumber(minutes == 0 && deleteWaitingTime > 0 ? 1 : minutes, "D2");
}

std::string DCharSimpleInfo::ToString() const {
    std::string text = Format(
        " cid:{0} name:{1} job:{2} gender:{3} level:{4} exp:{5} map_index:{6} face:{7} hair:{8} hair_color:{9}"
        " weapon:{10} secondary weapon:{11} c_helmet:{12} c_bag:{13} c_armor:{14} c_pants:{15}",
        cid, name, job, gender, level, exp, map_index, face, hair, hair_color, primary_weapon, secondary_weapon,
        c_helmet, c_cape, c_armor, c_pants);
    for (size_t slot = 0; slot < equip_pet_id.size(); slot++)
        if (equip_pet_id[slot] != 0) text += Format(" equip_pet_{0}:{1}", slot, equip_pet_id[slot]);
    return text + Format(" insert_dt:{0}", insert_dt);
}
