#include "user/character/UserCharacterData.h"

#include "engine/Numbers.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/ChatText.h"
#include "user/character/CountedDeeds.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/records/AccountState.h"
#include "user/records/DCharInfo.h"
#include "user/records/DCharMultiInfo.h"
#include "user/records/DCharSimpleInfo.h"

static constexpr int linkedMapSpan = 3200;

UserCharacterData::UserCharacterData() { SetPlayerDataWithoutDefaultWeapon(JobBaseType::WARRIOR, GenderType::MALE); }
UserCharacterData::UserCharacterData(JobBaseType eJob, GenderType eGender) { SetPlayerData(eJob, eGender); }
UserCharacterData::UserCharacterData(const DCharSimpleInfo& playerInfo) { SetPlayerData(playerInfo); }
UserCharacterData::UserCharacterData(int roomIndex, const DCharMultiInfo& playerInfo) {
    SetPlayerData(roomIndex, playerInfo);
}
UserCharacterData::~UserCharacterData() = default;

UserCharacterData::UserCharacterData(const UserCharacterData& src)
    : Mortal(), UID(src.UID), CID(src.CID), Gender(src.Gender), primaryWeaponItem(src.primaryWeaponItem),
      secondaryWeaponItem(src.secondaryWeaponItem), primaryWeaponType(src.primaryWeaponType), name(src.name),
      job(src.job), level(src.level), exp(src.exp), look(src.look) {}

void UserCharacterData::SetIdentity(int cid, const std::string& newName, int newJob, int gender, int16_t newLevel,
                                    int newExp) {
    CID = cid;
    name = ChatText::Name(newName);
    job = JobBaseType{newJob};
    Gender = GenderType{gender};
    SetLevel(newLevel);
    exp = newExp;
}

void UserCharacterData::SetDefaultFace() {
    const auto jobs = JobBaseDataManager::Instance();
    SetFace(jobs->GetDefaultFaceID(job, Gender));
    SetHair(jobs->GetDefaultHairID(job, Gender));
    SetHair_color(jobs->GetDefaultHairColor(job, Gender));
}

void UserCharacterData::SetPlayerDataWithoutDefaultWeapon(JobBaseType eJob, GenderType eGender) {
    UID = 0;
    SetIdentity(0, "", static_cast<int>(eJob), static_cast<int>(eGender), 1, 0);
    SetDefaultFace();
}

void UserCharacterData::SetPlayerData(JobBaseType eJob, GenderType eGender) {
    UID = 0;
    SetIdentity(0, "", static_cast<int>(eJob), static_cast<int>(eGender), 1, 0);
    SetPrimaryWeapon(JobBaseDataManager::Instance()->GetDefaultWeapon(job, Gender));
    SetSecondaryWeapon(JobBaseDataManager::GetDefaultShieldID(job));
    SetDefaultFace();
}

void UserCharacterData::SetPlayerData(const DCharSimpleInfo& info) {
    SetIdentity(info.cid, info.name, info.job, info.gender, info.level, info.exp);
    MapIndex = info.map_index;
    SetFace(info.face);
    SetHair(info.hair);
    SetHair_color(info.hair_color);
    SetPrimaryWeapon(info.primary_weapon);
    SetPrimaryWeaponGrind(info.primary_weapon_grind);
    SetSecondaryWeapon(info.secondary_weapon);
    SetSecondaryWeaponGrind(info.secondary_weapon_grind);
    SetACostume_Helmet(info.c_helmet);
    SetACostume_Cape(info.c_cape);
    SetACostume_Upper_Armor(info.c_armor);
    SetACostume_Lower_Armor(info.c_pants);
    SetACostume_Weapon(info.c_weapon);
    SetAHelmetColor(info.m_nCostume_Helmet_Color);
    SetAUpperArmorColor(info.m_nCostume_Armoe_Color);
    SetALowerArmorColor(info.m_nCostume_Pants_Color);
    SetACapeColor(info.m_nCostume_Cape_Color);
    SetAWeaponColor(info.m_nCostume_Weapon_Color);
    for (const int id : info.equip_pet_id)
        if (const PetGameData* pet = id != 0 ? PetDataManager::Instance()->GetPetDataByID(id) : nullptr)
            UserPetList.push_back(std::make_shared<UserPetData>(CID, *pet));
}

void UserCharacterData::SetPlayerData(int rIndex, const DCharMultiInfo& info) {
    RoomIndex = rIndex;
    UID = info.UID;
    SetIdentity(info.cid, info.name, info.job, info.gender, info.level, info.exp);
    SetFace(info.face);
    SetHair(info.hair);
    SetHair_color(info.hair_color);
    SetPrimaryWeapon(info.weapon);
    SetSecondaryWeapon(info.shield);
    SetPrimaryWeaponGrind(info.weapon_grind);
    SetSecondaryWeaponGrind(info.shield_grind);
    SetCostume_Helmet(info.c_helmet);
    SetCostume_Cape(info.c_bag);
    SetCostume_Upper_Armor(info.c_armor);
    SetCostume_Lower_Armor(info.c_pants);
    SetCostume_Weapon(info.c_weapon);
    SetHelmetColor(info.c_helmet_color);
    SetUpperArmorColor(info.c_armor_color);
    SetLowerArmorColor(info.c_pants_color);
    SetCapeColor(info.c_bag_color);
    SetWeaponColor(info.c_weapon_color);
    maxHP = HP = info.maxHP;
    (CommonUtil::UseManaType(job) ? MP : FP) = info.mapMP;
    fv = 0;
}

void UserCharacterData::SetPlayerData(const DCharInfo& info) {
    UID = OwnAccount().UserID;
    SetIdentity(info.cid, info.name, info.job, info.gender, info.level, info.exp);
    HP = info.hp;
    fv = info.fv;
    MapIndex = info.map_index;
    MapX = info.map_x;
    MapY = info.map_y;
    SetFace(info.face);
    SetHair(info.hair);
    SetHair_color(info.hair_color);
    gold = info.gold;
    inven_count = info.inven_count;
    inven_remain_milli = info.inven_remain_milli;
    inven_remain_milli_rcv_time = info.inven_remain_milli_rcv_time;
    honor_point = info.honor_point;
    hp_potion = info.hp_potion;
    hp_leftTime = static_cast<float>(info.hp_leftTime);
}

void UserCharacterData::AddUserPetEquipDataList(std::span<const int> petList) {
    if (petList.size() > 3) return;
    UserPetList.clear();
    for (int i = 0; i < std::ssize(petList); i++)
        if (const auto pet = petList[i] > 0 ? PetDataManager::Instance()->GetPetDataByID(petList[i]) : nullptr)
            UserPetList.push_back(std::make_shared<UserPetData>(CID, static_cast<uint8_t>(i + 1), *pet));
}

std::string UserCharacterData::Name() const {
    const auto contents = CustomConfig::ContentsActivationSetting();
    if (!contents || !contents->HideNameInTutorial()) return name;
    const bool hidden = IsOwnCharacter(CID) && Lessons::isPlayingMainTutorial();
    return hidden ? ClientTextExtensions::GetText(ClientText::UNKNOWN_PLAYER_NAME_001) : name;
}

void UserCharacterData::SetName(std::string value) {
    name = ChatText::Name(value); // limits the length, as an endless name would slow down every frame
    OnChangeName(CID, name);
}

std::string UserCharacterData::FullName() const { return PlayerNames::Full(name, CID); }
std::string UserCharacterData::UserCode() const { return PlayerNames::Code(CID); }

void UserCharacterData::SetJob(JobBaseType value) {
    if (std::exchange(job, value) == value) return;
    if (attackEnchantData) attackEnchantData = JobBaseDataManager::Instance()->GetAttackEnchant(job, jobExp);
    AutoUnEquip();
    OnJobAdvance();
}

int UserCharacterData::nJobTear() const { return CommonUtil::GetJobTier(job); }

void UserCharacterData::SetLevel(int16_t value) {
    if (level == value) return;
    levelBefore = std::exchange(level, value);
    OnLevelUp();
    CharQuestInfo.OnQuestChanged(nullptr); // other quests may be available now
}

void UserCharacterData::SetEXP(int value) {
    if (std::exchange(exp, value) != value) OnGainEXP();
}

void UserCharacterData::SetJobExp(int value) {
    if (std::exchange(jobExp, value) == value) return;
    OnGainJobExp();
    const AttackEnchant* reached = JobBaseDataManager::Instance()->GetAttackEnchant(job, jobExp);
    if (attackEnchantData && (attackEnchantData->job_exp >= jobExp || reached == attackEnchantData)) return;
    attackEnchantData = reached;
    OnGainJobLevel();
}

void UserCharacterData::MultiCharacterLevelUp(int16_t nextLevel) {
    level = nextLevel;
    OnLevelUp();
}

int UserCharacterData::MaxHP() const {
    const float hpRatePerc = static_cast<float>(HPRate) * 0.001f;
    return ToInt(static_cast<float>(maxHP) * hpRatePerc);
}

void UserCharacterData::SetGold(int value) {
    if (value - gold > 0) {
        CountedDeeds::OnGoldGain(value - gold);
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_GAIN_ELLY, E_AUDIO_CLIP_GROUP::UI);
    }
    gold = value;
    OnGoldChanged();
}

int UserCharacterData::TotalInventorySlotCount() const { return BasisType::INVEN_DEFAULT_SLOT->GetInt() + inven_count; }
int UserCharacterData::EmptyInventorySlotCount() const {
    return TotalInventorySlotCount() - static_cast<int>(CharItemInfo.UserItemList().size());
}

int UserCharacterData::TotalPetInvenSlotCount() const {
    return BasisType::PET_INVEN_DEFAULT_SLOT->GetInt() + OwnAccount().pet_inven_count;
}
int UserCharacterData::EmptyPetInvenSlotCount() const {
    const AccountPetInfo& pets = OwnPets();
    return TotalPetInvenSlotCount() - static_cast<int>(pets.UserPetList.size()) - pets.GetUserEquipPetCount();
}

void UserCharacterData::SetPositionMapXY(int mapX, int mapY, int mapID, int mapLink, int mapIndex) {
    MapIndex = mapIndex;
    MapX = mapX;
    MapY = mapY;
    (mapLink == 1 ? MapX : MapY) += mapID * linkedMapSpan;
}

int UserCharacterData::CurMapID() const {
    return MapX > linkedMapSpan ? MapX / linkedMapSpan : MapY > linkedMapSpan ? MapY / linkedMapSpan : 0;
}
int UserCharacterData::CurMapX() const { return MapX > linkedMapSpan ? MapX % linkedMapSpan : MapX; }
int UserCharacterData::CurMapY() const { return MapY > linkedMapSpan ? MapY % linkedMapSpan : MapY; }

std::string UserCharacterData::ToString() const { return Format("x : {0}y : {1}", MapX, MapY); }
