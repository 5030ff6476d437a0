#include "game/character/combat/buffs/BuffIconUIManager.h"

#include "engine/net/GSObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/BuffTimeData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(BuffIconUIManager);

static constexpr int BuffBytes = 10;     // the buff's id and its time in milliseconds
static constexpr int PurchaseHeader = 5; // bytes to skip at the start of a purchase's record

void BuffIconUIManager::OnStart() {
    for (size_t i = 0; i < buffIcon.size(); i++) buffIcon[i]->OnClick.Add(this, [this, i] { ShowName(i); });
}

void BuffIconUIManager::Init(const std::shared_ptr<UserCharacterData>& ucd) {
    BeforeDestroy();
    userData = ucd;
    ucd->OnBuffRemove.Add(this, [this](int group, bool isReplaced) {
        if (!isReplaced) std::erase(diaBuffList, Held(group)); // forget the bought buff if it was the one that ended
    });
    ucd->OnBuffRemoved.Add(this, [this] {
        GiveBought();
        Repaint();
    });
    ucd->OnBuffAdd.Add(this, [this](int, bool) { Repaint(); });
    GiveBought();
    Repaint();
}

void BuffIconUIManager::BeforeDestroy() {
    if (!userData) return;
    userData->OnBuffRemove.RemoveOwner(this);
    userData->OnBuffRemoved.RemoveOwner(this);
    userData->OnBuffAdd.RemoveOwner(this);
    userData = nullptr;
}

void BuffIconUIManager::KeepBought(ByteArray& record) {
    const BuffGameData* data = BuffDataManager::Instance()->GetBuffDatas(record.ReadShort());
    const int64_t milliseconds = record.ReadLong();
    if (!data || data->isError) return;
    std::erase_if(diaBuffList, [&](const Buff& older) { return older->BuffGroup() == data->buff_group; });
    diaBuffList.emplace_back(std::make_shared<BuffTimeData>(data, milliseconds, data->value1))->isShare =
        data->IsPercentOptionValue();
}

BuffIconUIManager::Buff BuffIconUIManager::Held(int group) const {
    const auto held = std::ranges::find(userData->BuffList, group, &BuffTimeData::BuffGroup);
    return held == userData->BuffList.end() ? nullptr : *held;
}

void BuffIconUIManager::GiveBought() {
    std::erase_if(diaBuffList, [](const Buff& buff) { return buff->BuffEnd(); });
    for (const Buff& buff : std::vector(diaBuffList))
        if (const Buff held = Held(buff->BuffGroup()); !held || held->buffEndTime < buff->buffEndTime)
            userData->AddBuff(buff);
}

void BuffIconUIManager::AddBuffList(const ByteArray& buffArr) {
    for (ByteArray records(buffArr.Bytes); records.BytesAvailable() >= BuffBytes;) KeepBought(records);
}

void BuffIconUIManager::AddBuffList(const GSArray& buffArr) {
    for (const GSDataWrapper& each : buffArr) {
        ByteArray record(each.GetByteArray()->Bytes);
        record.ReadBytes(PurchaseHeader);
        KeepBought(record);
    }
    if (userData) GiveBought();
}

static std::string BuffIconName(const BuffGameData& buff) {
    if (!buff.effect_icon.empty()) return buff.effect_icon;
    Debugs::LogError(Format("Cannot find buff icon(({0}, {1}) {2}).", buff.id, buff.name, buff.effect_icon));
    return "buff_icon_63";
}

void BuffIconUIManager::Repaint() {
    const size_t count = userData ? userData->BuffList.size() : 0;
    buffList->SetActive(count > 0);
    if (count == 0) return;
    const auto icons = BundlePatchManager::Instance()->ResourcesLoad<SpriteCollection>(AssetBundleGroupName::PublicIcon,
                                                                                       "A_BuffIcon_UI");
    for (size_t i = 0; i < buffIcon.size(); i++) {
        SceneObject& slot = buffIcon[i]->Object();
        slot.SetActive(i < count);
        if (i >= count) continue;
        const auto icon = slot.GetInChildren<Kit2dSprite>(true);
        icon->SetSprite(icons, BuffIconName(*userData->BuffList[i]->buffReference));
        icon->SetScale({0.375f, 0.375f, 0.375f});
    }
}

void BuffIconUIManager::ShowName(size_t slot) {
    if (!userData || slot >= userData->BuffList.size()) return;
    const Vector3 at = buffIcon[slot]->Object().Position();
    SimpleDescribedUI::Instance()->Show(userData->BuffList[slot]->buffReference->name, {at.x, at.y, -1},
                                        SimpleDescribedUI::ShowingAnchor::UpperLeft, true);
}

void BuffIconUIManager::NameFields(Fields& f) {
    f("buffList", buffList);
    f("buffIcon", buffIcon);
}
