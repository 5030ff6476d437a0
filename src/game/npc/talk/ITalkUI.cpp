#include "game/npc/talk/ITalkUI.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Text.h"
#include "engine/draw/Texture.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static const bool hasTalkSetting = OrvaneUISettings::Holds<ITalkUI::Setting>();

void ITalkUI::Setting::NameFields(Fields& f) {
    f("showTalkerOnSide", showTalkerOnSide);
    f("talkerCount", talkerCount);
    f("showPlayer", showPlayer);
    f("allowEntirelySkip", allowEntirelySkip);
    f("landscapeUICharSize", landscapeUICharSize);
    f("protraitUICharSize", protraitUICharSize);
}

const ITalkUI::Setting* ITalkUI::GetUISetting() {
    return static_cast<const Setting*>(OrvaneUIManager::GetUISetting(Setting::Kind));
}

std::string ITalkUI::GetName(const NpcTalkData& talkData) {
    const std::string name = talkData.NpcName();
    const auto character = FindOwnData();
    if (!character || (talkData.NpcName_id == 0 && name != "<%s>")) return name;
    return Text::Replace(name, "<%s>", character->Name());
}

std::optional<std::array<std::shared_ptr<Texture>, 2>> ITalkUI::GetCutInTextures(int cutInImage) {
    const auto load = [=](const char* ending) {
        return BundlePatchManager::Instance()->ResourcesLoad<Texture>(
            AssetBundleGroupName::PublicCutIn, Format("{0:D4}", std::abs(int64_t{cutInImage})) + ending);
    };
    const std::array pair{load(""), load("_A")};
    return pair[0] && pair[1] ? std::optional(pair) : std::nullopt;
}
