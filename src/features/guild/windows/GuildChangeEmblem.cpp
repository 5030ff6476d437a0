/*
 * Lets the player redesign the guild's emblem and pay for it in diamonds. The emblem in the
 * summary doubles as the preview: the picker writes into it, CheckAvailable compares it with the
 * guild's current one, and RequestChangeEmblem sends it. InitUI must run before the button is of
 * use, as it fills the summary and sets the price and the closing callback.
 */
#include "features/guild/windows/GuildChangeEmblem.h"

#include "features/guild/windows/EmblemPicker.h"
#include "features/guild/windows/GuildSummary.h"
#include "game/Window.h"
#include "game/guild/EmblemSlot.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildTexts.h"
#include "user/account/Balance.h"

COMPONENT(GuildChangeEmblem);

void GuildChangeEmblem::NameFields(Fields& f) {
    f("summary", summary);
    f("picker", picker);
    f("pointText", pointText);
    f("introduction", introduction);
    f("changeButton", changeButton);
}

void GuildChangeEmblem::OnWake() {
    picker->Follow(summary->Emblem());
    changeButton->Init(this, &GuildChangeEmblem::RequestChangeEmblem);
}

void GuildChangeEmblem::InitUI(std::function<void()> onDone) {
    closeProc = std::move(onDone);
    const GuildData* guild = Guilds()->MyGuild();
    if (!guild) return;
    summary->Show(*guild);
    pointText->SetText(Format("{0:n0}", guild->useable_accrue_donate));
    introduction->SetText(CustomTextMesh::StripSymbols(guild->GuildInfo.introduction));
    changeButton->SetPrice(PayType::DIA, Guilds()->GUILD_CHANGE_EMBLEM_COST());
}

bool GuildChangeEmblem::CheckAvailable() {
    static constexpr int sameText = 261929;
    const GuildData* guild = Guilds()->MyGuild();
    if (!guild) return false;
    const bool isSame = summary->Emblem()->Data().GetShort() == guild->GuildInfo.emblem;
    // Both conditions are needed: all four parts picked, and a result that differs from the
    // current emblem. While a part is missing, the message is NoEmblem even if the emblems match.
    if (picker->IsComplete() && !isSame) return true;
    OrvaneUIManager::YesPopup(isSame && picker->IsComplete() ? sameText : GuildTexts::NoEmblem);
    return false;
}

void GuildChangeEmblem::RequestChangeEmblem() {
    static constexpr int sureText = 262041;
    const int price = Guilds()->GUILD_CHANGE_EMBLEM_COST();
    if (!HasEnough(PayType::DIA, price) || !CheckAvailable()) return;
    // Emblem, price and callback are copied before the question appears, so later picks can't make
    // the stored emblem differ from the one sent. The diamonds are deducted in this callback, not
    // when the player confirms.
    const auto changed = [emblem = summary->Emblem()->Data(), price, after = closeProc] {
        DeductPrice(PayType::DIA, price);
        Guilds()->SetEmblem(emblem);
        OwnData().OnGuildChanged();
        if (after) after();
    };
    OrvaneUIManager::YesNoPopup(cText::GetText(sureText), [emblem = summary->Emblem()->Data(), changed] {
        GuildCommands::Guild_RequestChangeEmblem(emblem, changed);
    });
}
