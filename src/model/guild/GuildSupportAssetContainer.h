// Resources that members of the player's guild send each other: to one of their choice, or to whom the server picks.
// Each can be claimed for some time, and is shown a while longer.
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
    std::int64_t Date = 0;     // the newest ones have the largest
    std::int64_t DateUTC = 0;  // when it was sent, in seconds since 1970, as those below
    std::vector<ObjID> Assets;
    bool RewardFlag = false;             // claimed
    std::int64_t ReceiveEndTimeUTC = 0;  // until when it can be
    std::int64_t EndTimeUTC = 0;         // until when it is shown
};

struct DATA_BASE_INFO_GUILD_SUPPORT_ASSET {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_SUPPORT_ASSET;
};
struct DATA_BASE_INFO_GUILD_SUPPORT_ASSIGN {  // the player has claimed one
    static constexpr std::string_view ID = GameEvent::ID::ASSIGN_GUILD_SUPPORT_ASSET;
    ObjID AssignSupplyID;
    std::vector<ObjID> listAssignAsset;  // each once
};

class GuildSupportAssetContainer final : public TGuildContainer<GuildSupportAssetContainer, ObjID, GuildSupportAssetObj,
                                                                DATA_BASE_INFO_GUILD_SUPPORT_ASSET> {
public:
    using Support = Ptr<const GuildSupportAssetObj>;
    static ObjID ExportObjID(const proto::INFO_GUILD_SUPPORT_ASSET& record);

    bool HasToReceive() const;  // something waits for the player
    // What he received, the newest first: all that he can still claim, and a few that he no longer can.
    std::vector<Support> GetReceiveList(EnumGuildSupportAssetType type) const;

    // Once a day to each member, and once to whom the server picks.
    bool IsAlreadySend_PersonalSupportAsset(std::int64_t receiverID) const;
    bool IsAlreadySend_RandomSupportAsset() const;

    bool IsNeedUpdateDetpotInfo() const;  // what members' depots hold is asked once a day, UTC
    void UpdateMemberDepotInfoTime();

    bool bNoCheckSendCondition = false;  // developers: he may send at any time,
    bool bShowExpiredTime = false;       // and sees when each one ends

private:
    std::optional<DATA_BASE_INFO_GUILD_SUPPORT_ASSET> CreateDispatchEvent() override { return {}; }
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_GUILD_SUPPORT_ASSET* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<GuildSupportAssetObj>& support,
                           DATA_BASE_INFO_GUILD_SUPPORT_ASSET* event) override;
    template <class Wanted>
    bool HasSentToday(EnumGuildSupportAssetType type, const Wanted& wanted) const;

    bool m_hadToReceive = false;  // before the record that is taken
    DateTime m_lastUpdate_MemberDepotInfo;
};

}  // namespace game
