#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/GuideGoals.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/fight/Rewards.h"
#include "sample/server/quests/Quests.h"

/// Only the client knows whether the player has looked at a feature, so goals that require just this always count as
/// reached.
static bool IsReached(User& user, const GuideGoals& goals, const QuestData& quest) {
    constexpr int look = 0, level = 27;
    if (quest.quest_complete_type_01 == look) return true;
    if (quest.quest_complete_type_01 != level) return goals.Is(quest.relay_seq, GuideGoals::Cleared);
    return std::ranges::any_of(Belongings::Of(user).characters,
                               [&](const OwnedCharacter& each) { return each.level >= quest.quest_complete_count_01; });
}

COMMAND(REQUEST_GUIDE_QUEST_REWARD) {
    const QuestData* quest = SampleTable<&QuestData::quest_id>().Find(request.GetInt("1"));
    if (!quest || quest->eQuestType() != eQuestType::GUIDE_ACHIEVE_DATA) throw Refused{ResultCode::NOT_EXISTS};
    GuideGoals& goals = user.account->Of<GuideGoals>();
    if (goals.Is(quest->relay_seq, GuideGoals::Rewarded)) throw Refused{ResultCode::ALREADY_EXISTS};
    if (!IsReached(user, goals, *quest)) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};

    const std::vector<GiftData> gifts = GiftsOf(*quest);
    goals.Mark(quest->relay_seq, GuideGoals::Rewarded);
    reply.PutInt("1", quest->quest_id);
    if (!gifts.empty()) reply.PutGSArray("qd", Pay(user, gifts));
    if (quest->reward_gold > 0) {
        EarnGold(user, quest->reward_gold);
        reply.PutInt("6", quest->reward_gold);
    }
    if (quest->reward_exp > 0) {
        GainExp(user, quest->reward_exp, reply);
        reply.PutInt("7", quest->reward_exp);
    }
}
