#include "engine/sprites/Kit2dSprite.h"
#include "game/effects/DamageTextData.h"
#include "game/monster/drops/TokenDropEffect.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/game/effects/EffectWorld.h"

using testing::SizeIs;
using enum eDmgTxt_DmgType;

class NumbersTest : public EffectWorld {
protected:
    static Ref<CustomTextMesh> Number() { return Effects().dmgTxtRoot->GetInChildren<CustomTextMesh>(); }
    static Ref<Kit2dSprite> Mark() { return Effects().dmgTxtRoot->GetInChildren<Kit2dSprite>(); }
};

TEST_F(NumbersTest, TextColourAndMarkDependOnAttackerAndTarget) {
    using enum Faction;
    const DamageTextData& data = *Effects().dmgTxtData;
    const struct {
        eDmgTxt_DmgType type;
        Faction attacker, target;
        std::string text;
        DamageTextData::ColorPair colors;
        int mark;
    } cases[] = {
        {ATK, Player, Monster, "120", data.Attack_User, -1},
        {ATK, None, Monster, "120", data.Attack_OtherUser, -1},
        {ATK, Monster, Player, "- 120", data.Attacked_User, -1},
        {ATK, Monster, OtherPlayer, "- 120", data.Attacked_OtherUser, -1},
        {HEAL, None, Player, "120", data.PlayerHeal_User, -1},
        {HEAL, None, Monster, "120", data.MonsterHeal, -1},
        {CRIT, Player, Monster, "120", data.Crit_User, 0},
        {CRIT, OtherPlayer, Monster, "120", data.Crit_OtherUser, 1},
        {CRIT, OtherPlayer, Player, "120", data.Attacked_User, 1},
        {BLOCK, Monster, Player, "- 120", data.Block, 6},
        {MISS, Player, Monster, "", {}, 4},
        {MISS, Monster, Player, "", {}, 3},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        Effects().CreateDmgTxt(each.type, each.attacker, each.target, nullptr, {}, 120, 1);
        Pass(0.3);
        EXPECT_EQ(Number() ? Number()->Text() : "", each.text);
        if (Number()) EXPECT_EQ(Number()->FontColorBottom(), each.colors.bottom);
        EXPECT_EQ(Mark() ? Mark()->SpriteId() : -1, each.mark);
        if (Number() && each.target != Monster) EXPECT_EQ(Number()->Object().Position().x, 0);
        Pass(1);
        EXPECT_FALSE(Number() || Mark());
    }
}

TEST_F(NumbersTest, NumberWithAMarkStartsHigher) {
    using enum Faction;
    const auto startOf = [this](eDmgTxt_DmgType type) {
        Effects().CreateDmgTxt(type, Monster, Player, nullptr, {}, 5, 1);
        Pass(0.01);
        const float y = Number()->Object().Position().y;
        Effects().RemoveDmgTxt();
        return y;
    };
    EXPECT_NEAR(startOf(BLOCK) - startOf(ATK), 0.25f, 0.05f);
}

TEST_F(NumbersTest, DelayedNumberUsesRealTimeAndItsCallbackCanAddMore) {
    using enum Faction;
    Clock::SetScale(0);
    int started = 0;
    Effects().CreateDmgTxt(
        ATK, Player, Monster, nullptr, {}, 1, 1,
        [&] {
            started++;
            Effects().RemoveDmgTxt();
            for (int i = 0; i < 500; i++) Effects().CreateDmgTxt(ATK, Player, Monster, nullptr, {}, 2, 1);
        },
        0.3f);
    Pass(0.25);
    EXPECT_FALSE(Number() || started);
    Pass(0.1);
    EXPECT_EQ(started, 1);
    EXPECT_THAT(Showing(Effects().dmgTxtRoot),
                SizeIs(Effects().dmgTxtRoot->GetAllInChildren<CustomTextMesh>(true).size()));

    Effects().CreateDmgTxt(CRIT, Player, Monster, nullptr, {}, 3, 1);
    Pass(0.1);
    EXPECT_FALSE(Mark()) << "a mark needs a free number text, and there is none";
    Effects().CreateDmgTxt(MISS, Player, Monster, nullptr, {}, 0, 1);
    Pass(0.1);
    EXPECT_TRUE(Mark());
}

TEST_F(NumbersTest, RewardsOfOneKillDontOverlap) {
    for (int i = 0; i < 2; i++) Effects().StartTokenDropEffect(eTokenDropType::ExpWithElly, 7, 30, {5, 0, 0});
    Pass(0.5);
    const auto labels = Effects().itemDropRoot->GetAllInChildren<TokenDropEffect>();
    ASSERT_THAT(labels, SizeIs(2));
    EXPECT_NEAR(TokenDropEffect::GetPenerationX(*labels[0], *labels[1]), 0, 0.01);
    EXPECT_NEAR(labels[0]->Object().Position().x + labels[1]->Object().Position().x, 10, 0.5);

    Pass(1);
    Effects().StartTokenDropEffect(eTokenDropType::Exp, 9, 0, {});
    const auto texts = Effects().itemDropRoot->GetAllInChildren<CustomTextMesh>();
    ASSERT_THAT(texts, SizeIs(1));
    EXPECT_EQ(texts[0]->Text(), "+9");
}
