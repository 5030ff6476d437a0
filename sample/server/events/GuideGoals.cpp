#include "sample/server/events/GuideGoals.h"

#include "ground/data/tables/quests/QuestData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/AccountBlock.h"

ACCOUNT_BLOCK(GuideQuests, WriteGuideGoals) { block.WriteBytes(user.account->Of<GuideGoals>().states); }

void CountGuideGoals(User& user, eQuestCompleteType what, int times) {
    GuideGoals& goals = user.account->Of<GuideGoals>();
    std::vector<uint8_t> cleared;
    for (const QuestData& quest : SampleTable<&QuestData::quest_id>().Rows()) {
        const int place = quest.relay_seq;
        if (quest.eQuestType() != eQuestType::GUIDE_ACHIEVE_DATA || quest.eQuestCompleteType01() != what) continue;
        if (place < 0 || place >= GuideGoals::Most || goals.Is(place, GuideGoals::Cleared)) continue;
        goals.counts[place] += times;
        if (goals.counts[place] < quest.quest_complete_count_01) continue;
        goals.Mark(place, GuideGoals::Cleared);
        cleared.push_back(static_cast<uint8_t>(place));
    }
    if (cleared.empty()) return;
    user.Send(Protocol::RESULT_GUIDE_QUEST_INFO, Keys({{"c", std::make_shared<ByteArray>(std::move(cleared))}}));
}
