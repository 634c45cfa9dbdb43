/*
 * Fills member objects from four kinds of server record, describes a change as a before and after
 * pair, and answers questions about the members. ExportObjID reads the user's number from a record
 * as the key, and the SetData for the same record type fills the object: the full member record
 * sets nearly everything, the other three only a few fields. The change event holds both sides of
 * a change, and OnPostProcessData compares them to add narrower events. Rank and gift box changes
 * go through Modify and then raise events of their own.
 */
#include "model/guild/GuildMemberContainer.h"

#include <algorithm>
#include <tuple>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/guild/MyGuild.h"
#include "model/player/UserBaseData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
// Instantiates the base container's members here, where the .inl with their definitions is
// included.
template class TDefaultObjContainer<GuildMemberContainer, std::uint64_t, GuildMemberObj, DATA_BASE_INFO_GUILD_MEMBER>;

// The member

struct GuildBonusProperty {
    // Kept as Json so that ReadContribution can read each part on its own: if one is null or
    // unreadable, the other still counts.
    Json LabBonus, BuildBonus;
    JSON_RECORD(LabBonus, BuildBonus)
};
static std::optional<ContributeInfo> ReadContribution(const Json& json) {
    ContributeInfo info;
    if (json.IsNull() || !ReadJson(json, info)) return std::nullopt;
    return info;
}

void GuildMemberObj::SetData(const proto::INFO_GUILD_MEMBER& record) {
    // Without user info, or with user id 0, the name, levels and other personal fields keep their
    // values, while everything below this block is still read.
    if (const auto* const user = record.UserInfo(); user && user->UserID() != 0) {
        Take(GuildID, user->GuildID());
        Take(Name, user->Name());
        ImageID = BASE_INFO_EX::GetUserPortrait(*user);
        Take(UserLV, user->LV());
        Take(CastleLV, user->CastleLV());
        Take(CommanderRank, user->CommanderRank());
        Take(BattlePower, user->BattlePower());
        Take(LastLogin, user->LastLogin());
    }
    Take(Rank, record.Rank());
    Take(LoginStatus, record.LoginStatus());
    Take(LastLogout, record.LastLogOut());
    Take(AttendType, record.AttendType());
    Take(AttendTime, record.AttendTime());
    Take(AttendRequestTime, record.AttendRequestTime());
    Take(MemberJoinTime, record.MemberJoinTime());
    Take(Assets, record.GuildAsset());
    Take(SupportAssetPoint, record.SupportAssetPoint());
    Take(GiftBoxCount, record.GiftBoxCount());
    Take(GiftBoxBulletPoint, record.GiftBoxBulletPoint());

    // Text that cannot be parsed falls back to an empty GuildBonusProperty. Both contributions are
    // assigned either way, so none from an earlier record survives this one.
    const auto bonus =
        Util::JsonToObject<GuildBonusProperty>(Taken<std::string>(record.Properties())).value_or(GuildBonusProperty());
    LabContributeInfo = ReadContribution(bonus.LabBonus);
    BuildingContributeInfo = ReadContribution(bonus.BuildBonus);

    Take(FestivalPoint, record.FestivalPoint());
    Take(FestivalRewardRank, record.FestivalRewardRank());
    Take(InvaderDefDaily, record.InvaderDefDaily());
    Take(InvaderDefBeginTime, record.InvaderDefBeginTime());
    Take(RaidPoint, record.RaidPoint());
    Take(RaidReward, record.RaidReward());
    Take(RaidBeginTime, record.RaidBeginTime());
}
void GuildMemberObj::SetData(const proto::INFO_GUILD_ASSET& record) {
    Take(Assets, record.GuildAsset());
}
void GuildMemberObj::SetData(const proto::INFO_GUILD_MEMBER_INVADER_DEFENSE& record) {
    Take(InvaderDefDaily, record.InvaderDefDaily());
    Take(InvaderDefBeginTime, record.InvaderDefBeginTime());
}
void GuildMemberObj::SetData(const proto::INFO_GUILD_MEMBER_RAID_POINT& record) {
    Take(RaidPoint, record.RaidPoint());
    Take(RaidReward, record.RaidReward());
    Take(RaidBeginTime, record.RaidBeginTime());
}

const ContributeInfo& GuildMemberObj::Contribution(EnumGuildContribution type) const {
    // Stands in when the type is None or the member has no such contribution, so the getters below
    // return 0 without checks of their own. Otherwise the reference points into this member and
    // should not be kept past its next SetData.
    static const ContributeInfo kNone;
    const auto& info = type == EnumGuildContribution::Lab ? LabContributeInfo : BuildingContributeInfo;
    return type != EnumGuildContribution::None && info ? *info : kNone;
}
std::int64_t GuildMemberObj::GetContributeCount(EnumGuildContribution type) const {
    return Contribution(type).Count;
}
std::int64_t GuildMemberObj::GetContributeRegenTime(EnumGuildContribution type) const {
    return Contribution(type).EndTime;
}
std::int32_t GuildMemberObj::GetBonusKind(EnumGuildContribution type, std::int32_t assetKind) const {
    std::int32_t kind = 0;
    for (const auto& bonus : Contribution(type).Array) {
        // No break, so the last match wins: the entries (3, 10) and (3, 12) give 12 for asset kind
        // 3. The result stays 0 without a match.
        if (bonus.KIND == assetKind) kind = bonus.SubKind;
    }
    return kind;
}
bool GuildMemberObj::IsNeedRefreshBonus() const {
    // Looks at the lab bonuses alone and is false for a member without them. The limit itself does
    // not count: with Time 1000 and a refresh time of 600, the result is still false at 1600 and
    // true at 1601.
    return LabContributeInfo &&
           LabContributeInfo->Time + COMMON_CONST_INFO::GUILD_DONATION_BONUS_REFRESH_TIME < GameTimer::Now() / 1s;
}

// The change event

static DATA_BASE_INFO_GUILD_MEMBER::SimpleInfo Simple(const GuildMemberObj* member, bool exists) {
    // A null member becomes the default record, with id 0 and ExistInContainer false. This is how
    // a side of the change without a member is told apart.
    if (!member) return {};
    return {.MemberID = member->MyObjID,
            .ExistInContainer = exists,
            .MemberName = member->Name,
            .Rank = member->Rank,
            .AttendTime = member->AttendTime,
            .ContributionLabCount = member->GetContributeCount(EnumGuildContribution::Lab),
            .ContributionConstructCount = member->GetContributeCount(EnumGuildContribution::Construction),
            .RaidPoint = member->RaidPoint,
            .RaidBeginTime = member->RaidBeginTime,
            .InvaderDefDaily = member->InvaderDefDaily,
            .InvaderDefBeginTime = member->InvaderDefBeginTime};
}
void DATA_BASE_INFO_GUILD_MEMBER::SetPrev(const GuildMemberObj* member) {
    prev = Simple(member, true);
}
void DATA_BASE_INFO_GUILD_MEMBER::SetCurr(const GuildMemberObj* member, bool removed) {
    // A removed member keeps its last values in curr, and only ExistInContainer tells that it has
    // gone.
    curr = Simple(member, !removed);
    // A new member has no earlier state, which leaves prev without an id, so both sides get the
    // same one here. SetPrev must therefore run first, as it overwrites the whole of prev.
    prev.MemberID = curr.MemberID;
}
bool DATA_BASE_INFO_GUILD_MEMBER::IsChangedMyContributionCount(EnumGuildContribution type) const {
    // Changes to other members give false, whatever their counts did.
    if (curr.MemberID != static_cast<std::uint64_t>(User::UserID())) return false;
    switch (type) {
        case EnumGuildContribution::Lab:
            return prev.ContributionLabCount != curr.ContributionLabCount;
        case EnumGuildContribution::Construction:
            return prev.ContributionConstructCount != curr.ContributionConstructCount;
        default:
            return false;
    }
}
bool DATA_BASE_INFO_GUILD_MEMBER::IsChangedInvaderInside() const {
    // ExistInContainer is part of the comparison, so joining or leaving counts as a change even if
    // both numbers stay the same.
    return std::tie(prev.ExistInContainer, prev.InvaderDefDaily, prev.InvaderDefBeginTime) !=
           std::tie(curr.ExistInContainer, curr.InvaderDefDaily, curr.InvaderDefBeginTime);
}

// All members

GuildMemberContainer::GuildMemberContainer() = default;

std::uint64_t GuildMemberContainer::ExportObjID(const proto::INFO_GUILD_MEMBER& record) {
    // OrEmpty lets a record without user info be read as an empty one instead of going through a
    // null pointer.
    return static_cast<std::uint64_t>(proto::OrEmpty(record.UserInfo()).UserID());
}
std::uint64_t GuildMemberContainer::ExportObjID(const proto::INFO_GUILD_ASSET& record) {
    // This record carries a whole ObjID, of which only the database part is the key. The two
    // records below hold that number directly.
    return ObjID(record.UserID()).DatabaseID();
}
std::uint64_t GuildMemberContainer::ExportObjID(const proto::INFO_GUILD_MEMBER_INVADER_DEFENSE& record) {
    return static_cast<std::uint64_t>(record.UserDBID());
}
std::uint64_t GuildMemberContainer::ExportObjID(const proto::INFO_GUILD_MEMBER_RAID_POINT& record) {
    return static_cast<std::uint64_t>(record.UserDBID());
}

const GuildMemberObj* GuildMemberContainer::MyMember() {
    // The returned pointer does not own the member, so use it at once and ask again after the
    // container may have changed.
    return MyGuild::GuildMemberContainer().GetData(static_cast<std::uint64_t>(User::UserID())).get();
}
int GuildMemberContainer::GetMemberAllCount_Connecting() const {
    return static_cast<int>(FindAll([](const GuildMemberObj& member) { return member.IsConnected(); }).size());
}
int GuildMemberContainer::GetMemberRankCount_Connecting(EnumGuildMemberRank rank) const {
    return static_cast<int>(
        std::ranges::count_if(OfRank(rank), [&](std::uint64_t id) { return GetData(id)->IsConnected(); }));
}
void GuildMemberContainer::ForEachInMemberAsset(
    EnumResourcePoint kind, const std::function<bool(std::uint64_t memberID, const ObjID& asset)>& function) const {
    const std::uint64_t wanted = ObjID::MakeContentID(EnumCategory::Resource, kind);
    for (const auto& [id, member] : Repository()) {
        for (const ObjID& asset : member->Assets) {
            // The return leaves both loops, so a false from the function also skips the members
            // that are still to come.
            if (asset.ContentID() == wanted && !function(id, asset)) return;
        }
    }
}

void GuildMemberContainer::ModifyRank(std::uint64_t userID, EnumGuildMemberRank rank) {
    const auto member = GetData(userID);
    if (!member) return;
    // The old rank must be copied before Modify, since afterwards the member may already show the
    // new one. The event is raised last, so that listeners find the new rank in the container.
    const DATA_BASE_INFO_GUILD_MEMBER_RANK changed{userID, member->Rank, rank};
    Modify(userID, [&](GuildMemberObj& it) { it.Rank = rank; });
    Raise(changed);
}
void GuildMemberContainer::ModifyMyGiftBox(std::int64_t GuildMemberObj::*field, std::int64_t value) {
    // Without a member record for the player nothing is changed and no event is raised. Otherwise
    // the event comes even if the value is the same as before.
    if (!MyMember()) return;
    // The caller picks the number through the member pointer, for example
    // &GuildMemberObj::GiftBoxCount.
    Modify(MyMember()->MyObjID, [&](GuildMemberObj& me) { me.*field = value; });
    Raise(GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_GIFTBOX);
}

void GuildMemberContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                             const Ptr<GuildMemberObj>& member, DATA_BASE_INFO_GUILD_MEMBER* event) {
    Base::OnPostProcessData(result, id, member, event);
    // Without an event there are no two sides to compare, and a failed change must not be
    // announced.
    if (!event || result == eObjContainerProcess::PostFailed) return;
    auto& hub = GameEventHandler::Instance();
    // A player who has just been added has 0 as the earlier AttendTime, so a record with an
    // attendance time also counts as a change.
    if (id == static_cast<std::uint64_t>(User::UserID()) && event->prev.AttendTime != event->curr.AttendTime) {
        hub.AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER_ATTEND);
    }
    // Must come before the other test: a member who joins or leaves also satisfies
    // IsChangedInvaderInside, and only one of the two events is to be added.
    if (event->IsChangedInvaderNew()) {
        hub.AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER_INVADER_NEW);
    } else if (event->IsChangedInvaderInside()) {
        hub.AddUpdatedEvent(GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER_INVADER);
    }
}

}  // namespace game
