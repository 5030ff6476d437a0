/*
 * Answers which recipes the hero can use and crafts them on the server. The lists are filtered
 * from the recipe table by NPC, job and end date, and the number of times each recipe was made is
 * fetched from the account. Make sends the request and, once the reply arrives, brings the local
 * goods, prices, materials, counters and quests up to date. Nothing is kept here between calls;
 * the state lies in the character, the account and the tables.
 */
#include "features/craft/MakeService.h"

#include "features/items/improve/materials/MaterialSlots.h"
#include "game/Window.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "user/account/AccountLimitInfo.h"
#include "user/account/AccountNightmareInfo.h"
#include "user/account/Balance.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/DCharQuest.h"
#include "user/slots/CommonUtilRewards.h"

// A job_limit of 0 admits everyone. Otherwise the hero needs that very job or one based on it: a
// WARLORD can use a WARRIOR recipe, but a WARRIOR can't use one for a WARLORD.
bool MakeService::CheckJobAvailable(const MakeData& recipe) {
    using enum JobBaseType;
    static constexpr std::pair<JobBaseType, JobBaseType> basis[] = {
        {WARLORD, WARRIOR}, {TEMPLEKNIGHT, KNIGHT}, {SORCEROR, WIZARD}, {TREASUREHUNTER, EXPLORER}};
    const JobBaseType wanted{recipe.job_limit}, job = OwnData().Job();
    return recipe.job_limit == 0 || wanted == job || std::ranges::count(basis, std::pair(job, wanted)) > 0;
}

GiftData MakeService::ProductOf(const MakeData& recipe) {
    return {recipe.object_type, recipe.object_id, recipe.object_size};
}

// Empty for recipes without an end date and for those with 365 days or more to go. With 30 days
// left the result is 30 days, with 400 it is empty. A date that has passed gives a negative span.
std::optional<TimeSpan> MakeService::TimeLeft(const MakeData& recipe) {
    if (recipe.eTimeType() != eMakeTimeType::EVT_DATE) return {};
    const TimeSpan left = DateTime::Parse(recipe.end_time) - ServerTime();
    constexpr double year = 365;
    return left.TotalDays() < year ? std::optional(left) : std::nullopt;
}

bool MakeService::CheckMaterial(const MakeData& recipe) {
    const CharacterItemInfo& bag = OwnData().CharItemInfo;
    // For a group, the counts of all its items are added up: if 5 are required, 2 of one item and
    // 3 of another are enough. A recipe without materials passes.
    return std::ranges::all_of(recipe.materialInfos, [&](const MakeData::MaterialInfo& material) {
        int held = material.IsGroup ? 0 : bag.GetUserItemCount(material.itemID);
        for (const int id : material.itemIDs) held += bag.GetUserItemCount(id);
        return held >= material.requiredCount;
    });
}

// The sign is shown by the arrow and the colour, not by a minus: -1500 with a space as gap reads
// "(1,500 ▼)". No change gives an empty text.
std::string MakeService::ChangeText(int change, const char* gap) {
    if (change == 0) return "";
    return Format(change > 0 ? "[0F0F0F0F]({0:n0}{1}▲)[/c]" : "[F00FF00F]({0:n0}{1}▼)[/c]", std::abs(change), gap);
}

bool MakeService::QuestWish::IsFulfilled() const {
    return condition == 1 ? quest->isCompleteQuestCount_01() : quest->isCompleteQuestCount_02();
}

// Each quest has up to two conditions, and both are looked at, so one quest can add two wishes.
// Conditions of another kind, or without a matching recipe, are skipped.
std::vector<MakeService::QuestWish> MakeService::WantedByQuests() {
    std::vector<QuestWish> wishes;
    for (const auto& quest : OwnData().CharQuestInfo.GetDCharQuestList())
        for (const int number : {1, 2}) {
            if (!quest || !quest->Data) continue;
            const QuestData::Condition wanted = quest->Data->GetCondition(number);
            if (wanted.kind != eQuestCompleteType::MAKE) continue;
            if (const MakeData* recipe = MakeDataManager::Instance()->GetMakeData_ByQuestCompleteID(wanted.target))
                wishes.push_back({recipe, quest, number});
        }
    return wishes;
}

bool MakeService::IsOver(const MakeData& recipe) {
    return recipe.eTimeType() == eMakeTimeType::EVT_DATE && !recipe.RemainPeriod();
}

std::vector<const MakeData*> MakeService::GetAvailableMakeDataByNPC(int npcNo) {
    // A copy, so that erasing rows leaves the manager's list as it is.
    std::vector<const MakeData*> recipes = MakeDataManager::Instance()->GetMakeDataList();
    std::erase_if(recipes, [=](const MakeData* row) {
        return row->npc_id != npcNo || row->make_type != MakeData::Recipe || !CheckJobAvailable(*row) ||
               IsOver(*row);
    });
    return recipes;
}

Promise<std::vector<MakeInfo>> MakeService::GetMakeInfosByNPC(int npcNo) {
    const Promise<std::vector<MakeInfo>> promise;
    const auto counted = [promise, npcNo](const AccountLimitInfo::Counts& counts) mutable {
        std::vector<MakeInfo> infos;
        // The recipes are chosen when the counts arrive, not when they are requested, so a recipe
        // that ended in between is left out.
        for (const MakeData* recipe : GetAvailableMakeDataByNPC(npcNo)) {
            // The counts are keyed by 16-bit ids, so the id is cast here just as in Make, where a
            // new count is registered. A recipe that isn't found was made 0 times.
            const auto count = counts.find(static_cast<int16_t>(recipe->make_id));
            infos.push_back({recipe, count == counts.end() ? 0 : count->second});
        }
        promise.Resolve(std::move(infos));
    };
    // Rejecting on failure lets the waiting caller finish instead of waiting for counts that won't
    // come.
    AccountDataManager::Instance()->AccountLimitInfo().GetMakeLimitDicInfo(
        counted, [promise]() mutable { promise.Reject(AbsentError("The counts of what was made didn't come")); });
    return promise;
}

bool MakeService::Make(RequestGuard& guard, const MakeData& recipe, const CustomUtils::GatheredMats& mats,
                       Answered answered) {
    const Record payload = Keys({{"1", recipe.make_id}});
    MaterialSlots::Put(*payload, mats);
    // Runs on the reply, so nothing is deducted before that. `recipe` is held by reference and
    // must outlive the request, which a row of the recipe table does but a temporary wouldn't;
    // `mats` is copied.
    const auto made = [&recipe, mats](const Record& record) {
        const RecordReader reply("crafting", *record);
        const auto account = AccountDataManager::Instance();
        AccountDataManager::GainGoods(reply.Or<Record>("1", {}));
        DeductPrice(PayType::ELLY, recipe.consume_gold);
        account->SetMileage(account->Mileage() - recipe.consume_mileage);
        MaterialSlots::UseUp(mats);
        EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_MAKE, 1);
        AchieveDataManager::Instance()->MakeItemCheck(recipe.tab);
        // Only recipes with a limit are counted.
        if (recipe.limit_count > 0)
            account->AccountLimitInfo().RegisterLimitInfo(E_LIMIT_TYPE::MAKE, static_cast<int16_t>(recipe.make_id), 1);
        // Both quest parts are optional in the reply and are read only if present.
        if (reply.Has("q")) OwnData().CharQuestInfo.ProcessCharQuestInfoPacket(*record->GetGSArray("q"));
        if (reply.Has("nq")) account->NightmareInfo.ProcessCharQuestInfoPacket(*record->GetGSArray("nq"));
    };
    return guard.Ask(Protocol::REQUEST_MAKE_ITEM, payload, made, std::move(answered));
}

// Furniture gets no message here. Kinds in the table have a text of their own, so DIA shows
// 263023; any other product is named in the general text.
void MakeService::TellOfProduct(const MakeData& recipe) {
    constexpr int madeItemText = 263026;
    using enum E_GIFT_TYPE;
    static constexpr std::pair<E_GIFT_TYPE, int> texts[] = {
        {HP_POTION, 263022}, {DIA, 263023}, {BLUE_DIA, 263245}, {GOLD, 263024}, {BUDDY_POINT, 263025}};
    const GiftData product = ProductOf(recipe);
    if (product.Kind() == FURNI_ITEM) return;
    const auto found = std::ranges::find(texts, product.Kind(), &std::pair<E_GIFT_TYPE, int>::first);
    if (found != std::end(texts)) return OrvaneUIManager::YesPopup(found->second);
    OrvaneUIManager::YesPopup(
        FilledText(madeItemText, {{ReplacingValueType::ITEM_NAME, CommonUtil::GetGiftDataToName(product)}}));
}
