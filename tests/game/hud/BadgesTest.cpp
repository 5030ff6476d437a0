#include "game/hub/FieldEvents.h"
#include "tests/support/ground/SampleWorld.h"
#include "user/badges/ContentsAlarm.h"
#include "user/badges/InducingObject.h"

using enum E_SHORTCUT_ORDER_TYPE;
using BadgesTest = SampleWorld;

TEST_F(BadgesTest, BadgeShowsWhileAnyOfItsTypesIsSet) {
    InducingObject::StartInducing(PET);
    const auto object = SceneObject::Create("Badge");
    const auto badge = object->Add<InducingObject>();
    badge->SetInducingTypes({ITEM, PET});
    Frame();
    EXPECT_TRUE(object->ActiveSelf());
    const std::tuple<E_SHORTCUT_ORDER_TYPE, bool, bool> steps[] = {
        {ITEM, true, true}, {PET, false, true}, {ITEM, false, false}, {MAIL, true, false}, {PET, true, true}};
    for (const auto& [type, on, shows] : steps) {
        InducingObject::Inducing(type, on);
        EXPECT_EQ(object->ActiveSelf(), shows) << TextOf(type) << on;
    }
    badge->ForceSetActive(false);
    InducingObject::StartInducing(ITEM);
    EXPECT_FALSE(object->ActiveSelf());
}

TEST_F(BadgesTest, AnyKindOfMailKeepsTheBadgeOn) {
    for (const int bits : {0b001, 0b000, 0b010, 0b100, 1 << 9}) {
        ContentsAlarm::ApplyAlarms(ServerAlarmType::All, bits);
        EXPECT_EQ(InducingObject::IsNowInducing(MAIL), (bits & 0b111) != 0) << bits;
    }
    ContentsAlarm::ApplyAlarms(ServerAlarmType::Character, 0b001);
    EXPECT_FALSE(InducingObject::IsNowInducing(MAIL));
}

TEST_F(BadgesTest, ChangingCharactersRemovesListenersButKeepsTheFriendBadge) {
    int heard = 0;
    ContentsAlarm::Listeners(AlarmContentsType::FRIEND_REQUEST).Add(nullptr, [&](bool) { heard++; });
    ContentsAlarm::ApplyAlarms(ServerAlarmType::All, 0b10001);
    InducingObject::StopInducing(COMMUNITY);
    InField().OnCurrCharDataLoaded();
    EXPECT_FALSE(ContentsAlarm::GetContensAlarm(AlarmContentsType::FRIEND_REQUEST));
    EXPECT_TRUE(ContentsAlarm::GetContensAlarm(AlarmContentsType::MAIL_GIFT));

    ContentsAlarm::ApplyAlarms(ServerAlarmType::Character, 0b10000);
    EXPECT_TRUE(InducingObject::IsNowInducing(COMMUNITY));
    EXPECT_EQ(heard, 1);
    ContentsAlarm::ApplyAlarms(ServerAlarmType::Character, 0); // no open requests
    EXPECT_FALSE(InducingObject::IsNowInducing(COMMUNITY));
}
