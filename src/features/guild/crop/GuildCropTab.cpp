#include "features/guild/crop/GuildCropTab.h"

#include "engine/Pending.h"
#include "features/guild/GuildManager.h"

COMPONENT(GuildCropTab);

void GuildCropTab::Init() {
    GuildManager::RequestCropInfo();
    PENDING("the crop's panel and its ranking");
}
