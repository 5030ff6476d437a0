#include "user/records/DCharMultiInfo.h"

#include "engine/Format.h"
#include "engine/net/GSObject.h"
#include "ground/net/wire/RecordReader.h"

DCharMultiInfo::DCharMultiInfo(std::string name, const std::shared_ptr<ByteArray>& byteArray) : name(std::move(name)) {
    ReadRecord("DCharMultiInfo", byteArray, [&] {
        ByteArray bytes(byteArray->Bytes);
        for (int* field : {&UID, &cid, &maxHP, &mapMP}) *field = bytes.ReadInt();
        level = bytes.ReadShort();
        for (uint8_t* field : {&job, &gender, &face, &hair, &hair_color, &weapon_grind}) *field = bytes.ReadByte();
        weapon = bytes.ReadShort();
        shield_grind = bytes.ReadByte();
        shield = bytes.ReadShort();
        for (int16_t* field : {&pet1, &pet2, &pet3}) *field = bytes.ReadShort();
        bytes.Position += 6;
        for (int16_t* field : {&c_helmet_color, &c_helmet, &c_bag_color, &c_bag, &c_armor_color, &c_armor,
                               &c_pants_color, &c_pants, &c_weapon_color, &c_weapon})
            *field = bytes.ReadShort();
    });
}

std::string DCharMultiInfo::ToString() const {
    return Format(" cid:{0} name:{1} job:{2} gender:{3} level:{4} exp:{5} face:{6} hair:{7} hair_color:{8} weapon:{9}"
                  " weapon_grind:{10} shield:{11} shield_grind:{12} c_helmet:{13} c_bag:{14} c_armor:{15} c_pants:{16}"
                  " maxhp:{17} maxmp:{18}",
                  cid, name, job, gender, level, exp, face, hair, hair_color, weapon, weapon_grind, shield,
                  shield_grind, c_helmet, c_bag, c_armor, c_pants, maxHP, mapMP);
}
