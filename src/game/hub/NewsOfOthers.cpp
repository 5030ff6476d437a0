#include "ground/net/NewsOfOthers.h"

#include "ground/net/Protocol.h"
#include "ground/net/wire/GSCustom.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"

using Key = std::pair<const Protocol*, std::string_view>;

/// For each command, the key with the cid of the player who did it. A reply may lack this key.
static const Key doers[] = {
    {Protocol::BUY_ALL_BEAUTY, "c"},
    {Protocol::DUNGEON_PROMOTION, "6"},
    {Protocol::MARRY_PROPOSE, "2"},
    {Protocol::MARRY_PROPOSE_RESPONSE, "4"},
    {Protocol::MARRY_WEDDING_HALL_READY, "1"},
    {Protocol::REQUEST_CAST_COLLECT, "1"},
    {Protocol::REQUEST_CHANGE_JOB, "1"},
    {Protocol::REQUEST_CHOICE_DUNGEON_REWARD, "1"},
    {Protocol::REQUEST_CONFIRM_HAIR_FACE, "1"},
    {Protocol::REQUEST_DUO_SNS_MOTION, "3"},
    {Protocol::REQUEST_FIELD_PVP_REQUEST_REJECT, "2"},
    {Protocol::REQUEST_FISHING_CANCEL, "1"},
    {Protocol::REQUEST_FISHING_START, "1"},
    {Protocol::REQUEST_HEAL_TOWN, "1"},
    {Protocol::REQUEST_MOVE_FIELD_PORTAL, "4"},
    {Protocol::REQUEST_PVP_REVIVAL_PLAYER, "1"},
    {Protocol::REQUEST_SNS_MOTION, "c"},
};
/// For each command, a key that only news about other players has.
static const Key onlyInNews[] = {
    {Protocol::REQUEST_BATCH_FURNITURE, "2"},
    {Protocol::REQUEST_LIKE_HOUSE, "l"},
};

/// Whether the cid is that of any hero of this account. The player may have left the field before the reply arrived.
static bool IsOurs(int cid) { return IsOwnCharacter(cid) || AccountDataManager::Instance()->IsPlayerCharacter(cid); }

/// Whether the server has refused a request. Only the player who sent it receives that.
static bool IsRefusal(const GSObject& message) {
    const GSDataWrapper* code = message.Find(GSCustom::RESPONSE::Key::RESULT);
    return code && code->GetByte() != ResultCode::SUCCESS->Key;
}

IMPLEMENT_HOOK(IsNewsOfOthers, [](const Protocol* command, const GSObject& message) {
    if (IsRefusal(message)) return false;
    const auto valueIn = [&](std::span<const Key> keys) {
        const auto row = std::ranges::find(keys, command, &Key::first);
        return row == keys.end() ? nullptr : message.Find(row->second);
    };
    const GSDataWrapper* doer = valueIn(doers);
    return (doer && doer->Is<int>() && !IsOurs(doer->GetInt())) || valueIn(onlyInNews);
});
