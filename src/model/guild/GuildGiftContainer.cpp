/*
 * Turns server records into gifts, decides which of them the player can still claim, and keeps the
 * state of the guild's gift box. A gift's kind and value together select its table row, which
 * gives its type. While a record is being stored, OnPreProcessData notes whether the gift is new
 * and OnPostProcessData uses that to put it into the event. Claiming and deleting only set flags
 * on the stored gift, which the counts then take into account.
 */
#include "model/guild/GuildGiftContainer.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/text/JsonRecord.h"
#include "core/time/TimeCheck.h"
#include "data/tables/COMMON_GUILD_GIFT_INFO.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildGiftContainer, ObjID, GuildGiftObj, DATA_BASE_INFO_GUILD_GIFT>;

// The gift

struct GuildGiftProperty {
    std::string Name;
    std::uint64_t Image = 0;
    std::vector<std::string> Params;
    std::vector<std::int32_t> Detail;
    std::int32_t Value = 0;
    JSON_RECORD(Name, Image, Params, Detail, Value)
};

void GuildGiftObj::SetData(const proto::INFO_GUILD_GIFT& record) {
    Take(GuildID, record.GuildID());
    Take(Date, record.Date());
    Take(DateRealTime, record.DateUTC());
    Take(OwnerID, record.OwnerID());
    Take(IsFromAlliance, record.IsFromAlliance());
    Take(PackageName, record.PackageName());
    // If the text can't be read, these five fields keep their earlier values while the rest of the
    // record is still taken. For a new gift, value then stays 0, which affects the row that is
    // looked up.
    if (auto gift = Util::JsonToObject<GuildGiftProperty>(Taken<std::string>(record.Gift()))) {
        SenderName = std::move(gift->Name);
        SenderPotraitID = gift->Image;
        Params = std::move(gift->Params);
        TextkeyIndex = std::move(gift->Detail);
        value = gift->Value;
    }
    Take(RewardItem, record.RewardedItem());
    Take(RewardFlag, record.RewardFlag());
    Take(HideFlag, record.HideFlag());
}

// The kind alone decides: 10001 is personal, 10000 still belongs to the whole guild.
static bool IsPersonal(const GuildGiftObj& gift) {
    return gift.MyObjID.KIND() > 10000;
}
static const auto* RowOf(const GuildGiftObj& gift) {
    return COMMON_GUILD_GIFT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(gift.MyObjID.KIND()), gift.value);
}
GIFT_TYPE GuildGiftObj::Type() const {
    const auto* const row = RowOf(*this);
    return row ? static_cast<GIFT_TYPE>(row->Type) : GIFT_TYPE::TYPE_NONE;
}
// Personal gifts don't expire. Others also count as expired without a table row, without a member
// record, or if given before the player joined: with a join time of 5000, a gift from 4999 is out
// and one from 5000 is in. The deadline uses Date in game time, the join test DateRealTime,
// because MemberJoinTime is in real seconds.
bool GuildGiftObj::IsExpired() const {
    if (IsPersonal(*this)) return false;
    const auto end = GameTimer::ConvertFromSecond(Date) + std::chrono::hours(COMMON_GUILD_GIFT_INFO::GIFT_EXPIRE_HOUR);
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    return Util::IsTimeExpired(end) || !RowOf(*this) || !me || DateRealTime < me->MemberJoinTime;
}
bool GuildGiftObj::IsRemove() const {
    return HideFlag || (IsPersonal(*this) && OwnerID != User::UserID());
}

// All gifts

ObjID GuildGiftContainer::ExportObjID(const proto::INFO_GUILD_GIFT& record) {
    return record.GiftID();
}
Ptr<GuildGiftObj> GuildGiftContainer::CreateBaseObj(const ObjID& id, const proto::INFO_GUILD_GIFT&) {
    // Numbers start at 1 and grow with each gift created; Order is const, so a gift keeps its
    // place when its data changes.
    return std::make_shared<GuildGiftObj>(id, ++m_created);
}

std::vector<GuildGiftContainer::Gift> GuildGiftContainer::GetGifts(GIFT_TYPE type) const {
    std::vector<Gift> gifts = FindAll([&](const GuildGiftObj& gift) { return gift.Type() == type; });
    // Sorted here because the order of arrival is known only from Order. Expired and deleted gifts
    // are still in the list.
    std::ranges::sort(gifts, {}, &GuildGiftObj::Order);
    return gifts;
}
int GuildGiftContainer::GetCountCurrGiftCount() const {
    return static_cast<int>(
        FindAll([](const GuildGiftObj& gift) { return !gift.IsExpired() && !gift.RewardFlag; }).size());
}
int GuildGiftContainer::GetReceivedGiftCount() const {
    return static_cast<int>(
        FindAll([](const GuildGiftObj& gift) { return !gift.IsExpired() && gift.RewardFlag; }).size());
}
// Stricter than GetCountCurrGiftCount: CanReceive also leaves out deleted gifts and personal ones
// meant for others.
int GuildGiftContainer::CanReceiveGiftCount(GIFT_TYPE type) const {
    if (type != GIFT_TYPE::GIFT_NORMAL && type != GIFT_TYPE::GIFT_EPIC) return 0;
    return static_cast<int>(
        FindAll([&](const GuildGiftObj& gift) { return gift.Type() == type && gift.CanReceive(); }).size());
}

void GuildGiftContainer::ModifyRewardList(const ObjID& gift, const ObjID& item) {
    LockGameEvent([&] {
        Modify(gift, [&](GuildGiftObj& claimed) {
            claimed.RewardFlag = true;
            claimed.RewardItem = item;
        });
    });
}
void GuildGiftContainer::ModifyRemovedList(const std::vector<ObjID>& gifts) {
    // The gift stays in the container; the flag makes IsRemove true and so ends CanReceive.
    LockGameEvent([&] { Modify(gifts, [](GuildGiftObj& gift) { gift.HideFlag = true; }); });
}

void GuildGiftContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_GUILD_GIFT*) {
    // Has to be asked before the gift is stored, since afterwards its id would be found in any
    // case.
    m_isNew = !Contains(id);
}
void GuildGiftContainer::OnPostProcessData(eObjContainerProcess result, const ObjID&, const Ptr<GuildGiftObj>& gift,
                                           DATA_BASE_INFO_GUILD_GIFT* event) {
    // Updates of known gifts aren't announced, so claiming or deleting one doesn't present it as
    // new.
    if (!event || !m_isNew || result != eObjContainerProcess::PostUpserted) return;
    if (gift->Type() == GIFT_TYPE::GIFT_NORMAL || gift->Type() == GIFT_TYPE::GIFT_EPIC) event->data = gift;
}

// The box

void GuildGiftContainer::SetGuildGiftBox(const proto::INFO_GUILD_GIFTBOX* record) {
    if (!record) return;
    // The box of another guild leaves m_giftBox as it is, though the event below is raised all the
    // same.
    if (MyGuild::Is(record->GuildID())) {
        m_giftBox = {record->KIND(), record->Level(), record->Exp(), record->DamagePoint()};
    }
    Raise(GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_GIFTBOX);
}

}  // namespace game
