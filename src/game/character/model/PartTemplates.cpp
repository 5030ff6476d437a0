#include "game/character/model/CharacterGenerator.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "user/character/UserCharacterData.h"

using Template = CharacterGenerator::Template;
using Part = JobBaseData::BodyPartType;

static const AssetBundleGroupName* GroupOf(Part type) {
    if (type == Part::Helmet) return AssetBundleGroupName::PublicPlayerHelmet;
    return type == Part::Hair ? AssetBundleGroupName::PublicPlayerHair : AssetBundleGroupName::PublicPlayerCostume;
}

const GlobalMobData* CharacterGenerator::RecordOf(int id) {
    return id > 0 ? GlobalMobDataManager::Instance()->GetMobDataByNo(id) : nullptr;
}

// Loading immediately.

Template CharacterGenerator::LoadItemByGlobalMob(Part type, int id) {
    const GlobalMobData* record = RecordOf(id);
    return record ? BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(GroupOf(type), record->Sequence)
                  : nullptr;
}

Template CharacterGenerator::GetBaseBodyPrefab(Part type, JobBaseType job, GenderType gender) {
    const JobBaseData* base = JobBaseDataManager::Instance()->GetJobBaseData(job, gender);
    if (!base) return Debugs::LogError("JobBaseData is null"), nullptr;
    return LoadItemByGlobalMob(type, base->GetGlobalMobIDOfBodyPart(type));
}

Template CharacterGenerator::GetBodyPrefab(Part type, int id, JobBaseType job, GenderType gender) {
    return id != 0 ? LoadItemByGlobalMob(type, id) : GetBaseBodyPrefab(type, job, gender);
}

Template CharacterGenerator::GetHeadPrefab() {
    return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicPlayerCostume,
                                                                      Constants::baseHeadPrefabName);
}
Template CharacterGenerator::GetUpperBodyPrefab(const UserCharacterData& dat) {
    return GetBodyPrefab(Part::UpperBody, dat.Costume_Upper_ArmorID(), dat.Job(), dat.Gender);
}
Template CharacterGenerator::GetLowerBodyPrefab(const UserCharacterData& dat) {
    return GetBodyPrefab(Part::LowerBody, dat.Costume_Lower_ArmorID(), dat.Job(), dat.Gender);
}
Template CharacterGenerator::GetHairPrefab(const UserCharacterData& dat) {
    return GetBodyPrefab(Part::Hair, dat.HairID(), dat.Job(), dat.Gender);
}
Template CharacterGenerator::GetCapePrefab(const UserCharacterData& dat) {
    return LoadItemByGlobalMob(Part::Cape, dat.Costume_CapeID());
}

// Loading in the background.

static LoadRequest Request(Part type, std::string_view name) {
    return BundlePatchManager::Instance()->ResourcesLoadAsyncReq<SceneObject>(GroupOf(type), name);
}

static LoadRequest Request(Part type, int id) {
    const GlobalMobData* record = CharacterGenerator::RecordOf(id);
    return record ? Request(type, record->Sequence) : LoadRequest();
}

/// Requests the costume or, if there is none, the job's default part, or else `lastResort`.
static LoadRequest RequestBody(Part type, const UserCharacterData& dat, int costumeID, const char* lastResort) {
    if (LoadRequest costume = Request(type, costumeID)) return costume;
    const JobBaseData* base = JobBaseDataManager::Instance()->GetJobBaseData(dat.Job(), dat.Gender);
    const GlobalMobData* own = CharacterGenerator::RecordOf(base ? base->GetGlobalMobIDOfBodyPart(type) : 0);
    return Request(type, own ? own->Sequence : lastResort);
}

LoadRequest CharacterGenerator::GetHeadPrefabRequest() {
    return Request(Part::UpperBody, Constants::baseHeadPrefabName);
}
LoadRequest CharacterGenerator::GetUpperBodyPrefabRequest(const UserCharacterData& dat) {
    const int costume = dat.Costume_Upper_Armor() != 0 ? dat.Costume_Upper_ArmorID() : 0;
    return RequestBody(Part::UpperBody, dat, costume, "Cha_Knight00_M_Body");
}
LoadRequest CharacterGenerator::GetLowerBodyPrefabRequest(const UserCharacterData& dat) {
    const int costume = dat.Costume_Lower_Armor() != 0 ? dat.Costume_Lower_ArmorID() : 0;
    return RequestBody(Part::LowerBody, dat, costume, "Cha_Knight00_M_Leg");
}
LoadRequest CharacterGenerator::GetHairPrefabRequest(const UserCharacterData& dat) {
    return Request(Part::Hair, dat.HairID());
}
LoadRequest CharacterGenerator::GetCapePrefabRequest(const UserCharacterData& dat) {
    return Request(Part::Cape, dat.Costume_CapeID());
}
