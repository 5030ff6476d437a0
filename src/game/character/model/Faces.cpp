#include "engine/draw/Texture.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/PartLoad.h"
#include "ground/data/tables/monsters/GlobalMobData.h"

using FaceTexture = std::shared_ptr<Texture>;

static constexpr size_t firstExpression = 2;
static PerRun<FaceTextures> defaultTextureArr;

static FaceTexture LoadFace(const std::string& name) {
    return BundlePatchManager::Instance()->ResourcesLoad<Texture>(AssetBundleGroupName::PublicPlayerFace, name);
}

FaceTexture CharacterGenerator::GetDefaultTexture(size_t slot) {
    FaceTexture& texture = (*defaultTextureArr)[slot];
    if (!texture)
        texture = LoadFace(slot < firstExpression ? "11000001_M" : std::string("00000000") + FaceSuffixes[slot]);
    return texture;
}

void CharacterGenerator::ForgetDefaultTextures() { *defaultTextureArr = {}; }

static FaceTexture OwnFace(const CharacterAssemblyData& build) {
    const FaceTexture own = build.headMaterial ? build.headMaterial->MainTexture() : nullptr;
    return own ? own : CharacterGenerator::GetDefaultTexture(0);
}

void CharacterGenerator::SetFace(const Build& build, int faceID) {
    const GlobalMobData* record = RecordOf(faceID);
    const FaceTexture chosen = record ? LoadFace(record->Sequence) : nullptr;
    build->face = chosen ? chosen : OwnFace(*build);
    if (build->headMaterial) build->headMaterial->SetMainTexture(build->face);
    build->facialExpressions.fill(build->face);
    for (size_t slot = firstExpression; slot < std::size(FaceSuffixes); slot++) {
        const FaceTexture expression = build->face ? LoadFace(build->face->name + FaceSuffixes[slot]) : nullptr;
        build->facialExpressions[slot] = expression ? expression : GetDefaultTexture(slot);
    }
}

// Doesn't set the head's own texture: ChangeFace does that.
Routine CharacterGenerator::LoadFacialTexturesAsync(Build build, int faceID) {
    const auto request = [](const std::string& name) {
        return PartLoad<Texture>(true, AssetBundleGroupName::PublicPlayerFace, name);
    };
    FaceTexture face = OwnFace(*build);
    std::string name = face ? face->name : "";
    if (const GlobalMobData* record = RecordOf(faceID)) {
        name = record->Sequence;
        const auto chosen = request(name);
        co_yield chosen;
        if (chosen.Asset()) face = chosen.Asset();
    }
    build->face = face;
    build->facialExpressions.fill(face);
    std::array<PartLoad<Texture>, std::size(FaceSuffixes)> loads;
    for (size_t slot = firstExpression; slot < loads.size(); slot++) loads[slot] = request(name + FaceSuffixes[slot]);
    for (size_t slot = firstExpression; slot < loads.size(); slot++) {
        if (!loads[slot].Started()) continue;
        co_yield loads[slot];
        build->facialExpressions[slot] = loads[slot].Asset() ? loads[slot].Asset() : GetDefaultTexture(slot);
    }
}
