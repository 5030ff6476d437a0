#include "features/growth/identity/GenderConvertUI.h"
#include "features/growth/identity/NameChangePopup.h"
#include "features/items/use/CommonDetailPresenter.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Character_Info.h"

using testing::HasSubstr, testing::IsEmpty, testing::Matcher;

class IdentityTest : public FieldTest {
protected:
    using FieldTest::FieldTest;
    static constexpr int NameTag = 3611, Mirror = 3612;

    std::shared_ptr<UserItemData> Owned(int id) { return Own().CharItemInfo.GetUserItem(id); }
    void UseItem(int id) {
        CommonDetailPresenter::UseConsumableItem(Owned(id));
        Wait(0.4);
    }
    void TypeName(const std::string& name) {
        Type("nameInput", name);
        Tap("nextBtn");
        Wait(0.2);
    }
    std::string NameOnServer() {
        std::string name;
        OnServer([&](::User& user) { name = PlayedBy(user).name; });
        return name;
    }
};

TEST_F(IdentityTest, FirstNameChangeIsFreeThenCostsDiamondsOrATag) {
    Join({.level = 10, .items = {{NameTag, 2}}, .more = [](::User& user, OwnedCharacter&) {
              Belongings::Of(user).freeDia = 600;
          }});
    AccountDataManager::Instance()->SetFreeDia(600);
    Window_Character_Info::Open(0, false);
    Wait(0.4);
    Tap("nameChangeBtn");
    Wait(0.3);
    EXPECT_EQ(Read("Price/Amount"), "0");
    TypeName("Bram");
    Picture("name-check");
    Back();
    Wait(0.2);
    EXPECT_TRUE(Sees("Is this the name")); // the back key can't close this popup
    Tap("Change");
    WaitFor("This change of name is free");
    Tap("OK");
    Wait(0.3);
    WaitFor("Your name has been changed");
    Tap("OK");
    Wait(0.2);
    EXPECT_EQ(std::pair(Own().Name(), NameOnServer()), std::pair(std::string("Bram"), std::string("Bram")));
    EXPECT_THAT(Read("nameText"), HasSubstr("Bram"));

    Wait(86.5); // the sample world's waiting time between two changes
    Tap("nameChangeBtn");
    Wait(0.3);
    Picture("name-type");
    EXPECT_EQ(Read("Price/Amount"), "500");
    TypeName("Cato");
    Tap("Change");
    Wait(0.3);
    Tap("OK");
    Wait(0.2);
    EXPECT_EQ(std::pair(NameOnServer(), AccountDataManager::Instance()->Dia()), std::pair(std::string("Cato"), 100));
    Back();
    Wait(0.3);

    UseItem(NameTag);
    TypeName("Dora");
    Tap("Change");
    Wait(0.4);
    EXPECT_EQ(std::tuple(Own().Name(), NameOnServer(), Owned(NameTag)->m_nItemCount), std::tuple("Dora", "Dora", 1));

    FieldBot isa(server, {.name = "Isa"});
    UseItem(NameTag);
    TypeName("Isa");
    Tap("Change");
    WaitFor("That name is already taken");
    EXPECT_EQ(std::tuple(Own().Name(), Owned(NameTag)->m_nItemCount), std::tuple("Dora", 1));
}

template <ProjectType Edition>
class NamesIn : public IdentityTest {
protected:
    NamesIn() : IdentityTest({.edition = Edition}) {}
    void Expect(const std::vector<std::pair<const char*, const char*>>& faults) {
        Join({.name = "Arin"});
        for (const auto& [name, fault] : faults)
            EXPECT_THAT(NameChangePopup::ValidateName(name),
                        *fault ? HasSubstr(fault) : Matcher<std::string>(IsEmpty()))
                << name;
    }
    static constexpr const char *Fine = "", *Unfit = "That can't be used";
};
using NamesAnywhere = NamesIn<ProjectType::Castor_Global>;
using NamesInJapan = NamesIn<ProjectType::Halden_Japan>;
using NamesInThailand = NamesIn<ProjectType::Marlowe_TH>;

TEST_F(NamesAnywhere, AcceptLettersAndDigitsOfAnyScript) {
    Expect({{"", "Please enter"},
            {"A b", "can't contain spaces"},
            {"A", "at least two"},
            {"Arin", "your name already"},
            {"ARIN", Fine},
            {"Łucja9", Fine},
            {"Bram!", Unfit}});
}
TEST_F(NamesInJapan, RejectDigits) { Expect({{"ひかり", Fine}, {"Bram", Fine}, {"Bram9", Unfit}}); }
TEST_F(NamesInThailand, AllowDigitsButNoJapaneseLetters) { Expect({{"ひかり", Unfit}, {"Bram9", Fine}}); }

TEST_F(IdentityTest, MirrorChangesTheGender) {
    Join({.gender = 1, .level = 10, .items = {{Mirror, 2}}});
    UseItem(Mirror);
    Picture("gender-show");
    Tap("Change");
    Wait(0.2);
    Picture("gender-confirm");
    Tap("OK");
    WaitFor("You have changed");
    Wait(0.2);
    Picture("gender-result");
    EXPECT_EQ(Own().Gender, GenderType::FEMALE);
    EXPECT_EQ(Owned(Mirror)->m_nItemCount, 1);
    Back();
    Wait(0.2);
    EXPECT_TRUE(Sees("You have changed"));
    OnServer([](::User& user) {
        EXPECT_EQ(std::tuple(PlayedBy(user).gender, PlayedBy(user).face, PlayedBy(user).hair), std::tuple(2, 6, 2));
    });
    Tap("OK");
    Wait(3);
    EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::Lobby);
    Tap("Start");
    UntilPlaying(101);
    EXPECT_EQ(std::tuple(Own().Gender, Own().Face(), Own().Hair()), std::tuple(GenderType::FEMALE, 6, 2));
    Wait(1);
    Picture("gender-new-body");
}

TEST_F(IdentityTest, RefusedGenderChangeLeavesThePlayerInTheField) {
    Join({.level = 10, .items = {{Mirror}}});
    ChangeAnswer(Protocol::REQUEST_USE_ITEM, [](auto&&...) { throw Refused{ResultCode::IMPOSSIBLE}; });
    const auto& sent = Watch(Protocol::REQUEST_USE_ITEM);
    UseItem(Mirror);
    Tap("Change");
    Wait(0.2);
    Tap("OK");
    Wait(0.4);
    EXPECT_FALSE(Sees("You have changed"));
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::GenderConvertUI));
    EXPECT_EQ(sent.size(), 1u);
    EXPECT_TRUE(Owned(Mirror));
    EXPECT_EQ(Own().Gender, GenderType::MALE);
}

TEST_F(IdentityTest, MissingReplyChangesNothing) {
    Join({.level = 10, .items = {{Mirror}}});
    ChangeAnswer(Protocol::REQUEST_USE_ITEM, [](auto&&...) { throw NoAnswer{}; });
    UseItem(Mirror);
    Tap("Change");
    Wait(0.2);
    Tap("OK");
    Wait(0.2);
    // the window waits for the reply
    EXPECT_TRUE(OrvaneUIManager::FindUIControlByUIView(UIControlType::GenderConvertUI));
    Wait(32);
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::GenderConvertUI));
    EXPECT_EQ(Own().Gender, GenderType::MALE);
    EXPECT_TRUE(Owned(Mirror));
}

TEST_F(IdentityTest, HintOpensTheCharacterSheet) {
    Join({.level = 10});
    OrvaneUIManager::OpenUIControl(UIControlType::NameChangeAlertPopup);
    Wait(0.3);
    Picture("name-hint");
    Tap("Show me");
    WaitFor("Job EXP");
}
