/*
 * Collects a name, an introduction and an emblem, and founds a guild for the price in
 * PayType::ELLY. Init prepares an empty form for a guild type, and the picker draws its picks into
 * the emblem slot. Found checks the waiting time, the balance and then the form, and asks for
 * confirmation before sending the request. The reply goes to EnterOwnGuild, which fills in the
 * player's guild locally and swaps the guild windows.
 */
#include "features/guild/windows/GuildCreate.h"

#include "engine/Text.h"
#include "features/guild/windows/EmblemPicker.h"
#include "game/Window.h"
#include "game/guild/EmblemSlot.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildTexts.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "user/account/Balance.h"
#include "user/account/Gains.h"
#include "user/character/WholeGold.h"

COMPONENT(GuildCreate);

void GuildCreate::NameFields(Fields& f) {
    f("emblem", emblem);
    f("picker", picker);
    f("nameInput", nameInput);
    f("introductionInput", introductionInput);
    f("memberCount", memberCount);
    f("typeName", typeName);
    f("masterName", masterName);
    f("typeIcon", typeIcon);
    f("foundButton", foundButton);
}

void GuildCreate::OnWake() {
    static constexpr int membersText = 262970;
    const auto guilds = GuildManager::Instance();
    emblem->Init(GuildEmblem());
    picker->Follow(emblem);
    memberCount->SetText(FilledText(membersText, {{ReplacingValueType::COUNT, guilds->MaxMemeberCount()}}));
    masterName->SetText(CustomTextMesh::StripSymbols(OwnData().FullName()));
    foundButton->Init(this, &GuildCreate::Found);
    foundButton->SetPrice(PayType::ELLY, guilds->GUILD_CREATE_COST());
}

void GuildCreate::Init(E_GUILD_TYPE guildType) {
    type = guildType;
    // Only the type is set, because the name and icon lookups take a whole emblem.
    GuildEmblem ofType;
    ofType.type = ConvertGuildType(type);
    // Both have to be cleared: the picker drops its picks and highlights but leaves the preview as
    // it is.
    emblem->Clear();
    picker->Clear();
    nameInput->SetText("");
    introductionInput->SetText("");
    typeName->SetText(GetGuildType(ofType));
    typeIcon->SetSprite(GetGuildTypeIconName(ofType));
}

// Stops at the first problem, so the player gets one message at a time: name length, name wording,
// introduction, then emblem. Names of exactly the minimum or maximum length pass.
bool GuildCreate::CheckAvailable() {
    static constexpr int tooLongText = 261888;
    const std::string& name = nameInput->Text();
    // Always returns false, so that showing the message and failing the check fit in one return
    // statement.
    const auto refuse = [](int textId, std::function<void()> onOk = {}) {
        OrvaneUIManager::YesPopup(textId, std::move(onOk));
        return false;
    };
    if (Text::Length(name) < GuildManager::GUILD_NAME_LENGTH_MIN) return refuse(GuildTexts::NameTooShort);
    if (Text::Length(name) > GuildManager::GUILD_NAME_LENGTH_MAX) return refuse(tooLongText);
    if (!CommonUtil::IsUsableName(name))
        return refuse(RefusalTexts::BadWord, Bound(this, [this] { nameInput->SetText(""); }));
    if (!IsFitForGuild(
            introductionInput->Text(),
            {GuildTexts::IntroductionLength, GuildManager::GUILD_DESC_LENGTH_MAX, GuildTexts::IntroductionLength},
            Bound(this, [this] { introductionInput->SetText(""); })))
        return false;
    // The popup appears only if the picker is incomplete, as || skips refuse otherwise.
    return picker->IsComplete() || refuse(GuildTexts::NoEmblem);
}

/// Sets the known data of the new guild, until the server sends more.
static void EnterOwnGuild(const Record& reply, GuildEmblem emblem, const std::string& name,
                          const std::string& introduction) {
    const RecordReader read("founded guild", *reply);
    GuildData guild;
    // The reply supplies just the id; the rest comes from what the player entered and from the
    // founder's own data, with one member at level 1.
    guild.GuildInfo = {.id = read.Get<int>("1"),
                       .name = name,
                       .emblem = emblem.GetShort(),
                       .master_name = OwnData().Name(),
                       .masterUid = AccountDataManager::Instance()->UserID,
                       .masterCid = OwnData().CID,
                       .member_count = 1,
                       .level = 1,
                       .attr = emblem.type,
                       .introduction = introduction};
    guild.GuildChar.Poisition = eGuildPosition::Master;
    const auto guilds = GuildManager::Instance();
    // The guild is stored before the calls below, which announce the change and request more data
    // about it. It is moved from here, so the local variable must not be read afterwards.
    guilds->SetMyGuild(std::move(guild));
    read("7", guilds->guildQuestID)("8", guilds->guildQuestCount);
    OwnData().OnGuildChanged();
    // The reply carries the gold left after the purchase, so no price is deducted here.
    SetWholeGold(read.Get<int>("2"));
    guilds->RequestGuildSkillList();
    guilds->m_requestMyGuildGuildTime.LetThrough();
    GuildCommands::Guild_RequestMyGuild();
    CommonUtil::CloseUIByType(UIControlType::WINDOW_GUILD_NONE_PARTICIPANT);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CONGRATULATION);
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_GUILD_PARTICIPANT);
}

void GuildCreate::Found() {
    static constexpr int waitText = 262478, sureText = 108092;
    if (Guilds()->MustWaitToRejoin()) return OrvaneUIManager::YesPopup(waitText);
    // The balance comes first; the form isn't checked if the player can't pay.
    if (!HasEnough(PayType::ELLY, Guilds()->GUILD_CREATE_COST()) || !CheckAvailable()) return;
    GuildEmblem chosen = emblem->Data();
    // The picker sets shapes and colours only, so the guild type has to be added to the emblem
    // here.
    chosen.type = ConvertGuildType(type);
    // These copies are what the player confirms and what EnterOwnGuild stores later. Neither
    // lambda uses this object, so the reply can be handled even if the form has changed or gone.
    const std::string name = nameInput->Text(), introduction = introductionInput->Text();
    AskWithPrice(FilledText(sureText, {{"{guild_name}", name}}), Guilds()->GUILD_CREATE_COST(), PayType::ELLY, [=] {
        GuildCommands::Guild_RequestCreateGuild(
            name, chosen, introduction, [=](const Record& reply) { EnterOwnGuild(reply, chosen, name, introduction); });
    });
}
