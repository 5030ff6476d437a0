#include "features/guild/GuildManager.h"

#include "engine/Pending.h"

TABLE_MANAGER(GuildManager);

int GuildManager::GuildCoin() const { return PENDING("guild membership", 0); }
void GuildManager::SetGuildCoin(int) { PENDING("guild membership"); }

int GuildManager::GetApplySellPrice(int price) const {
    return price + SkillShareOf(GuildSkillType::ITEM_SELL_ELLY_SALE, price);
}

int GuildManager::GetApplyGrindingPrice(int price) const { return price - SkillShareOf(GuildSkillType::ITEM, price); }

int GuildManager::SkillShareOf(GuildSkillType type, int price) const {
    for (const GuildSkillData* skill : SkillList)
        if (skill->SkillType() == type) return skill->ShareOf(price);
    return 0;
}
