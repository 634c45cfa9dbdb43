// Resources that members of the player's guild send each other: to a member of their choice, or to several whom the
// server picks. Each shipment can be claimed for some time, and is shown a while longer.
//     if (!MyGuild::GuildSupportAssetContainer().IsAlreadySend_PersonalSupportAsset(userID)) ...
#pragma once
#include <string>
#include <vector>

#include "core/time/Time.h"
#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_SUPPORT_ASSET;
}

struct GuildSupportAssetObj {
    explicit GuildSupportAssetObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_GUILD_SUPPORT_ASSET& record);

    bool IsOverRefreshTime() const;  // sent before today, UTC
    bool IsOverActiveTime() const;
    bool IsOverTime() const;
    bool CanReceive() const { return !RewardFlag && !IsOverActiveTime(); }

    const ObjID MyObjID;
    std::int64_t GuildID = 0, ReceiverID = 0, SenderID = 0;
    std::string SenderName;
    EnumGuildSupportAssetType SupportType{};
    std::int64_t Date = 0;     // for sorting: newer shipments have larger values
    std::int64_t DateUTC = 0;  // when it was sent, in seconds since 1970, like the times below
    std::vector<ObjID> Assets;
    bool RewardFlag = false;             // claimed
    std::int64_t ReceiveEndTimeUTC = 0;  // it can be claimed until then
    std::int64_t EndTimeUTC = 0;         // only shown to developers
};

struct DATA_BASE_INFO_GUILD_SUPPORT_ASSET {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_SUPPORT_ASSET;
};
struct DATA_BASE_INFO_GUILD_SUPPORT_ASSIGN {  // the player has claimed a shipment
    static constexpr std::string_view ID = GameEvent::ID::ASSIGN_GUILD_SUPPORT_ASSET;
    ObjID AssignSupplyID;
    std::vector<ObjID> listAssignAsset;  // without duplicates
};

class GuildSupportAssetContainer final : public TGuildContainer<GuildSupportAssetContainer, ObjID, GuildSupportAssetObj,
                                                                DATA_BASE_INFO_GUILD_SUPPORT_ASSET> {
public:
    using Support = Ptr<const GuildSupportAssetObj>;
    static ObjID ExportObjID(const proto::INFO_GUILD_SUPPORT_ASSET& record);

    bool HasToReceive() const;  // whether there is something for the player to claim
    // What the player has received, the newest first: all whose time to be claimed isn't over, and a few older ones.
    std::vector<Support> GetReceiveList(EnumGuildSupportAssetType type) const;

    // The player can send once a day to each member, and once a day to several whom the server picks.
    bool IsAlreadySend_PersonalSupportAsset(std::int64_t receiverID) const;
    bool IsAlreadySend_RandomSupportAsset() const;

    bool IsNeedUpdateDetpotInfo() const;  // once a day, UTC, and while a member's depot isn't known
    void UpdateMemberDepotInfoTime();

    bool bNoCheckSendCondition = false;  // for developers: the player can send at any time
    bool bShowExpiredTime = false;       // for developers: windows show when a shipment expires

private:
    std::optional<DATA_BASE_INFO_GUILD_SUPPORT_ASSET> CreateDispatchEvent() override { return {}; }
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_GUILD_SUPPORT_ASSET* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<GuildSupportAssetObj>& support,
                           DATA_BASE_INFO_GUILD_SUPPORT_ASSET* event) override;
    template <class Wanted>
    bool HasSentToday(EnumGuildSupportAssetType type, const Wanted& wanted) const;

    bool m_hadToReceive = false;  // HasToReceive() before the record that is being stored
    DateTime m_lastUpdate_MemberDepotInfo;
};

}  // namespace game
