/*
 * Fills one row of the ranking from plain values and keeps the ids and the name, so that a tap can
 * open that player's details. SetRankData() must therefore run before OnClickDetail(), and a new
 * call replaces what the tap opens.
 */
#include "features/dungeon/local/tower/InfiniteTowerRankItem.h"

#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/ValueTexts.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"
#include "user/chat/ChatData.h"
#include "user/requests/Game_Popup_FriendDetail.h"

COMPONENT(InfiniteTowerRankItem);

void InfiniteTowerRankItem::NameFields(Fields& f) {
    f("RankBackground", RankBackground);
    f("RankText", RankText);
    f("NameText", NameText);
    f("FloorText", FloorText);
    f("TimeText", TimeText);
    f("RankerSprite", RankerSprite);
    f.Action("OnClickDetail", &InfiniteTowerRankItem::OnClickDetail);
}

void InfiniteTowerRankItem::SetRankData(int ranking, const std::string& name, int characterId, int userId, int floor,
                                        int time) {
    struct Look {
        const char *background, *medal;
    };
    // Entry 0 is the look outside the first three ranks, and entries 1 to 3 match the rank itself.
    // The empty medal isn't used, as the medal is set for ranks 1 to 3 alone.
    static constexpr Look looks[] = {{"c_window_71", ""},
                                     {"c_window_210", "scene_icon_151"},
                                     {"c_window_211", "scene_icon_150"},
                                     {"c_window_212", "scene_icon_149"}};
    const bool onPodium = ranking >= 1 && ranking <= 3;
    nick = name;
    cid = characterId;
    uid = userId;
    RankBackground->SetSprite(looks[onPodium ? ranking : 0].background);
    RankerSprite->Object().SetActive(onPodium);
    if (onPodium) RankerSprite->SetSprite(looks[ranking].medal);

    std::string shown = ChatText::ShownName(name);
    // This edition adds a code made from the character id on a second line. It goes into the shown
    // text and not into nick.
    if (Project::ContainProjectType(ProjectType::Halden_Japan)) shown += "\n" + PlayerNames::Code(cid);
    NameText->SetText(shown);
    RankText->SetText(ranking < 1 ? "-" : std::to_string(ranking));
    FloorText->SetText(floor < 1 ? "-" : Format(cText::GetText(ValueTexts::ShortFloor), floor));
    // There are 6000 hundredths in a minute: 12345 gives 2 minutes and 345 hundredths, shown as
    // 2:03.45.
    TimeText->SetText(time < 1 ? "-" : Format("{0}:{1:00.00}", time / 6000, time % 6000 * 0.01));
}

void InfiniteTowerRankItem::OnClickDetail() {
    using enum Game_Popup_FriendDetail::PopupType;
    // Passes the name as it was received, without the changes made for display.
    Game_Popup_FriendDetail::Open(uid, cid, nick, IsOwnCharacter(cid) ? CurrPlayerCharacter : Default);
}
