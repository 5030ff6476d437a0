#include "features/dungeon/local/tower/InfiniteTowerRewardPopup.h"

#include "game/Window.h"
#include "ground/net/Protocol.h"
#include "ground/ui/util/UIInteractionExtensions.h"

COMPONENT(InfiniteTowerRewardPopup);
COMPONENT(InfiniteTowerRewardItem);

void InfiniteTowerRewardPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("rewardContainer", rewardContainer);
    f("rewardItem", rewardItem);
}

void InfiniteTowerRewardPopup::SetScreen(const OpenRequest&) {
    asking.Ask(Protocol::REQUEST_MONSTER_TOWER_RANK_REWARD, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        if (answer) ShowRewards(answer.reply);
    });
}

void InfiniteTowerRewardPopup::ShowRewards(const Record& reply) {
    struct Tier {
        int rank_seq, start_rank, end_rank;
        std::vector<GiftData> gifts;
    };
    struct Keys {
        const char *type, *id, *count;
    };
    std::vector<Tier> tiers;
    for (const Record& record : RecordReader("the tower's rewards", *reply).Objects("1")) {
        const RecordReader read("a reward by rank", *record);
        Tier tier{};
        read("s", tier.rank_seq)("2", tier.start_rank)("3", tier.end_rank);
        for (const Keys& keys : {Keys{"6", "7", "8"}, {"9", "a", "b"}, {"c", "d", "e"}})
            if (const auto type = read.Get<uint8_t>(keys.type))
                tier.gifts.emplace_back(type, read.Get<int>(keys.id), read.Get<int>(keys.count));
        tiers.push_back(std::move(tier));
    }
    std::ranges::stable_sort(tiers, {}, &Tier::rank_seq);
    UIInteractionExtensions::DestroyChildren(rewardContainer->contentContainer);
    for (const Tier& tier : tiers)
        Instantiate(rewardItem, rewardContainer->contentContainer)->SetData(tier.start_rank, tier.end_rank, tier.gifts);
}

void InfiniteTowerRewardItem::NameFields(Fields& f) {
    f("rankText", rankText);
    f("gifts", gifts);
}

void InfiniteTowerRewardItem::SetData(int startRank, int endRank, const std::vector<GiftData>& shown) {
    const std::string first = std::to_string(startRank);
    rankText->SetText(startRank == endRank ? first : first + "~" + std::to_string(endRank));
    gifts->Show(shown);
}
