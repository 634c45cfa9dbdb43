// The members of the player's guild.
//     if (const GuildMemberObj* const me = GuildMemberContainer::MyMember()) ...
//     members.Modify(userID, [&](GuildMemberObj& member) { member.DepotLV = level; });
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/text/JsonRecord.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_ASSET;
struct INFO_GUILD_MEMBER;
struct INFO_GUILD_MEMBER_INVADER_DEFENSE;
struct INFO_GUILD_MEMBER_RAID_POINT;
}  // namespace proto

struct ContributeInfo {  // a member's remaining donations, and his bonus for each resource
    struct Bonus {
        std::int32_t KIND = 0;     // the resource
        std::int32_t SubKind = 0;  // the bonus
        JSON_RECORD(KIND, SubKind)
    };
    std::vector<Bonus> Array;
    std::int64_t Time = 0;     // game time in seconds, when the bonuses were drawn
    std::int64_t Count = 0;    // donations left
    std::int64_t EndTime = 0;  // when the last one came back; the next follows a regeneration time later
    JSON_RECORD(Array, Time, Count, EndTime)
};

struct GuildMemberObj {
    explicit GuildMemberObj(std::uint64_t userID) : MyObjID(userID) {}
    void SetData(const proto::INFO_GUILD_MEMBER& record);
    void SetData(const proto::INFO_GUILD_ASSET& record);
    void SetData(const proto::INFO_GUILD_MEMBER_INVADER_DEFENSE& record);
    void SetData(const proto::INFO_GUILD_MEMBER_RAID_POINT& record);

    bool IsConnected() const { return LoginStatus > 0; }
    std::int64_t GetContributeCount(EnumGuildContribution type) const;
    std::int64_t GetContributeRegenTime(EnumGuildContribution type) const;
    std::int32_t GetBonusKind(EnumGuildContribution type, std::int32_t assetKind) const;  // 0: none
    bool IsNeedRefreshBonus() const;

    const std::uint64_t MyObjID;  // the user's id
    ObjID GuildID;
    std::string Name;
    std::uint64_t ImageID = 0;
    std::int32_t UserLV = 0, CastleLV = 0;
    std::int32_t DepotLV = 0;  // known once GS_GUILD_MEMBER_DEPOT_INFO_REQ was answered
    EnumGuildMemberRank Rank{};
    std::int32_t CommanderRank = 0;
    std::int64_t BattlePower = 0;
    std::int32_t LoginStatus = 0;
    std::int64_t LastLogin = 0, LastLogout = 0;  // seconds since 1970, like the times below
    EnumAttendance AttendType{};
    std::int64_t AttendTime = 0, AttendRequestTime = 0;
    std::int64_t MemberJoinTime = 0;
    std::vector<ObjID> Assets;  // resources of the guild that the member holds
    std::optional<ContributeInfo> LabContributeInfo, BuildingContributeInfo;
    std::int64_t SupportAssetPoint = 0;
    std::int64_t GiftBoxCount = 0, GiftBoxBulletPoint = 0;
    std::int64_t FestivalPoint = 0;
    std::int32_t FestivalRewardRank = 0;
    std::int64_t InvaderDefDaily = 0, InvaderDefBeginTime = 0;
    std::int64_t RaidPoint = 0, RaidReward = 0, RaidBeginTime = 0;

private:
    const ContributeInfo& Contribution(EnumGuildContribution type) const;
};

struct DATA_BASE_INFO_GUILD_MEMBER {  // describes the last change of a batch
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER;
    struct SimpleInfo {
        std::uint64_t MemberID = 0;
        bool ExistInContainer = false;
        std::string MemberName;
        EnumGuildMemberRank Rank{};
        std::int64_t AttendTime = 0;
        std::int64_t ContributionLabCount = 0, ContributionConstructCount = 0;
        std::int64_t RaidPoint = 0, RaidBeginTime = 0;
        std::int64_t InvaderDefDaily = 0, InvaderDefBeginTime = 0;
    };
    SimpleInfo prev, curr;

    void SetPrev(const GuildMemberObj* member);
    void SetCurr(const GuildMemberObj* member, bool removed);
    bool IsChangedMyContributionCount(EnumGuildContribution type) const;
    bool IsChangedInvaderInside() const;  // whether the member's points against invaders changed
    bool IsChangedInvaderNew() const { return prev.ExistInContainer != curr.ExistInContainer; }
};
struct DATA_BASE_INFO_GUILD_MEMBER_RANK {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_MEMBER_RANK;
    std::uint64_t GuildMemberID = 0;
    EnumGuildMemberRank PrevRank{}, CurrRank{};
};

class GuildMemberContainer final
    : public TGuildContainer<GuildMemberContainer, std::uint64_t, GuildMemberObj, DATA_BASE_INFO_GUILD_MEMBER> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_MEMBER& record);
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_ASSET& record);
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_MEMBER_INVADER_DEFENSE& record);
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_MEMBER_RAID_POINT& record);

    static const GuildMemberObj* MyMember();  // the player; null without a guild

    Index<EnumGuildMemberRank>::IDs OfRank(EnumGuildMemberRank rank) const { return m_byRank->GetValues(rank); }
    int GetMemberRankCount_Total(EnumGuildMemberRank rank) const { return m_byRank->GetValuesCount(rank); }
    int GetMemberAllCount_Connecting() const;
    int GetMemberRankCount_Connecting(EnumGuildMemberRank rank) const;
    // Stops when the function returns false.
    void ForEachInMemberAsset(EnumResourcePoint kind,
                              const std::function<bool(std::uint64_t memberID, const ObjID& asset)>& function) const;

    void ModifyRank(std::uint64_t userID, EnumGuildMemberRank rank);
    void ModifyMyGiftBox(std::int64_t GuildMemberObj::*field, std::int64_t value);

    DateTime LastUpdateMemberAttendData;  // when the attendance window last asked the server

    GuildMemberContainer();

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<GuildMemberObj>& member,
                           DATA_BASE_INFO_GUILD_MEMBER* event) override;

    Index<EnumGuildMemberRank> m_byRank{this, [](const GuildMemberObj& member) { return member.Rank; }};
};

}  // namespace game
