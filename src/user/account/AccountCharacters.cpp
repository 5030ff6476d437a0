/*
 * Lists, creates and deletes the account's characters on the server, and answers questions about
 * their names and levels. Requests go through SendAlone, which lets one run at a time; their
 * replies update ownCharterList and characterLevelInfo and then raise signals for the windows.
 * Deletion has three steps that share SendDeleteStep. A successful creation asks for the list
 * again instead of adding the new character by hand.
 */
#include "user/account/AccountDataManager.h"

#include "ground/data/tables/constants/TrackingEvents.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/character/Lessons.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/services/AppsFlyerPlugin.h"
#include "user/services/InAppTracker.h"

namespace {

// In milliseconds: 86,400,000, used when the server's reply names no waiting time.
constexpr int64_t UsualDeleteWait = 24 * 60 * 60 * 1000;

// Two codes have texts of their own; the rest use the code's message, and a missing code counts as
// FAIL.
std::string CreateRefusalText(const ResultCode* code) {
    if (code == ResultCode::ALREADY_EXISTS) return cText::GetText(RefusalTexts::NameTaken);
    if (code == ResultCode::NOT_USED_COMMAND) return cText::GetText(166029);
    return cText::GetText((code ? code : ResultCode::FAIL)->msgID());
}

} // namespace

bool AccountDataManager::IsPlayerCharacter(std::string_view name) const {
    // An empty name matches nobody, even if a record has an empty name.
    return !name.empty() && std::ranges::count(ownCharterList, name, &DCharSimpleInfo::name) > 0;
}

int16_t AccountDataManager::GetMostLevel() const {
    // Stays 0 when no levels are known.
    int16_t most = 0;
    for (const auto& [cid, level] : characterLevelInfo) most = std::max(most, level);
    return most;
}

bool AccountDataManager::IsMostLevelChar(int cid) const {
    const auto found = characterLevelInfo.find(cid);
    // Characters that share the top level all count: with levels 50, 50 and 30, the first two give
    // true. An unknown cid gives false.
    return found != characterLevelInfo.end() && found->second >= GetMostLevel();
}

// Sends a request unless another is still waiting for its reply, in which case it returns false
// and onReply is not called. Callers that must report back have to check the result, as
// RequestCharCreate does.
bool AccountDataManager::SendAlone(const Protocol* command, const Record& payload, OnReply onReply) {
    if (!asking.IsOpen()) return false;
    const auto replied = [this, onReply, key = asking.Close()](bool isSuccess, const Record& reply,
                                                               const ResultCode* code) {
        // Opened before onReply runs, so that the handler can send the next request itself.
        // RequestCharCreate depends on this: its handler calls RequestCharList, which would
        // otherwise be turned away.
        asking.Open();
        onReply(isSuccess, reply, code);
    };
    return command->Send(payload, Bound(this, replied));
}

void AccountDataManager::RequestCharList() {
    const auto payload = std::make_shared<GSObject>();
    payload->PutInt("1", 1);
    SendAlone(Protocol::CHARACTER_LIST, payload, [this](bool isSuccess, const Record& reply, auto) {
        // Filled apart from the member, so that a failed reply or one without "1" leaves it empty
        // and the account then shows no characters. The levels are replaced only when a list did
        // arrive.
        Characters listed;
        if (isSuccess && reply->ContainsKey("1")) {
            for (const Record& record : RecordReader("character list", *reply).Objects("1"))
                listed.push_back(std::make_shared<DCharSimpleInfo>(*record));
            characterLevelInfo.clear();
            for (const auto& character : listed) characterLevelInfo[character->cid] = character->level;
        }
        // The list is in place before the signals, so listeners read the new characters.
        ownCharterList = std::move(listed);
        OnCharacterList();
        OnChangedCharList();
    });
}

void AccountDataManager::RequestCharCreate(const Record& sendObj) {
    const auto created = [this](bool isSuccess, const Record& reply, const ResultCode* code) {
        if (!isSuccess) {
            // The failure is signalled when the player presses the button, not when the popup
            // opens.
            OrvaneUIManager::YesPopup(CreateRefusalText(code), Bound(this, [this] { OnResultCreateChar(false); }),
                                      UIPriorType::system);
            return;
        }
        AppsFlyerPlugin::CompleteRegist(Constants::Adbrix_CreateCharacter);
        InAppTracker::CreateCharacter();
        // During the main tutorial the new character becomes the main one. Its cid and name are
        // taken from this reply, as the list has not been asked for yet.
        if (Lessons::isPlayingMainTutorial())
            if (const auto record = RecordReader("new character", *reply).Or<Record>("1", {})) {
                const DCharSimpleInfo made(*record);
                MainCharCID = made.cid;
                mainCharName = made.name;
            }
        OnResultCreateChar(true);
        // Comes after the result signal, so listeners to that signal still see the list without
        // the new character.
        RequestCharList();
    };
    // the request wasn't sent, so the player can try again
    if (!SendAlone(Protocol::CREATE_CHARACTER, sendObj, created)) OnResultCreateChar(false);
}

// The shared path of the three deletion steps: sends the cid and name, lets apply change the data
// on success, then announces the slot's next state. An unknown cid sends nothing, and a refusal
// changes nothing and raises no signal.
void AccountDataManager::SendDeleteStep(const Protocol* command, int cid, CharacterSlotState next,
                                        std::function<void(DCharSimpleInfo&, const Record& reply)> apply) {
    const auto character = FindCharacter(cid);
    if (!character) return;
    const auto payload = std::make_shared<GSObject>();
    payload->PutInt("1", cid);
    payload->PutString("2", character->name);
    // Copies the arguments, since the reply comes after this method has returned.
    SendAlone(command, payload, [=, this](bool isSuccess, const Record& reply, auto) {
        if (!isSuccess) return;
        // Must come before the signal, so that listeners find the data already matching the new
        // state.
        apply(*character, reply);
        OnChangedCharState(cid, next);
    });
}

void AccountDataManager::RequestCharDelete_Pre(int cid) {
    SendDeleteStep(Protocol::DELETE_CHARACTER_PRE, cid, CharacterSlotState::LOCKED,
                   [](DCharSimpleInfo& character, const Record& reply) {
                       const RecordReader read("deletion", *reply);
                       // The server's time wins: a "2" of 3,600,000 means one hour, and without it
                       // the wait is a day.
                       character.SetDeleteWaitingTime(read.Has("2") ? read.Get<int64_t>("2") : UsualDeleteWait);
                   });
}

// Ends the waiting state, which makes the character playable again.
void AccountDataManager::RequestCharDelete_Cancel(int cid) {
    SendDeleteStep(Protocol::DELETE_CHARACTER_CANCEL, cid, CharacterSlotState::PLAYABLE,
                   [](DCharSimpleInfo& character, auto&) { character.SetWaitingState(E_DELETE_WAITING_STATE::NONE); });
}

void AccountDataManager::RequestCharDelete_Complete(int cid) {
    SendDeleteStep(Protocol::DELETE_CHARACTER_COMPLETE, cid, CharacterSlotState::EMPTY, [this, cid](auto&, auto&) {
        // The level goes together with the record, or GetMostLevel would still count the deleted
        // character: after deleting the 50 of levels 50 and 30, the top level must be 30.
        characterLevelInfo.erase(cid);
        std::erase_if(ownCharterList, [cid](const auto& character) { return character->cid == cid; });
    });
}
